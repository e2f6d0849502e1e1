/*
 * Describes the pet's fields to the engine and hands each frame's time on to its state manager,
 * which passes it to the current state unless one is being entered.
 */
#include "gameplay/actors/Pet.h"

#include "core/util/FieldLists.h"
#include "data/documents/ResourceRecords.h"
#include "engine/animation/Animator.h"
#include "gameplay/actors/CharacterMain.h"
#include "gameplay/actors/Food.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ThroughWallPath.h"

namespace Runtime {

COMPONENT(Pet);
COMPONENT(PetVisual);

void Pet::describe(engine::Fields<Pet>& f) { FIELD_LIST(Pet, _visual, _petHolder, _foodHolder) }

void Pet::UpdateTime(float deltaTime) { stateManager->Update(deltaTime); }

}  // namespace Runtime
