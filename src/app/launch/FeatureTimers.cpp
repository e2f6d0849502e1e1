#include "app/launch/FeatureTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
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

template <class Timer>
void Start(Ref<Timer>& timer) {
    timer = engine::make<Timer>();
    timer->CheckAndInitialize();
}

template <class Key, class Timer>
void StartIn(const engine::Map<Key, Ref<Timer>>& map, Key key, const Ref<Timer>& timer) {
    map[key] = timer;
    timer->CheckAndInitialize();
}

template <class Key, class Timer>
Ref<Timer> FindIn(const engine::Map<Key, Ref<Timer>>& map, Key key) {
    const Ref<Timer>* timer = map ? map.find(key) : nullptr;
    return timer ? *timer : nullptr;
}

void End(const Ref<FeatureTimer>& timer) {
    if (timer) timer->DeInitialize();
}

template <class Key, class Timer>
void EndAll(const engine::Map<Key, Ref<Timer>>& map) {
    if (!map) return;
    for (const auto& [key, timer] : map) timer->DeInitialize();
}

}  // namespace

void FeatureTimers::KeepTimersUpToDate(engine::Subscriptions& subscriptions) {
    const auto checkAfter = [&]<class Record>(auto scope, Record, auto find) {
        subscriptions += WorldMessenger::Subscribe<Record>(scope, [find](const Record& message) {
            if (const Ref<FeatureTimer> timer = find(message)) timer->CheckAndInitialize();
        });
    };
    checkAfter(ShopScope{}, UpdatedShopBoostProfitMessage{},
               [this](const auto& message) { return TryGetShopBoostProfitTimer(message.ProductId); });
    checkAfter(ShopScope{}, ResetShopNormalMessage{},
               [this](const auto& message) { return TryGetShopResetNormalTimer(message.ProductId); });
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

    // What is left of a boost depends on the world that is played.
    subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] {
        if (!ShopBoostProfitTimersMap) return;
        for (const auto& [product, timer] : ShopBoostProfitTimersMap) timer->CheckAndInitialize();
    });
    subscriptions += WorldMessenger::Subscribe<VipLevelUpMessage>(DataScope{}, [this] { BuildVIPClaimItemTimers(); });
}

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

void FeatureTimers::CheckDailyTimers() {
    for (const Ref<FeatureTimer>& timer : std::initializer_list<Ref<FeatureTimer>>{
             OnlineStreakTimer, LuckyDrawTimer, DailyTasksTimer, SevenDaysRewardTimer, ReturnRewardTimer,
             OnboardQuestTimer, IntervalActivityTimer})
        timer->CheckAndInitialize();
    for (const auto& [id, timer] : ClaimHoursTimerMap) timer->CheckAndInitialize();
}

Task<> FeatureTimers::InitTimers() {
    _onlineTimer = engine::make<OnlineTimer>();
    _onlineTimer->Initialize();
    StartSingleTimers();
    SubscriptionTimerMap = decltype(SubscriptionTimerMap)::make();
    StartIn(SubscriptionTimerMap, IAPProductId::SkipAdsSub, engine::make<SubscriptionTimer>(IAPProductId::SkipAdsSub));
    co_await StartShopTimers();
    co_await LoadIAPTimers();
    BuildVIPClaimItemTimers();
}

void FeatureTimers::StartSingleTimers() {
    Start(PiggyBankTimer);
    Start(PVPArenaTimer);
    Start(OnlineStreakTimer);
    Start(LuckyDrawTimer);
    Start(DailyTasksTimer);
    Start(FlashSaleTimer);
    Start(ExclusiveSaleTimer);
    Start(UpsaleTimer);
    Start(SevenDaysRewardTimer);
    ReturnRewardTimer = engine::make<Runtime::ReturnRewardTimer>();  // starts when its feature does
    Start(HiddenStashTimer);
    Start(BunkerClubTimer);
    Start(BoatBreakerEventTimer);
    Start(EasterEggEventTimer);
    Start(SlotMachineEventTimer);
    Start(EventRushShopTimer);
    Start(ZombieHuntEventTimer);
    Start(SpecialOfferEventTimer);
    Start(OnboardQuestTimer);
    Start(IntervalActivityTimer);
    Start(IntervalTournamentTimer);
}

Task<> FeatureTimers::StartShopTimers() {
    DataConfigManager& tables = Get<DataConfigManager>();
    ShopBoostProfitTimersMap = decltype(ShopBoostProfitTimersMap)::make();
    const Ref<ShopBoostProfitConfig> boosts = co_await tables.Load<ShopBoostProfitConfig>();
    for (const auto& row : boosts->items)
        StartIn(ShopBoostProfitTimersMap, row.productId, engine::make<ShopBoostProfitTimer>(row));

    ShopNormalResetTimerMap = decltype(ShopNormalResetTimerMap)::make();
    const Ref<ShopNormalConfig> products = co_await tables.Load<ShopNormalConfig>();
    for (const auto& row : products->items)
        if (row.resetInterval > 0)
            StartIn(ShopNormalResetTimerMap, row.productId, engine::make<ShopNormalResetTimer>(row));

    ShopDailyRewardTimerMap = decltype(ShopDailyRewardTimerMap)::make();
    const Ref<ShopIntervalRewardsConfig> rewards = co_await tables.Load<ShopIntervalRewardsConfig>();
    for (const auto& row : rewards->items)
        StartIn(ShopDailyRewardTimerMap, row.id, engine::make<ShopDailyRewardTimer>(row));

    ClaimHoursTimerMap = decltype(ClaimHoursTimerMap)::make();
    const Ref<ClaimHoursConfig> hours = co_await tables.Load<ClaimHoursConfig>();
    for (const auto& row : hours->items) StartIn(ClaimHoursTimerMap, row.id, engine::make<ClaimHoursTimer>(row));
}

Task<> FeatureTimers::LoadIAPTimers() {
    IAPTimerMap = decltype(IAPTimerMap)::make();
    const Ref<IAPConfig> table = co_await Get<DataConfigManager>().Load<IAPConfig>();
    for (const IAPConfigItem& row : table->items)
        if (row.duration > 0 && row.shouldCountTime)
            StartIn(IAPTimerMap, row.productId, engine::make<IAPPackageTimer>(*table, row.productId));
}

void FeatureTimers::BuildVIPClaimItemTimers() {
    if (!VipClaimItemTimerMap) VipClaimItemTimerMap = decltype(VipClaimItemTimerMap)::make();
    EndAll(VipClaimItemTimerMap);
    const PlayerVipOperation& vip = *Get<SaveLoadManager>().PlayerVipOperation;
    if (vip.GetCurrentVipLevel() < 1) return;
    for (const auto& reward : vip.GetCurrentLevelRewards()) {
        const auto timer = engine::make<VIPClaimItemTimer>(reward.rewardId);
        if (const Ref<VIPClaimItemTimer> before = TryGetVIPClaimItemTimer(reward.rewardId))
            for (const Ref<IVIPClaimItemTimerUI>& ui : before->UIs()) timer->RegisterUI(ui);
        StartIn(VipClaimItemTimerMap, reward.rewardId, timer);
    }
}

void FeatureTimers::DeInitializeTimers() {
    for (const Ref<FeatureTimer>& timer : std::initializer_list<Ref<FeatureTimer>>{
             _onlineTimer,           PiggyBankTimer,      PVPArenaTimer,         OnlineStreakTimer,
             LuckyDrawTimer,         DailyTasksTimer,     HiddenStashTimer,      BunkerClubTimer,
             SevenDaysRewardTimer,   FlashSaleTimer,      ExclusiveSaleTimer,    UpsaleTimer,
             SlotMachineEventTimer,  EasterEggEventTimer, BoatBreakerEventTimer, ZombieHuntEventTimer,
             SpecialOfferEventTimer, EventRushShopTimer,  OnboardQuestTimer,     IntervalActivityTimer,
             IntervalTournamentTimer})
        End(timer);
    EndAll(ShopBoostProfitTimersMap);
    EndAll(ShopNormalResetTimerMap);
    EndAll(ShopDailyRewardTimerMap);
    EndAll(ClaimHoursTimerMap);
    EndAll(IAPTimerMap);
    EndAll(SubscriptionTimerMap);
    EndAll(VipClaimItemTimerMap);
}

Ref<SubscriptionTimer> FeatureTimers::TryGetSubscriptionTimer(IAPProductId productId) const {
    return FindIn(SubscriptionTimerMap, productId);
}
Ref<ShopBoostProfitTimer> FeatureTimers::TryGetShopBoostProfitTimer(NormalProductId productId) const {
    return FindIn(ShopBoostProfitTimersMap, productId);
}
Ref<ShopNormalResetTimer> FeatureTimers::TryGetShopResetNormalTimer(NormalProductId productId) const {
    return FindIn(ShopNormalResetTimerMap, productId);
}
Ref<ShopDailyRewardTimer> FeatureTimers::TryGetShopDailyRewardTimer(ShopDailyRewardType type) const {
    return FindIn(ShopDailyRewardTimerMap, type);
}
Ref<ClaimHoursTimer> FeatureTimers::TryGetClaimHourTimerDailyRewardTimer(int id) const {
    return FindIn(ClaimHoursTimerMap, id);
}
Ref<IAPPackageTimer> FeatureTimers::TryGetIAPPackageTimer(IAPProductId productId) const {
    return FindIn(IAPTimerMap, productId);
}
Ref<VIPClaimItemTimer> FeatureTimers::TryGetVIPClaimItemTimer(int rewardId) const {
    return FindIn(VipClaimItemTimerMap, rewardId);
}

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
