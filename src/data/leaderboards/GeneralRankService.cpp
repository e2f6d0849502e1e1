/*
 * Seats the player in a hosted leaderboard table, keeps a copy of it on the device and sends new
 * scores. JoinOrRefresh is the main path: without a document id it joins the emptiest table or
 * creates one, otherwise it refreshes the copy and uploads the score if it changed. Requests
 * suspend, and meanwhile the player or season may change, so results are checked against the state
 * at the start before they are stored. Initialize has to run first, since limits and delays come
 * from the settings it takes.
 */
#include "data/leaderboards/GeneralRankService.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/pvp/PVPProfiles.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;
using engine::Task;
namespace cloud = engine::cloud;

namespace {

using Names = GeneralRankConstants;
constexpr int LAST_AVATAR_OF_OLD_VERSIONS = 31;

cloud::Collection TablesOf(const RankBoard& board) {
    return Get<FirestoreSaveLoadService>()
        .GetDocumentReference(Names::GENERAL_RANK, board.document)
        .collection(Names::DATA);
}

/// What a request that takes its time may do with the device's copy: nothing, once the player or the season is another.
class CacheOfSeason {
public:
    // Reads through _cache, which works because members are initialized in the order of their
    // declaration and _cache comes first.
    explicit CacheOfSeason(int targetId) : _targetId(targetId), _clears(_cache->TimesCleared(targetId)) {}
    bool IsAnothers() const { return _cache != Get<SaveLoadManager>().PlayerGeneralRankOperation; }
    // The same player may still have moved to a new season. The count of clears shows that, as it
    // no longer equals the one noted at the start.
    bool IsOutdated() const { return IsAnothers() || _cache->TimesCleared(_targetId) != _clears; }
    PlayerGeneralRankOperation* operator->() const { return &*_cache; }

private:
    Ref<PlayerGeneralRankOperation> _cache = Get<SaveLoadManager>().PlayerGeneralRankOperation;
    int _targetId, _clears;
};

/// Fails unless the player is who is signed in.
Ref<CloudRankItemData> OwnEntry(const BigInt& score) {
    const RankRow player = Ranking::PlayerRow(score);
    const auto user = Get<AuthenticationManager>().CurrentUser();
    // The exception is caught by both callers, which turn it into a failed join or a failed write.
    if (!user || user->id != player->Id) throw std::runtime_error("the player is not signed in");
    // With a fixing version of 1 or more, avatar 31 is sent as it is and avatar 32 is sent as 1.
    const bool isTooNew =
        Get<RemoteConfigManager>().GetFixingVersion() >= 1 && player->AvatarId > LAST_AVATAR_OF_OLD_VERSIONS;
    const auto entry = engine::make<CloudRankItemData>();
    entry->AvatarId = isTooNew ? 1 : player->AvatarId;
    entry->UserId = player->Id;
    entry->UserName = player->Name;
    entry->value = score;
    return entry;
}

// The path leads to the player's own entry inside the member map, so an update leaves the other
// members as they are.
cloud::Change WriteOf(const CloudRankItemData& entry) {
    return {{Names::MEMBER_TAG, entry.UserId}, cloud::toFields(entry)};
}

/// Strangers write these entries, so one that is broken is left out, and none is believed who it is.
Ref<CloudRankItemData> ReadMember(const std::string& userId, const engine::json::Value& fields) {
    if (!fields.as<cloud::Fields>()) return nullptr;
    const auto member = engine::make<CloudRankItemData>();
    try {
        cloud::fromFields(fields, *member);
    } catch (const std::exception&) {
        return nullptr;
    }
    member->UserId = userId;
    member->UserName = PVPProfiles::PlainName(member->UserName);
    // An avatar without an entry in the character tables becomes 1, so that a row can be looked up
    // there.
    if (!Get<DataConfigManager>().GetData<CharacterConfig>()->map.find(member->AvatarId)) member->AvatarId = 1;
    return member;
}

// Null means that there is no readable table. Broken members are skipped one by one, so one bad
// entry does not cost the whole table.
Ref<CloudRankData> ReadTable(const cloud::Snapshot& document) {
    if (!document.exists || !document.fields.as<cloud::Fields>()) return nullptr;
    const auto table = engine::make<CloudRankData>();
    table->CountJoined = int32_t(document.fields[Names::COUNT_JOINED_TAG].integer());
    table->Platform = int32_t(document.fields[Names::PLATFORM].integer());
    table->Members = decltype(table->Members)::make();
    if (const auto* members = document.fields[Names::MEMBER_TAG].as<cloud::Fields>())
        for (const auto& [userId, fields] : *members)
            if (const auto member = ReadMember(userId, fields)) table->Members[userId] = member;
    return table;
}

// Sets failed, which callers must tell apart from an answer with neither failure nor table: that
// one means the table is gone.
GeneralRankService::Answer Failure(const std::exception& problem) {
    engine::log::warning(std::string("Query failed with exception: ") + problem.what());
    return {.failed = true};
}

/// The player's older device may have sent less since. What is hosted is rounded.
void NoteWhatIsHosted(int targetId, const CloudRankData& table) {
    PlayerGeneralRankOperation& cache = *Get<SaveLoadManager>().PlayerGeneralRankOperation;
    const auto* own = table.Members.find(Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId());
    const BigInt sent = cache.GetLastTimeValueUpdate(targetId);
    // Lowers the noted score to the hosted one, so that CheckAndUpdateResource sees a difference
    // and sends again. If both have the same text, only rounding separates them, and nothing is
    // changed.
    if (own && (*own)->value < sent && (*own)->Value() != StringExtensions::ParseToString(sent, true))
        cache.UpdateCurrentValue(targetId, (*own)->value);
}

/// No routine of the service, which keeps it: the two would hold each other when the game ends meanwhile.
Task<GeneralRankService::Answer> JoinEmptiestTable(RankBoard board, BigInt currentValue, int32_t limit) {
    const int platform = Get<RemoteConfigManager>().GetPlayerPlatformId();
    // Only the table with the fewest members is fetched. If that one is full, so are the others of
    // this platform.
    const cloud::Query emptiest{.filters = {{Names::PLATFORM, cloud::Query::Is::Equal, platform}},
                                .order = cloud::Query::Order{Names::COUNT_JOINED_TAG},
                                .limit = 1};
    try {
        const Ref<CloudRankItemData> entry = OwnEntry(currentValue);
        const cloud::Collection tables = TablesOf(board);
        const std::vector<cloud::Snapshot> found = co_await tables.find(emptiest);
        GeneralRankService::Answer answer{.table = found.empty() ? nullptr : ReadTable(found[0])};
        const bool isMember = answer.table && answer.table->Members.find(entry->UserId);  // joined, but never saved
        // With a limit of 50, a newcomer enters a table of 49 and raises it to 50, but not one of
        // 50. Someone already in it is let in even when it is full, with an increment of 0, so
        // nobody is counted twice.
        if (isMember || (answer.table && answer.table->CountJoined < limit)) {
            const cloud::Changes changes{cloud::increment({Names::COUNT_JOINED_TAG}, isMember ? 0 : 1),
                                         WriteOf(*entry)};
            answer.documentId = found[0].id;
            co_await tables.document(answer.documentId).update(changes);
            co_return answer;
        }
        // Reached when no table was found, when the one found is unreadable, or when it is full.
        // The new table starts with the player as its only member, which the count of 1 must
        // match.
        answer.table = engine::make<CloudRankData>();
        answer.table->CountJoined = 1;
        answer.table->Platform = platform;
        answer.table->Members = decltype(answer.table->Members)::make();
        answer.table->Members[entry->UserId] = entry;
        answer.documentId = co_await tables.add(cloud::toFields(*answer.table));
        co_return answer;
    } catch (const std::exception& problem) {
        co_return Failure(problem);
    }
}

/// A host need not keep such profiles, nor let anybody ask for them: the row's name and face do without.
Task<Ref<PVPPlayer>> ReadLibraryProfile(std::string userId) {
    try {
        const cloud::Snapshot document =
            co_await Get<FirestoreSaveLoadService>().GetDocumentReference(Names::PLAYER_LIBRARY(), userId).get();
        co_return document.exists ? PVPProfiles::FromDocument(document) : nullptr;
    } catch (const std::exception&) {
        // A refused or failed request ends like a missing profile, with null.
        co_return nullptr;
    }
}

Ref<PVPPlayer> ShownPartOf(const PVPPlayer& stored) {
    const auto shown = engine::make<PVPPlayer>();
    // Ties the listed members as references, so one list serves both as the target and as the
    // source of the assignment below. A member that strangers' profiles should show is added here
    // once.
    const auto parts = [](auto& p) {
        return std::tie(p.PlayerId, p.PlayerAvatarId, p.PlayerName, p.PlayerLevel, p.Equipments, p.TacticalEquipments,
                        p.Pet, p.Flag, p.Stage, p.Costumes, p.Survivors, p.ZombiePets);
    };
    parts(*shown) = parts(stored);
    return shown;
}

}  // namespace

// Joins and delays read this member, so run it before the first of them.
void GeneralRankService::Initialize() { _remoteGeneralConfig = Get<RemoteConfigManager>().GetGeneralConfig(); }

// True when a table is at hand afterwards. The seat is taken by value because the routine goes on
// after the caller's arguments may be gone.
Task<bool> GeneralRankService::JoinOrRefresh(Seat seat) {
    const CacheOfSeason cache(seat.board.targetId);
    const bool joins = seat.documentId.empty();
    const Task<Answer> request = joins ? TryGetOrCreateNewRankTable(seat.board, seat.score)
                                       : CheckAndUpdateCloudRankData(seat.board, seat.documentId);
    const Answer answer = co_await request;
    // On a failure the stored document id stays, so a lost connection does not cost the player the
    // seat.
    if (answer.failed || cache.IsOutdated()) co_return false;
    // A join has already sent the score and fetched the table, so both are noted here. A refresh
    // notes its table itself.
    if (joins) {
        cache->UpdateCurrentValue(seat.board.targetId, seat.score);
        cache->UpdateCloudRankData(seat.board.targetId, answer.table);
    }
    // If the table is gone, the answer's id is empty. Storing that makes the next call join anew.
    if (joins || !answer.table) co_await seat.store(answer.documentId);
    if (answer.table && seat.rank) seat.rank(answer.table);
    Get<SaveLoadManager>().Save();
    if (!answer.table) co_return false;
    // Comes after the refresh, which may have lowered the noted score and so decides whether there
    // is anything to send. A failed upload does not change the result.
    if (!joins) co_await CheckAndUpdateResource(seat.board, seat.documentId, seat.score);
    co_return true;
}

// Callers that ask while a join for the same board and player is running get that same task, so
// the player is not entered in two tables at once. A finished task is replaced by a new join.
Task<GeneralRankService::Answer> GeneralRankService::TryGetOrCreateNewRankTable(RankBoard board, BigInt currentValue) {
    const std::pair key(board.document, Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId());
    const auto running = _joins.find(key);
    if (running != _joins.end() && !running->second.isDone()) return running->second;
    return _joins[key] = Join(board, currentValue);
}

Task<GeneralRankService::Answer> GeneralRankService::Join(RankBoard board, BigInt currentValue) {
    const auto& limits = _remoteGeneralConfig.LimitMembers;
    const int32_t* limit = limits ? limits.find(board.eventKey) : nullptr;
    // A setting of 50 gives 50, one of 800 gives 500, and an event without a setting gets 500.
    return JoinEmptiestTable(board, currentValue, std::min(limit ? *limit : Names::MOST_MEMBERS, Names::MOST_MEMBERS));
}

// EventOthers shares the delay of EventOffer here, while ReadDelay has a separate one for each
// type.
int GeneralRankService::UploadDelay(GenerateDelayType type) const {
    return type == GenerateDelayType::EventRush ? _remoteGeneralConfig.EventRushUpdateResourceDelay
                                                : _remoteGeneralConfig.EventOfferUpdateResourceDelay;
}

int GeneralRankService::ReadDelay(GenerateDelayType type) const {
    if (type == GenerateDelayType::EventOffer) return _remoteGeneralConfig.EventOfferUpdateDelay;
    return type == GenerateDelayType::EventOthers ? _remoteGeneralConfig.EventOthersUpdateDelay
                                                  : _remoteGeneralConfig.EventRushUpdateDelay;
}

Task<GeneralRankService::Answer> GeneralRankService::CheckAndUpdateCloudRankData(RankBoard board,
                                                                                 std::string documentId) {
    const CacheOfSeason cache(board.targetId);
    const engine::TimeSpan age = Get<TimeManager>().Now() - cache->GetLastTimeUpdateInfo(board.targetId);
    // With a delay of 300, an age of 120 seconds is answered from the device and an age of 300
    // asks the host.
    if (age.totalSeconds() < ReadDelay(board.delayType)) {
        if (const auto table = cache->GetCloudRankData(board.targetId)) co_return Answer{table, documentId};
        // The time says the table is recent, but there is no copy. Resetting the time keeps later
        // calls from being held back by a read whose result is lost.
        cache->UpdateLastTimeUpdateInfo(board.targetId, {});
        co_return Answer{.failed = true};
    }
    const Answer answer = co_await GetRankData(board, documentId);
    // A failed read or a vanished table leaves the copy untouched. The answer is still returned,
    // for the caller to judge.
    if (answer.table && !cache.IsOutdated()) {
        cache->UpdateCloudRankData(board.targetId, answer.table);
        NoteWhatIsHosted(board.targetId, *answer.table);
        Get<SaveLoadManager>().Save();
    }
    co_return answer;
}

// True only when a write was tried and failed. Both an unchanged score and a successful write give
// false, and only after success is the score noted, so a failed one is tried again on a later
// call.
Task<bool> GeneralRankService::CheckAndUpdateResource(RankBoard board, std::string documentId, BigInt currentValue) {
    const CacheOfSeason cache(board.targetId);
    if (currentValue == cache->GetLastTimeValueUpdate(board.targetId)) co_return false;
    const bool isWritten = co_await UpdateRankData(board, documentId, currentValue);
    if (isWritten && !cache.IsOutdated()) {
        cache->UpdateCurrentValue(board.targetId, currentValue);
        Get<SaveLoadManager>().Save();
    }
    co_return !isWritten;
}

Task<bool> GeneralRankService::UpdateRankData(RankBoard board, std::string documentId, BigInt currentValue) {
    try {
        // OwnEntry can throw, so it is called inside the try block.
        const cloud::Changes changes{WriteOf(*OwnEntry(currentValue))};
        co_await TablesOf(board).document(documentId).update(changes);
        co_return true;
    } catch (const std::exception& problem) {
        engine::log::warning(std::string("exception:") + problem.what());
        co_return false;
    }
}

Task<GeneralRankService::Answer> GeneralRankService::GetRankData(RankBoard board, std::string documentId) {
    // Gives the same answer as a missing table, which leads JoinOrRefresh to drop the id.
    if (!cloud::isName(documentId)) co_return Answer{};  // no table can be called so
    const CacheOfSeason cache(board.targetId);
    try {
        const cloud::Snapshot document = co_await TablesOf(board).document(documentId).get();
        // Checks only for another player. A change of season is left to the callers, which test
        // IsOutdated before they store anything.
        if (cache.IsAnothers()) co_return Answer{.failed = true};  // whoever asked would go on as the new player
        const Ref<CloudRankData> table = ReadTable(document);
        co_return Answer{table, table ? documentId : ""};
    } catch (const std::exception& problem) {
        co_return Failure(problem);
    }
}

Task<std::map<std::string, Ref<CloudRankData>>> GeneralRankService::GetAllRankBoards(RankBoard board) {
    const cloud::Query all;
    // Without filters or a limit, this reads each table of the board. Exceptions are not caught
    // here and reach whoever awaits the result.
    const std::vector<cloud::Snapshot> documents = co_await TablesOf(board).find(all);
    std::map<std::string, Ref<CloudRankData>> tables;
    for (const cloud::Snapshot& document : documents)
        if (const auto table = ReadTable(document)) tables[document.id] = table;
    co_return tables;
}

void GeneralRankService::StartListen(const RankBoard& board, const std::string& documentId,
                                     std::function<void(const Ref<CloudRankData>&)> callback, engine::Token stop) {
    // Holds its own copy of the check, so the callback falls silent once the player or season
    // changes, even if stop has not been used. Unreadable documents are passed over.
    const auto tell = [callback, cache = CacheOfSeason(board.targetId)](const cloud::Snapshot& document) {
        if (const auto table = ReadTable(document); table && !cache.IsOutdated()) callback(table);
    };
    try {
        TablesOf(board).document(documentId).listen(tell, stop);
    } catch (const std::exception& problem) {
        engine::log::error(std::string("[Failed Listen] ") + problem.what());
    }
}

Task<Ref<PVPPlayer>> GeneralRankService::GetDetailedPlayerInfo(int targetId, std::string userId) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    const CacheOfSeason cache(targetId);
    // The device's copy comes first, then the player's own live profile, and only then a request.
    // The own profile is not added to the copy, so it stays current.
    if (const auto known = cache->TryGetPlayerData(targetId, userId)) co_return known;
    if (userId == player.PlayerSettingsOperation->PlayerId())
        co_return player.PlayerPVPArenaOperation->GetMyCurrentPlayer();
    const Ref<PVPPlayer> stored = co_await ReadLibraryProfile(userId);
    if (!stored) co_return nullptr;
    // Only the shown part is kept on the device and returned, so the first answer holds the same
    // members as later ones from the copy.
    const Ref<PVPPlayer> profile = ShownPartOf(*stored);
    cache->AddPlayer(targetId, profile);
    player.Save();
    co_return profile;
}

}  // namespace Runtime
