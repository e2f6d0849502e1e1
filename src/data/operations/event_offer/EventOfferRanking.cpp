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

static void AnnounceClaim() {
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatePreviousEventRewardStateMessage{});
}

std::string PlayerEventOfferOperation::CurrentDocumentId() const { return _data->CurrentDocumentId; }

engine::Task<> PlayerEventOfferOperation::SetCurrentDocumentId(std::string documentId) {
    const engine::Ref<PlayerEventOfferData> data = _data;
    data->CurrentDocumentId = documentId;
    if (documentId.empty()) co_return;
    const RankBots::Season season{(data->EventEndTime - data->EventStartTime).totalSeconds() / 86400,
                                  data->AdaptiveDataId != 0};
    const auto table = co_await Get<DataConfigManager>().Load<EventsOfferBotsConfig>(
        DataConfigKeys::GetEventOfferBotsConfig(data->CurrentDataId));
    const int count = Get<RemoteConfigManager>().GetGeneralConfig().EventOfferBots;
    data->Bots = co_await RankBots::Generate(documentId, table->GetData().tiers, count, season);
}

RankRows PlayerEventOfferOperation::GetBotsDisplayData() const {
    return RankBots::Rows(_data->Bots, _data->EventStartTime, _data->EventEndTime);
}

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

void PlayerEventOfferOperation::CacheRankOrder(int rankOrder, RankRows members) {
    _data->RankOrder = rankOrder;
    _data->CacheRankMembers = std::move(members);
}

engine::Task<> PlayerEventOfferOperation::CalculateNotClaimStageAndRankRewards(bool isNewEventAppear) {
    const engine::Ref<PlayerEventOfferOperation> self(this);
    const auto isDue = [&] {
        // One that a wrong clock began too early isn't over.
        const bool isOver = GetRemainTime() < 0 || (isNewEventAppear && GetRemainTimeToStart() <= 0);
        const bool isPaid = _data->PreviousSeasonId == EventId() && _data->PreviousValue > 0;
        return isOver && !isPaid && !_data->NotReceivePrevRankRewards && DataId() >= 1;
    };
    if (!isDue()) co_return;
    const auto table = co_await Get<DataConfigManager>().Load<EventsOfferStageRewardsConfig>(
        DataConfigKeys::GetEventOfferStageRewardsConfig(DataId()));
    SaveLoadManager& player = Get<SaveLoadManager>();
    if (!isDue() || player.PlayerEventOfferOperation != self) co_return;

    PlayerEventOfferData& d = *_data;
    d.PreviousDataId = d.CurrentDataId;
    d.PreviousVisualId = d.CurrentVisualId;
    if (std::exchange(d.PreviousSeasonId, d.CurrentEventId) != d.CurrentEventId) d.PreviousPaidStageId = 0;
    d.PreviousAdaptiveDataId = d.AdaptiveDataId;
    d.PreviousDocumentId = d.CurrentDocumentId;
    d.PreviousRankOrder = 0;
    d.PreviousValue = Score();
    player.PlayerResourceOperation->SetResource(MoneyType::EventRankCurrency, 0, false);

    const EventOfferProgress progress = EventOfferProgress::Of(table->GetData(), d.AdaptiveDataId, d.PreviousValue);
    const int lastTier = (progress.HasNext() ? progress.nextTier : progress.reachedTier).tierId;
    d.PreviousStageRewardId = progress.HasReached() ? progress.reached.rewardId : -1;
    d.PreviousTierRewardId = progress.HasReached() ? lastTier : -1;
    d.NotReceivePrevRankRewards = IsPreviousRankPaid() ? d.PreviousStageRewardId > d.PreviousPaidStageId
                                                       : progress.HasReached() || d.PreviousValue > 0;
    d.PreviousBots = d.NotReceivePrevRankRewards ? GetBotsDisplayData() : RankRows::make();
    if (d.NotReceivePrevRankRewards) player.Save(true);  // the empty score never without its claim
    AnnounceClaim();
}

bool PlayerEventOfferOperation::ClaimedPreviousRewards() const { return !_data->NotReceivePrevRankRewards; }

void PlayerEventOfferOperation::ClaimPreviousRewards() {
    _data->NotReceivePrevRankRewards = false;
    _data->PreviousBots = RankRows::make();
    Get<FirebaseManager>().LogEvent(
        FirebaseEvents::CLAIM_EVENT_REWARD,
        {{"data_id", DataId()}, {"rank_order", PreviousRankOrder()}, {"passed_stage", PreviousRewardId()}});
    _data->PreviousRankOrder = 0;
    AnnounceClaim();
}

void PlayerEventOfferOperation::UnclaimPreviousRewards() {
    _data->NotReceivePrevRankRewards = true;
    _data->PreviousRankOrder = 0;
    AnnounceClaim();
}

void PlayerEventOfferOperation::SetPreviousRank(int rankOrder) { _data->PreviousRankOrder = rankOrder; }
int PlayerEventOfferOperation::PreviousRankOrder() const { return _data->PreviousRankOrder; }
RankRows PlayerEventOfferOperation::PreviousBots() const { return _data->PreviousBots; }
int PlayerEventOfferOperation::PreviousVisualId() const { return std::clamp(_data->PreviousVisualId, 1, 6); }
int PlayerEventOfferOperation::PreviousDataId() const { return _data->PreviousDataId; }
int PlayerEventOfferOperation::PreviousSeasonId() const { return _data->PreviousSeasonId; }
int PlayerEventOfferOperation::PreviousAdaptiveDataId() const { return _data->PreviousAdaptiveDataId; }
std::string PlayerEventOfferOperation::PreviousDocumentId() const { return _data->PreviousDocumentId; }
int PlayerEventOfferOperation::PreviousRewardId() const { return _data->PreviousStageRewardId; }
int PlayerEventOfferOperation::PreviousPaidRewardId() const { return _data->PreviousPaidStageId; }
bool PlayerEventOfferOperation::IsPreviousRankPaid() const { return _data->PreviousPaidStageId != 0; }
int PlayerEventOfferOperation::PreviousRewardTierId() const { return _data->PreviousTierRewardId; }
engine::BigInt PlayerEventOfferOperation::PreviousValue() const { return _data->PreviousValue; }

}  // namespace Runtime
