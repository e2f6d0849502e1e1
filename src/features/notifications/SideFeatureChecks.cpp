// The lucky wheel and the piggy bank.
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

struct NotificationCheckCanClaimLuckyWheelNew : NotificationCheck {
    // The milestone coin is listed because new coins can complete a milestone without any message
    // about the draw.
    NotificationCheckCanClaimLuckyWheelNew()
        : NotificationCheck(2, {MoneyType::LuckyWheelMilestoneCoin}, {UpdateLuckyDrawState}) {}
    bool IsDue() const override {
        // Coins that can be converted count as a claim as well, even when no milestone is open.
        return LuckyWheelRules::Counters().CanClaimAnyMilestoneRewardsLuckyDraw() || LuckyWheelRules::CanConvertCoins();
    }
};
NOTIFICATION_CHECK(CanClaimLuckyWheelMilestone, NotificationCheckCanClaimLuckyWheelNew);

struct NotificationCheckCanSpinLuckyWheel : NotificationCheck {
    NotificationCheckCanSpinLuckyWheel() : NotificationCheck(2, {MoneyType::LuckyWheelSpin}, {UpdateLuckyDrawState}) {}
    bool IsDue() const override {
        const PlayerDailyRewardsOperation& counters = LuckyWheelRules::Counters();
        // Any one of four reasons is enough. An ad spin counts here only for players who skip ads;
        // for the others, with no spin owned, the wheel introduced and the tier at 0, this check
        // stays off and only CanWatchAdsLuckyWheel lights.
        return !LuckyWheelRules::IsIntroduced() || counters.CurrentLuckyWheelRewardTierType() != 0 ||
               Owns(MoneyType::LuckyWheelSpin, 1) || (LuckyWheelRules::SkipsAds() && counters.CanWatchAdsLuckyDraw());
    }
};
NOTIFICATION_CHECK(CanSpinLuckyWheel, NotificationCheckCanSpinLuckyWheel);

struct NotificationCheckCanSpinLuckyWheelByAds : NotificationCheck {
    NotificationCheckCanSpinLuckyWheelByAds() : NotificationCheck(1, {}, {UpdateLuckyDrawState}) {}
    bool IsDue() const override { return LuckyWheelRules::Counters().CanWatchAdsLuckyDraw(); }
};
NOTIFICATION_CHECK(CanWatchAdsLuckyWheel, NotificationCheckCanSpinLuckyWheelByAds);

// Being full is not enough: the bank must also be one that should be displayed, or the dot would
// point to nothing the player can open.
struct NotificationCheckCanClaimPiggyBank : NotificationCheck {
    NotificationCheckCanClaimPiggyBank() : NotificationCheck(1, {}, {UpdatedPiggyBank}) {}
    bool IsDue() const override {
        const PlayerShopOperation& shop = *Player().PlayerShopOperation;
        return shop.ShouldDisplayCollectPiggyBank() && shop.IsMaxCurrentPiggyGem();
    }
};
NOTIFICATION_CHECK(CanClaimPiggyBank, NotificationCheckCanClaimPiggyBank);

}  // namespace
}  // namespace Runtime
