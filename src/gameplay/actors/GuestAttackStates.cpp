#include "gameplay/actors/Guest.h"
#include "gameplay/actors/GuestStates.h"

namespace Runtime {
namespace {

/// Leaves with its food.
class GuestTakesFoodAlong final : public BaseState<GuestStateType> {
public:
    GuestTakesFoodAlong(GuestStateType state, Guest& owner) : BaseState<GuestStateType>(state, owner), guest(owner) {}

    engine::Task<> EnterState(engine::Token) override {
        run(guest.ChangeToState(GuestStateType::WalkAway));
        return {};
    }

private:
    Guest& guest;
};

}  // namespace

GuestStates MakeGuestAttackStates(Guest& guest) {
    using enum GuestStateType;
    GuestStates states;
    for (GuestStateType key : {WalkToThrowForAttackEnemy, WalkToThrower, WalkToSacrificeFood, WalkToShootForAttackEnemy,
                               ThrowItemToEnemy, ShootEnemy, SacrificeFood})
        states.push_back(engine::make<GuestTakesFoodAlong>(key, guest));
    return states;
}

}  // namespace Runtime
