/*
 * Builds a state manager from the car states, starts it in Idle and ties it to the guest's life
 * token.
 */
#include "gameplay/actors/CarGuest.h"

#include "gameplay/actors/GuestStates.h"

namespace Runtime {

using engine::Task;

COMPONENT(CarGuest);

Task<> CarGuest::SetupStates() {
    stateManager = engine::make<GuestStateManager>();
    return stateManager->Initialize(MakeCarStates(*this), GuestStateType::Idle, LifeTimeToken());
}

}  // namespace Runtime
