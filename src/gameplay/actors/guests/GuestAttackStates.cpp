/*
 * Lets a guest carry its food to a place and use it there on an enemy or a gate. The walking state
 * closes the UI and puts the item into the hand; the attack state picks a target, turns to it,
 * strikes and sends the guest away. A strike is described by a Hit and released by an event of the
 * animation, so the flight runs on its own and may land after the guest has left. What happens on
 * landing therefore relies on captured values and not on the guest.
 */
#include "core/Get.h"
#include "core/types/TypeExtensions.h"
#include "core/util/CollectionExtensions.h"
#include "engine/frame/FrameLoop.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/ZombieOnMap.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/guests/GuestHoldItem.h"
#include "gameplay/actors/guests/GuestStates.h"
#include "gameplay/actors/guests/GuestUI.h"
#include "gameplay/event_offer/EventOfferSacrificeGate.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/objects/ThrowToEnemyPoint.h"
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

// A template argument of both states: it settles the hand, the animation and the point aimed at.
enum class Attack { Throw, Shoot };

/// With the food in hand to the place from which it is used.
template <Attack attack>
class GuestWalkToAttack final : public BaseWalkState<GuestStateType> {
public:
    GuestWalkToAttack(GuestStateType state, Guest& owner) : BaseWalkState(state, owner), guest(owner) {}

    // The item comes after the base state has been entered, so the guest may already be on its way
    // while it is fetched.
    Task<> EnterState(Token token) override {
        if (guest.UI()) guest.UI()->DeInitialize(true);
        co_await BaseWalkState::EnterState(token);
        co_await (attack == Attack::Throw ? guest.PutItemToThrowOnHand(token) : guest.PutItemToShootOnHand(token));
    }

protected:
    void SetAnim() override {
        if (attack == Attack::Shoot) return BaseWalkState::SetAnim();
        // A thrower hurries: a speed of 2 becomes 3. The speed is raised before SetAnimation so
        // that the steps match it, and it stays raised until UpdateMoveSpeed computes it again.
        guest.moveSpeed *= 1.5f;
        guest.SetAnimation("WalkBringFood", guest.moveSpeed);
    }
    bool TestAngle(float, float) override { return true; }

private:
    Guest& guest;
};

/// Turns to the enemy or the gate, uses the food on it and leaves.
template <Attack attack>
class GuestAttackState final : public BaseState<GuestStateType> {
public:
    GuestAttackState(GuestStateType state, Guest& owner) : BaseState<GuestStateType>(state, owner), guest(owner) {}

    Task<> EnterState(Token token) override {
        // The target must be a ThrowToEnemyPoint. It is kept from the start because its end point
        // is needed after the attack, whichever branch was taken.
        const Ref<ThrowToEnemyPoint> place = guest.Target().as<ThrowToEnemyPoint>();
        const GameplayManager& gameplay = Get<GameplayManager>();
        // Sacrificing and throwing share this class, so the state's key tells them apart. After
        // that a standing target goes before zombies, and zombies before runners; just one branch
        // is used.
        if (this->StateKey == GuestStateType::SacrificeFood) {
            co_await Sacrifice(gameplay.Map()->object().findBelow<EventOfferSacrificeGate>(), token);
        } else if (gameplay.Map()->HasStandingTarget()) {
            co_await AttackTarget(gameplay.StageContainer()->MainStageTarget(), token);
        } else if (!place->MapPaths().empty()) {
            const auto& zombies = CollectionExtensions::GetRandomFromList(place->MapPaths())->Zombies();
            // A path chosen without zombies means no attack: the guest simply leaves.
            if (!zombies.empty()) co_await AttackZombie(CollectionExtensions::GetRandomFromList(zombies), token);
        } else {
            // A copy, because the guest's own list can be set anew or cleared while the loop waits
            // for a strike.
            const RunnerTargets runners = guest.CharacterGoOnPathTargets;
            for (const RunnerTarget& runner : runners) co_await AttackRunner(runner, token);
        }
        guest.WalkAwayTo(place->EndPoint());
    }

private:
    /// One use of the food: where it flies to when it leaves the hand, and what happens when it lands.
    struct Hit {
        // Asked when the food leaves the hand, not when the strike is prepared, so a target that
        // moved meanwhile is still aimed at.
        std::function<vec3()> aim;
        std::function<void()> land;
    };
    static constexpr bool Shoots = attack == Attack::Shoot;

    Task<> AttackTarget(Ref<MainStageTarget> target, Token token) {
        co_await TurnTo(target->object().position(), token);
        // The price is captured now: when the food lands the guest may have gone or carry another
        // order. The target is tested again on landing, since it may no longer exist.
        const Hit hit{
            [target] { return Shoots ? target->ShootTargetTransform()->position() : target->object().position(); },
            [target, price = guest.ProducedOrder()->price] {
                if (target) target->IncreaseValue(price);
            }};
        co_await Strike(hit, token);
    }

    Task<> Sacrifice(Ref<EventOfferSacrificeGate> gate, Token token) {
        // Without a gate nothing is struck and the guest goes straight on to leave.
        if (!gate) co_return;
        // Chosen once, so that turning, aiming and the flight from the gate use the same point.
        const vec3 point = CollectionExtensions::GetRandomFromList(gate->Points())->position();
        co_await TurnTo(point, token);
        const Hit hit{[point] { return point; },
                      [gate, point, food = guest.OrderedFoodType, price = guest.ProducedOrder()->price] {
                          if (gate) gate->StartFly(point, food, price);
                      }};
        co_await Strike(hit, token);
    }

    Task<> AttackZombie(Ref<ZombieOnMap> zombie, Token token) {
        // Zombies come from a pool, so the same object may already be living again when the food
        // lands. If a tap kills it during the flight, this token is cancelled and the hit does not
        // touch its next life.
        const Token life = zombie->LifeTimeToken();
        co_await TurnTo(zombie->object().position(), token);
        // A shot aims one unit above the zombie's position, a throw at the position itself.
        const Hit hit{[zombie] { return zombie->object().position() + vec3(0, Shoots ? 1 : 0, 0); },
                      [zombie, life] {
                          if (!life.isCancelled()) zombie->MinusHealth(1, false);
                      }};
        co_await Strike(hit, token);
    }

    // Asked twice whether it is alive, as turning and waiting for its start take several frames in
    // which somebody else may have stopped it.
    Task<> AttackRunner(RunnerTarget runner, Token token) {
        if (!runner.IsAlive()) co_return;
        co_await TurnTo(runner->object().position(), token);
        while (runner.IsStarting()) co_await engine::nextFrame(token);
        if (!runner.IsAlive()) co_return;
        const Hit hit{[runner] { return (Shoots ? runner->TargetToShootToTransform() : runner->object()).position(); },
                      [runner] { runner.Kill(); }};
        co_await Strike(hit, token);
    }

    // Turns in the plane only: from the origin, an enemy at (3, 2, 4) gives the direction (3, 0,
    // 4). One directly overhead gives length 0, which has no direction, so the guest stays as it
    // is. The direction is fixed at the start and does not follow the enemy.
    Task<> TurnTo(vec3 enemy, Token token) {
        guest.SetAnimation("Idle", 1);
        const vec3 way = enemy - guest.object().position();
        const vec3 direction{way.x, 0, way.z};
        if (glm::length(direction) < 0.01f) co_return;
        while (true) {
            Walking::TurnTowards(guest.Visual(), direction, Walking::TurnSpeed * engine::frameTime().delta);
            // Tested after the turn and before waiting, so a guest already within 5 degrees loses
            // no frame.
            if (Walking::AngleBetween(guest.Visual().forward(), direction) <= 5) co_return;
            co_await engine::nextFrame(token);
        }
    }

    /// Ends with the guest's animation; the food may still be in the air.
    Task<> Strike(const Hit& hit, Token token) {
        guest.SetAnimation(Shoots ? FoodTypeExtensions::GetShootAnim(guest.OrderedFoodType) : "ThrowItem", 1);
        // The last throw hid the item; with several runners the same one is used again for each
        // strike.
        guest.GuestHoldItem->object().setActive(true);
        // Called later by the animation, hence its own copies of the hit and the token. If the
        // state has been cancelled by then, no food flies.
        const auto release = [&guest = guest, hit, token] {
            if (token.isCancelled()) return;
            run(StartShooting(guest.GuestHoldItem, &guest.Visual(), hit));
            if (!Shoots) guest.GuestHoldItem->object().setActive(false);  // it is in the air now
        };
        GuestAnimationEventHolder& events = *guest.AnimationHolder();
        // Registered before the wait begins, so the release event finds it.
        Shoots ? events.SetShootingAction(release) : events.SetThrowAction(release);
        return events.UntilFinished(token);
    }

    // Parameters by value keep the item, the shooter and the hit alive in the coroutine. It takes
    // no token: once released, the food completes its flight even if the guest changes state.
    // `land` runs after the flight has ended.
    static Task<> StartShooting(Ref<GuestHoldItem> item, Ref<engine::Object> shooter, Hit hit) {
        co_await item->StartShootingAsync(shooter, hit.aim());
        hit.land();
    }

    Guest& guest;
};

}  // namespace

GuestStates MakeGuestAttackStates(Guest& guest) {
    using enum GuestStateType;
    using Carry = GuestWalkToAttack<Attack::Throw>;
    // One state for each key; Guest::SetupStates appends them to the ordinary ones. Walking to the
    // thrower and to the gate are the same as walking to throw, and differ just in the key.
    return {engine::make<Carry>(WalkToThrowForAttackEnemy, guest),
            engine::make<Carry>(WalkToThrower, guest),
            engine::make<Carry>(WalkToSacrificeFood, guest),
            engine::make<GuestWalkToAttack<Attack::Shoot>>(WalkToShootForAttackEnemy, guest),
            engine::make<GuestAttackState<Attack::Throw>>(ThrowItemToEnemy, guest),
            engine::make<GuestAttackState<Attack::Shoot>>(ShootEnemy, guest),
            engine::make<GuestAttackState<Attack::Throw>>(SacrificeFood, guest)};
}

}  // namespace Runtime
