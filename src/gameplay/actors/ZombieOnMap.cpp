/*
 * Keeps a pooled creature roaming between random points of its path until hits have used up its
 * health. Two states take turns: one stands still for a random time, the other follows a found way
 * and then hands back to the first. Initialize refills health, reward and path for a new life
 * before the states start. Taps come in through Click and guests' food directly through
 * MinusHealth, which either shows the wound or ends the life: off the path, payment started,
 * object back to the pool.
 */
#include "gameplay/actors/ZombieOnMap.h"

#include "characters/CharacterHUD.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "engine/animation/Animator.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/objects/FightEffects.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/MapManager.h"
#include "shop/ui/ZombieOfferGemModalData.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

using engine::Random;
using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec3;

namespace {

class ZombieIdleState final : public BaseIdleState<GuestStateType> {
public:
    explicit ZombieIdleState(ZombieOnMap& owner) : BaseIdleState(GuestStateType::Idle, owner), zombie(owner) {}

    Task<> EnterState(Token token) override {
        zombie.SetToIdle();
        // Drawn anew on each entry, so zombies that spawn together soon stop moving in step.
        currentTime = Random::range(2.f, 3.5f);
        return BaseIdleState::EnterState(token);
    }
    void UpdateState(float deltaTime) override {
        // The time is tested before it is reduced, so the change comes one update after it runs
        // out: with 0.01 left and a frame of 0.016 it drops to -0.006, and the next update starts
        // the walk.
        if (currentTime <= 0)
            run(zombie.ChangeToState(GuestStateType::WalkFree));
        else
            currentTime -= deltaTime;
    }

private:
    ZombieOnMap& zombie;
    float currentTime = 0;
};

class ZombieRandomWalkState final : public BaseState<GuestStateType> {
public:
    explicit ZombieRandomWalkState(ZombieOnMap& owner)
        : BaseState<GuestStateType>(GuestStateType::WalkFree, owner), zombie(owner) {}

    Task<> EnterState(Token) override {
        // Until OnFoundPath reports, this raw point is what UpdateState measures the distance to;
        // afterwards it is the end of the way that was really found.
        targetPosition = zombie.Path()->GetRandomPositionAround();
        Get<MapManager>().FindPathToPosition(zombie.object().position(), targetPosition,
                                             [this](const engine::FoundPath& path) { OnFoundPath(path); });
        zombie.SetToWalk();
        return {};
    }

    void UpdateState(float deltaTime) override {
        const float step = zombie.moveSpeed * deltaTime;
        const float left = Walking::FlatDistance(zombie.object().position(), targetPosition);
        // Arrival also counts when the next step would reach or pass the target, otherwise a fast
        // zombie or a long frame could overshoot it again and again. At speed 3 and a frame of
        // 0.05 the step is 0.15, so 0.12 left ends the walk although it is more than 0.1.
        if (left <= 0.1f || left <= step)
            run(zombie.ChangeToState(GuestStateType::Idle));
        else
            Walking::StepAlongWay(zombie, deltaTime, TurnSpeed);
    }

private:
    static constexpr float TurnSpeed = 180;

    void OnFoundPath(const engine::FoundPath& path) {
        // Without a way it stays where it is until the next walk.
        std::vector<vec3> way{zombie.object().position()};
        // A complete path without points means walking straight to the target. With an incomplete
        // one the way is just the zombie's own position, so the distance becomes 0 and the next
        // update returns it to Idle.
        if (path.state == engine::PathState::Complete)
            way = path.points.empty() ? std::vector{targetPosition} : path.points;
        zombie.SetMoveTargets(way);
        // Must match the last point of the way: UpdateState tests arrival against it, and a
        // different point might never come within reach.
        targetPosition = way.back();
    }

    ZombieOnMap& zombie;
    vec3 targetPosition{0};
};

}  // namespace

COMPONENT(ZombieOnMap);

// Zombies share the id 0 and have no main character, so nobody's speed multiplier applies to them.
ZombieOnMapData::ZombieOnMapData(bool cantClick, float defaultMoveSpeed, Ref<ZombieOnMapPath> path, ResourceData reward,
                                 float highOffset)
    : GuestData(0, nullptr, defaultMoveSpeed, highOffset),
      clickResourceData(std::move(reward)),
      path(std::move(path)),
      cantClick(cantClick) {}
// Defined here because the header only forward declares ZombieOnMapPath, whose Ref is released by
// this destructor.
ZombieOnMapData::~ZombieOnMapData() = default;

void ZombieOnMap::describe(engine::Fields<ZombieOnMap>& f) {
    f.base<Guest>();
    FIELD_LIST(ZombieOnMap, maxHealth, characterHUD)
}

// Expects a ZombieOnMapData. Its own fields are filled before Guest::Initialize, since that starts
// the states and the walking state asks for the path.
Task<> ZombieOnMap::Initialize(Ref<CharacterData> characterData) {
    const Ref<ZombieOnMapData> data = characterData.as<ZombieOnMapData>();
    reward = data->clickResourceData;
    path = data->path;
    cantClick = data->cantClick;
    currentHealth = float(maxHealth);
    characterHUD->SetHealthBarVisibility(false);
    Visual().setLocalScale(1);
    return Guest::Initialize(std::move(characterData));
}

// Replaces Guest's version without calling it: a zombie has no orders, group or speed listener to
// set up. The speed is therefore assigned directly instead of through UpdateMoveSpeed.
void ZombieOnMap::SetUpGuestData(const Ref<Runtime::GuestData>& data) {
    id = data->id;
    moveSpeed = data->defaultMoveSpeed;
    InitStats({{Gameplay::StatType::MoveSpeed, engine::make<EntityStat>(moveSpeed)}});
}

// Idle and WalkFree are the whole set here; the ordering and attack states of a Guest are not
// registered, so no other state may be asked for.
Task<> ZombieOnMap::SetupStates() {
    stateManager = engine::make<GuestStateManager>();
    return stateManager->Initialize({engine::make<ZombieRandomWalkState>(*this), engine::make<ZombieIdleState>(*this)},
                                    GuestStateType::Idle, LifeTimeToken());
}

void ZombieOnMap::SetToIdle() {
    // Drawn once before the loop, so that all animators show the same variant.
    const bool second = Random::range(0, 2) == 1;
    for (const Ref<engine::Animator>& animator : currentAnimators) {
        animator->setBool("IsWalk", false);
        animator->setBool("SecondType", second);
    }
}

void ZombieOnMap::SetToWalk() {
    for (const Ref<engine::Animator>& animator : currentAnimators) animator->setBool("IsWalk", true);
}

void ZombieOnMap::Click() {
    if (!cantClick) MinusHealth(1, true);
}

// With the default health of 3, hits of 1 leave 2, then 1, and the third one kills. The bar
// appears with the first hit that it survives, at 2/3. `active` has no effect on the damage, it is
// just passed on to the payment.
void ZombieOnMap::MinusHealth(float value, bool active) {
    if (LifeTimeToken().isCancelled()) return;  // dead already, or its stage has stopped
    currentHealth -= value;
    run(Get<AudioManager>().PlaySfx(SoundIds::CHARACTER_ZOMBIE_HURT));
    const vec3 position = object().position();
    if (currentHealth <= 0) {
        // Off the path first, so that guests who pick a target from the path's zombies no longer
        // find it. Position and reward are handed over as copies before the object goes back to
        // the pool.
        path->RemoveZombie(this);
        run(SpawnEffect(position, reward, active));
        Get<PoolManager>().Return(&object());
        return;
    }
    run(PlaceEffect(PrefabKeys::PREFAB_BLOOD, position, destroyToken()));
    Visual().setActive(false);
    Visual().setActive(true);
    characterHUD->SetHealthBarVisibility(true);
    characterHUD->UpdateProgress(currentHealth / float(maxHealth), false);
    characterHUD->PlayUpdateHealAnimation();
}

/// Gems are only offered, for an advertisement, and never to a beginner.
static void OfferGems(const ResourceData& gems) {
    if (Get<GameplayManager>().IsFirstStage() || Get<TutorialManager>().IsShowing()) return;
    WorldMessenger::Publish(UIScope{},
                            ShowModalMessage{ModalIds::ZOMBIE_OFFER_GEM, engine::make<ZombieOfferGemModalData>(gems)});
}

// Waits with the object's token rather than the life's, because the life is over while the effect
// is still loading. A reward below 1 pays nothing. Money leads to an offer, and just after a tap;
// other resources are paid whoever struck last.
Task<> ZombieOnMap::SpawnEffect(vec3 position, ResourceData prize, bool active) {
    co_await PlaceEffect(PrefabKeys::PREFAB_NEW_BOX_APPEAR, position, destroyToken());
    if (prize.resourceNumber < 1) co_return;
    if (prize.resourceType != ResourceType::Money)
        PayForZombie(prize, position);
    else if (active)
        OfferGems(prize);
}

}  // namespace Runtime
