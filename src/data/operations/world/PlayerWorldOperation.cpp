/*
 * Holds the progress of the current stage: stalls, upgrades, stage quests, kill target and play
 * time, along with the favourite food and two timed boosts. Moving to a stage goes through
 * StartStage, which replaces the old progress, and then TellOfNewStage, which reports the saved
 * ids to tracking, quests and other operations. That order matters, because the second step reads
 * what the first has saved. The play time also marks whether a stage has begun: it stays 0 until
 * Begin is called.
 */
#include "data/operations/world/PlayerWorldOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/The.h"
#include "engine/services/Tracking.h"

namespace Runtime {
namespace {

const DefaultConfigItem& defaults() { return Get<DataConfigManager>().GetData<DefaultConfig>()->Data(); }

// Used to save a start in the past, so that a time measured from it is already over.
engine::DateTime secondsAgo(float seconds) { return Get<TimeManager>().Now() - engine::TimeSpan::fromSeconds(seconds); }

/// True when the time starts anew; one that still runs becomes longer.
bool extend(engine::DateTime& end, float seconds) {
    const engine::DateTime now = Get<TimeManager>().Now();
    const bool isOver = now > end;
    // For 600 seconds: an end still 100 seconds away moves to 700 seconds from now, while one that
    // has passed becomes 600 seconds from now.
    end = (isOver ? now : end) + engine::TimeSpan::fromSeconds(seconds);
    return isOver;
}

}  // namespace

PlayerWorldOperation::PlayerWorldOperation(engine::Ref<PlayerWorldData> data,
                                           engine::Ref<PlayerResourceInventoryData> resourceData,
                                           engine::Ref<PlayerLootingData> lootingData)
    : _data(std::move(data)), _resourceData(std::move(resourceData)), _lootingData(std::move(lootingData)) {
    // Collections missing from the saved data are made here, so the methods below can use them
    // without a test.
    if (!_data->Stalls) _data->Stalls = decltype(_data->Stalls)::make();
    if (!_data->Upgrades) _data->Upgrades = decltype(_data->Upgrades)::make();
    if (!_data->StageQuests) _data->StageQuests = decltype(_data->StageQuests)::make();
    if (!_data->StageQuestsClaimedRewardsWithSavedIds)
        _data->StageQuestsClaimedRewardsWithSavedIds = decltype(_data->StageQuestsClaimedRewardsWithSavedIds)::make();
    // An id of 0 means that none was saved yet. The current world is then used up to 9, so world
    // 12 gives 9.
    if (_data->VisualWorldId == 0) _data->VisualWorldId = std::min(_data->CurrentWorldId, 9);
}

int PlayerWorldOperation::VisualWorldId() const { return _data->VisualWorldId; }
int PlayerWorldOperation::CurrentWorldId() const { return _data->CurrentWorldId; }
int PlayerWorldOperation::CurrentStageId() const { return _data->CurrentStageId; }
int PlayerWorldOperation::SelectedFavoriteStallId() const { return _data->SelectedFavoriteStallId; }
engine::DateTime PlayerWorldOperation::TimeStartSelectedFavoriteFood() const {
    return _data->TimeStartSelectedFavoriteFood;
}

void PlayerWorldOperation::StartSelectFavoriteFood(int stallId) {
    _data->SelectedFavoriteStallId = stallId;
    _data->TimeStartSelectedFavoriteFood = Get<TimeManager>().Now();
}
// Nothing is cleared: the start is moved back by exactly one duration, so the selection ends now
// and its stall stays saved.
void PlayerWorldOperation::StopSelectFavoriteFood() {
    _data->TimeStartSelectedFavoriteFood = secondsAgo(defaults().favoriteFoodDuration);
}
void PlayerWorldOperation::SkipDelaySelectFavoriteFood() {
    const auto delay = defaults().favoriteFoodDelay;
    // Goes back far enough for the delay to be over whether duration or delay is the longer. With
    // a delay of 60 and a duration of 90 seconds the start lies 150 seconds back; with a duration
    // of 30 it lies 120 back.
    _data->TimeStartSelectedFavoriteFood = secondsAgo(delay + std::max(delay, defaults().favoriteFoodDuration));
}

// The last argument of the interface is ignored here, so a start from init is handled like any
// other.
void PlayerWorldOperation::SetStageId(int worldId, int stageId, bool) {
    StartStage(worldId, stageId);
    SkipDelaySelectFavoriteFood();
    // Entering the first stage of a world means that the one before it is passed: world 3, stage 1
    // sets the quest for world 2 to 1. As a set value, it doesn't grow when repeated.
    if (stageId == 1) Get<QuestManager>().UpdateQuests(QuestType::PassWorld, worldId - 1, 1, {.setValue = true});
    TellOfNewStage();
    WorldMessenger::Publish(DataScope{}, LifeTimeBattlePassMilestoneUpdatedMessage{});
}

// Resets and reports the stage like SetStageId, but leaves the favourite food, the PassWorld quest
// and the battle pass message alone.
void PlayerWorldOperation::SetStageIdForCheat(int worldId, int stageId) {
    StartStage(worldId, stageId);
    TellOfNewStage();
}

void PlayerWorldOperation::StartStage(int worldId, int stageId) {
    _data->CurrentWorldId = worldId;
    _data->CurrentStageId = stageId;
    // Must follow the new world id, from which it is worked out.
    _data->VisualWorldId = CalculateVisualWorldId();
    _data->Stalls = decltype(_data->Stalls)::make();
    _data->Upgrades = decltype(_data->Upgrades)::make();
    _data->StageQuests = decltype(_data->StageQuests)::make();
    _data->StageQuestsClaimedRewardsWithSavedIds.clear();
    _data->CurrentKillTarget = 0;
    _data->IsFinishedTarget = false;
    // Back to 0, so UpdateTimeplay counts nothing until Begin is called for this stage.
    _data->TimePlayInSeconds = 0;
}

void PlayerWorldOperation::TellOfNewStage() const {
    const int worldId = _data->CurrentWorldId, stageId = _data->CurrentStageId;
    // World and stage joined by a point, such as "3.2" for world 3, stage 2. Both tracking
    // services get the same text.
    const std::string map = std::to_string(worldId) + "." + std::to_string(stageId);
    Get<FirebaseManager>().LogEvent(FirebaseEvents::START_MAP, {{FirebaseUserProperty::MAP, map}});
    engine::the<engine::Attribution>().send("af_level_achieved", {{"event_type", "start_map"}, {"af_level", map}});
    // Quests of the old stage go, matching the stage quest data that StartStage has emptied.
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::StageQuests);
    Get<SaveLoadManager>().PlayerHelperOperation->CheckAndTriggerInviteHelper(worldId, stageId);
    Get<SaveLoadManager>().PlayerGeneralOperation->CheckAndTriggerIntertitialAds(worldId, stageId);
}

// Changes this id alone. The stage, its progress and the visual world stay as they were.
void PlayerWorldOperation::SetCurrentWorldIdForCheat(int worldId) { _data->CurrentWorldId = worldId; }

engine::Map<int32_t, engine::Ref<PlayerStallData>> PlayerWorldOperation::Stalls() const { return _data->Stalls; }
engine::List<int32_t> PlayerWorldOperation::GetUpgrades() const { return _data->Upgrades; }

engine::Ref<PlayerStallData> PlayerWorldOperation::TryGetStallData(int stallId) const {
    const auto* found = _data->Stalls.find(stallId);
    return found ? *found : nullptr;
}

bool PlayerWorldOperation::IsCompletedUpgrade(int upgradeId) const {
    // Ids below 1 count as complete without a look at the list.
    return upgradeId < 1 || _data->Upgrades.contains(upgradeId);
}

bool PlayerWorldOperation::CompleteUpgrade(int upgradeId) {
    // Stops a repeated call before it can add to the quest or the piggy bank a second time.
    if (_data->Upgrades.contains(upgradeId)) return false;
    _data->Upgrades.add(upgradeId);
    Get<QuestManager>().UpdateQuests(QuestType::UnlockUpgrade, 0, 1);
    Get<SaveLoadManager>().PlayerShopOperation->AddPiggyBankGemAfterUpgrade(upgradeId);
    return true;
}

// A single stall at level 1 or above proves that the stage is under way. Without one, the start
// data applies if play hasn't begun or if the gold is below the start amount: 40 gold against a
// start of 100 gives true even after some play.
bool PlayerWorldOperation::ShouldApplyStartData(int64_t startGold) const {
    for (const auto& [id, stall] : _data->Stalls)
        if (stall->Level >= 1) return false;
    return _data->TimePlayInSeconds == 0 || _resourceData->GetResource(MoneyType::Gold) < startGold;
}

engine::BigInt PlayerWorldOperation::CurrentKillTarget() const { return _data->CurrentKillTarget; }
void PlayerWorldOperation::IncreaseKillTarget(const engine::BigInt& value) { _data->CurrentKillTarget += value; }
void PlayerWorldOperation::UpdateFinishedTarget(bool isFinished) { _data->IsFinishedTarget = isFinished; }
bool PlayerWorldOperation::IsFinishedTarget() const { return _data->IsFinishedTarget; }

// Real worlds and stages are numbered from 1, so a 0 in either means that no stage was set yet.
bool PlayerWorldOperation::IsNew() const { return _data->CurrentStageId == 0 || _data->CurrentWorldId == 0; }
int PlayerWorldOperation::PlayTime() const { return int(_data->TimePlayInSeconds); }
/// The greeting is no play: a game that ends there greets again.
void PlayerWorldOperation::UpdateTimeplay(float seconds) {
    // A time of 0 stays 0, however often this is called, until Begin has lifted it.
    if (_data->TimePlayInSeconds > 0) _data->TimePlayInSeconds += seconds;
}
// Sets 1 second to mark that play has begun. A longer time is kept, so 350 seconds stay 350 when
// it is called again.
void PlayerWorldOperation::Begin() { _data->TimePlayInSeconds = std::max(_data->TimePlayInSeconds, 1.f); }
int PlayerWorldOperation::CalculateVisualWorldId() const { return Constants::GetVisualWorldId(_data->CurrentWorldId); }

void PlayerWorldOperation::SetEnableProductive(float seconds) {
    // The message goes out only when the boost starts anew. Adding time to a running one is
    // silent, so listeners must read the end time to learn of it.
    if (extend(_data->TimeEndProductive, seconds))
        WorldMessenger::Publish(LoopOfferAdsScope{}, TriggeredProductiveMessage{});
}
// Follows the same rule as SetEnableProductive, with an end time of its own, so both boosts can
// run together.
void PlayerWorldOperation::SetEnableExtraWorker(float seconds) {
    if (extend(_data->TimeEndExtraWorker, seconds))
        WorldMessenger::Publish(LoopOfferAdsScope{}, TriggeredExtraWorkerMessage{});
}
// The end itself still counts as running, which agrees with extend: there a boost is over only
// after that moment.
bool PlayerWorldOperation::IsEnableProductive() const { return Get<TimeManager>().Now() <= _data->TimeEndProductive; }
bool PlayerWorldOperation::IsEnableExtraWorker() const { return Get<TimeManager>().Now() <= _data->TimeEndExtraWorker; }
engine::DateTime PlayerWorldOperation::ProductiveEnd() const { return _data->TimeEndProductive; }
engine::DateTime PlayerWorldOperation::ExtraWorkerEnd() const { return _data->TimeEndExtraWorker; }

}  // namespace Runtime
