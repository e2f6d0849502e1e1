/*
 * Swaps the states that Guest would set up, its attack states included, for those of
 * MakeCarStates, starting in Idle.
 */
#include "gameplay/actors/guests/CarGuest.h"

#include "gameplay/actors/guests/GuestStates.h"

namespace Runtime {

using engine::Task;

COMPONENT(CarGuest);

Task<> CarGuest::SetupStates() {
    stateManager = engine::make<GuestStateManager>();
    return stateManager->Initialize(MakeCarStates(*this), GuestStateType::Idle, LifeTimeToken());
}

}  // namespace Runtime
