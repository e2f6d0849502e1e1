/*
 * Reads and writes the profiles of one PVP season, kept in a collection named after the season id.
 * PVPTable builds the queries, Find and Count run them, and ChooseTable combines both to pick a
 * table for a newcomer. The work sits in free coroutines that take the collection name by value,
 * so a task can outlive the store that started it. Failed queries are logged and come back as
 * nullopt or -1, which callers have to tell from an empty result.
 */
#include "pvp/service/PVPSeasonStore.h"

#include "core/Get.h"
#include "core/config/PVPRankingRemoteConfig.h"
#include "core/config/RemoteConfigManager.h"
#include "core/util/MathHelper.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/BasePlayerComponent.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Task;
using engine::cloud::Query;
using engine::cloud::Snapshot;
using engine::json::Value;

namespace {

constexpr int FIRST_NEW_AVATAR = 32;
constexpr int TABLE_SPARE_SEATS = 10, TABLE_SEATS_WITHOUT_ROW = 200;

/// While older games are about, nobody shows them a face that they don't have.
Value OwnFields(const PVPPlayer& own) {
    Value fields = engine::cloud::toFields(own);
    // The replacement goes into the uploaded fields alone; the player object keeps the chosen
    // avatar.
    if (Get<RemoteConfigManager>().GetFixingVersion() >= 1 && own.PlayerAvatarId >= FIRST_NEW_AVATAR)
        fields.set("avatar_id", 1);
    return fields;
}

// The routines hold copies: a store is made for one request.

Task<PVPSeasonStore::Read> ReadProfile(std::string season, std::string playerId) {
    const auto document = co_await Get<FirestoreSaveLoadService>().PVPGetDocumentSnapshot(season, playerId);
    PVPSeasonStore::Read read;
    // A missing result means that the read failed, while a document that does not exist is a
    // successful read without a player.
    read.isFailed = !document;
    if (document && document->exists) read.player = PVPProfiles::FromDocument(*document);
    // The player is tested first because after a failed read there is no document to look into.
    read.hasValidRank = read.player && read.player->SeasonStartRank == document->fields["season_start_rank"].integer(1);
    co_return read;
}

Task<std::optional<PVPPlayers>> FindProfiles(std::string season, Query query) {
    std::vector<Snapshot> documents;
    try {
        documents = co_await Get<FirestoreSaveLoadService>().PVPCollection(season).find(query);
    } catch (const std::exception& problem) {
        engine::log::warning("a query of " + season + " failed: " + problem.what());
        co_return std::nullopt;
    }
    PVPPlayers players;
    for (const Snapshot& document : documents)
        if (const auto player = PVPProfiles::FromDocument(document)) players.push_back(player);
    co_return players;
}

Task<int64_t> CountProfiles(std::string season, PVPTable table) {
    try {
        co_return co_await Get<FirestoreSaveLoadService>().PVPCollection(season).count(table.Members());
    } catch (const std::exception& problem) {
        engine::log::error(engine::formatText(
            "[PVP Query] GetTablePlayerCount Failed. Collection={0}, Rank={1}, Platform={2}, RangeType={3}, "
            "TableId={4}\nException: {5}",
            season, table.startRank, table.platform, table.rangeType, table.id, std::string(problem.what())));
    }
    co_return -1;
}

// A configured table takes ten more than its row says, so a row of 50 gives 60 seats.
int SeatsOfTable(int rank) {
    for (const PVPRankingRemote& row : Get<SaveLoadManager>().PlayerPVPArenaOperation->RankingRemoteConfig().Ranks)
        if (row.RankId == rank) return row.NumberOfPlayer + TABLE_SPARE_SEATS;
    return TABLE_SEATS_WITHOUT_ROW;
}

Task<std::optional<int>> TableWithRoom(PVPSeasonStore season, PVPTable table) {
    const auto newest = co_await season.Find(table.NewestOfItsKind());
    if (!newest) co_return std::nullopt;
    table.id = newest->empty() ? 0 : newest->front()->SeasonTableId;
    // No table of this kind exists yet, so numbering starts at 1.
    if (table.id <= 0) co_return 1;
    const int64_t members = co_await season.Count(table);
    // With 60 seats, table 7 is chosen at 59 members and table 8 at 60. A failed count is -1,
    // which is below the seat number and therefore keeps the newest table. The INT32_MAX test
    // keeps the id from overflowing.
    co_return members < SeatsOfTable(table.startRank) || table.id == INT32_MAX ? table.id : table.id + 1;
}

}  // namespace

// The filter on season_table has to stay first, because NewestOfItsKind replaces the front filter.
Query PVPTable::Members() const {
    return {{{"season_table", Query::Is::Equal, id},
             {"season_start_rank", Query::Is::Equal, startRank},
             {"season_platform", Query::Is::Equal, platform},
             {"season_table_range_type", Query::Is::Equal, rangeType}}};
}

Query PVPTable::Ranking() const { return {Members().filters, Query::Order{"elo", true}}; }

// Sorting runs away from the score, ascending above it and descending below, so the limit keeps
// the nearest members. A member exactly at the score belongs to the lower half, and so the two
// halves never share one.
Query PVPTable::Closest(int score, bool above) const {
    Query query{Members().filters, Query::Order{"mms", !above}, PVPArenaConstant::PVP_NUMBER_FIND_OPPONENTS};
    query.filters.push_back({"mms", above ? Query::Is::Greater : Query::Is::LessOrEqual, score});
    return query;
}

Query PVPTable::NewestOfItsKind() const {
    Query query{Members().filters, Query::Order{"season_table", true}, 1};
    // Any id from 0 up matches now, so the table's own id plays no part; rank, platform and range
    // type still do.
    query.filters.front() = {"season_table", Query::Is::Greater, -1};
    return query;
}

PVPSeasonStore::PVPSeasonStore(int64_t seasonId)
    : _name(std::string(CollectionName::PVP_SEASON) + "_" + std::to_string(seasonId)) {}

Task<PVPSeasonStore::Read> PVPSeasonStore::LoadPlayer(std::string playerId) const {
    return ReadProfile(_name, std::move(playerId));
}

Task<std::optional<PVPPlayers>> PVPSeasonStore::Find(Query query) const {
    return FindProfiles(_name, std::move(query));
}

Task<int64_t> PVPSeasonStore::Count(const PVPTable& table) const { return CountProfiles(_name, table); }

Task<std::optional<int>> PVPSeasonStore::ChooseTable(PVPTable kind) const { return TableWithRoom(*this, kind); }

Task<bool> PVPSeasonStore::SaveOwn(const PVPPlayer& own) const {
    return Get<FirestoreSaveLoadService>().PVPSaveDocument(_name, own.PlayerId, OwnFields(own));
}

void PVPSeasonStore::UpdateOwnAfterFight(const PVPPlayer& own) const {
    Value all = OwnFields(own);
    // Replaces the fractional value, since Closest compares this field with a whole score.
    all.set("mms", MathHelper::Truncate(own.MMS));
    Value::Object updates;
    // Only the fields named here are sent. The season's table, start rank, platform and range type
    // are not among them, so a fight does not move the player to another table.
    for (const char* field : {"_id", "avatar_id", "name", "level", "equipments", "tactical_equipments", "pet", "flag",
                              "elo", "bell_id", "season_log", "costumes", "stage", "power", "mms", "auto_rank"})
        updates.emplace_back(field, all[field]);
    Get<FirestoreSaveLoadService>().PVPUpdateDocument(_name, own.PlayerId, updates);
}

// The only write to somebody else's document. hosted/database.sql holds every client to these three fields.
void PVPSeasonStore::UpdateOpponentAfterFight(const PVPPlayer& opponent) const {
    Get<FirestoreSaveLoadService>().PVPUpdateDocument(
        _name, opponent.PlayerId,
        {{"elo", opponent.Elo}, {"season_log", opponent.SeasonLogData}, {"mms", MathHelper::Truncate(opponent.MMS)}});
}

}  // namespace Runtime
