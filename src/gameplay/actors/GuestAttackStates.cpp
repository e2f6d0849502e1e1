/*
 * Lets a guest use its food against an enemy: it walks to a point with the food in hand, turns,
 * throws or shoots, and then walks away. The attack state chooses its enemy on entry and hands the
 * hit to the animation holder as a callback. Once set off, the hit runs on its own; the state
 * waits only for the animation to end. A guest that finds no enemy leaves without attacking.
 */
#include "core/Get.h"
#include "core/types/TypeExtensions.h"
#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/actors/GuestHoldItem.h"
#include "gameplay/actors/GuestStates.h"
#include "gameplay/actors/GuestUI.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/ZombieOnMap.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/objects/ThrowPoints.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/GuestMovePoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec3;

enum class Attack { Throw, Shoot };

/// With the food in hand to the place from which it is used.
template <Attack attack>
class GuestWalkToAttack final : public BaseWalkState<GuestStateType> {
public:
    GuestWalkToAttack(GuestStateType state, Guest& owner) : BaseWalkState(state, owner), guest(owner) {}

    Task<> EnterState(Token token) override {
        if (guest.UI()) guest.UI()->DeInitialize(true);
        co_await BaseWalkState::EnterState(token);
        // The food is put in the hand only after the base's EnterState has ended.
        co_await (attack == Attack::Throw ? guest.PutItemToThrowOnHand(token) : guest.PutItemToShootOnHand(token));
    }

protected:
    void SetAnim() override {
        if (attack == Attack::Shoot) return BaseWalkState::SetAnim();
        // Raised first, because the animation is given the new speed: a guest at 2 plays it at 3.
        guest.moveSpeed *= 1.5f;
        guest.SetAnimation("WalkBringFood", guest.moveSpeed);
    }
    // No angle is refused here; GuestAttackState does the turning to the enemy.
    bool TestAngle(float, float) override { return true; }

private:
    Guest& guest;
};

/// Turns to the enemy, uses the food on it and leaves.
template <Attack attack>
class GuestAttackState final : public BaseState<GuestStateType> {
public:
    GuestAttackState(GuestStateType state, Guest& owner) : BaseState<GuestStateType>(state, owner), guest(owner) {}

    Task<> EnterState(Token token) override {
        // Held across the waits below, so that guest and state outlast them.
        const Ref<Guest> self(&guest);
        const Ref<GuestAttackState> state(this);
        // The guest's target must be a ThrowToEnemyPoint by now, as both the choice of enemy and
        // the way out are read from it.
        const Ref<ThrowToEnemyPoint> place = guest.Target().as<ThrowToEnemyPoint>();
        if (const std::function<Task<>()> hit = ChooseHit(*place)) {
            co_await TurnToEnemy(token);
            // Shared with the callback, which the animation holder may still keep after this
            // coroutine has ended.
            const auto isOver = std::make_shared<bool>(false);
            guest.AnimationHolder()->SetEndAction([isOver] { *isOver = true; });
            const std::function<void()> act = [hit] { run(hit()); };
            // The callbacks are set before the animation starts, or an early event would find
            // none.
            if (attack == Attack::Throw)
                guest.AnimationHolder()->SetThrowAction(act);
            else
                guest.AnimationHolder()->SetShootingAction(act);
            guest.SetAnimation(
                attack == Attack::Throw ? "ThrowItem" : FoodTypeExtensions::GetShootAnim(guest.OrderedFoodType), 1);
            const auto ended = [isOver] { return *isOver; };
            co_await engine::waitUntil(ended, token);
        }
        guest.SetTarget(place->EndPoint());
        run(guest.ChangeToState(GuestStateType::WalkAway));
    }

private:
    /// What happens when the food flies; none without an enemy. Remembers where the enemy stands.
    std::function<Task<>()> ChooseHit(const ThrowToEnemyPoint& place) {
        // The stage's main target comes first; a zombie is picked only when that is missing or
        // can't be attacked.
        const Ref<MainStageTarget>& target = Get<GameplayManager>().StageContainer()->MainStageTarget();
        if (target && target->CanAttack()) {
            _enemy = target->object().position();
            return [guest = Ref<Guest>(&guest), target] { return HitTarget(guest, target); };
        }
        if (place.MapPaths().empty()) return {};
        // One path is drawn at random; if no zombie is on it there is no hit, whatever the other
        // paths hold.
        const auto& zombies = Pick(place.MapPaths())->Zombies();
        if (zombies.empty()) return {};
        const Ref<ZombieOnMap> zombie = Pick(zombies);
        _enemy = zombie->object().position();
        // Holds Refs and not this, so the hit can go on after the state is left.
        return [guest = Ref<Guest>(&guest), zombie] { return HitZombie(guest, zombie); };
    }

    // The list must not be empty; ChooseHit checks that before both calls.
    template <class T>
    static T Pick(const std::vector<T>& things) {
        return things[size_t(engine::Random::range(0, int(things.size())))];
    }

    Task<> TurnToEnemy(Token token) {
        const vec3 way = _enemy - guest.object().position();
        // Height is dropped, so the guest turns level even if the enemy stands higher or lower.
        const vec3 direction{way.x, 0, way.z};
        while (true) {
            Walking::TurnTowards(guest.Visual(), direction, Walking::TurnSpeed * engine::frameTime().delta);
            if (Walking::AngleBetween(guest.Visual().forward(), direction) <= 5) co_return;
            co_await engine::nextFrame(token);
        }
    }

    // A hit goes on when its guest is gone.

    static Task<> HitZombie(Ref<Guest> guest, Ref<ZombieOnMap> zombie) {
        const vec3 raised = attack == Attack::Shoot ? vec3(0, 1, 0) : vec3(0);
        // Read when the food is used, not when the enemy was chosen, so a zombie that has walked
        // on in between is aimed at where it is now.
        const vec3 place = zombie->object().position() + raised;
        co_await guest->GuestHoldItem->StartShootingAsync(&guest->Visual(), place);
        // Another hit may have finished it during the flight.
        if (zombie->CurrentHealth() > 0) zombie->MinusHealth(1, false);
    }

    static Task<> HitTarget(Ref<Guest> guest, Ref<MainStageTarget> target) {
        // Read before the flight, so the value doesn't depend on what the guest's order is when
        // the food lands.
        const engine::BigInt price = guest->ProducedOrder()->price;
        const vec3 place =
            attack == Attack::Shoot ? target->ShootTargetTransform()->position() : target->object().position();
        co_await guest->GuestHoldItem->StartShootingAsync(&guest->Visual(), place);
        target->IncreaseValue(price);
    }

    Guest& guest;
    vec3 _enemy{0};
};

/// Throwers and places of sacrifice stand on the event's map only, which isn't open.
class GuestTakesFoodAlong final : public BaseState<GuestStateType> {
public:
    GuestTakesFoodAlong(GuestStateType state, Guest& owner) : BaseState<GuestStateType>(state, owner), guest(owner) {}

    Task<> EnterState(Token) override {
        run(guest.ChangeToState(GuestStateType::WalkAway));
        return {};
    }

private:
    Guest& guest;
};

}  // namespace

GuestStates MakeGuestAttackStates(Guest& guest) {
    using enum GuestStateType;
    GuestStates states{engine::make<GuestWalkToAttack<Attack::Throw>>(WalkToThrowForAttackEnemy, guest),
                       engine::make<GuestWalkToAttack<Attack::Shoot>>(WalkToShootForAttackEnemy, guest),
                       engine::make<GuestAttackState<Attack::Throw>>(ThrowItemToEnemy, guest),
                       engine::make<GuestAttackState<Attack::Shoot>>(ShootEnemy, guest)};
    // These keys share one class, so each needs an object of its own made with that key.
    for (GuestStateType key : {WalkToThrower, WalkToSacrificeFood, SacrificeFood})
        states.push_back(engine::make<GuestTakesFoodAlong>(key, guest));
    return states;
}

}  // namespace Runtime
