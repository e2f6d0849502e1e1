/*
 * Defines what fighters do in each state and builds the set of states for the hero, the boss and
 * the arena fighters. Entering a state sets clip, emoji and road speed; a moving state then steps
 * towards its point every frame, and its arrival raises a flag, publishes a message or starts the
 * next transition. Fighters and the scene share those flags, such as IsReachedFightPosition, and
 * this is how others learn that a walk is over. State objects can be entered again, so whatever
 * one remembers has to be reset on entry.
 */
#include "looting/fighters/CharacterState.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "core/messages/LootingMessages.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/tween/ObjectTweens.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/PVPArenaHeroBridge.h"
#include "looting/fighters/Steps.h"
#include "looting/scene/BattlePoints.h"
#include "looting/scene/LootingBackgroundManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime::Looting {
namespace {

using engine::Task;
using engine::Token;

// Looked up at each use, so no state keeps a reference to a scene object.
LootingPVPArenaEntitiesManager& FightScene() { return Get<LootingPVPArenaEntitiesManager>(); }
LootingBackgroundManager& Road() { return Get<LootingBackgroundManager>(); }

// The type is fixed at compile time and handed to the base. The fighter is held by reference and
// owns its states, so it outlives them.
template <class T, CharacterStateType type>
struct CharacterState : ICharacterState {
    explicit CharacterState(T& fighter) : ICharacterState(type), characterBridge(fighter) {}
    T& characterBridge;
};

/// Walks straight to a point.
template <class T, CharacterStateType type>
struct CharacterMoveState : CharacterState<T, type> {
    using CharacterState<T, type>::CharacterState;

    // Has to be called on entry, before the first update. The speed is kept on the fighter and
    // read again each frame, so a change made there takes effect in the middle of a walk.
    void Head(const engine::vec3& point, float speed) {
        moveToPosition = point;
        this->characterBridge.moveSpeed = speed;
    }
    void UpdateBehavior(float) override {
        T& fighter = this->characterBridge;
        // True while the point is still ahead. After that each frame puts the fighter on the point
        // and calls Arrived, which therefore has to bear being repeated.
        if (Steps::Take(fighter.object(), moveToPosition, fighter.moveSpeed)) return;
        fighter.object().setPosition(moveToPosition);  // the step of a slow frame is long
        Arrived();
    }
    virtual void Arrived() = 0;  ///< each frame from then on

    engine::vec3 moveToPosition{0};
};

// ---- Everybody's

using CharacterIdleState = CharacterState<CharacterBridge, CharacterStateType::Idle>;

struct CharacterFightState : CharacterState<CharacterBridge, CharacterStateType::Fight> {
    using CharacterState::CharacterState;
    Task<> EnterBehavior(Token) override {
        characterBridge.PlayIdleAnimation(1);
        characterBridge.SetCharacterHealthBarVisual(true);
        // Hero and boss both enter this state outside the arena, so the road can be told to stop
        // twice.
        if (!characterBridge.IsPVPPlayer()) Road().StopScrolling();
        for (const auto& zombie : characterBridge.ZombiePets()) zombie->SetAnimation("Idle", 2);
        // An empty task, as nothing in this entry has to be waited for.
        return {};
    }
    // The bar is shown on entry and hidden here, whatever state comes next.
    void ExitBehavior() override { characterBridge.SetCharacterHealthBarVisual(false); }
};

struct CharacterWinState : CharacterState<CharacterBridge, CharacterStateType::Win> {
    using CharacterState::CharacterState;
    Task<> EnterBehavior(Token) override {
        characterBridge.ShowEmojiVisual(false, false);
        characterBridge.SetAnimation("Win", 1);
        return {};
    }
};

// ---- The hero's

struct HeroMoveForNothingState : CharacterState<HeroBridge, CharacterStateType::MoveForNothing> {
    using CharacterState::CharacterState;
    // There is no update here: the hero walks on the spot, and the scrolling road makes it look
    // like travel.
    Task<> EnterBehavior(Token) override {
        characterBridge.PlayMoveAnimation(2);
        Road().SetScrollingSpeed(1.2f);
        return {};
    }
};

struct HeroMoveToLootState : CharacterMoveState<HeroBridge, CharacterStateType::MoveToLoot> {
    using CharacterMoveState::CharacterMoveState;
    Task<> EnterBehavior(Token) override {
        // The same object serves the next crate too; left true, it would keep that one from being
        // announced.
        hasTold = false;
        characterBridge.PlayMoveAnimation(5);
        Head(FightScene().MeetingCratePosition(), 2.5f);
        Road().SetScrollingSpeed(5);
        return {};
    }
    void Arrived() override {
        // The hero may arrive before the crate, so this is asked again each frame until both are
        // there. The order matters: hasTold is only set once the crate has come, and then the
        // message goes out a single time.
        if (FightScene().CrateIsReachedMeetingPosition && !std::exchange(hasTold, true))
            WorldMessenger::Publish(LootingScope{}, ReachedLootingCrateMessage{});
    }
    bool hasTold = false;
};

struct HeroLootState : CharacterState<HeroBridge, CharacterStateType::Loot> {
    using CharacterState::CharacterState;
    Task<> EnterBehavior(Token) override {
        // Starts each crate from nothing, or the guard in UpdateBehavior would see the last one's
        // full progress and return at once.
        progress = 0;
        characterBridge.PlayIdleAnimation(1);
        characterBridge.SetCrateLootingTimeBarVisual(true);
        characterBridge.UpdateCrateLootingTimeBar(0);
        characterBridge.PlaySound(SoundIds::LOOT);
        Road().SetScrollingSpeed(0);
        return {};
    }
    void UpdateBehavior(float deltaTime) override {
        if (progress >= 1) return;
        // Progress is a share of the duration: with 2 seconds, a frame of 0.5 adds 0.25, and the
        // fourth frame completes it. The guard above then keeps later frames from publishing
        // again.
        progress += deltaTime / PlayerLootingOperation::GetEquipmentLootingDuration();
        characterBridge.UpdateCrateLootingTimeBar(progress);
        if (progress < 1) return;
        characterBridge.SetCrateLootingTimeBarVisual(false);
        WorldMessenger::Publish(LootingScope{}, CrateLootingCompletedMessage{});
    }
    // Covers leaving before the looting is done; after that the bar is hidden already.
    void ExitBehavior() override { characterBridge.SetCrateLootingTimeBarVisual(false); }
    float progress = 0;
};

struct HeroMoveToFightState : CharacterMoveState<HeroBridge, CharacterStateType::MoveToFight> {
    using CharacterMoveState::CharacterMoveState;
    Task<> EnterBehavior(Token) override {
        // This state serves the road and the arena alike; only the hero on the road shows the
        // warning.
        if (characterBridge.IsPVPPlayer())
            characterBridge.HideEmojiVisual();
        else
            characterBridge.ShowEmojiVisual(true, false);
        // OwnSide answers for the fighter in question, so one state can bring either arena fighter
        // to its own place.
        Head(characterBridge.OwnSide().fight, 2);
        characterBridge.PlayMoveAnimation(2);
        return {};
    }
    void Arrived() override { characterBridge.IsReachedFightPosition = true; }
};

struct HeroLoseState : CharacterState<HeroBridge, CharacterStateType::Lose> {
    using CharacterState::CharacterState;
    Task<> EnterBehavior(Token) override {
        characterBridge.ShowEmojiVisual(false, true);
        characterBridge.SetAnimation("Lose", 1);
        return {};
    }
};

struct HeroMoveBackState : CharacterMoveState<HeroBridge, CharacterStateType::MoveBack> {
    using CharacterMoveState::CharacterMoveState;
    Task<> EnterBehavior(Token token) override {
        // Kept because Arrived is given no token, and the transition it starts needs one.
        entryToken = token;
        Head(characterBridge.OwnSide().spawn, 3);
        characterBridge.PlayMoveAnimation(2);
        characterBridge.HideEmojiVisual();
        Road().SetScrollingSpeed(4);
        return {};
    }
    void Arrived() override {
        // Started and not awaited, since an update cannot wait.
        engine::run(characterBridge.TransitionToState(CharacterStateType::MoveForNothing, entryToken));
    }
    Token entryToken;
};

struct PVPHeroLoseState : CharacterState<PVPArenaHeroBridge, CharacterStateType::Lose> {
    using CharacterState::CharacterState;
    Task<> EnterBehavior(Token token) override {
        // Hands on the removal's task, so whoever awaits this entry waits until the tombstone is
        // dealt with.
        return FightScene().RemoveCurrentPVPHeroAndSpawnTombStone(&characterBridge, characterBridge.Position(), token);
    }
};

// ---- The boss's

/// It stands, and the road brings it.
struct BossMoveToFightState : CharacterMoveState<BossBridge, CharacterStateType::MoveToFight> {
    using CharacterMoveState::CharacterMoveState;
    Task<> EnterBehavior(Token) override {
        // Boss and road both get a speed of 2. Change them together, or the boss, standing in its
        // idle pose, could seem to slide over the ground.
        Head(characterBridge.OwnSide().fight, 2);
        characterBridge.PlayIdleAnimation(1);
        Road().SetScrollingSpeed(2);
        return {};
    }
    void Arrived() override { characterBridge.IsReachedFightPosition = true; }
};

struct BossLoseState : CharacterState<BossBridge, CharacterStateType::Lose> {
    using CharacterState::CharacterState;
    Task<> EnterBehavior(Token token) override {
        return FightScene().RemoveCurrentBossAndSpawnTombStone(characterBridge.Position(), token);
    }
};

struct BossMoveBackState : CharacterMoveState<BossBridge, CharacterStateType::MoveBack> {
    using CharacterMoveState::CharacterMoveState;
    Task<> EnterBehavior(Token token) override {
        // Lowered first, or the flag from an earlier retreat would report this one as finished
        // before it began.
        FightScene().EnemyIsReachedMovebackPosition = false;
        Head(characterBridge.OwnSide().spawn, 8);
        characterBridge.PlayMoveAnimation(6);
        characterBridge.HideEmojiVisual();
        // Turns while it walks, as the tween is not awaited.
        Steps::Turn(characterBridge.RotateHolder(), -120, 720).token(token);
        return {};
    }
    void Arrived() override { FightScene().EnemyIsReachedMovebackPosition = true; }
};

// Builds the states in the order they are listed. They are pushed one by one because an
// initializer list would have to copy them, and a unique_ptr cannot be copied.
template <class... State, class T>
CharacterStates StatesOf(T& fighter) {
    CharacterStates states;
    (states.push_back(std::make_unique<State>(fighter)), ...);
    return states;
}

}  // namespace

// HeroMoveBackState ends by going to MoveForNothing, so a list that has the first needs the second
// as well.
CharacterStates HeroStates(HeroBridge& hero) {
    return StatesOf<CharacterIdleState, HeroMoveForNothingState, HeroMoveToLootState, HeroLootState,
                    HeroMoveToFightState, CharacterFightState, CharacterWinState, HeroLoseState, HeroMoveBackState>(
        hero);
}

// The idle, fight and win states are the same types as the hero's, since they need no more than a
// CharacterBridge.
CharacterStates BossStates(BossBridge& boss) {
    return StatesOf<CharacterIdleState, BossMoveToFightState, CharacterFightState, CharacterWinState, BossLoseState,
                    BossMoveBackState>(boss);
}

// There is no looting or moving back here, and losing replaces the sad pose with a tombstone.
CharacterStates ArenaHeroStates(PVPArenaHeroBridge& hero) {
    return StatesOf<CharacterIdleState, HeroMoveToFightState, CharacterFightState, CharacterWinState, PVPHeroLoseState>(
        hero);
}

}  // namespace Runtime::Looting
