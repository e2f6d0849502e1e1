/*
 * Answers what the player has bought and which profit boosts run, on top of the shop and world
 * documents. Timed boosts are started, tested and measured by product id together with the event
 * flag, while the permanent ones come down to whether their product was bought.
 */
#pragma once
#include "core/types/Products.h"
#include "data/operations/TriggerAnswer.h"
#include "engine/base/Ref.h"

namespace Runtime {

// The names are enough here, as this header only holds Refs to the documents and doesn't look
// inside them.
struct PlayerShopData;
struct PlayerWorldData;

/// What was bought, and the offers of the shop.
class PlayerShopOperation : public engine::Shared {
public:
    PlayerShopOperation(engine::Ref<PlayerShopData> data, engine::Ref<PlayerWorldData> world);

    int GetTotalIAPCount() const;
    void AddPiggyBankGemAfterUpgrade(int) {}
    bool IsTriggeredPiggyBank() const { return false; }

    /// Starts a boost of profit or adds to one that runs; `ifNotIgnore` only adds.
    void StartBoostProfitBuyTime(NormalProductId productId, float duration, bool isInEvent, bool ifNotIgnore);
    // Ask with the same product and event flag that the boost was started with.
    bool IsActiveNormalBoostProfit(NormalProductId productId, bool isInEvent) const;
    double GetRemainBoostProfitTotalSeconds(NormalProductId productId, bool isInEvent) const;
    // Looks at its own product alone; the X4 boost is a separate product with a separate check, so
    // a caller interested in both has to ask twice.
    bool IsBoostAllProfitPermanentX2() const { return IsBought(IAPProductId::IncreaseAllProfit); }
    bool IsBoostAllProfitPermanentX4() const { return IsBought(IAPProductId::IncreaseAllProfitX4Forever); }

    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId, bool /*includeDurationLimit*/) const {
        return false;
    }
    bool CanDisplayFirstPurchase() const { return false; }
    bool IsShowingUpsale() const { return false; }
    bool IsShowingFlashSale() const { return false; }
    bool IsShowingExclusiveSale() const { return false; }
    bool CheckAndTriggerIAPPackage(IAPProductId) { return false; }
    bool CheckAndTriggerExclusiveSale() { return false; }
    TriggerAnswer CheckAndTriggerHiddenStash() { return {}; }
    TriggerAnswer CheckAndTriggerBunkerClub() { return {}; }
    TriggerAnswer CheckAndTriggerSubscription(IAPProductId) { return {}; }

private:
    bool IsBought(IAPProductId productId) const;

    engine::Ref<PlayerShopData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
