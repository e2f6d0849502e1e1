/*
 * Runs a tournament whose score is a coin balance in the player's wallet. The base class follows
 * the calendar and the reward that is owed, while this class supplies the score, the bots and the
 * prizes. Joining a table fixes the player's prize type and creates his bots. The displayed place
 * counts table and bots together, whereas LoadRanks caches a ranking of the table alone. An owed
 * reward comes first: until it is claimed, no new table is joined, because joining would change
 * the type by which that reward is looked up.
 */
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"

#include <cmath>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/events/IntervalTournamentBotConfig.h"
#include "core/tables/events/IntervalTournamentEventConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::BigInt;
using engine::DateTime;
using engine::Ref;
using engine::Task;

namespace {

constexpr int TOURNAMENT_BOTS = 10;

const IntervalTournamentEventConfigItem& TournamentRow() {
    return Get<DataConfigManager>().GetData<IntervalTournamentEventConfig>()->GetData();
}

}  // namespace

// The base is built before the members, so data can still be read for the season's fields here and
// is moved into _data afterwards.
PlayerIntervalTournamentEventOperation::PlayerIntervalTournamentEventOperation(
    Ref<PlayerSegmentData> data, Ref<PlayerGeneralRankOperation> generalRankOperation,
    Ref<PlayerTrackingOperation> trackingOperation, Ref<PlayerWorldData> worldData)
    : RankedSeason("tournament",
                   {.id = data->IntervalTournamentEventId,
                    .start = data->IntervalTournamentEventStartTime,
                    .end = data->IntervalTournamentEventEndTime,
                    .documentId = data->IntervalTournamentCurrentDocumentId,
                    .isOwed = data->IntervalTournamentNotReceivePrevRankRewards,
                    .finalRank = data->IntervalTournamentPreviousRankOrder,
                    .previousId = data->IntervalTournamentPreviousSeasonId,
                    .previousDocumentId = data->IntervalTournamentPreviousDocumentId,
                    .previousValue = data->IntervalTournamentPreviousValue},
                   std::move(generalRankOperation)),
      _data(std::move(data)),
      _trackingOperation(std::move(trackingOperation)),
      _worldData(std::move(worldData)) {}

PlayerIntervalTournamentEventOperation::~PlayerIntervalTournamentEventOperation() = default;

// ---- The season

int PlayerIntervalTournamentEventOperation::CurrentSeasonId() const { return _data->IntervalTournamentEventId; }

bool PlayerIntervalTournamentEventOperation::IsCanShow() const {
    // Both ends count as running. The start needs its own test, because the remaining time is also
    // positive before the season begins.
    return _data->IntervalTournamentEventStartTime <= Get<TimeManager>().Now() && GetRemainTime() >= 0;
}

bool PlayerIntervalTournamentEventOperation::CanAccess() const {
    return IsCanShow() && _trackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::IntervalTournament);
}

double PlayerIntervalTournamentEventOperation::GetRemainTime() const {
    return (_data->IntervalTournamentEventEndTime - Get<TimeManager>().Now()).totalSeconds();
}

bool PlayerIntervalTournamentEventOperation::CheckAndInitIntervalTournament(int eventId, DateTime startTime,
                                                                            DateTime endTime) {
    const Turn turn = FollowCalendar(eventId, startTime, endTime);
    // Cups are wiped only when a new season has begun. If the same season merely got other times,
    // the answer is also true, but the player keeps his cups.
    if (turn == Turn::Begun) SetSeasonScore(0);
    return turn != Turn::None;
}

SeasonShelf PlayerIntervalTournamentEventOperation::WholeSeason() const {
    // Cups lie in the wallet and not in the document, so their balance has to be named beside the
    // fields.
    return SeasonShelf(_name).Fields(*_data, "IntervalTournament").Balances({MoneyType::IntervalTournamentCoin});
}

void PlayerIntervalTournamentEventOperation::SetSeasonScore(const BigInt& cups) {
    Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::IntervalTournamentCoin, cups, false);
}

void PlayerIntervalTournamentEventOperation::KeepEndedSeason() {
    // The bots are turned into finished rows now, since the next table to be joined overwrites
    // IntervalTournamentBots. LoadRanks later uses these rows to find the final place.
    _data->IntervalTournamentPreviousBots = BotsOfSeason();
}

void PlayerIntervalTournamentEventOperation::AnnounceOwed() const {
    WorldMessenger::Publish(TournamentScope{}, TournamentUpdatePreviousEventRewardStateMessage{});
}

void PlayerIntervalTournamentEventOperation::CheckAndInitDataTypeId() {
    // A new player's first stage isn't stored yet.
    const std::pair reached = std::max(std::pair(_worldData->CurrentWorldId, _worldData->CurrentStageId), {1, 1});
    // Pairs compare the world first and then the stage, and the last row that fits wins, so the
    // table must go from early to late. A player at world 2, stage 5 passes rows for (1,1) and
    // (2,3) but not (3,1), and gets the type of (2,3). If no row fits, the earlier type stays.
    for (const IntervalTournamentEventRankTypeConfigItem& type : TournamentRow().rankTypes)
        if (std::pair(type.unlockWorldId, type.unlockStageId) <= reached)
            _data->IntervalTournamentCurrentTypeId = type.typeId;
}

// ---- Cups and places

int PlayerIntervalTournamentEventOperation::GetEarnCoin(IntervalTournamentActivityType type) const {
    return FirstRow(TournamentRow().activityGivePoints, &IntervalTournamentActivityConfigItem::activityType, type)
        .givePoint;
}

BigInt PlayerIntervalTournamentEventOperation::Points() const {
    return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::IntervalTournamentCoin);
}

ResourceRows PlayerIntervalTournamentEventOperation::RewardsOf(int place) const {
    // Uses the type stored when a table was joined, not the player's present progress. This serves
    // the season before as well, as long as no new table has been joined.
    const auto& type = FirstRow(TournamentRow().rankTypes, &IntervalTournamentEventRankTypeConfigItem::typeId,
                                _data->IntervalTournamentCurrentTypeId);
    return FirstRow(type.rankConfigs, &IntervalTournamentEventRankConfigItem::rankId, place).rewards;
}

RankBoard PlayerIntervalTournamentEventOperation::Board() const { return BoardOf(CurrentSeasonId()); }

const std::string& PlayerIntervalTournamentEventOperation::CurrentDocumentId() const {
    return _data->IntervalTournamentCurrentDocumentId;
}

int PlayerIntervalTournamentEventOperation::RankOrder() const { return _data->IntervalTournamentRankOrder; }

/// A bot has all of a day's cups as soon as that day begins.
RankRows PlayerIntervalTournamentEventOperation::BotsOfSeason() const {
    // After the end, time stands still for the bots, so their final cups don't depend on when the
    // player comes back.
    const DateTime until = std::min(Get<TimeManager>().Now(), _data->IntervalTournamentEventEndTime);
    const double days = (until - _data->IntervalTournamentEventStartTime).totalSeconds() / (24 * 3600);
    // 30 hours after the start is 1.25 days, which rounds up to 2, so the bots are given the cups
    // of 48 hours.
    return RankBots::Rows(_data->IntervalTournamentBots, 24 * std::ceil(days), true);
}

RankRows PlayerIntervalTournamentEventOperation::CheckAndUpdateRankStates() {
    // Without a joined table the stored one may be last season's, so the player is then ranked
    // among the bots alone.
    const Ref<CloudRankData> table =
        CurrentDocumentId().empty() ? nullptr : _generalRankOperation->GetCloudRankData(Board().targetId);
    const Ranking ranking = Ranking::Of(Points(), BotsOfSeason(), table);
    // The place is stored and saved before the message goes out, so a listener that asks RankOrder
    // gets the new one.
    _data->IntervalTournamentRankOrder = ranking.playerRank;
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(TournamentScope{}, IntervalTournamentUpdatedRankOrderMessage{});
    return ranking.rows;
}

// The id is taken by value so that it survives the waits below. An empty id just forgets the table
// and leaves type and bots as they were.
Task<> PlayerIntervalTournamentEventOperation::SetCurrentDocumentId(std::string documentId) {
    _data->IntervalTournamentCurrentDocumentId = documentId;
    if (documentId.empty()) co_return;
    CheckAndInitDataTypeId();  // not before: until then the season before may still have to be paid
    const auto table = co_await Get<DataConfigManager>().Load<IntervalTournamentBotConfig>();
    _data->IntervalTournamentBots =
        co_await RankBots::Generate(documentId, table->GetData().tiers, TOURNAMENT_BOTS, std::nullopt);
}

Task<bool> PlayerIntervalTournamentEventOperation::LoadRanks() {
    // While a reward is owed, the call ends here and the running season is neither joined nor
    // refreshed. That has to wait for a later call, after the claim.
    if (!ClaimedPreviousRewards()) co_return co_await FindFinalRank(_data->IntervalTournamentPreviousBots, {});
    if (!IsCanShow()) co_return true;
    // Both callbacks hold this, and the task goes on using it after the wait, so the operation
    // must stay alive until the task has ended.
    const auto store = [this](std::string documentId) { return SetCurrentDocumentId(documentId); };
    const auto rank = [this](const Ref<CloudRankData>& table) {
        // Bots are left out here, so the cached place can be better than the one
        // CheckAndUpdateRankStates finds.
        const Ranking ranking = Ranking::Of(Points(), {}, table);
        _data->IntervalTournamentCachedRankOrder = ranking.playerRank;
        _data->IntervalTournamentCacheRankMembers = ranking.rows;
    };
    const GeneralRankService::Seat seat{Board(), CurrentDocumentId(), Points(), store, rank};
    co_return co_await Get<GeneralRankService>().JoinOrRefresh(seat);
}

Task<> PlayerIntervalTournamentEventOperation::KeepRanking() {
    const bool competes = Points() > 0 && !Get<AuthenticationManager>().NotHaveAccount();
    // A player who already has a table isn't refreshed here. Joining comes before the ranking
    // below, so that the new table and bots already count in it.
    if (competes && CurrentDocumentId().empty() && ClaimedPreviousRewards()) co_await LoadRanks();
    // Runs for players without cups or an account too: bots gain cups day by day, so a place can
    // change without any play.
    CheckAndUpdateRankStates();
}

// ---- The season before

bool PlayerIntervalTournamentEventOperation::ClaimedPreviousRewards() const {
    return !_data->IntervalTournamentNotReceivePrevRankRewards;
}

int PlayerIntervalTournamentEventOperation::PreviousRankOrder() const {
    return _data->IntervalTournamentPreviousRankOrder;
}

std::optional<ResourceRows> PlayerIntervalTournamentEventOperation::ClaimPreviousRewards() {
    const int place = PreviousRankOrder();
    // A place of 0 means that LoadRanks hasn't found it yet, so the reward goes on waiting and
    // isn't lost.
    if (ClaimedPreviousRewards() || place < 1) return {};
    // The kept rows serve only to find the final place, which is known by now.
    _data->IntervalTournamentPreviousBots = RankRows::make();
    CloseOwed();
    const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
        RewardsOf(place), ResourceEarnSourceType::TournamentRankRewards, std::to_string(place));
    Get<FirebaseManager>().LogEvent("claim_tournament_reward", {{"rank_order", place}});
    return granted;
}

void PlayerIntervalTournamentEventOperation::UnClaimRankRewards() {
    // Just raises the flag again. Place, type and kept bots aren't touched, so
    // ClaimPreviousRewards pays only if a place of 1 or more is still stored.
    _data->IntervalTournamentNotReceivePrevRankRewards = true;
    WorldMessenger::Publish(MiniEventScope{}, UpdateMiniEventRankRewardsMessage{EventId::WeeklyTournament});
}

}  // namespace Runtime
