/*
 * Creates the timers of the game's features, finds them by product, reward, event or feature, and
 * has them checked again when their data changes. StartTimers stops the old timers, loads the
 * tables, creates a new set and checks it. KeepTimersUpToDate ties messages to lookups that run
 * when a message arrives, so they reach whichever timers are current. Timers() is the common list
 * behind starting, stopping and clock jumps. CheckAndInitialize is called again and again on the
 * same timer, so it has to bear repetition.
 */
#include "app/launch/FeatureTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/ClockMessages.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/tables/shop/ShopIntervalRewardsConfig.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/timers/events/EventTimers.h"
#include "gameplay/timers/events/IntervalTournamentTimer.h"
#include "gameplay/timers/events/MiniEventTimers.h"
#include "gameplay/timers/events/RushTimers.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "gameplay/timers/features/ProgressTimers.h"
#include "gameplay/timers/pvp/PVPArenaTimer.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "gameplay/timers/world/OnlineTimer.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

template <class... Timer>
void Create(Ref<Timer>&... timer) {
    ((timer = engine::make<Timer>()), ...);
}

template <class Key, class Timer>
Ref<Timer> FindIn(const engine::Map<Key, Ref<Timer>>& map, Key key) {
    const Ref<Timer>* timer = map ? map.find(key) : nullptr;
    return timer ? *timer : nullptr;
}

}  // namespace

// The handlers hold this object by pointer, so the subscriptions must end before it does.
void FeatureTimers::KeepTimersUpToDate(engine::Subscriptions& subscriptions) {
    // The Record argument is there only to name the message type; its value is not used. A message
    // whose lookup gives null is ignored, as for a product without a timer.
    const auto checkAfter = [&]<class Record>(auto scope, Record, auto find) {
        subscriptions += WorldMessenger::Subscribe<Record>(scope, [find](const Record& message) {
            if (const Ref<FeatureTimer> timer = find(message)) timer->CheckAndInitialize();
        });
    };
    checkAfter(ShopScope{}, UpdatedShopBoostProfitMessage{},
               [this](const auto& message) { return TryGetShopBoostProfitTimer(message.ProductId); });
    checkAfter(ShopScope{}, ResetShopNormalMessage{},
               [this](const auto& message) { return TryGetShopResetNormalTimer(message.ProductId); });
    // The piggy bank has a timer of its own outside the map of packages. The cast gives both
    // branches a common type.
    checkAfter(ShopScope{}, UpdateTriggeredIAPPackageStateMessage{}, [this](const auto& message) {
        return message.ProductId == IAPProductId::PiggyBank ? Ref<FeatureTimer>(PiggyBankTimer)
                                                            : TryGetIAPPackageTimer(message.ProductId);
    });
    checkAfter(EventRushScope{}, ResetEventRushShopMessage{}, [this](const auto&) { return EventRushShopTimer; });
    checkAfter(ShopScope{}, UpdateFlashSaleMessage{}, [this](const auto&) { return FlashSaleTimer; });
    checkAfter(ShopScope{}, UpdateExclusiveSaleMessage{}, [this](const auto&) { return ExclusiveSaleTimer; });
    checkAfter(ShopScope{}, UpdateUpsaleTriggeredMessage{}, [this](const auto&) { return UpsaleTimer; });
    checkAfter(DataScope{}, UpdatedBunkerClubMessage{}, [this](const auto&) { return BunkerClubTimer; });
    checkAfter(DataScope{}, UpdatedSubscriptionMessage{},
               [this](const auto& message) { return TryGetSubscriptionTimer(message.ProductId); });
    checkAfter(DataScope{}, TriggeredFeatureMessage{},
               [this](const auto& message) { return TimerOf(message.FeatureType); });
    // What was claimed is due again at the very next look if the device sleeps in between.
    checkAfter(DataScope{}, UpdatedShopDailyRewardMessage{},
               [this](const auto& message) { return TryGetShopDailyRewardTimer(message.Id); });
    checkAfter(DataScope{}, UpdatedClaimHourRewardMessage{},
               [this](const auto& message) { return TryGetClaimHourTimerDailyRewardTimer(message.Id); });
    checkAfter(DataScope{}, VipIntervalRewardUpdatedMessage{},
               [this](const auto& message) { return TryGetVIPClaimItemTimer(message.RewardId); });

    // What is left of a boost depends on the world that is played.
    subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] {
        // A stage can be ready before the timers are created; the map is null until then.
        if (!ShopBoostProfitTimersMap) return;
        for (const auto& [product, timer] : ShopBoostProfitTimersMap) timer->CheckAndInitialize();
    });
    subscriptions += WorldMessenger::Subscribe<ClockJumpedMessage>(DataScope{}, [this] {
        // After a jump the remaining times no longer hold, so the whole set is checked. Timers()
        // returns a copy, so the loop does not depend on the maps staying as they are.
        for (const Ref<FeatureTimer>& timer : Timers()) timer->CheckAndInitialize();
    });
    // A new level can bring other rewards, so these timers are built anew and not merely checked.
    subscriptions += WorldMessenger::Subscribe<VipLevelUpMessage>(DataScope{}, [this] { BuildVIPClaimItemTimers(); });
}

// Gives null for a feature without a timer here, and the message handler then does nothing.
Ref<FeatureTimer> FeatureTimers::TimerOf(UnlockFeatureType feature) const {
    switch (feature) {
        case UnlockFeatureType::OnlineStreak:
            return OnlineStreakTimer;
        case UnlockFeatureType::LuckyWheel:
            return LuckyDrawTimer;
        case UnlockFeatureType::HiddenStash:
            return HiddenStashTimer;
        case UnlockFeatureType::BunkerClub:
            return BunkerClubTimer;
        case UnlockFeatureType::Subscriptions:
            // The feature as a whole is represented by the one subscription that has a timer.
            return TryGetSubscriptionTimer(IAPProductId::SkipAdsSub);
        case UnlockFeatureType::SevenDaysReward:
            return SevenDaysRewardTimer;
        case UnlockFeatureType::DailyTasks:
            return DailyTasksTimer;
        case UnlockFeatureType::ReturnReward:
            return ReturnRewardTimer;
        default:
            return nullptr;
    }
}

// The old timers are stopped first because CreateTimers overwrites the fields, after which
// Timers() could no longer reach them. The VIP timers are checked while they are built and once
// more in the last loop.
Task<> FeatureTimers::StartTimers() {
    StopTimers();
    co_await CreateTimers();
    BuildVIPClaimItemTimers();
    for (const Ref<FeatureTimer>& timer : Timers()) timer->CheckAndInitialize();
}

// The five tables are awaited before the first timer is made. After that nothing suspends, so the
// set is not left half new while other work runs.
Task<> FeatureTimers::CreateTimers() {
    DataConfigManager& tables = Get<DataConfigManager>();
    const Ref<ShopBoostProfitConfig> boosts = co_await tables.Load<ShopBoostProfitConfig>();
    const Ref<ShopNormalConfig> products = co_await tables.Load<ShopNormalConfig>();
    const Ref<ShopIntervalRewardsConfig> rewards = co_await tables.Load<ShopIntervalRewardsConfig>();
    const Ref<ClaimHoursConfig> hours = co_await tables.Load<ClaimHoursConfig>();
    const Ref<IAPConfig> packs = co_await tables.Load<IAPConfig>();

    // The same timers are listed in Timers(). One that is added only here would not be checked at
    // the start or after a clock jump, nor stopped.
    Create(_onlineTimer, PiggyBankTimer, PVPArenaTimer, OnlineStreakTimer, LuckyDrawTimer, DailyTasksTimer,
           FlashSaleTimer, ExclusiveSaleTimer, UpsaleTimer, SevenDaysRewardTimer, ReturnRewardTimer, HiddenStashTimer,
           BunkerClubTimer, BoatBreakerEventTimer, EasterEggEventTimer, SlotMachineEventTimer, EventRushShopTimer,
           ZombieHuntEventTimer, SpecialOfferEventTimer, OnboardQuestTimer, IntervalActivityTimer,
           IntervalTournamentTimer);
    SubscriptionTimerMap = {{IAPProductId::SkipAdsSub, engine::make<SubscriptionTimer>(IAPProductId::SkipAdsSub)}};
    // A fresh map, so products that are gone from the table do not linger when the timers are
    // started again. If a product appears twice, the later row wins.
    ShopBoostProfitTimersMap = decltype(ShopBoostProfitTimersMap)::make();
    for (const auto& row : boosts->items)
        ShopBoostProfitTimersMap[row.productId] = engine::make<ShopBoostProfitTimer>(row);
    ShopNormalResetTimerMap = decltype(ShopNormalResetTimerMap)::make();
    for (const auto& row : products->items)
        if (row.resetInterval > 0) ShopNormalResetTimerMap[row.productId] = engine::make<ShopNormalResetTimer>(row);
    ShopDailyRewardTimerMap = decltype(ShopDailyRewardTimerMap)::make();
    for (const auto& row : rewards->items) ShopDailyRewardTimerMap[row.id] = engine::make<ShopDailyRewardTimer>(row);
    ClaimHoursTimerMap = decltype(ClaimHoursTimerMap)::make();
    for (const auto& row : hours->items) ClaimHoursTimerMap[row.id] = engine::make<ClaimHoursTimer>(row);
    IAPTimerMap = decltype(IAPTimerMap)::make();
    for (const IAPConfigItem& row : packs->items)
        if (row.duration > 0 && row.shouldCountTime)
            IAPTimerMap[row.productId] = engine::make<IAPPackageTimer>(*packs, row.productId);
}

// Replaces the VIP timers with those for the rewards of the current level. It runs at the start
// and at each level up.
void FeatureTimers::BuildVIPClaimItemTimers() {
    // Puts an empty map in place and keeps the old one at hand, to stop its timers and take over
    // their views. On the first call the old map is null.
    const auto before = std::exchange(VipClaimItemTimerMap, decltype(VipClaimItemTimerMap)::make());
    if (before)
        for (const auto& [id, timer] : before) timer->DeInitialize();
    const PlayerVipOperation& vip = *Get<SaveLoadManager>().PlayerVipOperation;
    // Below level 1 there are no rewards to time. The old timers are stopped by now and the map
    // stays empty, but not null.
    if (vip.GetCurrentVipLevel() < 1) return;
    for (const auto& reward : vip.GetCurrentLevelRewards()) {
        const auto timer = engine::make<VIPClaimItemTimer>(reward.rewardId);
        // Views registered with the old timer of the same reward move to the new one, so a window
        // that is open during a level up stays connected. With a reward that fell away, its
        // registrations go too.
        if (const Ref<VIPClaimItemTimer> old = FindIn(before, reward.rewardId))
            for (const Ref<IVIPClaimItemTimerUI>& ui : old->UIs()) timer->RegisterUI(ui);
        VipClaimItemTimerMap[reward.rewardId] = timer;
        // Comes last, so the views are registered and the timer can be found by the time it
        // starts.
        timer->CheckAndInitialize();
    }
}

// Collects the timers that exist at the moment, single ones first, then those in the maps. Before
// the first CreateTimers the list is empty, which lets StartTimers begin with StopTimers even
// then.
std::vector<Ref<FeatureTimer>> FeatureTimers::Timers() const {
    std::vector<Ref<FeatureTimer>> timers{
        _onlineTimer,          PiggyBankTimer,         PVPArenaTimer,          OnlineStreakTimer,
        LuckyDrawTimer,        DailyTasksTimer,        FlashSaleTimer,         ExclusiveSaleTimer,
        UpsaleTimer,           SevenDaysRewardTimer,   ReturnRewardTimer,      HiddenStashTimer,
        BunkerClubTimer,       BoatBreakerEventTimer,  EasterEggEventTimer,    SlotMachineEventTimer,
        EventRushShopTimer,    ZombieHuntEventTimer,   SpecialOfferEventTimer, OnboardQuestTimer,
        IntervalActivityTimer, IntervalTournamentTimer};
    const auto add = [&](const auto& map) {
        // A map that has not been made yet is skipped, as it cannot be walked through.
        if (!map) return;
        for (const auto& [key, timer] : map) timers.push_back(timer);
    };
    add(SubscriptionTimerMap);
    add(ShopBoostProfitTimersMap);
    add(ShopNormalResetTimerMap);
    add(ShopDailyRewardTimerMap);
    add(ClaimHoursTimerMap);
    add(IAPTimerMap);
    add(VipClaimItemTimerMap);
    // The single timers are null until they are created; taking them out here spares the callers a
    // check.
    std::erase(timers, nullptr);
    return timers;
}

// Stops the timers but leaves them in their fields, so lookups still find them until a new set is
// created. The VIP timers are stopped a second time when they are rebuilt, so DeInitialize has to
// bear repetition too.
void FeatureTimers::StopTimers() {
    for (const Ref<FeatureTimer>& timer : Timers()) timer->DeInitialize();
}

Ref<SubscriptionTimer> FeatureTimers::TryGetSubscriptionTimer(IAPProductId productId) const {
    return FindIn(SubscriptionTimerMap, productId);
}
Ref<ShopBoostProfitTimer> FeatureTimers::TryGetShopBoostProfitTimer(NormalProductId productId) const {
    return FindIn(ShopBoostProfitTimersMap, productId);
}
// Finds only products with a reset interval above zero, since the others have no entry.
Ref<ShopNormalResetTimer> FeatureTimers::TryGetShopResetNormalTimer(NormalProductId productId) const {
    return FindIn(ShopNormalResetTimerMap, productId);
}
Ref<ShopDailyRewardTimer> FeatureTimers::TryGetShopDailyRewardTimer(ShopDailyRewardType type) const {
    return FindIn(ShopDailyRewardTimerMap, type);
}
// Looks among the claim hours only; the daily rewards of the shop have their own map and lookup.
Ref<ClaimHoursTimer> FeatureTimers::TryGetClaimHourTimerDailyRewardTimer(int id) const {
    return FindIn(ClaimHoursTimerMap, id);
}
// Does not consider PiggyBankTimer, which is why the message handler above picks that one out
// itself.
Ref<IAPPackageTimer> FeatureTimers::TryGetIAPPackageTimer(IAPProductId productId) const {
    return FindIn(IAPTimerMap, productId);
}
// The result is good until the next level up, when the timers are replaced; look it up again
// instead of keeping it.
Ref<VIPClaimItemTimer> FeatureTimers::TryGetVIPClaimItemTimer(int rewardId) const {
    return FindIn(VipClaimItemTimerMap, rewardId);
}

// Covers the six events whose timers share this interface. The rush shop and the interval activity
// are not reachable here, and other events give null.
Ref<IMiniGameEventTimer> FeatureTimers::TryGetMiniGameEventTimer(EventId eventId) const {
    switch (eventId) {
        case EventId::BoatBreaker:
            return BoatBreakerEventTimer;
        case EventId::EasterEgg:
            return EasterEggEventTimer;
        case EventId::SlotMachine:
            return SlotMachineEventTimer;
        case EventId::SpecialOffer:
            return SpecialOfferEventTimer;
        case EventId::ZombieHunt:
            return ZombieHuntEventTimer;
        case EventId::WeeklyTournament:
            return IntervalTournamentTimer;
        default:
            return nullptr;
    }
}

}  // namespace Runtime
