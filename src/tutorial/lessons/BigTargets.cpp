// The big targets of the third and the fourth stage: one leaves a crowbar behind, the other leads into the arena.
#include "app/world/InputManager.h"
#include "core/messages/ArenaMessages.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/StageParts.h"
#include "tutorial/TutCrowbar.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/lessons/Lesson.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime::Lesson {
namespace {

// Empty without a stage. The helpers below ask for it each time they run instead of keeping it,
// and do nothing when there is none.
Ref<MainStageTarget> Target() {
    const Ref<StageContainer>& stage = Get<GameplayManager>().StageContainer();
    return stage ? stage->MainStageTarget() : nullptr;
}

// Falls back to the origin when the scene has no marker.
engine::vec3 ViewOfTheTarget() {
    const Ref<ScrollToPoint> marker = engine::scene().find<ScrollToPoint>();
    return marker ? marker->object().position() : engine::vec3(0);
}

/// The stalls with the target above them, as the stage first shows itself.
engine::vec3 ViewOfTheFight() { return Get<GameplayManager>().FirstView(); }

engine::vec3 ViewOfTheCrowbar() {
    const Ref<TutCrowbar> crowbar = engine::scene().find<TutCrowbar>();
    return crowbar ? crowbar->object().position() : engine::vec3(0);
}

// Takes no notice of the token, so whoever awaits it has to check for cancellation afterwards.
// Without a target the empty task lets the lesson go on.
Task<> BringTargetOn(engine::Token) { return Target() ? Target()->FinishSetUpForTuts(true) : Task<>(); }
Task<> PresentTargetsDeath(engine::Token) { return Target() ? Target()->PresentDeathAsync() : Task<>(); }

// Serves as the exit of the first talks, so the target doesn't stay waiting for a lesson that has
// been left.
void LetTargetGo() {
    if (Target()) Target()->StopWaitingForTutorial();
}

// The gate also opens when the feature is unlocked while the target can still attack. Killing it
// here brings that case in line with a target that has fallen by itself.
Task<> FinishTargetOff(engine::Token) {
    if (Target()) Target()->ForceKill();
    return {};
}

/// Also when the lesson was left before it came to that.
void LetTargetFall() {
    // A target that can still attack is left alone. The death runs on its own, since an exit can't
    // wait for it.
    if (Target() && !Target()->CanAttack()) engine::run(Target()->PresentDeathAsync());
}

/// When it has fallen, or the feature that follows it opens, and the player has closed his windows and panels.
Talk AtTheTargetsEnd(UnlockFeatureType feature, std::vector<TalkContent> lines, Scroll scroll, Scroll scrollBack = {}) {
    // Both ways need a target: an unlocked feature alone doesn't make the talk due. Unlocked
    // returns a condition, which is called right here.
    const auto isDue = [feature] { return Target() && (!Target()->CanAttack() || Unlocked(feature)()); };
    const auto isAtTheStalls = [] { return IsPlayerFree() && !Get<InputManager>().IsReading(); };
    // The condition copies what it uses, because it is asked long after this function has
    // returned.
    return {.gate = {.when = [=] { return isDue() && isAtTheStalls(); }, .prepare = FinishTargetOff},
            .lines = std::move(lines),
            .hidesHome = true,
            .scroll = std::move(scroll),
            .before = PresentTargetsDeath,
            .scrollBack = std::move(scrollBack),
            .onExit = LetTargetFall};
}

struct TutorialStep_Map3_FirstTalk : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(3) || HasSettledIn(); }

    static Task<> ShowTargetAfterTwoLines(int count, engine::Token token) {
        // Called with a count of lines, and acts at 2 only, which puts the target's entrance
        // between the second and the third line.
        if (count != 2) co_return;
        TutorialOverlay& overlay = Get<TutorialManager>().Overlay();
        // The mask is lifted for as long as the target comes on, so that it doesn't cover it.
        overlay.EnableBlackMask(false, false);
        co_await BringTargetOn(token);
        // The lesson may have ended during the entrance. Without this check the mask would go up
        // again after the exit had cleared the overlay.
        token.throwIfCancelled();
        overlay.EnableBlackMask(true, true);
    }

    void SetupTutorial() override {
        Add(Talk{.lines = {First("conversation_map3_char1_tut1_1"), Second("conversation_map3_char2_tut1_1"),
                           First("conversation_map3_char1_tut1_2")},
                 .hidesHome = true,
                 .scroll = {ViewOfTheCrowbar, 3},
                 .afterLine = ShowTargetAfterTwoLines,
                 .scrollBack = {ViewOfTheFight, 5},
                 .onExit = LetTargetGo});
    }
};
LESSON(MAP3_FIRST_CONVERSATION, TutorialStep_Map3_FirstTalk);

struct TutorialStep_GivingCrowbar : TutorialStepController {
    bool IsNeedless() const override {
        // A purse that already holds 40 looting tickets makes the lesson needless, even if it was
        // never played.
        return IsPastStage(3) || Player().PlayerResourceOperation->IsEnoughResource(MoneyType::LootingTicket, 40);
    }

    static Task<> GiveCrowbar(engine::Token token) {
        // Input is held before the windows close, so that the player can't open another in
        // between. The exit of the sub-step gives it back.
        BaseTutorialManager::EnableRestrictInputManager(true);
        BaseTutorialManager::UnClickAllUI();
        co_await CloseAllWindows(token);
        // Without a crowbar in the scene this is skipped, and the lesson still scrolls back and
        // ends instead of getting stuck.
        if (const Ref<TutCrowbar> crowbar = engine::scene().find<TutCrowbar>()) co_await crowbar->PresentTut();
        co_await BaseTutorialManager::ScrollToPosition(ViewOfTheFight(), token, true, 5);
    }

    void SetupTutorial() override {
        // No scroll back is given here: the view stays at the crowbar for the next sub-step, and
        // GiveCrowbar returns to the fight itself.
        Add(AtTheTargetsEnd(UnlockFeatureType::Looting,
                            {First("conversation_map3_char1_tut2_1"), Second("conversation_map3_char2_tut2_1")},
                            {ViewOfTheCrowbar, 5}));
        Add(Act{.work = GiveCrowbar, .pause = 0.75f});
    }
};
LESSON(RECEIVE_LOOTING_CURRENCY, TutorialStep_GivingCrowbar);

struct TutorialStep_Map4_FirstTalk : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(4) || HasSettledIn(); }

    void SetupTutorial() override {
        // Unlike on the third stage, the target comes on through `.after` and not between two
        // lines.
        Add(Talk{.lines = {First("conversation_map4_char1_tut1_1"), Second("conversation_map4_char2_tut1_1")},
                 .hidesHome = true,
                 .scroll = {ViewOfTheTarget, 4},
                 .after = BringTargetOn,
                 .scrollBack = {ViewOfTheFight, 5},
                 .onExit = LetTargetGo});
    }
};
LESSON(MAP4_FIRST_CONVERSATION, TutorialStep_Map4_FirstTalk);

struct TutorialStep_IntroduceArena : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(4) || Player().PlayerPVPArenaOperation->CurrentFight() > 0; }

    // Tops up only a purse without a ticket: 0 becomes 1, and 1 or more stays. A lesson that was
    // left and comes again therefore doesn't pile tickets up. It is saved at once.
    static Task<> ProvideATicket(engine::Token) {
        PlayerResourceOperation& purse = *Player().PlayerResourceOperation;
        if (purse.IsEnoughResource(MoneyType::PVPTicker, 1)) return {};
        purse.AddResource(MoneyType::PVPTicker, 1, ResourceEarnSourceType::None, "", true);
        Player().Save(false, false);
        return {};
    }

    // Builds the name of one opponent's button from the key's name, an underscore and the
    // PlayerId. SetupTutorial passes the function itself and not its result, so the list of
    // opponents is read when the focus asks for it, not while the lesson is being set up.
    static std::string FirstOpponent() {
        const auto opponents = Player().PlayerPVPArenaOperation->PlayersForTut();
        if (!opponents || opponents.size() == 0) return "";
        return Key(TutorialKey::ARENA_INFO_BUTTON).Name() + "_" + opponents[0]->PlayerId;
    }

    void SetupTutorial() override {
        // Scrolls back to the fight this time, as the next sub-step points at a button of the home
        // screen and needs nothing from the target.
        Add(AtTheTargetsEnd(UnlockFeatureType::Arena,
                            {First("conversation_map4_char1_tut2_1"), Second("conversation_map4_char2_tut2_1")},
                            {ViewOfTheTarget, 4}, {ViewOfTheFight, 5}));
        Add(Focus{.gate = {.prepare = ProvideATicket},
                  .pause = 0.5f,
                  .control = TutorialKey::HOME_ARENA_BUTTON,
                  .hand = Hand::Down});
        // The opponents' buttons belong to what the arena sets up, so the lesson waits for that
        // message before it points at one of them.
        Add(Wait{.on = Message<FinishedSetupVisualArenaMessage>(PVPArenaScope{}), .in = ModalIds::PVP_ARENA_GAME});
        Add(Focus{.gate = {.in = ModalIds::PVP_ARENA_GAME},
                  .pause = 0.15f,
                  .control = FirstOpponent,
                  .border = {30, 30},
                  .offset = {0, -5}});
        Add(Focus{.gate = {.in = ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO},
                  .control = TutorialKey::ARENA_FIGHT_BUTTON,
                  .border = {30, 30},
                  .offset = {0, -5},
                  .hand = Hand::Down});
    }
};
LESSON(INTRODUCE_ARENA, TutorialStep_IntroduceArena);

}  // namespace
}  // namespace Runtime::Lesson
