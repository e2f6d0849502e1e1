/*
 * Ties a guest to the life cycle of BaseCharacter: Initialize and DeInitialize pass straight on,
 * and each time step goes to the state manager. A guest produces no food, so both of its food
 * lists are empty.
 */
#include "gameplay/actors/Guest.h"

#include "core/util/FieldLists.h"
#include "engine/render/Model.h"
#include "gameplay/actors/GuestHoldItem.h"
#include "gameplay/actors/GuestUI.h"
#include "gameplay/actors/GuestVehicles.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(Guest);

GuestData::~GuestData() = default;

void Guest::describe(engine::Fields<Guest>& f) {
    f.base<BaseCharacter>();
    FIELD_LIST(Guest, transformPrefab, characterSpeedType)
    OPTIONAL_LIST(Guest, ui, _handForHoldShootingItem, _positionForItemHolder, _animationHolder)
}

// One shared empty list, because both getters return a reference and need something that outlives
// the call.
static const std::vector<FoodType> NoFoods;
const std::vector<FoodType>& Guest::FoodsCanProduce() const { return NoFoods; }
const std::vector<FoodType>& Guest::FoodsCantProduce() const { return NoFoods; }

void Guest::onCreate() {}
Task<> Guest::Initialize(Ref<CharacterData> characterData) { return BaseCharacter::Initialize(characterData); }
void Guest::DeInitialize() { BaseCharacter::DeInitialize(); }
// The state manager has to exist before the first time step.
void Guest::UpdateTime(float deltaTime) { stateManager->Update(deltaTime); }
void Guest::SetUpGuestData(const Ref<Runtime::GuestData>&) {}
Task<> Guest::SetupStates() { return {}; }

}  // namespace Runtime
