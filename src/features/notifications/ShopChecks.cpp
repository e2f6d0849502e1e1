// The shop's free rewards.
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// Each kind of daily reward gets its own check, so the dot can sit on the matching part of the
// shop. A new kind needs an alias and a registration below.
template <ShopDailyRewardType RewardType>
struct NotificationCheckCanClaimFreeShopInDay : NotificationCheck {
    // All variants share UpdateShopInDayState, so a claim of one kind leads to a new look at the
    // others too.
    NotificationCheckCanClaimFreeShopInDay() : NotificationCheck(2, {}, {UpdateShopInDayState}) {}
    bool IsDue() const override { return Player().PlayerShopOperation->CanClaimDailyRewards(RewardType); }
};

using NotificationCheckCanClaimFreeShopGachaInDaily =
    NotificationCheckCanClaimFreeShopInDay<ShopDailyRewardType::Gacha>;
NOTIFICATION_CHECK(CanClaimFreeShopGachaInDay, NotificationCheckCanClaimFreeShopGachaInDaily);

using NotificationCheckCanClaimFreeShopGemInDaily = NotificationCheckCanClaimFreeShopInDay<ShopDailyRewardType::Gem>;
NOTIFICATION_CHECK(CanClaimFreeShopGemInDay, NotificationCheckCanClaimFreeShopGemInDaily);

using NotificationCheckCanClaimFreeShopShovelsInDaily =
    NotificationCheckCanClaimFreeShopInDay<ShopDailyRewardType::Shovels>;
NOTIFICATION_CHECK(CanClaimFreeShopShovelsInDay, NotificationCheckCanClaimFreeShopShovelsInDaily);

using NotificationCheckCanClaimFreeShopSkinTicketInDaily =
    NotificationCheckCanClaimFreeShopInDay<ShopDailyRewardType::SkinTicket>;
NOTIFICATION_CHECK(CanClaimFreeShopSkinTicketsInDay, NotificationCheckCanClaimFreeShopSkinTicketInDaily);

// Gacha has a second check for rewards that cost an ad. It passes 1 where the free ones pass 2,
// and is asked through CanWatchAdsDailyRewards, so free and ad rewards can be due independently.
struct NotificationCheckCanWatchAdsShopGachaInDaily : NotificationCheck {
    NotificationCheckCanWatchAdsShopGachaInDaily() : NotificationCheck(1, {}, {UpdateShopInDayState}) {}
    bool IsDue() const override {
        return Player().PlayerShopOperation->CanWatchAdsDailyRewards(ShopDailyRewardType::Gacha);
    }
};
NOTIFICATION_CHECK(CanWatchAdsShopGachaInDay, NotificationCheckCanWatchAdsShopGachaInDaily);

}  // namespace
}  // namespace Runtime
