// The ranking of a season, and the claim that it leaves.
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/RemoteConfigManager.h"
#include "core/config/RemoteGeneralConfig.h"
#include "core/messages/EventOfferMessages.h"
#include "core/tables/event_offer/EventsOfferBotsConfig.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/Ranking.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

RankBoard PlayerEventOfferOperation::BoardOf(int64_t seasonId) const {
    return {Runtime::EventId::EventOffer, seasonId};
}

// Says that the state of the owed reward has changed. The message carries no data, so whoever
// listens has to read the new state from the operation, and the fields must be written before this
// is called.
void PlayerEventOfferOperation::AnnounceOwed() const {
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatePreviousEventRewardStateMessage{});
}

std::string PlayerEventOfferOperation::CurrentDocumentId() const { return _data->CurrentDocumentId; }

// The id is stored before the table is awaited, so `CurrentDocumentId` gives the new one while the
// bots are still being made. An empty id only clears it and leaves the old bots in place. The
// local reference keeps the data alive across both waits, and the bots are written through it
// rather than through `this`.
engine::Task<> PlayerEventOfferOperation::SetCurrentDocumentId(std::string documentId) {
    const engine::Ref<PlayerEventOfferData> data = _data;
    data->CurrentDocumentId = documentId;
    if (documentId.empty()) co_return;
    // Length in days, and whether the season uses an adaptive data set: 259200 seconds between
    // start and end make 3.
    const RankBots::Season season{(data->EventEndTime - data->EventStartTime).totalSeconds() / 86400,
                                  data->AdaptiveDataId != 0};
    const auto table = co_await Get<DataConfigManager>().Load<EventsOfferBotsConfig>(
        DataConfigKeys::GetEventOfferBotsConfig(data->CurrentDataId));
    const int count = Get<RemoteConfigManager>().GetGeneralConfig().EventOfferBots;
    data->Bots = co_await RankBots::Generate(documentId, table->GetData().tiers, count, season);
}

// The bots' scores depend on the hours since the start. The clock stops at the end of the season,
// so their rows no longer move after it: in a season of 72 hours, a look 80 hours after the start
// still gives the rows of hour 72.
RankRows PlayerEventOfferOperation::GetBotsDisplayData() const {
    const engine::DateTime until = std::min(ShopRules::Now(), _data->EventEndTime);
    return RankBots::Rows(_data->Bots, (until - _data->EventStartTime).totalSeconds() / 3600);
}

// Builds the ranking from the score, the bots and the cloud table, and keeps only the player's
// place; the rows go back to the caller. It is stored and saved before the message goes out, so a
// listener that asks `RankOrder` gets the new place. The thresholds come from `_tables`, so the
// tables should be loaded by then.
RankRows PlayerEventOfferOperation::CheckAndUpdateRankStates() {
    // Until a table is joined the device's copy is that of the season before.
    const auto table = CurrentDocumentId().empty() ? nullptr : _generalRankOperation->GetCloudRankData(RANK_TARGET);
    const Ranking ranking = Ranking::Of(Score(), GetBotsDisplayData(), table, _tables->rankRewards.thresholds);
    _data->RankOrder = ranking.playerRank;
    Get<SaveLoadManager>().SaveForEventOfferDataOnly();
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedRankOrderMessage{});
    return ranking.rows;
}

int PlayerEventOfferOperation::RankOrder() const { return _data->RankOrder; }

// Only stores the place and the members. Unlike `CheckAndUpdateRankStates`, it neither saves nor
// publishes.
void PlayerEventOfferOperation::CacheRankOrder(int rankOrder, RankRows members) {
    _data->RankOrder = rankOrder;
    _data->CacheRankMembers = std::move(members);
}

// Copies what a later claim needs out of the current fields, so it has to run before a new season
// overwrites them. The stage table is read without waiting and must already be loaded;
// `CalculateNotClaimStageAndRankRewards` awaits it for this data set.
void PlayerEventOfferOperation::KeepEndedSeason() {
    PlayerEventOfferData& d = *_data;
    d.PreviousDataId = d.CurrentDataId;
    d.PreviousVisualId = d.CurrentVisualId;
    d.PreviousAdaptiveDataId = d.AdaptiveDataId;
    const auto table = Get<DataConfigManager>().GetData<EventsOfferStageRewardsConfig>(
        DataConfigKeys::GetEventOfferStageRewardsConfig(DataId()));
    const EventOfferProgress progress = EventOfferProgress::Of(table->GetData(), d.AdaptiveDataId, Score());
    // The tier the player was working in, not that of the last stage reached. With stages at 100
    // and 200 in tier 1 and one at 300 in tier 2, a score of 250 has reached the stage at 200 but
    // keeps tier 2. A score of 50 has reached nothing, and both ids become -1.
    const int lastTier = (progress.HasNext() ? progress.nextTier : progress.reachedTier).tierId;
    d.PreviousStageRewardId = progress.HasReached() ? progress.reached.rewardId : -1;
    d.PreviousTierRewardId = progress.HasReached() ? lastTier : -1;
    // The rows are frozen here, since `_data->Bots` belongs to whichever season is current.
    // Without an earned place the list stays empty.
    d.PreviousBots = HasEarnedPlace() ? GetBotsDisplayData() : RankRows::make();
}

// Ranks against the rows that `KeepEndedSeason` froze, so the bots of a newer season have no part
// in it.
engine::Task<bool> PlayerEventOfferOperation::FindPreviousRank(Ranking::Thresholds thresholds) {
    return FindFinalRank(_data->PreviousBots, thresholds);
}

bool PlayerEventOfferOperation::ClaimedPreviousRewards() const { return !_data->NotReceivePrevRankRewards; }

// The place and the stage are logged before `CloseOwed` ends the claim. The frozen bots are
// dropped first, as the log doesn't use them.
void PlayerEventOfferOperation::ClaimPreviousRewards() {
    _data->PreviousBots = RankRows::make();
    Get<FirebaseManager>().LogEvent(
        FirebaseEvents::CLAIM_EVENT_REWARD,
        {{"data_id", DataId()}, {"rank_order", PreviousRankOrder()}, {"passed_stage", PreviousRewardId()}});
    CloseOwed();
}

// Opens the claim again. The place goes back to 0 before the announcement, so listeners see both
// changes together.
void PlayerEventOfferOperation::UnclaimPreviousRewards() {
    _data->NotReceivePrevRankRewards = true;
    _data->PreviousRankOrder = 0;
    AnnounceOwed();
}

void PlayerEventOfferOperation::SetPreviousRank(int rankOrder) { _data->PreviousRankOrder = rankOrder; }
int PlayerEventOfferOperation::PreviousRankOrder() const { return _data->PreviousRankOrder; }
RankRows PlayerEventOfferOperation::PreviousBots() const { return _data->PreviousBots; }
// A saved id outside 1 to 6 is pulled to the nearer end: 0 becomes 1, and 9 becomes 6.
int PlayerEventOfferOperation::PreviousVisualId() const { return std::clamp(_data->PreviousVisualId, 1, 6); }
int PlayerEventOfferOperation::PreviousDataId() const { return _data->PreviousDataId; }
int PlayerEventOfferOperation::PreviousSeasonId() const { return _data->PreviousSeasonId; }
int PlayerEventOfferOperation::PreviousAdaptiveDataId() const { return _data->PreviousAdaptiveDataId; }
std::string PlayerEventOfferOperation::PreviousDocumentId() const { return _data->PreviousDocumentId; }
// -1 when the season ended before its first stage; the tier id follows the same rule.
int PlayerEventOfferOperation::PreviousRewardId() const { return _data->PreviousStageRewardId; }
int PlayerEventOfferOperation::PreviousRewardTierId() const { return _data->PreviousTierRewardId; }
engine::BigInt PlayerEventOfferOperation::PreviousValue() const { return _data->PreviousValue; }

}  // namespace Runtime
