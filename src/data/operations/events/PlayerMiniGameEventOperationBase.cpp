/*
 * Holds what mini-events with a board have in common: season changes, coins, quest days, a
 * two-track pass and a lucky wheel. Pass and wheel data lie in maps of one document under the
 * event's id, which lets several events share it. CheckAndInit is the entry: it settles what is
 * left over, follows the calendar, and then either sets up a fresh board or repairs the running
 * one. The claim methods for pass and wheel only record the claim and announce it, so checking and
 * granting are up to the caller.
 */
#include "data/operations/events/PlayerMiniGameEventOperationBase.h"

#include <algorithm>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/time/TimeManager.h"
#include "core/types/TypeExtensions.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

PlayerMiniGameEventOperationBase::PlayerMiniGameEventOperationBase(Kind kind, CoinKind coinKind,
                                                                   MiniEventSeasonFields season,
                                                                   MiniEventBoardFields board,
                                                                   engine::Ref<PlayerMiniGameData> data,
                                                                   engine::Ref<PlayerWorldData> worldData,
                                                                   engine::Ref<PlayerGeneralRankOperation> ranks)
    : MiniEventSeason(kind, season, data, std::move(worldData), std::move(ranks)), _coinKind(coinKind), _board(board) {
    auto& normal = data->MiniGameBattlePassClaimedMilestoneNormalRewards;
    auto& pro = data->MiniGameBattlePassClaimedMilestoneProRewards;
    // The outer maps must exist before the event's own entries can be put into them. The accessors
    // below use at() and rely on these entries.
    MakeIfAbsent(normal, pro, data->MiniEventLuckyWheelData);
    const int32_t key = int32_t(kind.id);
    MakeIfAbsent(normal[key], pro[key]);
    // A reference to the map's slot, so that the wheel made on the next line is stored in the
    // document.
    auto& wheel = data->MiniEventLuckyWheelData[key];
    if (!wheel) wheel = engine::make<PlayerMiniEventLuckyWheelData>();
    MakeIfAbsent(wheel->ClaimedMilestoneIds);
    // Data and visual ids count from 1, so a 0 is raised to the first.
    board.dataId = std::max(board.dataId, 1);
    board.visualId = std::max(board.visualId, 1);
}

// ---- Seasons

bool PlayerMiniGameEventOperationBase::CheckAndInit(const Announced& season) {
    if (!IsCanShow()) SettleOwedTurn();  // its game can't be opened any more
    // Has to come before FollowSeason. The stored start still belongs to the old season here, and
    // a new season replaces the wheel data that remembers how many tickets were taken.
    if (Get<TimeManager>().Now() < StartTime()) ReturnTickets();
    // An event that may not start yet is passed on as id 0, just like no event at all.
    const Turn turn = FollowSeason(season.mayStart ? season.eventId : 0, season.startTime, season.endTime);
    if (turn == Turn::Begun)
        BeginBoardSeason(season);
    else if (season.mayStart && season.eventId != 0)
        RepairGame();
    // A wheel that was only just made by the constructor has no row yet. After a new season this
    // is normally done already by BeginBoardSeason.
    if (Wheel().DataId == 0) InitMiniEventLuckyWheelData();
    return turn != Turn::None;
}

void PlayerMiniGameEventOperationBase::BeginBoardSeason(const Announced& season) {
    // Announced ids are forced into range: data id 5 with a highest of 3 becomes 3. The highest
    // must be at least 1, or the clamp has no valid range.
    _board.dataId = std::clamp(season.dataId, 1, season.highestDataId);
    _board.visualId = std::clamp(season.visualId, 1, LOOKS);
    // Counts the season's first quest day as already reset, so CheckAndResetDailyQuests compares
    // against today and not against a day of the old season.
    _board.lastQuestReset = Get<TimeManager>().Now();
    RestoreAllowances();
    for (const MoneyType money : {PlayGameMoneyType(), MilestoneMoneyType(), BattlePassMoneyType()}) ZeroBalance(money);
    ClaimedNormal().clear();
    ClaimedPro().clear();
    InitMiniEventLuckyWheelData();
    // The game starts last, when board ids, balances, pass and wheel are those of the new season.
    BeginGame();
}

// The wheel's tickets go from season to season.
SeasonShelf PlayerMiniGameEventOperationBase::WholeSeason() const {
    return MiniEventSeason::WholeSeason()
        .Value("pass", ClaimedNormal())
        .Value("pass for money", ClaimedPro())
        .Value("wheel", _data->MiniEventLuckyWheelData.at(int32_t(EventId())))
        .Balances({PlayGameMoneyType(), MilestoneMoneyType(), BattlePassMoneyType()});
}

void PlayerMiniGameEventOperationBase::KeepEndedSeason() {
    // Kept for the season that ended, because BeginBoardSeason overwrites both current ids.
    _board.previousDataId = _board.dataId;
    _board.previousVisualId = _board.visualId;
}

// ---- Coins

void PlayerMiniGameEventOperationBase::ClaimStartRewards() {
    RestoreAllowances();
    const MoneyType tickets = MoneyTypeExtensions::GetLuckeyWheelSpinMoneyType(EventId());
    // The old tickets are counted and removed before the base hands out the start rewards. Done
    // later, tickets among those rewards would be counted and wiped as well.
    Wheel().TicketsTakenAtStart = Balance(tickets).toInt64();
    ZeroBalance(tickets);
    MiniEventSeason::ClaimStartRewards();
}

/// Only a wrong clock let it start: the event that they were taken from goes on.
void PlayerMiniGameEventOperationBase::ReturnTickets() {
    const MoneyType tickets = MoneyTypeExtensions::GetLuckeyWheelSpinMoneyType(EventId());
    // Reading the number also sets it to 0, so a second call returns nothing. With 5 taken and a
    // balance of 2, the player ends up with 7.
    const int64_t taken = std::exchange(Wheel().TicketsTakenAtStart, 0);
    if (taken > 0) Get<SaveLoadManager>().PlayerResourceOperation->SetResource(tickets, Balance(tickets) + taken, true);
}

void PlayerMiniGameEventOperationBase::ClaimDailyRewards() {
    RestoreAllowances();
    MiniEventSeason::ClaimDailyRewards();
}

void PlayerMiniGameEventOperationBase::WatchAds() {
    _board.watchedAds++;
    WorldMessenger::Publish(MiniEventScope{}, UpdateMiniEventWatchAdsStateMessage{EventId()});
}

// ---- Quest days

bool PlayerMiniGameEventOperationBase::CheckAndResetDailyQuests() {
    const TimeManager& clock = Get<TimeManager>();
    const int interval = RowOf(DataId()).timeResetDaily;
    // Quest days are counted from the season's start, not from midnight: with a start at 10:00 and
    // an interval of one day, the quests change at 10:00.
    const int64_t today = clock.NowInIntervalWithStartPoint(interval, StartTime());
    const int64_t before = clock.GetTimeInIntervalWithStartPoint(_board.lastQuestReset, interval, StartTime());
    const auto idOf = [&](int64_t day) { return SeasonShelf::IdOfPeriod(day, interval, StartTime()); };
    // If the quest day doesn't change, the stamp stays as it is and nothing is announced. The
    // stamp moves only after a change, since the old day is worked out from it.
    if (!ChangeQuestDay(idOf(today), idOf(before))) return false;
    _board.lastQuestReset = clock.Now();
    GetQuests().AnnounceAll();
    return true;
}

double PlayerMiniGameEventOperationBase::GetRemainTimeToResetQuests() const {
    return double(
        Get<TimeManager>().RemainTimeToNextIntervalWithStartPoint(RowOf(DataId()).timeResetDaily, StartTime()));
}

// ---- The pass

engine::List<int32_t>& PlayerMiniGameEventOperationBase::ClaimedNormal() const {
    // Hands out the document's own list, so adding to it or clearing it changes the saved state.
    // The constructor made the entry, which at() needs.
    return _data->MiniGameBattlePassClaimedMilestoneNormalRewards.at(int32_t(EventId()));
}

engine::List<int32_t>& PlayerMiniGameEventOperationBase::ClaimedPro() const {
    return _data->MiniGameBattlePassClaimedMilestoneProRewards.at(int32_t(EventId()));
}

int64_t PlayerMiniGameEventOperationBase::BattlePassCoins() const {
    // Capped before it is narrowed, since the balance can outgrow the number type: 5,000,000,000
    // coins read as 2,147,483,647.
    return std::min(Balance(BattlePassMoneyType()), engine::BigInt(INT32_MAX)).toInt64();
}

PlayerMiniGameEventOperationBase::PassStep PlayerMiniGameEventOperationBase::GetCurrentMileStoneId() const {
    return MilestonesAround(Coins().battlePassMilestones, &MiniEventBattlePassMilestoneConfigItem::battlePassRequired,
                            BattlePassCoins());
}

bool PlayerMiniGameEventOperationBase::CanClaimBattlePassNormal(
    const MiniEventBattlePassMilestoneConfigItem& row) const {
    // The two tracks ask for different numbers of rewards. A row with a single reward has nothing
    // to claim here but can still be claimed in the pro track.
    return row.rewards.size() >= 2 && BattlePassCoins() >= row.battlePassRequired &&
           !IsClaimedBattlePassNormal(row.battlePassMilestoneId);
}

bool PlayerMiniGameEventOperationBase::CanClaimBattlePassPro(const MiniEventBattlePassMilestoneConfigItem& row) const {
    return !row.rewards.empty() && HasBoughtBattlePass() && BattlePassCoins() >= row.battlePassRequired &&
           !IsClaimedBattlePassPro(row.battlePassMilestoneId);
}

// Adds the id without checking it, so ask CanClaimBattlePassNormal first. The list doesn't guard
// against a second entry here.
void PlayerMiniGameEventOperationBase::ClaimBattlePassNormal(int rewardId) {
    ClaimedNormal().add(rewardId);
    WorldMessenger::Publish(MiniGameBattlePassScope{}, UpdatedMiniGameBattlePassMessage{});
}

void PlayerMiniGameEventOperationBase::ClaimBattlePassPro(int rewardId) {
    ClaimedPro().add(rewardId);
    WorldMessenger::Publish(MiniGameBattlePassScope{}, UpdatedMiniGameBattlePassMessage{});
}

bool PlayerMiniGameEventOperationBase::IsCanClaimAnyRewardBattlePass() const {
    return std::ranges::any_of(GetBattlePassMilestones(), [this](const auto& row) {
        return CanClaimBattlePassNormal(row) || CanClaimBattlePassPro(row);
    });
}

// ---- The wheel

PlayerMiniEventLuckyWheelData& PlayerMiniGameEventOperationBase::Wheel() const {
    return *_data->MiniEventLuckyWheelData.at(int32_t(EventId()));
}

void PlayerMiniGameEventOperationBase::InitMiniEventLuckyWheelData() {
    // The whole object is replaced, which resets spins, claimed milestones and the count of taken
    // tickets. A reference from an earlier Wheel() call no longer points to the current wheel, so
    // fetch it again.
    _data->MiniEventLuckyWheelData[int32_t(EventId())] = engine::make<PlayerMiniEventLuckyWheelData>();
    Wheel().DataId = Coins().miniEventLuckyWheelDataId;
}

const MiniEventLuckyWheelConfigItem& PlayerMiniGameEventOperationBase::GetLuckyWheelConfigItem() const {
    return Get<DataConfigManager>().GetData<MiniEventLuckyWheelConfig>()->GetConfigById(Wheel().DataId);
}

int PlayerMiniGameEventOperationBase::CurrentLuckyWheelSpin() const { return Wheel().CurrentSpin; }

int PlayerMiniGameEventOperationBase::CurrentLuckyWheelSpinToCalculateFinalReward() const {
    // A season that began under an earlier promise may have counted further.
    const int promised = GetLuckyWheelConfigItem().finalRewardRequired;
    const int counted = Wheel().CurrentSpinToCalculateFinalReward;
    // With a promise of 10 and a stored 14, the answer is 9, which makes the very next spin the
    // certain one. Without a promise, the count is returned as it is.
    return promised > 0 ? std::min(counted, promised - 1) : counted;
}

std::vector<MiniEventLuckyWheelRewardConfigItem> PlayerMiniGameEventOperationBase::RollLuckyWheelSpin(int numberSpin) {
    const MiniEventLuckyWheelConfigItem& row = GetLuckyWheelConfigItem();
    // Without a usable row, no spin is counted and no message is sent. The caller sees this as an
    // empty answer.
    if (row.dataId == 0 || row.rewards.empty()) return {};
    std::vector<float> weights;
    for (const auto& reward : row.rewards) weights.push_back(reward.itemRate);

    PlayerMiniEventLuckyWheelData& wheel = Wheel();
    int32_t& sinceFinal = wheel.CurrentSpinToCalculateFinalReward;
    // The capped count is written back before the loop. The test for a certain spin looks for an
    // exact match, which a count that had already passed the promise would never meet.
    sinceFinal = CurrentLuckyWheelSpinToCalculateFinalReward();
    std::vector<MiniEventLuckyWheelRewardConfigItem> drawn;
    bool gotFinal = false;  // the rest of this call doesn't count toward the next one
    for (int spin = 0; spin < numberSpin; spin++) {
        // With a promise of 10, a count of 9 makes this spin certain. A promise of 0 never
        // matches, because the right side is at least 1.
        const bool isCertain = row.finalRewardRequired == sinceFinal + 1;
        // The final reward is known by its position: it must be the first row of the table. Luck
        // can draw it too, and that restarts the count just the same.
        const int index = isCertain ? 0 : MathHelper::RandomChoiceFollowingDistribution(weights);
        drawn.push_back(row.rewards[size_t(index)]);
        gotFinal |= index == 0;
        wheel.CurrentSpin++;
        // If the third of ten spins brings the final reward, the count stays at 0 for the other
        // seven, while CurrentSpin still grows by ten.
        sinceFinal = gotFinal ? 0 : sinceFinal + 1;
    }
    WorldMessenger::Publish(MiniEventScope{}, UpdatedMiniEventLuckyWheelMilestoneMessage{EventId()});
    return drawn;
}

bool PlayerMiniGameEventOperationBase::IsClaimedLuckyWheelMilestoneReward(int milestoneId) const {
    return Wheel().ClaimedMilestoneIds.contains(milestoneId);
}

void PlayerMiniGameEventOperationBase::ClaimLuckyWheelMilestoneReward(int milestoneId) {
    // Records the claim only. The message is the same one that a spin sends, so listeners refresh
    // the milestones in both cases.
    Wheel().ClaimedMilestoneIds.add(milestoneId);
    WorldMessenger::Publish(MiniEventScope{}, UpdatedMiniEventLuckyWheelMilestoneMessage{EventId()});
}

// ---- Sets

int MiniEventSets::PiecesOf(int setId) const {
    const int32_t* count = pieces.find(setId);
    return count ? *count : 0;
}

int MiniEventSets::Complete() const {
    // Counts sets, not pieces: with 5 pieces to a set, one that has 7 counts once, and one that
    // has 4 doesn't count.
    return int(std::ranges::count_if(pieces, [this](const auto& set) { return set.second >= piecesOfASet; }));
}

// It can be const because the collections lie outside this object, and they are what gets emptied.
// Pieces and claims go together, so that a set collected anew isn't taken for claimed.
void MiniEventSets::Clear() const {
    pieces.clear();
    claimed.clear();
}

}  // namespace Runtime
