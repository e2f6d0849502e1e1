/*
 * Draws a slot of the lucky wheel, pays it out and settles the milestone coins, while the purse,
 * the counters and the tutorial flag live in the operations of SaveLoadManager. A paid spin goes
 * through DrawPaid, which records the slot's id as a debt, and then Pay, which clears it. After a
 * restart OwedSlot finds the slot again from that id. Milestone coins first serve ClaimMilestones,
 * which does not spend them, and then ConvertCoins, which does.
 */
#include "features/lucky_wheel/LuckyWheelRules.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

// Marks the tutorial prize in tiers other than 0. If no slot there has this amount, the tutorial
// spin falls through to chance.
constexpr int64_t LUCKY_WHEEL_TUT_SLOT_VALUE = 600;

PlayerResourceOperation& WheelPurse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

}  // namespace

PlayerDailyRewardsOperation& LuckyWheelRules::Counters() { return *Get<SaveLoadManager>().PlayerDailyRewardsOperation; }

const LuckyDrawNewConfigItem& LuckyWheelRules::Table() {
    return Get<DataConfigManager>().GetData<LuckyDrawNewConfig>()->GetData();
}

int64_t LuckyWheelRules::Coins() { return WheelPurse().GetResource(MoneyType::LuckyWheelMilestoneCoin).toInt64(); }

bool LuckyWheelRules::IsIntroduced() {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedSoftTutorialId(
        TutorialSoftId::INTRODUCE_LUCKY_DRAW);
}

void LuckyWheelRules::CompleteIntroduction() {
    Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_LUCKY_DRAW);
    Get<SaveLoadManager>().Save();
}

bool LuckyWheelRules::SkipsAds() {
    return Get<SaveLoadManager>().PlayerShopOperation->IsBought(IAPProductId::SkipAdsLuckyWheel);
}

bool LuckyWheelRules::TakeTicket() {
    // Asked before anything is removed, so a refusal leaves the purse and the save untouched.
    if (!WheelPurse().IsEnoughResource(MoneyType::LuckyWheelSpin, 1)) return false;
    WheelPurse().RemoveResource(MoneyType::LuckyWheelSpin, 1, ResourceSpendSourceType::LuckySpin);
    Get<SaveLoadManager>().Save();
    return true;
}

// The tutorial takes two spins: at tier 0 the mega slot is returned and Pay raises the tier
// without ending the introduction, then the slot worth 600 is returned and Pay ends it.
LuckyDrawNewConfigTierRewardSlotItem LuckyWheelRules::Draw(bool isTut) {
    const LuckyDrawNewConfigTierRewardItem& tier = Counters().GetCurrentTierRewardLuckyDraw();
    std::vector<float> weights;
    for (const LuckyDrawNewConfigTierRewardSlotItem& slot : tier.slots) {
        if (isTut &&
            (tier.tierId == 0 ? slot.isMegaSlot : slot.slotReward.resourceNumber == LUCKY_WHEEL_TUT_SLOT_VALUE))
            return slot;
        // One weight for each slot in table order, so the index drawn from the weights fits
        // tier.slots directly.
        weights.push_back(slot.rate);
    }
    return tier.slots.at(size_t(MathHelper::RandomChoiceFollowingDistribution(weights)));
}

LuckyDrawNewConfigTierRewardSlotItem LuckyWheelRules::DrawPaid() {
    const LuckyDrawNewConfigTierRewardSlotItem slot = Draw(false);
    // Recorded and saved before the slot is returned, so the outcome is fixed before a caller can
    // show it.
    Counters().SetOwedLuckyDrawSlot(slot.slotId);
    Get<SaveLoadManager>().Save(true);
    return slot;
}

const LuckyDrawNewConfigTierRewardSlotItem* LuckyWheelRules::OwedSlot() {
    // Only the current tier is searched, so a debt has to be settled before the tier changes. 0
    // stands for no debt, hence no slot may use it as its id.
    for (const LuckyDrawNewConfigTierRewardSlotItem& slot : Counters().GetCurrentTierRewardLuckyDraw().slots)
        if (slot.slotId == Counters().OwedLuckyDrawSlot()) return &slot;
    return nullptr;
}

ResourceRows LuckyWheelRules::Pay(const LuckyDrawNewConfigTierRewardSlotItem& slot) {
    ResourceRows granted;
    Counters().SetOwedLuckyDrawSlot(0);
    if (slot.isMegaSlot) {
        Counters().IncreaseLuckyDrawRewardTier();
    } else {
        CompleteIntroduction();  // first, for the dots ask anew when the tier falls
        Counters().FinishLuckyDrawTier();
        granted =
            WheelPurse().AddResource(slot.slotReward, ResourceEarnSourceType::LuckyWheel, std::to_string(slot.slotId));
    }
    Get<SaveLoadManager>().Save();
    return granted;
}

ResourceRows LuckyWheelRules::ClaimMilestones() {
    ResourceRows granted;
    if (!Counters().CanClaimAnyMilestoneRewardsLuckyDraw()) return granted;
    // Read once, so a reward that itself contains these coins cannot open a further milestone
    // within the same call.
    const int64_t coins = Coins();
    for (const auto& milestone : Counters().GetCurrentMilestoneRewardLuckyDraw().milestones) {
        // With milestone 2 claimed and 50 coins, milestone 3 at 40 is paid and milestone 4 at 60
        // is passed over.
        if (milestone.milestoneId <= Counters().CurrentClaimedLuckyWheelMilestone() ||
            milestone.milestoneRequired > coins)
            continue;
        for (const ResourceData& row : WheelPurse().AddResource(
                 milestone.reward, ResourceEarnSourceType::LuckyWheelMilestone, std::to_string(milestone.milestoneId)))
            granted.push_back(row);
    }
    // Comes after the loop, which still compares with the claimed mark; moving that mark earlier
    // would make the loop skip unpaid rewards.
    Counters().ClaimMilestoneRewardsLuckyDraw();
    Get<SaveLoadManager>().Save();
    return granted;
}

bool LuckyWheelRules::CanConvertCoins() {
    // Milestones are measured against the present balance, so converting before they are claimed
    // could push it below one already reached.
    return Counters().IsClaimedAllMilestoneRewardsLuckyDraw() && Coins() >= Table().convertPointToReward;
}

ResourceRows LuckyWheelRules::ConvertCoins() {
    // Each call trades one packet: at a price of 100, 250 coins allow two calls, and the third
    // returns empty rows with 50 left.
    if (!CanConvertCoins()) return {};
    WheelPurse().RemoveResource(MoneyType::LuckyWheelMilestoneCoin, Table().convertPointToReward,
                                ResourceSpendSourceType::LuckySpinConvert);
    ResourceRows granted = WheelPurse().AddResource(Table().convertReward, ResourceEarnSourceType::LuckySpinConvert);
    Get<SaveLoadManager>().Save();
    return granted;
}

}  // namespace Runtime
