#pragma once
#include "data/documents/BasePlayerComponent.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct PlayerPiggyBankData : engine::Shared {
    engine::DateTime TimeToReset;
    engine::DateTime TimeTriggered;  ///< periods count from here
    bool Triggered = false;
    int32_t CurrentGem = 0;
    engine::List<int32_t> PurchasedIds = decltype(PurchasedIds)::make();  ///< milestones bought in this period
    int32_t CurrentTypeId = 1;                                            ///< milestone, from 1

    static void describe(engine::Fields<PlayerPiggyBankData>& f);
};

/// What the shop and the offers remember.
struct PlayerShopData : BasePlayerComponent {
    engine::Map<int32_t, engine::DateTime> BoostProfitEndTime;  ///< by NormalProductId
    engine::Map<int32_t, int32_t> IAPBought;                    ///< times granted, by IAPProductId
    engine::Map<int32_t, int32_t> NormalFreeBought;             ///< in the current interval, as the next two
    engine::Map<int32_t, int32_t> NormalAdsBought;
    engine::Map<int32_t, int32_t> NormalBought;
    engine::Map<int32_t, engine::DateTime> LastTimeNormalReset;
    engine::Ref<PlayerPiggyBankData> PiggyBankData;
    engine::Map<int32_t, engine::List<int64_t>> WorldEventBattlePassBought;  ///< runs of each event
    engine::Map<int32_t, engine::DateTime> BoostProfitEndTimeWorldEvent;
    engine::Map<int32_t, engine::Map<int32_t, engine::List<int64_t>>>
        WorldEventBoostProfitBought;                                       ///< event, product, runs
    engine::Map<int32_t, engine::DateTime> NextTimeClaimShopDailyRewards;  ///< by ShopDailyRewardType
    engine::Map<int32_t, int32_t> CurrentWatchAdsDailyRewards;
    engine::Map<int32_t, engine::DateTime> TriggeredIAPPackageMilestone;  ///< first offered at
    engine::Map<int32_t, int32_t> IAPBoughtCanReset;
    engine::Map<int32_t, engine::DateTime> LoopOfferLastResetTime;
    int32_t HiddenStashCurrentKilled = 0;  ///< arena wins of this period
    engine::List<int32_t> HiddenStashIAPBought;
    int32_t HiddenStashClaimedMilestoneId = 0;  ///< 0 when none
    int32_t HiddenStashSelectOptionId = 0;      ///< 0 when none
    engine::DateTime HiddenStashTriggeredTime;
    bool IsHiddenStashTriggered = false;
    engine::DateTime HiddenStashResetTime;
    int32_t HiddenStashType = 0;  ///< from 1
    engine::DateTime ExpiredBunkerClub;
    bool IsNotCancelledBunkerClub = false;
    engine::DateTime LastTimeClaimedBunkerClub;
    bool IsTriggeredBunkerClub = false;
    float TotalDollars = 0;  ///< spent on products
    bool IsPaidUser = false;
    engine::DateTime LastTimeTriggeredFlashSale;
    int32_t CurrentFlashSaleId = 0;  ///< IAPProductId; -1 after it was bought
    engine::DateTime NextTimeTriggeredFlashSale;
    int32_t CurrentExclusiveTierId = 0;
    int32_t CurrentExclusivePackId = 0;
    engine::DateTime ExpiredTimeExclusiveSale;
    engine::DateTime LastTimeTriggeredExclusivePack;
    bool IsTriggeredFlashSale = false;
    bool IsTriggeredExclusiveSale = false;
    engine::DateTime MilestoneTimeToDowngradeExclusiveTier;
    engine::Map<int32_t, engine::DateTime> ExpiredSubscriptions;  ///< by IAPProductId, as the next three
    engine::Map<int32_t, bool> IsNotCancelledSubscriptions;
    engine::Map<int32_t, engine::DateTime> LastTimeClaimedSubscriptions;
    engine::Map<int32_t, bool> IsTriggeredSubscriptions;
    bool ClaimedFirstPurchase = false;
    bool CanClaimFirstPurchase = false;
    bool IsTriggeredUpsale = false;
    int32_t UpsaleGroup = 0;
    engine::DateTime UpsaleTriggeredTime;  ///< earlier when its pause began early
    float UpsaleAccumulateDollars = 0;
    engine::List<int32_t> ListUpsaleGroupClaimed = decltype(ListUpsaleGroupClaimed)::make();
    float BaseDollarWhenTriggerUpsale = 0;
    engine::List<std::string> GrantedTransactions;            ///< the store's newest ids
    engine::List<int32_t> KeptProducts;                       ///< paid IAPProductIds whose event isn't there yet
    engine::Map<int32_t, engine::DateTime> KeptProductTimes;  ///< when each was paid, the newest of its kind

    static void describe(engine::Fields<PlayerShopData>& f);
};

}  // namespace Runtime
