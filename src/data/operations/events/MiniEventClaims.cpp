/*
 * Pays out a mini event's rewards by joining two operations of the loaded player: the event, which
 * knows what is due, and the purse, which holds the resources. A claim tests its condition first,
 * then moves the resources and marks the event, and saves last, so that one save holds both the
 * payment and its mark. Nothing is kept here between calls; both operations are looked up through
 * SaveLoadManager.
 */
#include "data/operations/events/MiniEventClaims.h"

#include "core/Get.h"
#include "core/types/TypeExtensions.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/Enum.h"

namespace Runtime {
namespace {

PlayerResourceOperation& ClaimsPurse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

// The argument is evaluated before the body runs, so a grant written inside the call is already
// made when Save starts.
ResourceRows SavedClaim(ResourceRows granted) {
    Get<SaveLoadManager>().Save(false, false);
    return granted;
}

ResourceRows GrantPlayCoins(const MiniEventSeason& event, int amount, ResourceEarnSourceType source) {
    return ClaimsPurse().AddResource({event.PlayGameMoneyType(), amount}, source,
                                     std::to_string(event.CurrentSeasonId()));
}

std::string EventAndNumber(EventId eventId, int64_t number) {
    return std::string(engine::enumName(eventId)) + "_" + std::to_string(number);
}

}  // namespace

// The cast to a reference throws std::bad_cast for an event that isn't a MiniEventSeason, such as
// the special offer, which implements only the interface.
MiniEventSeason& MiniEventClaims::Season(EventId eventId) {
    return dynamic_cast<MiniEventSeason&>(*Get<SaveLoadManager>().GetMiniGameEventOperation(eventId));
}

// Narrower than Season: the zombie hunt derives straight from MiniEventSeason, so asking for its
// board throws std::bad_cast.
PlayerMiniGameEventOperationBase& MiniEventClaims::Board(EventId eventId) {
    return dynamic_cast<PlayerMiniGameEventOperationBase&>(Season(eventId));
}

ResourceRows MiniEventClaims::StartCoins(EventId eventId) {
    MiniEventSeason& event = Season(eventId);
    if (!event.ShouldClaimStartRewards()) return {};
    const ResourceRows granted = GrantPlayCoins(event, event.StartPlayCoin(), event.GetStartResourceEarnSourceType());
    // Sets the flag that the check above reads, and must come before the save: a saved grant
    // without its mark could be claimed again after a load.
    event.ClaimStartRewards();
    return SavedClaim(granted);
}

ResourceRows MiniEventClaims::DailyCoins(EventId eventId) {
    MiniEventSeason& event = Season(eventId);
    if (!event.ShouldClaimDailyRewards()) return {};
    const ResourceRows granted = GrantPlayCoins(event, event.DailyFreeCoin(), event.GetDailyResourceEarnSourceType());
    // Moves the last claim to the present interval, which closes ShouldClaimDailyRewards until the
    // next one begins.
    event.ClaimDailyRewards();
    return SavedClaim(granted);
}

ResourceRows MiniEventClaims::AdCoins(EventId eventId) {
    MiniEventSeason& event = Season(eventId);
    if (!event.CanWatchAds()) return {};
    const ResourceRows granted = ClaimsPurse().AddResource({event.PlayGameMoneyType(), event.AdsCoin()},
                                                           event.GetWatchAdsResourceEarnSourceType());
    event.WatchAds();
    return SavedClaim(granted);
}

ResourceRows MiniEventClaims::GemCoins(EventId eventId) {
    MiniEventSeason& event = Season(eventId);
    // Fixed before BuyByGem changes the event, so the amount checked is also the amount taken.
    const ResourceData price(MoneyType::Gem, event.BuyGemCost());
    if (!event.CanBuyByGem() || !ClaimsPurse().IsEnoughResource(price)) return {};
    event.BuyByGem();
    ClaimsPurse().RemoveResource(price, event.GetResourceSpendBuyCoinSourceType(),
                                 std::to_string(event.CurrentSeasonId()));
    return SavedClaim(GrantPlayCoins(event, event.BuyGemRewardAmount(), event.GetWatchAdsResourceEarnSourceType()));
}

ResourceRows MiniEventClaims::ReachedMilestones(EventId eventId) {
    MiniEventSeason& event = Season(eventId);
    // Read once before the loop, so a reward that raises the points can't bring further rows
    // within reach during this call.
    const engine::BigInt points = event.GetCurrentMilestonePoint();
    ResourceRows granted;
    for (const MiniEventGameMilestoneConfigItem& row : event.GetMilestones()) {
        // With 25 points, rows that require 10, 20 and 30, and the first already claimed, only the
        // row for 20 pays.
        if (event.IsClaimedMilestone(row.milestoneId) || points < row.milestoneRequired) continue;
        const ResourceRows rows = ClaimsPurse().AddResource(row.reward, event.GetMilestoneResourceEarnSourceType(),
                                                            std::to_string(row.milestoneId));
        granted.insert(granted.end(), rows.begin(), rows.end());
        event.ClaimMilestoneRewards(row.milestoneId);
    }
    return SavedClaim(granted);
}

ResourceRows MiniEventClaims::Quest(EventId eventId, const QuestConfigItem& quest) {
    MiniEventSeason& event = Season(eventId);
    if (!event.GetQuests().CanClaim(quest)) return {};
    const ResourceRows granted = ClaimsPurse().AddResources(
        quest.DefaultLevel().rewards, event.GetQuestResourceEarnSourceType(), std::to_string(quest.questId));
    // Level 0 is recorded, while the rewards paid are those of the quest's default level.
    event.ClaimedQuest(quest, 0);
    return SavedClaim(granted);
}

ResourceRows MiniEventClaims::PassNormal(EventId eventId, const MiniEventBattlePassMilestoneConfigItem& row) {
    if (!Board(eventId).CanClaimBattlePassNormal(row)) return {};
    Board(eventId).ClaimBattlePassNormal(row.battlePassMilestoneId);
    // Index 1 is the normal reward and index 0 the pro one that PassPro pays, so a row needs at
    // least two rewards in that order.
    return SavedClaim(ClaimsPurse().AddResource(row.rewards[1], ResourceEarnSourceType::MiniBattlePassNormal,
                                                std::to_string(row.battlePassMilestoneId)));
}

ResourceRows MiniEventClaims::PassPro(EventId eventId, const MiniEventBattlePassMilestoneConfigItem& row) {
    if (!Board(eventId).CanClaimBattlePassPro(row)) return {};
    Board(eventId).ClaimBattlePassPro(row.battlePassMilestoneId);
    return SavedClaim(ClaimsPurse().AddResource(row.rewards[0], ResourceEarnSourceType::MiniBattlePassPro,
                                                std::to_string(row.battlePassMilestoneId), false, true));
}

MiniEventClaims::Draw MiniEventClaims::Wheel(EventId eventId, int numberOfSpins) {
    const ResourceData tickets(MoneyTypeExtensions::GetLuckeyWheelSpinMoneyType(eventId), numberOfSpins);
    if (!ClaimsPurse().IsEnoughResource(tickets)) return {};
    // Rolled after the tickets are known to suffice but before they are taken, so a roll that
    // draws nothing costs nothing.
    Draw draw{Season(eventId).RollLuckyWheelSpin(numberOfSpins), {}};
    if (draw.drawn.empty()) return {};
    ClaimsPurse().RemoveResource(tickets, ResourceSpendSourceType::MiniEventLuckyWheelSpin,
                                 std::string(engine::enumName(eventId)));
    ResourceRows rewards;
    // One entry for each drawn row, repeats included: three spins that hit the same row pay its
    // reward three times.
    for (const MiniEventLuckyWheelRewardConfigItem& row : draw.drawn) rewards.push_back(row.reward);
    draw.granted = SavedClaim(ClaimsPurse().AddResources(rewards, ResourceEarnSourceType::MiniEventLuckyWheelReward));
    return draw;
}

ResourceRows MiniEventClaims::WheelMilestone(EventId eventId, const MiniEventLuckyWheelMilestoneConfigItem& row) {
    if (!Season(eventId).CanClaimLuckyWheelMilestoneReward(row.milestoneId)) return {};
    // Marked before the grant; both still fall before the save, which runs inside SavedClaim.
    Season(eventId).ClaimLuckyWheelMilestoneReward(row.milestoneId);
    return SavedClaim(ClaimsPurse().AddResource(row.reward, ResourceEarnSourceType::MiniEventLuckyWheelMilestone,
                                                EventAndNumber(eventId, row.milestoneId)));
}

// The first range that holds the place wins. A lowestRank of 0 means open-ended: with ranges 1 to
// 1, 2 to 10 and 11 to 0, place 50 fails the first two and takes the third. A place in no range
// gets an empty list.
ResourceRows MiniEventClaims::RankRewardsOf(EventId eventId) {
    const int place = Season(eventId).RankOrder();
    for (const RushEventRankRewardConfigItem& range : Season(eventId).GetPreviousRankRewardConfigs())
        if (range.highestRank <= place && (place <= range.lowestRank || range.lowestRank == 0))
            return range.rankRewards;
    return {};
}

ResourceRows MiniEventClaims::Rank(EventId eventId) {
    MiniEventSeason& event = Season(eventId);
    // A place of 0 or less counts as not known, so the claim stays open until a final place has
    // been set.
    if (event.PreviousSeasonClaimedRewards() || event.RankOrder() <= 0) return {};
    const ResourceRows rewards = RankRewardsOf(eventId);
    // Closes the claim even when the place lies in no range and the rewards are empty.
    event.ClaimRankRewards();
    return SavedClaim(ClaimsPurse().AddResources(rewards, ResourceEarnSourceType::MiniGameRankRewards,
                                                 EventAndNumber(eventId, event.PreviousSeasonId())));
}

}  // namespace Runtime
