/*
 * Works out the player's place in the arena and supplies people and bots to fight. Three saved
 * lists of profiles, from the ranking, the opponents and the fight log, may hold the same player,
 * so newer data in one is carried into others by id. GetPlayerRank merges the three and numbers
 * them by Elo. A new set of opponents enters through SetOpponentPlayers, ChooseOpponents picks
 * from its ids by closeness of score, and Reroll drops some of them. CreateBots fills a set with
 * known bots, trained if they are too weak, and then with new ones.
 */
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/ArenaMessages.h"
#include "core/tables/pvp/PVPFakePlayerInfoConfig.h"
#include "core/time/TimeManager.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPBots.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

constexpr int TUTORIAL_BOTS = 7;
// The seven bots run from 0.8 to 0.8 + 6 * 0.05 = 1.1 of the player's power, so the fifth matches
// him.
constexpr float FIRST_TUTORIAL_BOT = 0.8f, NEXT_TUTORIAL_BOT = 0.05f;  ///< their share of the player's power
constexpr float OUTGROWN_BOT = 0.85f;                                  ///< likewise

template <class Players>
Ref<PVPPlayer> WithId(const Players& players, const std::string& playerId) {
    for (const Ref<PVPPlayer>& player : players)
        if (player->PlayerId == playerId) return player;
    return nullptr;
}

void RefreshFrom(const PlayerPVPArenaOperation::Profiles& stored, const PlayerPVPArenaOperation::Profiles& newer) {
    for (const Ref<PVPPlayer>& player : stored)
        if (const auto found = WithId(newer, player->PlayerId)) PVPProfiles::PopulateWithOtherData(*player, *found);
}

double SecondsSince(engine::DateTime time) { return (Get<TimeManager>().Now() - time).totalSeconds(); }

/// Unlike each other, the player and those whom he sees beside them.
Task<PVPPlayers> MakeBots(Ref<PVPPlayer> localPlayer, int number, int maxElo, PVPPlayers neighbours,
                          engine::Token token) {
    const auto table = co_await Get<DataConfigManager>().Load<PVPFakePlayerInfoConfig>();
    PVPBotWishes wishes{.names = {}, .maxElo = maxElo, .neighbours = std::move(neighbours)};
    for (const auto& row : table->Data().names) wishes.names.push_back(row.name);
    // Names of neighbours are struck off while more than the needed number remain. With 12
    // different names and 10 bots, two can go; after that a bot may share a neighbour's name.
    for (const Ref<PVPPlayer>& player : wishes.neighbours)
        if (int(wishes.names.size()) > number) std::erase(wishes.names, player->PlayerName);
    wishes.neighbours.push_back(localPlayer);
    PVPPlayers bots;
    for (int i = 0; i < number; ++i) {
        const Ref<PVPPlayer> bot = co_await PVPBots::CreatePlayerWithFakeDataAsync(localPlayer, wishes, token);
        // Those of an earlier run were numbered in the same way.
        while (WithId(wishes.neighbours, bot->PlayerId)) bot->PlayerId = PVPBots::GetFakePlayerId();
        // Each finished bot joins the neighbours, so the next one is made with it in view and gets
        // another id.
        wishes.neighbours.push_back(bot);
        bots.push_back(bot);
    }
    co_return bots;
}

/// The same bot, who has trained like the player. He looks as before.
Task<> Train(Ref<PVPPlayer> bot, Ref<PVPPlayer> localPlayer, engine::Token token) {
    PVPBotWishes wishes{.names = {bot->PlayerName}, .avatarId = bot->PlayerAvatarId};
    const Ref<PVPPlayer> trained = co_await PVPBots::CreatePlayerWithFakeDataAsync(localPlayer, wishes, token);
    // The rating is carried over, so training changes the bot's strength but not the Elo by which
    // it is ranked.
    trained->Elo = bot->Elo;
    // Gear keeps its old look slot by slot. A slot that the bot didn't fill before keeps the id of
    // the new piece.
    for (PVPPlayerEquipmentData& gear : trained->Equipments)
        for (const PVPPlayerEquipmentData& before : bot->Equipments)
            if (before.Slot == gear.Slot) gear.Id = before.Id;
    if (bot->Pet.Id > 0 && trained->Pet.Id > 0) trained->Pet.Id = bot->Pet.Id;
    if (bot->Flag.Id > 0 && trained->Flag.Id > 0) trained->Flag.Id = bot->Flag.Id;
    PVPProfiles::PopulateWithOtherData(*bot, *trained);
}

}  // namespace

// ---- Places

PlayerPVPArenaOperation::Standing PlayerPVPArenaOperation::GetPlayerRank(PVPPlayers ranking,
                                                                         const PVPPlayers& opponents,
                                                                         const PVPPlayers& logs,
                                                                         const Profile& player) {
    // The stored copy of the player makes way for the given profile, whose Elo may be newer and
    // whose RankOrder is read at the end.
    std::erase_if(ranking, [&](const Profile& other) { return other->PlayerId == player->PlayerId; });
    ranking.push_back(player);
    for (const Profile& other : opponents)
        if (!WithId(ranking, other->PlayerId)) ranking.push_back(other);
    for (const Profile& other : logs)
        if (other->SeasonTableId == player->SeasonTableId && !WithId(ranking, other->PlayerId))
            ranking.push_back(other);
    // Equal ratings are ordered by id, so places don't depend on the order of the lists: ratings
    // of 1200, 1100 and 1100 get places 1, 2 and 3.
    std::ranges::stable_sort(ranking, [](const Profile& a, const Profile& b) {
        return a->Elo != b->Elo ? a->Elo > b->Elo : a->PlayerId < b->PlayerId;
    });
    // Numbers the shared profiles themselves, so even a const caller such as GetPlayerCurrentRank
    // changes RankOrder in the stored lists.
    for (size_t i = 0; i < ranking.size(); ++i) ranking[i]->RankOrder = int(i) + 1;
    return {player->RankOrder, std::move(ranking)};
}

PlayerPVPArenaOperation::Standing PlayerPVPArenaOperation::GetPlayerCurrentRank(const Profile& player) const {
    return GetPlayerRank(_data->RankPlayers.items(), _data->OpponentPlayers.items(), _data->LogPlayers.items(), player);
}

// Looks in the ranking first, then among the opponents. Returns 0 for anyone else, also for a
// player known from the log alone; real places start at 1.
int PlayerPVPArenaOperation::GetPlayerCurrentRankOrder(const std::string& playerId) const {
    Profile player = WithId(_data->RankPlayers, playerId);
    if (!player) player = GetOpponentDataByPlayerId(playerId);
    return player ? GetPlayerCurrentRank(player).rankOrder : 0;
}

void PlayerPVPArenaOperation::UpdateCurrentPlayerRankOrder() {
    const int avatarId = Get<SaveLoadManager>().PlayerCostumeOperation->CurrentSkinId();
    const Profile me = PVPProfiles::Light(Elo(), _settingsOperation->PlayerId(), avatarId, SeasonTableId());
    _data->RankOrder = GetPlayerCurrentRank(me).rankOrder;
    // UpdateDailyRewardAndUpdateCurrentRank reads this time to decide whether the place may stand
    // for the day.
    _data->LastTimeRecordRankOrder = Get<TimeManager>().Now();
}

bool PlayerPVPArenaOperation::ShouldRefreshRankingData() const {
    return _data->RankPlayers.empty() ||
           SecondsSince(_data->LastRefreshRankingTime) >= PVPArenaConstant::PVP_RANKING_REFRESH_DELAY;
}

void PlayerPVPArenaOperation::SetLocalPlayersRankingData(PVPPlayers ranking) {
    _data->LastRefreshRankingTime = Get<TimeManager>().Now();
    _data->RankPlayers = Profiles::make(std::move(ranking));
    if (const Profile own = WithId(_data->RankPlayers, _settingsOperation->PlayerId()))
        UpdateLocalPlayerEloFromServer(*own);
    RefreshFrom(_data->LogPlayers, _data->RankPlayers);
    RefreshFrom(_data->OpponentPlayers, _data->RankPlayers);
}

void PlayerPVPArenaOperation::UpdateLocalPlayerEloFromServer(const PVPPlayer& own) {
    // These season fields are taken over together or not at all, so an entry without a table or
    // start rank leaves the current ones alone. The Elo below is taken either way, and both must
    // be set before the place is worked out from them.
    if (own.SeasonTableId > 0 && own.SeasonStartRank > 0) {
        _data->SeasonTableId = own.SeasonTableId;
        _data->SeasonStartRank = own.SeasonStartRank;
        _data->SeasonPlatform = own.SeasonPlatform;
        _data->SeasonRangeType = own.SeasonTableRangeType;
    }
    _data->Elo = own.Elo;
    UpdateCurrentPlayerRankOrder();
    if (std::exchange(_data->SeasonLogData, own.SeasonLogData) != own.SeasonLogData)
        WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPSeasonMessage{});
}

void PlayerPVPArenaOperation::UpdatePlayerDataAcrossCurrentData(const PVPPlayer& newer) {
    // The braces copy the lists, but the copies refer to the same profiles, so the stored ones are
    // updated.
    for (const Profiles& list : {_data->OpponentPlayers, _data->LogPlayers, _data->RankPlayers})
        if (const Profile stored = WithId(list, newer.PlayerId)) PVPProfiles::PopulateWithOtherData(*stored, newer);
    UpdateCurrentPlayerRankOrder();
}

// ---- Opponents

Ref<PVPPlayer> PlayerPVPArenaOperation::GetOpponentDataByPlayerId(const std::string& playerId) const {
    return WithId(_data->OpponentPlayers, playerId);
}

// True when fewer than 10 opponents can be picked, after 480 seconds, or when the Elo has moved by
// 20 either way: from 1000, both 1020 and 980 are enough, 1019 isn't.
bool PlayerPVPArenaOperation::ShouldUpdateCurrentDataAndOpponentsData() const {
    return _data->CurrentOpponentsCanSelectPlayerIds.size() < PVPArenaConstant::PVP_NUMBER_POP_OPPONENTS ||
           SecondsSince(_data->LastTimeUpdatePlayerDataAndOpponents) >= PVPArenaConstant::PVP_MATCHING_DELAY ||
           std::abs(int64_t(Elo()) - _data->LastTimeRefreshEloMilestone) >=
               PVPArenaConstant::PVP_MATCHING_OFFSET_ELO_DELAY;
}

void PlayerPVPArenaOperation::SetOpponentPlayers(PVPPlayers opponents) {
    _data->CurrentOpponentsCanSelectPlayerIds.clear();
    for (const Profile& player : opponents) _data->CurrentOpponentsCanSelectPlayerIds.add(player->PlayerId);
    // Runs after the ids are collected, so bots kept from before hold their place without becoming
    // selectable, and before OpponentPlayers, the list that GetBots reads, is replaced.
    for (const Profile& bot : GetAllBots())  // it keeps its place in the ranking until the season ends
        if (!WithId(opponents, bot->PlayerId)) opponents.push_back(bot);
    _data->OpponentPlayers = Profiles::make(std::move(opponents));
    _data->LastTimeUpdatePlayerDataAndOpponents = Get<TimeManager>().Now();
    _data->LastTimeRefreshEloMilestone = Elo();
    _passedOver.clear();
    RefreshFrom(_data->RankPlayers, _data->OpponentPlayers);
}

// Takes the nearest in score: first some above the player, then some at or below him, then whoever
// is left until there are enough. With an own score of 100, others at 130, 105, 98 and 90, one
// wanted on each side and three in all, the result is 105, 98, 90.
PVPPlayers PlayerPVPArenaOperation::ChooseOpponents(size_t most) const {
    const float own = float(GetMMS(Elo(), GetCombatPower(*GetMyCurrentPlayer())));
    PVPPlayers closest;
    for (const std::string& id : _data->CurrentOpponentsCanSelectPlayerIds)
        if (const Profile player = GetOpponentDataByPlayerId(id)) closest.push_back(player);
    std::ranges::stable_sort(closest, {}, [own](const Profile& player) { return std::abs(player->MMS - own); });

    PVPPlayers chosen;
    const auto take = [&](int number, auto fits) {
        for (const Profile& player : closest)
            if (number > 0 && chosen.size() < most && fits(player->MMS) && !WithId(chosen, player->PlayerId)) {
                chosen.push_back(player);
                --number;
            }
    };
    take(_ranking.HigherMMSOpponentCount, [own](float score) { return score > own; });
    take(_ranking.LowerMMSOpponentCount, [own](float score) { return score <= own; });
    take(int(most), [](float) { return true; });
    return chosen;
}

void PlayerPVPArenaOperation::RemoveCurrentOpponentsCanSelectPVPPlayerIds(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) std::erase(_data->CurrentOpponentsCanSelectPlayerIds.items(), id);
}

void PlayerPVPArenaOperation::Reroll() {
    // Has to read the ids before they are cut below. CreateBots leaves out the bots noted here
    // until SetOpponentPlayers clears the note.
    for (const Profile& player : ChooseOpponents(PVPArenaConstant::PVP_NUMBER_POP_OPPONENTS))
        _passedOver.push_back(player->PlayerId);
    auto& ids = _data->CurrentOpponentsCanSelectPlayerIds.items();
    ids.erase(ids.begin(), ids.begin() + std::min(int(ids.size()), PVPArenaConstant::PVP_NUMBER_POP_OPPONENTS));
}

// ---- Bots

Task<PVPPlayers> PlayerPVPArenaOperation::CreateBots(PVPPlayers opponents, int number, engine::Token token) {
    const Profile localPlayer = GetMyCurrentPlayer();
    PVPPlayers bots = GetAllBots();
    std::erase_if(bots, [this](const Profile& bot) { return std::ranges::count(_passedOver, bot->PlayerId) > 0; });
    // Known bots are used first, up to the number asked for. A negative number counts as 0, which
    // keeps the cast to size_t from turning it into a huge one.
    bots.resize(std::min(bots.size(), size_t(std::max(number, 0))));
    const float ownPower = GetCombatPower(*localPlayer);
    for (const Profile& bot : bots)
        if (bot->Power < OUTGROWN_BOT * ownPower) co_await Train(bot, localPlayer, token);

    PVPPlayers neighbours = GetPlayerCurrentRank(localPlayer).players;
    neighbours.insert(neighbours.end(), opponents.begin(), opponents.end());
    // The first bots may stand above the player. Whoever joins later doesn't push him down.
    int highestElo = GetAllBots().empty() ? 0 : Elo();
    // Here 0 stands for no limit found yet. With people at 1040 and 1060 and an own Elo of 1000,
    // the first bots get a limit of 1040 and later ones 1000. The player is told apart by being
    // the same object, which GetPlayerCurrentRank has put into the list.
    for (const Profile& player : neighbours)
        if (!player->IsBot && player != localPlayer && (highestElo == 0 || player->Elo < highestElo))
            highestElo = player->Elo;
    const PVPPlayers others =
        co_await MakeBots(localPlayer, number - int(bots.size()), highestElo, std::move(neighbours), token);
    bots.insert(bots.end(), others.begin(), others.end());
    for (const Profile& bot : bots) {
        bot->Power = GetCombatPower(*bot);
        bot->MMS = float(GetMMS(bot->Elo, bot->Power));
    }
    co_return bots;
}

Task<> PlayerPVPArenaOperation::CreateBotsForTuts(engine::Token token) {
    const Profile me = GetMyCurrentPlayer();
    // Measured before the extras are taken off, so the bots' gear is fitted to the player's full
    // power.
    const float ownPower = GetCombatPower(*me);
    // They have nothing but gear, which can be worth anything.
    me->Pet = PVPPlayerPetData::Empty();
    me->Flag = PVPPlayerFlagData::Empty();
    me->TacticalEquipments = {};
    me->ZombiePets = {};
    me->Survivors = {};
    const PVPPlayers bots = co_await MakeBots(me, TUTORIAL_BOTS, 0, _data->OpponentPlayers.items(), token);
    for (int i = 0; i < TUTORIAL_BOTS; ++i)
        PVPBots::FitGear(*bots[size_t(i)], ownPower * (FIRST_TUTORIAL_BOT + NEXT_TUTORIAL_BOT * float(i)));
    // Kept apart from OpponentPlayers, so these bots have no part in the ranking.
    _data->PlayersForTut = Profiles::make(bots);
}

PVPPlayers PlayerPVPArenaOperation::GetBots(size_t number) const {
    PVPPlayers bots;
    for (const Profile& player : _data->OpponentPlayers)
        if (player->IsBot && bots.size() < number) bots.push_back(player);
    return bots;
}

// ---- Fights

std::vector<PVPLogItemData> PlayerPVPArenaOperation::GetLogs() const {
    std::vector<PVPLogItemData> log = PVPProfiles::ReadLog(_data->SeasonLogData);
    PVPProfiles::SortNewestFirst(log);
    return log;
}

Ref<PVPPlayer> PlayerPVPArenaOperation::GetLogDataByPlayerId(const std::string& playerId) const {
    return WithId(_data->LogPlayers, playerId);
}

// The other way round than in SetLocalPlayersRankingData: here the log's profiles count as the
// newer ones.
void PlayerPVPArenaOperation::SyncDataWithLogsData() { RefreshFrom(_data->RankPlayers, _data->LogPlayers); }

void PlayerPVPArenaOperation::IncreaseCurrentFight(bool isWin) {
    // Both counters need the same type, since the conditional must yield the field itself for ++
    // to change it.
    ++(isWin ? _data->SeasonWinNumber : _data->SeasonLoseNumber);
    ++_data->CurrentFight;
}

}  // namespace Runtime
