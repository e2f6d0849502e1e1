/*
 * Chooses which tutorials a stage offers and hands them to TutorialManager. An event offer gets a
 * single lesson of its own. Elsewhere SetupTutorial puts the stage's conversation first, if there
 * is one, and then the lessons from the table that this stage has reached.
 */
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/tables/world/ConversationTutConfig.h"
#include "core/util/Constants.h"
#include "gameplay/stage/GameplayManager.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

struct Lessons {
    int fromStage;  ///< of the first world; later worlds have all
    std::vector<TutorialId> ids;
};

const std::vector<Lessons>& AllLessons() {
    using enum TutorialId;
    // Rows must stay sorted by fromStage, since SetupTutorial stops at the first one that lies
    // ahead.
    static const std::vector<Lessons> lessons = {
        {1, {UNLOCK_UPGRADE, INTRODUCE_NEXT_MAP, INTRODUCE_BOOST_ADS, MAP1_END_MAP_CUTSCENE}},
        {2, {INTRODUCE_STAGE_QUEST, INTRODUCE_BUY_GOLD}},
        {3,
         {MAP3_FIRST_CONVERSATION, RECEIVE_LOOTING_CURRENCY, SELECT_CHARACTER, LOOTING, FIGHT_BOSS, OPEN_GACHA_CHEST,
          EQUIP_ITEM}},
        {4, {MAP4_FIRST_CONVERSATION, UNLOCK_VAULT, INTRODUCE_ARENA}},
        {5, {OPEN_GACHA_CHARACTER_CHEST, INTRODUCE_CHARACTER, INTRODUCE_CHARACTER_COLLECTION, INTRODUCE_EVENT_RUSH}},
        {6, {INTRODUCE_BATTLE_PET}}};
    return lessons;
}

// With no steps the manager is left untouched. Otherwise the steps are set before the tutorial is
// turned on.
void Teach(const std::vector<int>& steps) {
    if (steps.empty()) return;
    Get<TutorialManager>().SetupTutorialSteps(steps);
    Get<TutorialManager>().TurnOnTutorial();
}

}  // namespace

engine::Task<> GameplayManager::SetupTutorial() {
    // This flag skips everything below, the packs of an event offer included.
    if (Get<RemoteConfigManager>().GetIAPEnableForReview()) co_return;
    if (IsInEventOffer()) {
        TriggerPacksOnOffer();
        co_return Teach({int(TutorialId::INTRODUCE_EVENT_OFFER)});
    }
    const engine::Token token = StageToken();
    // Read before the wait, so that both belong to the stage whose token was taken.
    const int worldId = CurrentWorldId(), stageId = CurrentStageId();
    const auto talks = co_await Get<DataConfigManager>().Load<ConversationTutConfig>();
    token.throwIfCancelled();
    std::vector<int> steps;
    if (talks->TryGetConversationTut(worldId, stageId))
        steps.push_back(TutorialConstants::GetTutorialIdForConversationTutNewStage(stageId, worldId));
    for (const Lessons& lessons : AllLessons()) {
        // In world 1, stage 3 takes the first three rows, 4 + 2 + 7 = 13 lessons, and stops at the
        // row for stage 4. From world 2 on the test never stops the loop, so even stage 1 gets all
        // rows.
        if (worldId < 2 && stageId < lessons.fromStage) break;
        for (const TutorialId id : lessons.ids) steps.push_back(int(id));
    }
    Teach(steps);
}

void GameplayManager::TurnOffTutorial() { Get<TutorialManager>().TurnOffTutorial(false); }
bool GameplayManager::IsTutorialRunning(TutorialId tutorialId) {
    return Get<TutorialManager>().IsRunning(int(tutorialId));
}

}  // namespace Runtime
