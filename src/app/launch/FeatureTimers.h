/*
 * Gathers one engine::Ref for each feature clock, so that other code finds them all in one object.
 * Features with a single clock have a plain member; those with a clock for each product, reward or
 * id have a map, and the TryGet methods look one up. The derived class drives it through the
 * protected part: it hands over its subscriptions first, starts the timers for a loaded player and
 * stops them before the next player or the end. Creating and listing the timers stays private.
 */
#pragma once
#include <vector>

#include "core/types/Events.h"
#include "core/types/Features.h"
#include "core/types/Products.h"
#include "engine/base/Map.h"
#include "engine/task/Task.h"

namespace engine {
// Declared only, because KeepTimersUpToDate takes it by reference.
class Subscriptions;
}

namespace Runtime {

// These names stand only inside engine::Ref here, so whoever includes this header doesn't pull in
// each timer's own. Code that calls a timer has to include that timer's header itself.
class BoatBreakerEventTimer;
class BunkerClubTimer;
class ClaimHoursTimer;
class DailyBattlePassTimer;
class DailyTasksTimer;
class EasterEggEventTimer;
class EventRushShopTimer;
class ExclusiveSaleTimer;
class FeatureTimer;
class FlashSaleTimer;
class HiddenStashTimer;
class IAPPackageTimer;
class IMiniGameEventTimer;
class IntervalActivityTimer;
class IntervalTournamentTimer;
class LuckyDrawNewTimer;
class OnboardQuestTimer;
class OnlineStreakTimer;
class OnlineTimer;
class PVPArenaTimer;
class PiggyBankTimer;
class ReturnRewardTimer;
class SevenDaysRewardTimer;
class ShopBoostProfitTimer;
class ShopDailyRewardTimer;
class ShopNormalResetTimer;
class SlotMachineEventTimer;
class SpecialOfferEventTimer;
class SubscriptionTimer;
class UpsaleTimer;
class VIPClaimItemTimer;
class ZombieHuntEventTimer;

/// The clocks of all features. They exist from the end of the launch on; until then all of them are empty.
class FeatureTimers {
public:
    // Inside the class the bare name means the member, not the type, as both are spelled alike.
    // The type therefore needs Runtime:: in front; LuckyDrawTimer differs from its type's name and
    // does without.
    engine::Ref<Runtime::PiggyBankTimer> PiggyBankTimer;
    engine::Ref<Runtime::PVPArenaTimer> PVPArenaTimer;
    engine::Ref<Runtime::OnlineStreakTimer> OnlineStreakTimer;
    engine::Ref<LuckyDrawNewTimer> LuckyDrawTimer;
    engine::Ref<Runtime::DailyBattlePassTimer> DailyBattlePassTimer;  ///< always empty
    engine::Ref<Runtime::DailyTasksTimer> DailyTasksTimer;
    engine::Ref<Runtime::FlashSaleTimer> FlashSaleTimer;
    engine::Ref<Runtime::ExclusiveSaleTimer> ExclusiveSaleTimer;
    engine::Ref<Runtime::UpsaleTimer> UpsaleTimer;
    engine::Ref<Runtime::SevenDaysRewardTimer> SevenDaysRewardTimer;
    engine::Ref<Runtime::ReturnRewardTimer> ReturnRewardTimer;
    engine::Ref<Runtime::HiddenStashTimer> HiddenStashTimer;
    engine::Ref<Runtime::BunkerClubTimer> BunkerClubTimer;
    engine::Ref<Runtime::BoatBreakerEventTimer> BoatBreakerEventTimer;
    engine::Ref<Runtime::EasterEggEventTimer> EasterEggEventTimer;
    engine::Ref<Runtime::SlotMachineEventTimer> SlotMachineEventTimer;
    engine::Ref<Runtime::EventRushShopTimer> EventRushShopTimer;
    engine::Ref<Runtime::ZombieHuntEventTimer> ZombieHuntEventTimer;
    engine::Ref<Runtime::SpecialOfferEventTimer> SpecialOfferEventTimer;
    engine::Ref<Runtime::OnboardQuestTimer> OnboardQuestTimer;
    engine::Ref<Runtime::IntervalActivityTimer> IntervalActivityTimer;
    engine::Ref<Runtime::IntervalTournamentTimer> IntervalTournamentTimer;

    // From here on one feature can have several timers, told apart by the key.
    engine::Map<IAPProductId, engine::Ref<SubscriptionTimer>> SubscriptionTimerMap;
    engine::Map<NormalProductId, engine::Ref<ShopBoostProfitTimer>> ShopBoostProfitTimersMap;
    engine::Map<NormalProductId, engine::Ref<ShopNormalResetTimer>> ShopNormalResetTimerMap;
    engine::Map<ShopDailyRewardType, engine::Ref<ShopDailyRewardTimer>> ShopDailyRewardTimerMap;
    engine::Map<int32_t, engine::Ref<ClaimHoursTimer>> ClaimHoursTimerMap;
    engine::Map<IAPProductId, engine::Ref<IAPPackageTimer>> IAPTimerMap;
    engine::Map<int32_t, engine::Ref<VIPClaimItemTimer>> VipClaimItemTimerMap;  ///< by the reward's id

    // None for what has no timer.
    engine::Ref<SubscriptionTimer> TryGetSubscriptionTimer(IAPProductId productId) const;
    engine::Ref<ShopBoostProfitTimer> TryGetShopBoostProfitTimer(NormalProductId productId) const;
    engine::Ref<ShopNormalResetTimer> TryGetShopResetNormalTimer(NormalProductId productId) const;
    engine::Ref<ShopDailyRewardTimer> TryGetShopDailyRewardTimer(ShopDailyRewardType type) const;
    engine::Ref<ClaimHoursTimer> TryGetClaimHourTimerDailyRewardTimer(int id) const;
    engine::Ref<IAPPackageTimer> TryGetIAPPackageTimer(IAPProductId productId) const;
    engine::Ref<VIPClaimItemTimer> TryGetVIPClaimItemTimer(int rewardId) const;
    // The event decides at run time which timer is meant, so the caller gets it as the common
    // IMiniGameEventTimer and not as its own type.
    engine::Ref<IMiniGameEventTimer> TryGetMiniGameEventTimer(EventId eventId) const;

protected:
    /// Whoever changes what a timer counts says so on the bus; the timer then looks at once.
    void KeepTimersUpToDate(engine::Subscriptions& subscriptions);
    /// Anew for each player who is loaded: they remember what they last told.
    engine::Task<> StartTimers();
    // StartAnew calls this before it disposes of the previous player's gameplay, and onDestroy
    // calls it before any manager is taken down.
    void StopTimers();

private:
    engine::Task<> CreateTimers();
    // Built by value, as their common base: changing the returned list doesn't change which timers
    // this object holds.
    std::vector<engine::Ref<FeatureTimer>> Timers() const;  ///< all that exist
    /// Anew for each VIP level: windows stay with the timer of their reward.
    void BuildVIPClaimItemTimers();
    engine::Ref<FeatureTimer> TimerOf(UnlockFeatureType feature) const;

    // Private and without an accessor, so even GameManager, which derives from this class, can't
    // reach it directly.
    engine::Ref<OnlineTimer> _onlineTimer;
};

}  // namespace Runtime
