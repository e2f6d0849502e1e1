// What offers and clubs hold ready.
#include "core/tables/shop/HiddenStashConfig.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// One step of the stash is current at a time, and the two variants split it by how it is paid for:
// by an ad or for free. They can't both be due for the same step.
template <bool byAd>
struct HiddenStashCheck : NotificationCheck {
    // The two variants differ in the first argument too: 1 for the ad, 2 for the free step.
    HiddenStashCheck() : NotificationCheck(byAd ? 1 : 2, {}, {UpdatedHiddenStash}) {}
    bool IsDue() const override {
        const PlayerShopOperation& shop = *Player().PlayerShopOperation;
        const HiddenStashRewardConfigItem& step = shop.GetCurrentHiddenStashRewardItem();
        // A step with isIap set lights neither check, even when the stash can be claimed. For a
        // claimable step with isAd true and isIap false, the ad variant is due and the free one is
        // not.
        return shop.CanClaimAnyHiddenStash() && !step.isIap && step.isAd == byAd;
    }
};

using NotificationCheckCanClaimHiddenStashReward = HiddenStashCheck<false>;
NOTIFICATION_CHECK(CanClaimHiddenStashReward, NotificationCheckCanClaimHiddenStashReward);

using NotificationCheckCanWatchAdsHiddenStash = HiddenStashCheck<true>;
NOTIFICATION_CHECK(CanWatchAdsHiddenStash, NotificationCheckCanWatchAdsHiddenStash);

/// A new day sends no message.
template <IAPProductId Membership, NotificationMessageType Changed>
struct NotificationCheckShouldVisitMembership : NotificationCheck {
    // Changed covers a purchase or a claim of this membership; TickSecond covers the daily claim
    // that comes back with time alone.
    NotificationCheckShouldVisitMembership() : NotificationCheck(2, {}, {Changed, TickSecond}) {}
    bool IsDue() const override { return Player().PlayerShopOperation->CanClaimDailyClaimSubscription(Membership); }
};

using NotificationCheckShouldVistBunkerClub =
    NotificationCheckShouldVisitMembership<IAPProductId::BunkerClub, NotificationMessageType::UpdatedBunkerClub>;
NOTIFICATION_CHECK(BunkerClub, NotificationCheckShouldVistBunkerClub);

using NotificationCheckShouldVisitSkipAdsSub =
    NotificationCheckShouldVisitMembership<IAPProductId::SkipAdsSub, NotificationMessageType::UpdatedSkipAdsSub>;
NOTIFICATION_CHECK(CanClaimSubscriptionSkipAds, NotificationCheckShouldVisitSkipAdsSub);

// The only message listed is UpdatedBoughtIAP, so any other change that makes the reward claimable
// must send that message as well or the dot will lag behind.
struct NotificationCheckCanClaimFirstPurchase : NotificationCheck {
    NotificationCheckCanClaimFirstPurchase() : NotificationCheck(2, {}, {UpdatedBoughtIAP}) {}
    bool IsDue() const override { return Player().PlayerShopOperation->CanClaimFirstPurchase(); }
};
NOTIFICATION_CHECK(CanClaimFirstPurchase, NotificationCheckCanClaimFirstPurchase);

struct NotificationCheckCanClaimUpsaleReward : NotificationCheck {
    // Two messages are needed because the reward depends on the state of the upsale and on what
    // has been bought.
    NotificationCheckCanClaimUpsaleReward() : NotificationCheck(2, {}, {UpdateUpsaleState, UpdatedBoughtIAP}) {}
    bool IsDue() const override { return Player().PlayerShopOperation->CanClaimAnyUpsaleReward(); }
};
NOTIFICATION_CHECK(CanClaimUpsaleReward, NotificationCheckCanClaimUpsaleReward);

struct NotificationCheckCanClaimVIPLevelUpRewards : NotificationCheck {
    // VipCoin is listed beside the level message: gaining coins can make a level-up possible
    // before the level itself has changed.
    NotificationCheckCanClaimVIPLevelUpRewards() : NotificationCheck(2, {MoneyType::VipCoin}, {UpdatedVIPLevel}) {}
    bool IsDue() const override { return Player().PlayerVipOperation->CanLevelUp(); }
};
NOTIFICATION_CHECK(CanLevelUpVIP, NotificationCheckCanClaimVIPLevelUpRewards);

struct NotificationCheckCanClaimVIPIntervalRewards : NotificationCheck {
    // Interval rewards fall due as time passes, with no action of the player, hence TickSecond
    // next to the message about claims.
    NotificationCheckCanClaimVIPIntervalRewards() : NotificationCheck(2, {}, {UpdatedVIPIntervalReward, TickSecond}) {}
    bool IsDue() const override { return Player().PlayerVipOperation->CanClaimAnyIntervalReward(); }
};
NOTIFICATION_CHECK(CanClaimVIPIntervalReward, NotificationCheckCanClaimVIPIntervalRewards);

}  // namespace
}  // namespace Runtime
