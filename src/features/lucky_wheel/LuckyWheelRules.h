#pragma once
#include "core/tables/features/LuckyDrawNewConfig.h"

namespace Runtime {

class PlayerDailyRewardsOperation;

/// What the wheel draws and pays. Its counters are those of the daily rewards. All that changes is saved.
struct LuckyWheelRules {
    static PlayerDailyRewardsOperation& Counters();
    static const LuckyDrawNewConfigItem& Table();
    static int64_t Coins();

    static bool IsIntroduced();
    static void CompleteIntroduction();
    static bool SkipsAds();
    static bool TakeTicket();  ///< false without one

    /// The introduction leads over the mega slot to a good prize; afterwards chance decides.
    static LuckyDrawNewConfigTierRewardSlotItem Draw(bool isTut);
    /// For a ticket or an ad. The slot is saved with the payment, so that a game that is killed still owes it.
    static LuckyDrawNewConfigTierRewardSlotItem DrawPaid();
    static const LuckyDrawNewConfigTierRewardSlotItem* OwedSlot();  ///< null for none
    /// Answers what was granted: nothing for a mega slot, which raises the tier.
    static ResourceRows Pay(const LuckyDrawNewConfigTierRewardSlotItem& slot);

    static ResourceRows ClaimMilestones();  ///< all that are reached
    static bool CanConvertCoins();          ///< once all milestones are claimed
    static ResourceRows ConvertCoins();     ///< one packet, if there are enough
};

}  // namespace Runtime
