/*
 * Keeps the player's arena progress in the saved data: it starts seasons, takes over the hosted
 * profile, decides promotion and demotion, and turns any profile into stats and combat power.
 * GetNewSeasonRank holds the rule for ranks, used both by the reset and by the warning shown
 * during a season. Changes go straight into the shared data object, and messages tell listeners
 * about a new season state or day. The stat calculations are static and read only the profile they
 * are given, so they serve the player, opponents and bots alike.
 */
#include "data/operations/pvp/PlayerPVPArenaOperation.h"

#include <cmath>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/ArenaMessages.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/LootingStatTotals.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPUtil.h"
#include "data/save/SaveLoadManager.h"
#include "engine/services/Tracking.h"
#include "engine/text/Format.h"

namespace Runtime {
namespace {

// Turns the form YYYY-MM-DDTHH:MM:SS into one with a space between date and time, and drops
// whatever follows the seconds.
std::string TrackedDate(engine::DateTime time) {
    std::string text = engine::toText(time).substr(0, 19);
    text[10] = ' ';
    return text;
}

}  // namespace

PlayerPVPArenaOperation::PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data,
                                                 engine::Ref<PlayerSettingsOperation> settingsOperation)
    : _data(std::move(data)),
      _settingsOperation(std::move(settingsOperation)),
      _ranking(Get<RemoteConfigManager>().GetPVPRankingRemoteConfig()) {
    // Older or partial saves may lack some lists. Filling the gaps once, here, lets the other
    // methods clear or walk them without testing for null.
    const auto makeMissing = []<class... Lists>(Lists&... lists) { ((lists = lists ? lists : Lists::make()), ...); };
    makeMissing(_data->OpponentPlayers, _data->CurrentOpponentsCanSelectPlayerIds, _data->RankPlayers,
                _data->LogPlayers, _data->PreviousTopPlayers, _data->MasterPointClaimedMilestones,
                _data->ArenaQuestClaimedRewardWithSavedIds, _data->ArenaPlayerQuests, _data->PlayersForTut);
    // Copying a list handle doesn't copy its entries, so erasing through these copies changes the
    // saved lists themselves.
    for (const Profiles& list : {_data->OpponentPlayers, _data->LogPlayers, _data->PreviousTopPlayers})
        std::erase_if(list.items(), [](const Profile& player) { return !player; });
    if (_data->SeasonStartRank == 0) _data->SeasonStartRank = 1;
}

PlayerPVPArenaOperation::~PlayerPVPArenaOperation() = default;

// ---- Seasons

void PlayerPVPArenaOperation::ResetInNewSeason(float currentPower) {
    _data->BellId = -1;
    // Reads the result of the season that has ended, so the previous rank and place must be stored
    // before this method is called.
    _data->SeasonStartRank = GetNewSeasonRank(PreviousRank(), PreviousSeasonRankOrder(), currentPower);
    _data->SeasonPlatform = Get<RemoteConfigManager>().GetPlayerPlatformId();
    _data->SeasonRangeType = GetRankRangeType(MathHelper::Truncate(currentPower), Rank());
    _data->Elo = PVPArenaConstant::GetNewSeasonElo();
    // New lists take the place of the old ones, so code that still holds an old list doesn't see
    // it emptied under its hands.
    _data->OpponentPlayers = Profiles::make();
    _data->RankPlayers = Profiles::make();
    _data->LogPlayers = Profiles::make();
    _data->CurrentOpponentsCanSelectPlayerIds.clear();
    // Set to zero before TrackSeason runs below, because the event reads these counters and should
    // report a fresh season.
    _data->SeasonWinNumber = _data->SeasonLoseNumber = 0;
    // Time zero makes neither update look recent.
    _data->LastRefreshRankingTime = _data->LastTimeUpdatePlayerDataAndOpponents = engine::DateTime::fromUnixSeconds(0);
    _data->IsClickedSeasonReward = false;
    WorldMessenger::Publish(PVPArenaScope{}, ClickedArenaRankRewardsMessage{});
    SetDailyRewardClaimed(true);

    const int64_t seasonId = Get<PVPUtil>().CurrentSeason();
    TrackSeason(FirebaseEvents::START_ARENA, seasonId, Rank(), PreviousSeasonRankOrder(), Elo());
    // Measured anew rather than taken from `currentPower`. BellId is already -1 here, so no banner
    // adds to it.
    const int power = MathHelper::Truncate(GetCombatPower(*GetMyCurrentPlayer()));
    engine::the<engine::Attribution>().send(
        "af_level_achieved",
        {{"event_type", "start_arena"}, {"season", std::to_string(seasonId)}, {"power", std::to_string(power)}});
    ResetNewDays();
}

// The season id picks only the dates. Wins, losses and power are those of the moment, so an event
// about a finished season has to be sent before its counters are reset. An id that the calendar no
// longer has yields the dates of a default season.
void PlayerPVPArenaOperation::TrackSeason(const char* eventName, int64_t seasonId, int rankId, int rankOrder,
                                          int elo) const {
    const PvpSeason season = Get<PVPUtil>().GetSeasonInfo(seasonId);
    Get<FirebaseManager>().LogEvent(eventName, {{"season", seasonId},
                                                {"rank", rankOrder},
                                                {"win", _data->SeasonWinNumber},
                                                {"lose", _data->SeasonLoseNumber},
                                                {"start_date", TrackedDate(season.StartTime)},
                                                {"end_date", TrackedDate(season.EndTime)},
                                                {"power", MathHelper::Truncate(GetCombatPower(*GetMyCurrentPlayer()))},
                                                {"rank_id", rankId},
                                                {"elo", elo}});
}

// Takes over the hosted season state but leaves gear and win counts as they are. PlayDay is
// written directly, without the message that SetPlayDay would send; the season message goes out
// last, when all fields agree.
void PlayerPVPArenaOperation::UpdateDataBasedOnServerDataPVP(const PVPPlayer& own) {
    _data->Elo = own.Elo;
    _data->SeasonId = own.SeasonId;
    _data->SeasonTableId = own.SeasonTableId;
    _data->SeasonStartRank = std::max(own.SeasonStartRank, PVPArenaConstant::MIN_RANK);
    _data->SeasonPlatform = own.SeasonPlatform;
    _data->SeasonRangeType = own.SeasonTableRangeType;
    // The hosted profile tells the day it was made on. Whoever comes back to its season has had today's reward.
    if (PlayDay() != Get<PVPUtil>().GetCurrentPlayDayIndex()) _data->PlayDay = own.PlayDay;
    _data->SeasonLogData = own.SeasonLogData;
    // The previous season has turned out to be the current one, so its rewards aren't due yet.
    // Clearing its id and marking it as claimed keeps them from being offered.
    if (_data->PreviousSeasonSeasonId == own.SeasonId && !ClaimedPreviousSeasonalRankRewards()) {
        _data->PreviousSeasonSeasonId = 0;  // it runs again, because the clock was set right
        _data->PreviousSeasonClaimedRewards = true;
    }
    Get<QuestManager>().UpdateQuests(QuestType::ReachedArena, own.SeasonStartRank, 1);
    WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPSeasonMessage{});
}

// The pointer leads into the ranking configuration, so it's for use on the spot. Null means that
// the rank has no row.
const PVPRankingRemote* PlayerPVPArenaOperation::FindRankRow(int rank) const {
    const auto found = std::ranges::find(_ranking.Ranks, rank, &PVPRankingRemote::RankId);
    return found == _ranking.Ranks.end() ? nullptr : &*found;
}

std::optional<PlayerPVPArenaOperation::RankBands> PlayerPVPArenaOperation::TryGetRankBands(int rank) const {
    const PVPRankingRemote* row = FindRankRow(rank);
    if (!row) return std::nullopt;
    // Rounds down, so a fraction of a place moves nobody. With 50 players and 0.25 both ways, 12.5
    // becomes 12: places 1 to 12 go up, and those after 38, 39 to 50, go down.
    const auto places = [row](float share) {
        return MathHelper::Truncate(std::floor(share * float(row->NumberOfPlayer)));
    };
    return RankBands{places(row->PercentUp), row->NumberOfPlayer - places(row->PercentDown)};
}

int PlayerPVPArenaOperation::GetNewSeasonRank(int rank, int rankOrder, float currentPower) const {
    const PVPRankingRemote* row = FindRankRow(rank);
    // A rank without a row or outside the limits starts again at the lowest.
    if (!row || rank < PVPArenaConstant::MIN_RANK || rank > PVPArenaConstant::MAX_RANK)
        return PVPArenaConstant::MIN_RANK;
    // Has a value here, because the same row was found just above.
    const RankBands bands = *TryGetRankBands(rank);
    // A MaxPower of 0 sets no limit. Too much power for the rank moves the player up whatever the
    // place, even from one that would go down: with the bands 12 and 38, place 45 loses a rank,
    // but gains one when outgrown. A place below 1 means unranked, and then only power can change
    // the rank.
    const bool hasOutgrownIt = row->MaxPower > 0 && currentPower > row->MaxPower;
    if (hasOutgrownIt || (rankOrder >= 1 && rankOrder <= bands.promoteToOrder))
        ++rank;
    else if (rankOrder >= 1 && rankOrder > bands.demoteAfterOrder)
        --rank;
    // Keeps the highest rank from going up and the lowest from going down.
    return std::clamp(rank, PVPArenaConstant::MIN_RANK, PVPArenaConstant::MAX_RANK);
}

// Tells what the reset would do if the season ended now at this place. The text is empty for an
// unranked player or a rank without a row.
std::string PlayerPVPArenaOperation::GetCurrentRankWarning(int rankOrder) const {
    if (rankOrder <= 0 || !FindRankRow(Rank())) return "";
    const float power = Get<SaveLoadManager>().PlayerLootingOperation->GetCombatPower();
    // Asks the same rule as the reset, so that the notice and the later result follow one logic.
    const int next = GetNewSeasonRank(Rank(), rankOrder, power);
    const auto [key, colour] =
        next > Rank()   ? std::pair(LocalizeKeys::KEY_ARENA_CURRENT_RANK_PROMOTE, PVPArenaConstant::COLOR_RANK_PROMOTE)
        : next < Rank() ? std::pair(LocalizeKeys::KEY_ARENA_CURRENT_RANK_DEMOTE, PVPArenaConstant::COLOR_RANK_DEMOTE)
                        : std::pair(LocalizeKeys::KEY_ARENA_CURRENT_RANK_STAY, PVPArenaConstant::COLOR_RANK_STAY);
    const std::string name = LocalizationManager::GetLocalize(LocalizeKeys::GetArenaName(next));
    return engine::formatText(LocalizationManager::GetLocalize(key),
                              engine::formatText("<color={0}>#{1}</color>", colour, rankOrder),
                              engine::formatText("<color={0}>{1}</color>", colour, name));
}

int PlayerPVPArenaOperation::GetRankRangeType(int power, int rankId) const {
    const std::vector<PVPPowerRange>& ranges = _ranking.FirstRankPowerRanges;
    // Only the lowest rank is divided by power; for a higher one the condition fails at once and
    // the default is returned. Both ends of a range belong to it and the first match wins. With
    // ranges 0 to 999 and 1000 to 4999, a power of 1000 gives 2, since types count from 1.
    for (size_t i = 0; rankId <= PVPArenaConstant::MIN_RANK && i < ranges.size(); ++i)
        if (ranges[i].MinPower <= power && power <= ranges[i].MaxPower) return int(i) + 1;
    return PVPArenaConstant::TABLE_RANGE_TYPE_DEFAULT;
}

// In seconds, and negative once the season is over.
double PlayerPVPArenaOperation::GetRemainTimeToResetSeason() const {
    return (Get<PVPUtil>().GetCurrentSeason().EndTime - Get<TimeManager>().Now()).totalSeconds();
}

// ---- Days

bool PlayerPVPArenaOperation::ShouldUpdateDaily() const {
    // A day of -1 means that none has been set, so there's nothing to renew yet. Any difference
    // counts, also a day that lies ahead of the calendar.
    return PlayDay() != -1 && PlayDay() != Get<PVPUtil>().GetCurrentPlayDayIndex();
}

void PlayerPVPArenaOperation::SetPlayDay(int64_t playDay) {
    // Stores the new day and compares the old one in a single step, so that listeners hear of real
    // changes only and setting the same day twice stays silent.
    if (std::exchange(_data->PlayDay, playDay) == playDay) return;
    WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPDayMessage{});
}

double PlayerPVPArenaOperation::GetRemainTimeToResetDaily() const {
    const TimeManager& clock = Get<TimeManager>();
    return double(clock.RemainTimeToNextInterval(clock.DayInSeconds()));
}

// ---- Profiles

engine::Ref<PVPPlayer> PlayerPVPArenaOperation::GetMyCurrentPlayer() const {
    const auto me = engine::make<PVPPlayer>();
    me->SeasonId = _data->SeasonId;
    me->SeasonTableId = _data->SeasonTableId;
    me->SeasonStartRank = _data->SeasonStartRank;
    me->SeasonPlatform = _data->SeasonPlatform;
    me->SeasonTableRangeType = _data->SeasonRangeType;
    me->SeasonLogData = _data->SeasonLogData;
    me->PlayDay = _data->PlayDay;
    me->BellId = _data->BellId;
    me->Elo = _data->Elo;
    // The place comes from the ranking, which isn't consulted here, so it is marked as unknown.
    me->RankOrder = -1;
    // Has to follow Elo, from which it works out the score.
    PVPProfiles::PopulateWithLocalData(*me);
    return me;
}

int PlayerPVPArenaOperation::GetMMS(int elo, float power) const {
    return _ranking.CalculateMMS(elo, MathHelper::Truncate(power));
}

// Adds up every source of strength in one total: gear, skins and sets, tactical items, zombies,
// pet, flag, survivors and banner. Lists may be null, as in a profile that was never filled, and
// then add nothing.
LootingStats PlayerPVPArenaOperation::GetPVPPlayerStatsDictionary(const PVPPlayer& player) {
    const auto each = [](const auto& list, auto add) {
        if (list) std::ranges::for_each(list.items(), add);
    };
    LootingStatTotals totals;
    std::vector<int32_t> wornIds;
    each(player.Equipments, [&](const PVPPlayerEquipmentData& gear) {
        totals.AddGear(gear.Hp, gear.Atk, gear.EffectStatsData);
        totals.AddSkin(gear.Id);
        wornIds.push_back(gear.Id);
    });
    // Sets depend on which pieces are worn together, so they're counted after all ids have been
    // gathered.
    totals.AddWornSets(wornIds);
    each(player.TacticalEquipments,
         [&](const auto& item) { totals.AddTactical(item.Id, item.Level, item.IsEquipped); });
    each(player.ZombiePets, [&](const auto& zombie) { totals.AddZombie(zombie.Id, zombie.Level); });
    // An id of 0 or less is an empty place, for the pet as for the flag.
    if (const auto& pet = player.Pet; pet.Id > 0)
        totals.AddPet(pet.RarityType, pet.Stars, pet.Level, pet.UnlockedStatsData);
    if (const auto& flag = player.Flag; flag.Id > 0) totals.AddFlag(flag.Id, flag.RarityType, flag.Stars, flag.Level);
    LootingStatTotals::SurvivorLevels survivors;
    each(player.Survivors, [&](const auto& survivor) { survivors.emplace(survivor.Id, survivor.Level); });
    totals.AddSurvivors(survivors);
    // Of the banners only 1 and 2 add health. Any other value, such as the -1 that a new season
    // begins with, adds nothing.
    if (player.BellId == 1) totals.AddBuff(Looting::StatType::Health, PVPArenaConstant::RARE_BANNER_HP_BUFF_PERCENT);
    if (player.BellId == 2) totals.AddBuff(Looting::StatType::Health, PVPArenaConstant::EPIC_BANNER_HP_BUFF_PERCENT);
    return totals.Result();
}

// FitGear calls this after each scaling, so the result must depend on the profile's current gear
// values and nothing remembered.
float PlayerPVPArenaOperation::GetCombatPower(const PVPPlayer& player) {
    return CharacterLootingConstant::GetCombatPower(GetPVPPlayerStatsDictionary(player));
}

std::vector<WornSkinSet> PlayerPVPArenaOperation::GetCurrentSetsSkin(
    const engine::List<PVPPlayerEquipmentData>& equipments) {
    std::vector<int32_t> wornIds;
    if (equipments)
        for (const PVPPlayerEquipmentData& gear : equipments) wornIds.push_back(gear.Id);
    return LootingStatTotals::GetWornSets(wornIds);
}

CharacterPetInfo PlayerPVPArenaOperation::GetPetInfo(const PVPPlayer& player) {
    const PVPPlayerPetData& pet = player.Pet;
    // Without a pet the answer is a default info, and the tables aren't asked.
    return pet.Id < 1 ? CharacterPetInfo()
                      : LootingStatTotals::GetPetInfo(pet.Id, pet.RarityType, pet.Stars, pet.Level);
}

}  // namespace Runtime
