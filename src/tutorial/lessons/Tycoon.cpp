// The second stage teaches quests and the shop; the fourth its big target and the vault.
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/StageParts.h"
#include "gameplay/stalls/Stall.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

struct TutorialStep_IntroduceStageQuest : TutorialStepController {
    bool IsNeedless() const override {
        const auto claimed = Player().PlayerData->World()->StageQuestsClaimedRewardsWithSavedIds;
        return IsPastStage(2) || (claimed && claimed.size() > 0);
    }

    void SetupTutorial() override {
        Add(Focus{.gate = {.when = [] { return Get<OrderProcessManager>().IsFirstOrderProcessed(); },
                           .showsWhileWaiting = true},
                  .control = TutorialKey::HOME_STAGE_QUEST,
                  .border = {15, 15}});
    }
};
LESSON(INTRODUCE_STAGE_QUEST, TutorialStep_IntroduceStageQuest);

struct TutorialStep_IntroduceBuyGold : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(2); }

    void SetupTutorial() override {
        Add(Talk{.gate = {.when = Unlocked(UnlockFeatureType::Shop)},
                 .lines = {First("convo_unlock_shop_char1_1")},
                 .characters = 1});
        Add(Focus{.control = TutorialKey::HOME_SHOP_BUTTON, .hand = Hand::Down});
        Add(Focus{.gate = {.in = ModalIds::SHOP},
                  .control = TutorialKey::BUY_GOLD_FREE_BUTTON,
                  .framed = TutorialKey::GOLD_FREE_PANEL,
                  .border = {30, 30}});
    }
};
LESSON(INTRODUCE_BUY_GOLD, TutorialStep_IntroduceBuyGold);

struct TutorialStep_UnlockVault : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(4) || Player().PlayerVaultOperation->IsUnlockedVault(1); }

    void SetupTutorial() override {
        Add(Talk{.gate = {.when = Unlocked(UnlockFeatureType::Vaults)},
                 .lines = {First("convo_unlock_tipping_char1_1"), Second("convo_unlock_tipping_char2_1")}});
        Add(Focus{.control = TutorialKey::HOME_VAULT_BUTTON});
        Add(Focus{.gate = {.in = ModalIds::VAULT},
                  .control = TutorialKey::UNLOCK_VAULT_BUTTON,
                  .border = {30, 30},
                  .onTap = [] { Get<OrderProcessManager>().SetGenerateTipForTutorial(true); }});
    }
};
LESSON(UNLOCK_VAULT, TutorialStep_UnlockVault);

// ---- The big target

Ref<MainStageTarget> Target() {
    const Ref<StageContainer>& stage = Get<GameplayManager>().StageContainer();
    return stage ? stage->MainStageTarget() : nullptr;
}

engine::vec3 ViewOfTheTarget() {
    const Ref<ScrollToPoint> marker = engine::scene().find<ScrollToPoint>();
    return marker ? marker->object().position() : engine::vec3(0);
}

engine::vec3 ViewOfTheFirstStall() { return Get<GameplayManager>().CurrentStalls().at(0)->object().position(); }

Task<> BringTargetOn(engine::Token) { return Target() ? Target()->FinishSetUpForTuts(true) : Task<>(); }
Task<> PresentTargetsDeath(engine::Token) { return Target() ? Target()->PresentDeathAsync() : Task<>(); }

bool IsTargetsTimeUp() { return Target() && (!Target()->CanAttack() || Unlocked(UnlockFeatureType::Arena)()); }

Task<> FinishTargetOff(engine::Token token) {
    Target()->ForceKill();
    return BackToTheStalls(token);
}

struct TutorialStep_Map4_FirstTalk : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(4) || HasSettledIn(); }

    void SetupTutorial() override {
        Add(Talk{.lines = {First("conversation_map4_char1_tut1_1"), Second("conversation_map4_char2_tut1_1")},
                 .hidesHome = true,
                 .scroll = {ViewOfTheTarget, 4},
                 .after = BringTargetOn,
                 .scrollBack = {ViewOfTheFirstStall, 5},
                 .onExit = [] {
                     if (Target()) Target()->StopWaitingForTutorial();
                 }});
    }
};
LESSON(MAP4_FIRST_CONVERSATION, TutorialStep_Map4_FirstTalk);

struct TutorialStep_IntroduceArena : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(4) || Player().PlayerPVPArenaOperation->CurrentFight() > 0; }

    void SetupTutorial() override {
        Add(Talk{.gate = {.when = IsTargetsTimeUp, .prepare = FinishTargetOff},
                 .lines = {First("conversation_map4_char1_tut2_1"), Second("conversation_map4_char2_tut2_1")},
                 .hidesHome = true,
                 .scroll = {ViewOfTheTarget, 4},
                 .before = PresentTargetsDeath});
    }
};
LESSON(INTRODUCE_ARENA, TutorialStep_IntroduceArena);

}  // namespace
}  // namespace Runtime::Lesson
