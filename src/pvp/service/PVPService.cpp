/*
 * Takes the signed-in player through the PVP arena: closing the old season, entering the new one,
 * refreshing opponents and ranking at a visit, and settling ratings after a fight. The methods
 * change the player's local operation, exchange documents through PVPSeasonStore and save locally.
 * CheckRankOldSeason belongs before CheckAndInitPlayerInNewSeason, because it works from the local
 * season, table and rank that the latter resets. Lobby requests pass through Answer, which drops
 * late replies; the two fight updates await the store directly, so leaving the lobby does not
 * discard their result.
 */
#include "pvp/service/PVPService.h"

#include <cmath>

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPUtil.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "pvp/service/PVPSeasonStore.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::Token;

namespace {

// Looked up afresh at each call, so after an await it can be another player's operation.
PlayerPVPArenaOperation& OwnSide() { return *Get<SaveLoadManager>().PlayerPVPArenaOperation; }
std::string OwnId() { return Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId(); }
float OwnPower() { return Get<SaveLoadManager>().PlayerLootingOperation->GetCombatPower(); }

// The values follow the field order of PVPTable: id, start rank, platform, range type. All four
// are ints, so a swapped pair would still compile.
PVPTable OwnTable() {
    return {OwnSide().SeasonTableId(), OwnSide().Rank(), OwnSide().SeasonPlatform(), OwnSide().SeasonRangeType()};
}

/// An answer that comes after the lobby was left changes nothing, nor does one for a player whose place another has
/// taken since.
template <class T>
Task<T> Answer(Task<T> request, Token token) {
    const Ref<PlayerPVPArenaOperation> asker = &OwnSide();
    T answer = co_await request;
    // Both checks leave by exception, so the code after an awaited Answer runs only for the player
    // who asked and needs no check of its own.
    token.throwIfCancelled();
    if (asker != &OwnSide()) throw engine::Cancelled();
    co_return answer;
}

// The numbers rise in the order of loading, except 20, which falls between 2 and 3 when no profile
// is stored yet.
void TrackLoadingStep(int step) { Get<FirebaseManager>().LogEvent("tracking_crash", {{"step", step}}); }

int ChangedElo(int elo, int delta) {
    // The sum is formed in 64 bits so that it cannot overflow before it is clamped. A rating of 5
    // with a change of -14 ends at 1.
    return int(std::clamp<int64_t>(int64_t(elo) + delta, 1, PVPProfiles::HIGHEST_ELO));
}

// A drop in power counts as much as a gain. Costumes are compared in order, so the same ones in
// another order also count as a change. The rating is not looked at.
bool IsWorthAnUpload(const PVPPlayer& stored, const PVPPlayer& own) {
    const auto worn = [](const PVPPlayerCostumeData& c) { return std::tuple(c.Id, c.Level, c.Stars, c.RarityType); };
    const float change = PlayerPVPArenaOperation::GetCombatPower(own) - PlayerPVPArenaOperation::GetCombatPower(stored);
    return std::abs(change) >= PVPArenaConstant::PVP_UPDATE_POWER_OFFSET || stored.Stage != own.Stage ||
           !std::ranges::equal(stored.Costumes.items(), own.Costumes.items(), {}, worn, worn);
}

/// What opponents wrote is taken in before anything is written over it.
Task<bool> ExchangeOwnProfile(PVPSeasonStore season, Token token) {
    const PVPSeasonStore::Read stored = co_await Answer(season.LoadPlayer(OwnId()), token);
    // A failed read must not pass for a missing profile, or a new one would be written over what
    // is stored.
    if (stored.isFailed) co_return false;
    const Ref<PVPPlayer> known = stored.player ? stored.player : OwnSide().GetMyCurrentPlayer();
    if (!stored.player) {
        TrackLoadingStep(20);
        // A host that is new in this season may not have come to the own table yet, and lets nobody skip one.
        const auto tableWithRoom = co_await Answer(season.ChooseTable(OwnTable()), token);
        if (!tableWithRoom) co_return false;
        // The smaller number wins: with own table 3, room in table 5 keeps 3, while room in table
        // 1 moves the player to 1.
        known->SeasonTableId = std::min(known->SeasonTableId, *tableWithRoom);
    }
    OwnSide().UpdateLocalPlayerEloFromServer(*known);
    // Fetched after the merge, so that the upload carries the rating just taken in rather than the
    // one from before.
    const Ref<PVPPlayer> own = OwnSide().GetMyCurrentPlayer();
    // Without a stored profile this test is skipped and the upload always follows.
    if (stored.player && !IsWorthAnUpload(*stored.player, *own)) co_return true;
    co_return co_await Answer(season.SaveOwn(*own), token);
}

/// Those above the player's score, then those below; none only when both queries failed.
Task<std::optional<PVPPlayers>> FindSameRankOpponents(Token token) {
    const PVPSeasonStore season(OwnSide().SeasonId());
    const int score = OwnSide().GetMMS(OwnSide().Elo(), OwnPower());
    const auto [higher, lower] =
        OwnSide().RankingRemoteConfig().GetOpponentPoolSplit(PVPArenaConstant::PVP_NUMBER_FIND_OPPONENTS);
    const std::vector<std::string> passedOver = OwnSide().PassedOver();
    std::optional<PVPPlayers> opponents;
    for (const bool above : {true, false}) {
        TrackLoadingStep(above ? 3 : 4);
        engine::cloud::Query query = OwnTable().Closest(score, above);
        *query.limit += int(passedOver.size());
        const auto found = co_await Answer(season.Find(query), token);
        if (!found) continue;
        // The list comes into being with the first query that succeeds, even if that finds nobody.
        // An empty list thus means no opponents, and nullopt means no answer.
        if (!opponents) opponents.emplace();
        int room = above ? higher : lower;
        // The room is counted down last in the condition, so the player himself and those passed
        // over take no place from the others.
        for (const Ref<PVPPlayer>& player : *found)
            if (player->PlayerId != OwnId() && !std::ranges::count(passedOver, player->PlayerId) && room-- > 0)
                opponents->push_back(player);
    }
    co_return opponents;
}

// Works on a copy of the log because the stored log data is cleared before the loop. Current
// opponents are reused without a request; entries whose profile cannot be loaded are left out.
Task<> RebuildLogPlayers(PVPSeasonStore season, Token token) {
    const std::vector<PVPLogItemData> log = OwnSide().GetLogs();
    OwnSide().ClearLogData();
    for (const PVPLogItemData& entry : log) {
        Ref<PVPPlayer> player = OwnSide().GetOpponentDataByPlayerId(entry.PlayerId);
        if (!player) player = (co_await Answer(season.LoadPlayer(entry.PlayerId), token)).player;
        if (player) OwnSide().AddLogData(player);
    }
}

}  // namespace

int64_t PVPService::GetNewestSeasonId() const { return Get<PVPUtil>().CurrentSeason(); }

// ---- From season to season

Task<PVPResultType> PVPService::CheckRankOldSeason(Token token) {
    if (!OwnSide().ShouldLoadPreviousSeasonReward(_newestPVPSeasonId)) co_return PVPResultType::Successful;
    const PVPSeasonStore season(OwnSide().SeasonId());
    const PVPSeasonStore::Read own = co_await Answer(season.LoadPlayer(OwnId()), token);
    // Somebody without a profile in the old season has no reward to fetch, which counts as
    // success. Only a failed read is reported as a failure.
    if (!own.player) co_return own.isFailed ? PVPResultType::Failed : PVPResultType::Successful;
    // The ranking query has no limit, so the standing is worked out from the whole table.
    const auto table = co_await Answer(season.Find(OwnTable().Ranking()), token);
    if (!table) co_return PVPResultType::Failed;

    const int storedPlace = own.player->RankOrder;
    const bool isListed = std::ranges::any_of(*table, [](const auto& player) { return player->PlayerId == OwnId(); });
    PlayerPVPArenaOperation& side = OwnSide();
    const auto standing =
        PlayerPVPArenaOperation::GetPlayerRank(*table, side.OpponentPlayersPVP().items(), {}, own.player);
    side.SetPreviousSeasonReward(side.SeasonId(), side.Rank(),
                                 !isListed && storedPlace >= 1 ? storedPlace : standing.rankOrder, side.Elo(),
                                 side.SeasonPlatform(), standing.players);
    Get<SaveLoadManager>().Save();
    co_return PVPResultType::Successful;
}

Task<PVPResultType> PVPService::CheckAndInitPlayerInNewSeason(Token token) {
    const PVPSeasonStore season(_newestPVPSeasonId);
    const PVPSeasonStore::Read stored = co_await Answer(season.LoadPlayer(OwnId()), token);
    // Leaving here, before the reset, keeps the local state as it was when the season cannot be
    // read.
    if (stored.isFailed) co_return PVPResultType::Failed;
    // Has to be worked out before ResetInNewSeason, as it compares the season still held locally
    // with the newest one.
    const bool isNext = OwnSide().SeasonId() > 0 && _newestPVPSeasonId > OwnSide().SeasonId();
    OwnSide().ResetInNewSeason(OwnPower());
    Get<SaveLoadManager>().Save();

    Ref<PVPPlayer> own = stored.player;
    // A valid rank implies a loaded player, so own is not null when its season is compared.
    const bool isKnown = stored.hasValidRank && own->SeasonId == _newestPVPSeasonId;
    // A clock that ran ahead has shown him this season before he rose to his rank.
    const bool hasRisen = isKnown && isNext && own->SeasonStartRank < OwnSide().Rank();
    if (!isKnown || hasRisen) {
        const std::optional<int> tableId = co_await Answer(season.ChooseTable(OwnTable()), token);
        if (!tableId) co_return PVPResultType::Failed;
        own = OwnSide().GetMyCurrentPlayer();
        // The new profile is built from local data, so the rating already earned in this season is
        // carried over from the stored one.
        if (hasRisen) own->Elo = stored.player->Elo;
        own->SeasonId = _newestPVPSeasonId;
        own->SeasonTableId = *tableId;
        own->PlayDay = Get<PVPUtil>().GetCurrentPlayDayIndex();
        own->SeasonLogData.clear();
        const bool isStored = co_await Answer(season.SaveOwn(*own), token);
        // The local side takes over the new profile only once it is stored, so both agree on the
        // table.
        if (!isStored) co_return PVPResultType::Failed;
    }
    // Both ways meet here: own is either the stored profile as it was read or the new one just
    // saved.
    OwnSide().UpdateDataBasedOnServerDataPVP(*own);
    Get<SaveLoadManager>().Save(true);
    co_return PVPResultType::Successful;
}

// ---- At every visit

Task<PVPResultType> PVPService::RunFindOpponentPlayersAndUpdateCurrentPlayerAsync(Token token) {
    TrackLoadingStep(1);
    if (!OwnSide().ShouldUpdateCurrentDataAndOpponentsData()) co_return PVPResultType::Successful;
    TrackLoadingStep(2);
    const PVPSeasonStore season(_newestPVPSeasonId);
    // Runs before the search because it can change the rating, and the search derives its score
    // from that.
    const bool isExchanged = co_await ExchangeOwnProfile(season, token);
    if (!isExchanged) co_return PVPResultType::Failed;
    std::optional<PVPPlayers> opponents = co_await FindSameRankOpponents(token);
    if (!opponents) co_return PVPResultType::Failed;

    TrackLoadingStep(5);
    // Bots fill the places that the search left open, up to all of them when it found nobody. When
    // both queries failed, the method has already returned.
    const int missing = PVPArenaConstant::PVP_NUMBER_FIND_OPPONENTS - int(opponents->size());
    const PVPPlayers bots = co_await OwnSide().CreateBots(*opponents, missing, token);
    opponents->insert(opponents->end(), bots.begin(), bots.end());
    OwnSide().SetOpponentPlayers(std::move(*opponents));

    TrackLoadingStep(6);
    // Comes after SetOpponentPlayers, since it looks for logged players among the new opponents
    // before it loads any.
    co_await RebuildLogPlayers(season, token);
    TrackLoadingStep(7);
    OwnSide().SyncDataWithLogsData();
    Get<SaveLoadManager>().Save();
    co_return PVPResultType::Successful;
}

Task<PVPResultType> PVPService::GetPlayersRankingInNewestSeasonAsync(Token token) {
    if (!OwnSide().ShouldRefreshRankingData()) co_return PVPResultType::Successful;
    auto table = co_await Answer(PVPSeasonStore(_newestPVPSeasonId).Find(OwnTable().Ranking()), token);
    if (!table) co_return PVPResultType::Failed;
    // An empty answer leaves the earlier ranking data in place and still counts as success.
    if (!table->empty()) {
        // Puts the lowest rating first, the reverse of the query; players with equal ratings keep
        // the order in which they came.
        std::ranges::stable_sort(*table, {}, [](const Ref<PVPPlayer>& player) { return player->Elo; });
        OwnSide().SetLocalPlayersRankingData(std::move(*table));
        Get<SaveLoadManager>().Save();
    }
    co_return PVPResultType::Successful;
}

Task<> PVPService::UpdateDailyRewardAndRank() {
    OwnSide().ResetNewDays();
    // Stays true when no daily update is due, so the place is then worked out below. When one
    // runs, its result decides.
    bool isPlaceOld = true;
    if (OwnSide().ShouldUpdateDaily()) isPlaceOld = co_await OwnSide().UpdateDailyRewardAndUpdateCurrentRank();
    OwnSide().SetPlayDay(Get<PVPUtil>().GetCurrentPlayDayIndex());
    if (isPlaceOld) OwnSide().UpdateCurrentPlayerRankOrder();
    Get<SaveLoadManager>().Save();
}

Task<Ref<PVPPlayer>> PVPService::GetLogPlayer(std::string playerId, Token token) {
    // A player found here costs no request. One that is loaded is added to the log data, so that
    // later calls find him.
    if (const auto known = OwnSide().GetLogDataByPlayerId(playerId)) co_return known;
    const PVPSeasonStore::Read read = co_await Answer(PVPSeasonStore(_newestPVPSeasonId).LoadPlayer(playerId), token);
    if (read.player) {
        OwnSide().AddLogData(read.player);
        OwnSide().SyncDataWithLogsData();
    }
    // Null stands for a failed read as well as for a missing profile.
    co_return read.player;
}

// ---- After a fight

Task<bool> PVPService::UpdateLocalPlayerEloOnServer(int deltaEloPoint, bool isRevenge, std::string opponentId) {
    const PVPSeasonStore season(_newestPVPSeasonId);
    // Copied before the await, so that the id asked for can be compared with whoever is signed in
    // afterwards.
    const std::string ownId = OwnId();
    const Ref<PVPPlayer> stored = (co_await season.LoadPlayer(ownId)).player;
    if (!stored || OwnId() != ownId) co_return false;  // who has signed in meanwhile keeps his own rating
    // The change is added to the stored rating, not the local one, so what opponents wrote is
    // kept: stored 1200 and a gain of 12 make 1212 even if the local rating is 1210.
    stored->Elo = ChangedElo(stored->Elo, deltaEloPoint);
    if (isRevenge && deltaEloPoint > 0) {
        std::vector<PVPLogItemData> log = PVPProfiles::ReadLog(stored->SeasonLogData);
        const auto isDefeat = [&](const auto& fight) { return fight.PlayerId == opponentId && !fight.IsWin; };
        // One successful revenge removes one defeat; a second defeat by the same opponent stays in
        // the log.
        if (const auto avenged = std::ranges::find_if(log, isDefeat); avenged != log.end()) {
            log.erase(avenged);
            stored->SeasonLogData = PVPProfiles::WriteLog(log);
        }
    }
    OwnSide().UpdateLocalPlayerEloFromServer(*stored);
    // Fetched after the local side has taken in the new rating and log, because this is the
    // profile that gets uploaded.
    const Ref<PVPPlayer> own = OwnSide().GetMyCurrentPlayer();
    OwnSide().UpdatePlayerDataAcrossCurrentData(*own);
    Get<SaveLoadManager>().Save();
    season.UpdateOwnAfterFight(*own);
    co_return true;
}

Task<> PVPService::UpdateFightPlayerEloAndRecordLogOnServer(bool isWin, std::string fightPlayerId, int deltaEloPoint) {
    // The bots of the first fights stand in no list of opponents, and may have the id of one who does.
    Ref<PVPPlayer> opponent = OwnSide().CurrentOpponentPlayer();
    if (OwnSide().PlayersForTut().contains(opponent) && opponent->PlayerId == fightPlayerId) {
        // Changes just the object in memory: this way out neither saves nor sends anything.
        opponent->Elo = ChangedElo(opponent->Elo, deltaEloPoint);
        co_return;
    }
    opponent = OwnSide().GetOpponentDataByPlayerId(fightPlayerId);
    if (!opponent) opponent = OwnSide().GetLogDataByPlayerId(fightPlayerId);
    const PVPSeasonStore season(_newestPVPSeasonId);
    const std::string ownId = OwnId();
    // A real opponent is loaded again so that the change applies to his current rating and log.
    // Bots keep their local object. If the load fails, nothing is recorded.
    if (opponent && !opponent->IsBot) opponent = (co_await season.LoadPlayer(fightPlayerId)).player;
    if (!opponent) co_return;

    opponent->Elo = ChangedElo(opponent->Elo, deltaEloPoint);
    if (!opponent->IsBot) {
        std::vector<PVPLogItemData> log = PVPProfiles::ReadLog(opponent->SeasonLogData);
        // The id was taken before the await, so the entry names the player who fought even if
        // another has signed in since.
        log.push_back({ownId, isWin, deltaEloPoint, Get<TimeManager>().NowInSeconds()});
        PVPProfiles::SortNewestFirst(log);
        // Cutting after the sort drops the oldest fights. The minimum matters because resize would
        // pad a shorter log with empty entries.
        log.resize(std::min<size_t>(log.size(), PVPArenaConstant::DISPLAY_LOG_PLAYERS_MAX_COUNT));
        opponent->SeasonLogData = PVPProfiles::WriteLog(log);
        // Follows from the new rating and has to be set before the upload, which sends it along.
        opponent->MMS = float(OwnSide().GetMMS(opponent->Elo, opponent->Power));
        season.UpdateOpponentAfterFight(*opponent);
    }
    OwnSide().UpdatePlayerDataAcrossCurrentData(*opponent);
    Get<SaveLoadManager>().Save();
}

}  // namespace Runtime
