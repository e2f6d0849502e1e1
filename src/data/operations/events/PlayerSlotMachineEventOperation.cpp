/*
 * Runs the slot machine season on the shared board base: it supplies the table rows and document
 * columns, logs the season's start, end and milestones, and keeps the collected sets and the owed
 * dishes. The table must be loaded before Row() and what builds on it can answer, so
 * CheckAndInitSlotMachineEvent loads it first. Changes to the sets are written to the document
 * before the message goes out, so a listener that reads back finds the new state.
 */
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/SlotMachineSpin.h"

namespace Runtime {

// The data handle is copied into the base and not moved. The two macros read through it in the
// same argument list, whose evaluation order isn't fixed, and the body uses it again afterwards.
PlayerSlotMachineEventOperation::PlayerSlotMachineEventOperation(
    engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
    engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
    : PlayerMiniGameEventOperationBase(
          {Runtime::EventId::SlotMachine, QuestGroupType::SlotMachine, ResourceEarnSourceType::StartSlotMachine,
           ResourceEarnSourceType::DailySlotMachine, ResourceEarnSourceType::ClaimMilestoneSlotMachine,
           ResourceEarnSourceType::QuestSlotMachine},
          {Runtime::RewardAdsType::GetSlotMachineCoin, ResourceEarnSourceType::SlotMachineBuyCoin,
           ResourceSpendSourceType::SlotMachineBuyCoin},
          MINI_EVENT_SEASON_FIELDS(data, SlotMachine), MINI_EVENT_BOARD_FIELDS(data, SlotMachine), data, worldData,
          generalRankOperation) {
    // Lets LevelUpSet and ClaimSetReward index and add without a null test. The owed dishes aren't
    // covered here, so OwedDishes() tests for itself.
    MakeIfAbsent(data->SlotMachineSets, data->SlotMachineSetClaimedRewards);
}

engine::Task<bool> PlayerSlotMachineEventOperation::CheckAndInitSlotMachineEvent(int eventId, int dataId, int visualId,
                                                                                 engine::DateTime startTime,
                                                                                 engine::DateTime endTime) {
    // Must finish before CheckAndInit, as the rows of this event are read from this table.
    co_await Get<DataConfigManager>().Load<SlotMachineEventConfig>();
    co_return CheckAndInit({eventId, dataId, visualId, startTime, endTime, 5, true});
}

// Follows DataId(), so the same call gives another row once the season changes. Don't hold the
// reference across such a change.
const SlotMachineEventConfigItem& PlayerSlotMachineEventOperation::Row() const {
    return Get<DataConfigManager>().GetData<SlotMachineEventConfig>()->GetData(DataId());
}

// Takes the data id as an argument, so it can also answer for a season other than the running one.
MiniEventSeason::SeasonRow PlayerSlotMachineEventOperation::RowOf(int dataId) const {
    return SeasonRow::Of(Get<DataConfigManager>().GetData<SlotMachineEventConfig>()->GetData(dataId));
}

PlayerMiniGameEventOperationBase::CoinRow PlayerSlotMachineEventOperation::Coins() const {
    return CoinRow::Of(Row(), Row().coinInGemPack);
}

void PlayerSlotMachineEventOperation::AnnounceProgress() const {
    WorldMessenger::Publish(SlotMachineScope{}, UpdateSlotMachineProgressStateMessage{});
}

void PlayerSlotMachineEventOperation::BeginGame() {
    // Without this and the next step, pieces and unpaid dishes of the last season would carry over
    // into the new one.
    Sets().Clear();
    SetOwedDishes({});
    Get<FirebaseManager>().LogStartMiniEvent(EventId(), CurrentSeasonId());
}

void PlayerSlotMachineEventOperation::KeepEndedSeason() {
    // Season id 0 means that no season has run, so there is no end to log. The id is read before
    // the base does its part.
    if (CurrentSeasonId() != 0) Get<FirebaseManager>().LogEndMiniEvent(EventId(), CurrentSeasonId());
    PlayerMiniGameEventOperationBase::KeepEndedSeason();
}

void PlayerSlotMachineEventOperation::ClaimMilestoneRewards(int milestoneId) {
    PlayerMiniGameEventOperationBase::ClaimMilestoneRewards(milestoneId);
    // Read after the base has handled the claim, so the logged milestone is the target as it
    // stands then, not the milestoneId passed in.
    Get<FirebaseManager>().LogMiniEventMilestone(EventId(), CurrentTargetMilestoneId(), CurrentSeasonId());
    AnnounceDaily();
}

// ---- Sets

std::vector<int32_t> PlayerSlotMachineEventOperation::OwedDishes() const {
    // A null list counts as nothing owed. The answer is a copy, so it stays valid when
    // SetOwedDishes replaces the list.
    const engine::List<int32_t>& dishes = _data->SlotMachineOwedDishes;
    return dishes ? std::vector<int32_t>(dishes.begin(), dishes.end()) : std::vector<int32_t>();
}

void PlayerSlotMachineEventOperation::SetOwedDishes(const std::vector<int32_t>& dishes) {
    // Replaces the whole list. An empty argument leaves an empty list behind, not a null one.
    _data->SlotMachineOwedDishes = engine::List<int32_t>::make();
    for (const int32_t dish : dishes) _data->SlotMachineOwedDishes.add(dish);
}

bool PlayerSlotMachineEventOperation::SettleOwedTurn() { return SlotMachineSpin::SettleOwed(); }

MiniEventSets PlayerSlotMachineEventOperation::Sets() const {
    return {_data->SlotMachineSets, _data->SlotMachineSetClaimedRewards, Row().numberRequireMakeSet};
}

void PlayerSlotMachineEventOperation::LevelUpSet(int setId) {
    // A reference into the map, so the increment below is stored directly. A set not seen before
    // starts at 0.
    int32_t& level = _data->SlotMachineSets[setId];
    // With 3 pieces required, the calls give 1, 2, 3, and a fourth returns without a message. The
    // test for above 0 lets the first piece in even when the required number is 0.
    if (level > 0 && level >= Row().numberRequireMakeSet) return;
    level++;
    WorldMessenger::Publish(SlotMachineScope{}, UpdateSlotMachineClaimSetStateMessage{});
}

// Records the number only. It neither checks MiniEventSets::CanClaim nor pays the reward.
void PlayerSlotMachineEventOperation::ClaimSetReward(int setRequired) {
    _data->SlotMachineSetClaimedRewards.add(setRequired);
    WorldMessenger::Publish(SlotMachineScope{}, UpdateSlotMachineClaimSetStateMessage{});
}

bool PlayerSlotMachineEventOperation::ShouldClaimSetAll() const {
    // Compares with the number of reward rows: with 5 rows it turns true at 5 unlocked sets. The
    // cast keeps the comparison signed.
    return NumberSetUnlocked() >= int(Row().setRewards.size());
}

void PlayerSlotMachineEventOperation::ClaimAllSetReward() {
    // Empties the collection so that it can be filled again within the same season. No reward is
    // paid here.
    Sets().Clear();
    WorldMessenger::Publish(SlotMachineScope{}, UpdateSlotMachineClaimSetStateMessage{});
}

void PlayerSlotMachineEventOperation::ResetRollForTest() {
    Sets().Clear();
    // Zeroing this balance resets the milestone progress, which is read from it. No message is
    // published.
    ZeroBalance(MilestoneMoneyType());
}

}  // namespace Runtime
