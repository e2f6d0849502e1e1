// The event's map. Its greeting, rewards and packs come in every event; game and manager once for each player.
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/lessons/Lesson.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime::Lesson {
namespace {

// Shared by the greeting and the next-stage lesson. All windows are closed as the gate's
// preparation, for the button lies on the home screen beneath them.
Focus ToTheStageRewards() {
    return {.gate = {.prepare = CloseAllWindows}, .control = TutorialKey::HOME_EVENT_OFFER_REWARDS_BUTTON};
}

// Two spoken lines chosen by the event's look, then the way to the stage rewards.
struct TutorialStep_IntroduceEventOffer : TutorialStepController {
    void SetupTutorial() override {
        const int visualId = Player().PlayerEventOfferOperation->VisualId();
        // The prefix ends in an underscore and takes the line's number. If the converted id is 3,
        // the keys are event_offer_tut_description_3_1 and event_offer_tut_description_3_2, so
        // each look needs both texts.
        const std::string line =
            formatText("event_offer_tut_description_{0}_", EventOfferConstant::ConvertVisualIdToVisualId(visualId));
        Talk greeting = Monologue({}, {line + "1", line + "2"});
        // Monologue leaves the speaker unset, so it is filled in here, before the talk is moved
        // away. The speaker is found by the raw visualId, while the text uses the converted one.
        greeting.firstCharacterId = EventOfferConstant::GetTutorialCharacterId(visualId);
        Add(std::move(greeting));
        Add(ToTheStageRewards());
    }
};
LESSON(INTRODUCE_EVENT_OFFER, TutorialStep_IntroduceEventOffer);

struct TutorialStep_IntroduceEventOfferNextStage : TutorialStepController {
    void SetupTutorial() override { Add(ToTheStageRewards()); }
};
QUICK_LESSON(INTRODUCE_NEXT_STAGE_EVENT_OFFER_REWARD, TutorialStep_IntroduceEventOfferNextStage);

// The id for pack 0 serves as the zero point: a lesson's distance from it is the number of its
// product.
constexpr int BEFORE_THE_PACKS = TutorialConstants::GetTutorialIdForIntroduceEventOffPack(0);

/// Its id tells the product.
struct TutorialStep_IntroduceEventOfferPackage : TutorialStepController {
    void SetupTutorial() override {
        // The id at BEFORE_THE_PACKS + 7, for instance, gives IAPProductId(7). The order of lesson
        // ids and the enum's values must therefore stay in step.
        const auto product = IAPProductId(Id() - BEFORE_THE_PACKS);
        // The button's key is made from the enumerator's name, so renaming a product also changes
        // which button is looked for.
        Add(Focus{.control = TutorialConstants::GetEventOfferDefineButton(engine::enumName(product)),
                  .hand = Hand::Down});
    }
};
// One class is registered for a whole range of ids. It starts one past the zero point, so product
// 0 gets no lesson.
LESSONS(TutorialStep_IntroduceEventOfferPackage, BEFORE_THE_PACKS + 1,
        TutorialConstants::GetTutorialIdForConversationTutNewStage(0, 1), false);

// Leads to whichever mini game the event has, then to its play button. Both games share the
// button's key, so one step serves the two.
struct TutorialStep_IntroduceEventOfferMiniGame : TutorialStepController {
    static bool IsGameOnTop() {
        return OnTop(ModalIds::EVENT_OFFER_MINI_GAME_LUCKY_WHEEL)() ||
               OnTop(ModalIds::EVENT_OFFER_MINI_GAME_SLOT_MACHINE)();
    }

    void SetupTutorial() override {
        // The when also holds with a game on top, which is the very case that skipIf passes over.
        // A player who opened the game himself is thus not sent back to the tile.
        Add(OnTile(TutorialKey::EVENT_OFFER_MINI_GAME_HOME_BUTTON,
                   {.when = [] { return IsGameOnTop() || IsPlayerFree(); }, .skipIf = IsGameOnTop}));
        Add(Focus{.gate = {.over = {ModalIds::EVENT_OFFER_MINI_GAME_LUCKY_WHEEL,
                                    ModalIds::EVENT_OFFER_MINI_GAME_SLOT_MACHINE}},
                  .control = TutorialKey::EVENT_OFFER_MINI_GAME_PLAY_BUTTON,
                  .border = {20, 20}});
    }
};
QUICK_LESSON(INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME, TutorialStep_IntroduceEventOfferMiniGame);

// Three taps through three places: the home button, a manager in the list, and the upgrade button
// in that manager's window.
struct TutorialStep_IntroduceLevelUpEventManager : TutorialStepController {
    // Gives -1 when no manager can be upgraded. It is passed on uncalled below, so the choice is
    // not fixed when the steps are set up.
    static int64_t FirstUpgradableManager() {
        const auto manager = Player().PlayerEventOfferOperation->TryGetAnyUpgradableManager();
        return manager ? manager->Id : -1;
    }

    void SetupTutorial() override {
        Add(Focus{.control = TutorialKey::HOME_EVENT_OFFER_MANAGER_BUTTON, .hand = Hand::Down});
        Add(Focus{.gate = {.in = ModalIds::EVENT_OFFER_MANAGERS},
                  .pause = 0.1f,
                  .control = {TutorialKey::EVENT_OFFER_MANAGER_BUTTON, FirstUpgradableManager},
                  .border = {30, 30},
                  .offset = {0, -5}});
        Add(Focus{.gate = {.in = ModalIds::EVENT_OFFER_CHARACTER_UPGRADE},
                  .control = TutorialKey::EVENT_OFFER_MANAGER_UPGRADE_BUTTON,
                  .border = {30, 30},
                  .offset = {0, -5},
                  .useBlackLayer = false});
    }
};
QUICK_LESSON(INTRODUCE_LEVEL_UP_MANAGER_EVENT_OFFER, TutorialStep_IntroduceLevelUpEventManager);

}  // namespace
}  // namespace Runtime::Lesson
