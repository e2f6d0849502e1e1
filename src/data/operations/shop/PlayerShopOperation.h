#pragma once
#include "core/types/Products.h"
#include "core/types/Resources.h"
#include "data/operations/TriggerAnswer.h"
#include "engine/base/Ref.h"

namespace Runtime {

struct IAPConfigItem;
struct PlayerShopData;
struct PlayerWorldData;

/// What was bought, and the offers of the shop.
class PlayerShopOperation : public engine::Shared {
public:
    PlayerShopOperation(engine::Ref<PlayerShopData> data, engine::Ref<PlayerWorldData> world);

    int GetTotalIAPCount() const;
    void AddPiggyBankGemAfterUpgrade(int) {}
    virtual bool IsTriggeredPiggyBank() const { return false; }
    bool CheckAndTriggerPiggyBank() { return false; }
    virtual bool ShouldDisplayCollectPiggyBank() const { return false; }
    virtual bool IsMaxCurrentPiggyGem() const { return false; }

    /// Starts a boost of profit or adds to one that runs; `ifNotIgnore` only adds.
    void StartBoostProfitBuyTime(NormalProductId productId, float duration, bool isInEvent, bool ifNotIgnore);
    bool IsActiveNormalBoostProfit(NormalProductId productId, bool isInEvent) const;
    double GetRemainBoostProfitTotalSeconds(NormalProductId productId, bool isInEvent) const;
    bool IsBoostAllProfitPermanentX2() const { return IsBought(IAPProductId::IncreaseAllProfit); }
    bool IsBoostAllProfitPermanentX4() const { return IsBought(IAPProductId::IncreaseAllProfitX4Forever); }

    virtual bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId, bool /*includeDurationLimit*/) const {
        return false;
    }
    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(const IAPConfigItem& row, bool includeDurationLimit) const;
    virtual bool CanShowOfferBasedOnDurationLimit(const IAPConfigItem&) const { return false; }
    virtual bool CanDisplayFirstPurchase() const { return false; }
    virtual bool IsTriggeredBunkerClub() const { return false; }
    bool IsBunkerClubExpired() const { return true; }
    virtual bool IsShowingUpsale() const { return false; }
    virtual bool IsShowingFlashSale() const { return false; }
    virtual bool IsShowingExclusiveSale() const { return false; }
    bool CheckAndTriggerIAPPackage(IAPProductId) { return false; }
    bool CheckAndTriggerExclusiveSale() { return false; }
    /// `IsTriggered` says that a sale runs that fits the occasion.
    virtual TriggerAnswer CheckAndTriggerFlashSale(MoneyType /*lackMoneyType*/, bool /*afterWatchAds*/,
                                                   bool /*afterLoseCombat*/) {
        return {};
    }
    // An empty row while there is no such sale.
    IAPConfigItem GetCurrentFlashSaleIAPConfigItem() const;
    IAPConfigItem GetCurrentExclusiveIAPConfigItem() const;
    virtual TriggerAnswer CheckAndTriggerHiddenStash() { return {}; }
    virtual TriggerAnswer CheckAndTriggerBunkerClub() { return {}; }
    TriggerAnswer CheckAndTriggerSubscription(IAPProductId) { return {}; }

private:
    bool IsBought(IAPProductId productId) const;

    engine::Ref<PlayerShopData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
