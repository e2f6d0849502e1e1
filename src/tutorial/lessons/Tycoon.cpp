// The second stage teaches quests and the shop; the fourth the vault; the fifth the rushes.
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "tutorial/lessons/Lesson.h"
#include "ui/common/Lessons.h"

namespace Runtime::Lesson {
namespace {

struct TutorialStep_IntroduceStageQuest : TutorialStepController {
    // A missing record of claims counts as no claim, so it is tested before its size. One claimed
    // reward is enough, even in an early stage.
    bool IsNeedless() const override {
        const auto claimed = Player().PlayerData->World()->StageQuestsClaimedRewardsWithSavedIds;
        return IsPastStage(2) || (claimed && claimed.size() > 0);
    }

    void SetupTutorial() override {
        // The condition is a function because the first order may be processed long after the
        // lesson is set up.
        Add(Focus{.gate = {.when = [] { return Get<OrderProcessManager>().IsFirstOrderProcessed(); },
                           .showsWhileWaiting = true},
                  .control = TutorialKey::HOME_STAGE_QUEST,
                  .border = {15, 15}});
    }
};
LESSON(INTRODUCE_STAGE_QUEST, TutorialStep_IntroduceStageQuest);

struct TutorialStep_IntroduceBuyGold : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(2); }
    bool IsTooLate() const override { return IsLessonDone(TutorialId::INTRODUCE_BUY_GOLD); }  // the gold is taken

    void SetupTutorial() override {
        // A single speaker: given 1, TalkPanel::SetUp shows the first portrait and hides the
        // second.
        Add(Talk{.gate = {.when = Unlocked(UnlockFeatureType::Shop)},
                 .lines = {First("convo_unlock_shop_char1_1")},
                 .characters = 1});
        Add(Focus{.control = TutorialKey::HOME_SHOP_BUTTON, .hand = Hand::Down});
        // Control and frame differ here: the hole goes round the panel, while the button is what
        // the step is about.
        Add(Focus{.gate = {.in = ModalIds::SHOP},
                  .control = TutorialKey::BUY_GOLD_FREE_BUTTON,
                  .framed = TutorialKey::GOLD_FREE_PANEL,
                  .border = {30, 30}});
    }
};
LESSON(INTRODUCE_BUY_GOLD, TutorialStep_IntroduceBuyGold);

struct TutorialStep_UnlockVault : TutorialStepController {
    // Includes IsTooLate, so an unlocked vault makes both true. In stage 4 with vault 1 open the
    // lesson is needless, though the stage alone would not make it so.
    bool IsNeedless() const override { return IsPastStage(4) || IsTooLate(); }
    // Asks the vault itself and not the record of lessons, so a vault opened without the lesson
    // counts too.
    bool IsTooLate() const override { return Player().PlayerVaultOperation->IsUnlockedVault(1); }

    void SetupTutorial() override {
        Add(Talk{.gate = {.when = Unlocked(UnlockFeatureType::Vaults)},
                 .lines = {First("convo_unlock_tipping_char1_1"), Second("convo_unlock_tipping_char2_1")}});
        Add(Focus{.control = TutorialKey::HOME_VAULT_BUTTON});
        // The flag for tips is set by the tap and not at set up, so it stays untouched for a
        // player who has not come to this button.
        Add(Focus{.gate = {.in = ModalIds::VAULT},
                  .control = TutorialKey::UNLOCK_VAULT_BUTTON,
                  .border = {30, 30},
                  .onTap = [] { Get<OrderProcessManager>().SetGenerateTipForTutorial(true); }});
    }
};
LESSON(UNLOCK_VAULT, TutorialStep_UnlockVault);

struct TutorialStep_IntroduceEventRush : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(5); }

    void SetupTutorial() override {
        // Only the talk carries the unlock condition. The step after it has no gate of its own and
        // relies on the order in which the two are added.
        Add(Monologue({.when = Unlocked(UnlockFeatureType::EventRush)}, {"convo_unlock_event_rush_char1_1"}));
        Add(Focus{.control = TutorialKey::HOME_EVENT_RUSH_BUTTON});
    }
};
LESSON(INTRODUCE_EVENT_RUSH, TutorialStep_IntroduceEventRush);

}  // namespace
}  // namespace Runtime::Lesson
