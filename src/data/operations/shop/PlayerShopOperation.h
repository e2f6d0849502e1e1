#pragma once
#include <map>
#include <optional>
#include <string>

#include "core/types/Events.h"
#include "core/types/Products.h"
#include "core/types/Resources.h"
#include "data/operations/TriggerAnswer.h"
#include "engine/base/Ref.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct ExclusivePacksPackConfigItem;
struct ExclusivePacksTierConfigItem;
struct FlashPacksConfigItem;
struct HiddenStashRewardConfigItem;
struct IAPConfigItem;
struct PiggyBankMilestoneConfigItem;
struct PlayerShopData;
struct PlayerWorldData;
struct ShopNormalConfigItem;
struct UpsaleGroupItem;

/// What was bought, and the offers of the shop. The caller saves, unless a rule says that it does. Times are seconds
/// that are left, negative when they are over. One source for each theme.
class PlayerShopOperation : public engine::Shared {
public:
    PlayerShopOperation(engine::Ref<PlayerShopData> data, engine::Ref<PlayerWorldData> world);

    // ---- What was bought in the store: PlayerShopOperation.cpp

    /// What was paid before its stock was refilled takes nothing from the new one.
    void AddIAPProduct(IAPProductId productId, std::optional<engine::DateTime> paidAt = {});
    void AddTotalDollars(float dollars);
    float GetTotalDollars() const;
    bool IsPaidUser() const;
    int GetBoughtCount(IAPProductId productId) const;
    bool IsBought(IAPProductId productId) const { return GetBoughtCount(productId) > 0; }
    bool IsBought(const std::string& productId) const;
    int GetTotalIAPCount() const;
    std::map<IAPProductId, int> GetBoughtIAPs() const;
    bool IsBoostAllProfitPermanentX2() const;
    bool IsBoostAllProfitPermanentX4() const;

    /// The store reports a purchase until it hears that it was granted, so the newest ones are remembered.
    void AddTransaction(const std::string& transactionId);
    bool HasTransaction(const std::string& transactionId) const;

    // Paid products whose event isn't there yet, each as often as it was bought
    const std::vector<int32_t>& KeptProducts() const;
    void KeepProduct(IAPProductId productId, engine::DateTime paidAt);
    engine::DateTime KeptProductPaidAt(IAPProductId productId) const;
    void TakeKeptProduct(IAPProductId productId);  ///< one of them, to grant it

    virtual bool CanDisplayFirstPurchase() const;
    bool CanClaimFirstPurchase() const;
    bool IsFirstPurchasedClaimed() const;
    void ClaimFirstPurchase();
    void ClaimFirstPurchaseReward();  ///< the same without a message

    void BoughtBattlePassWorldEvent(EventId eventId, int64_t currentId);
    void BoughtBoostProfitWorldEvent(EventId eventId, int64_t currentId, NormalProductId normalProductId);
    /// What was bought before the run of the event was known belongs to this one.
    void ValidateBoughtIAP(EventId eventId, int64_t currentId);

    // ---- Which products are offered: OfferRules.cpp

    virtual bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(const IAPConfigItem& row,
                                                              bool includeDurationLimit) const;
    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId productId, bool includeDurationLimit) const;
    virtual bool CanShowOfferBasedOnDurationLimit(const IAPConfigItem& row) const;
    bool CheckAndTriggerIAPPackage(IAPProductId productId);  ///< true when its clock starts now
    double GetRemainTimeToStopTheIAPPackage(const IAPConfigItem& row) const;
    bool ShouldShowIAPArenaItem() const;
    bool ShouldShowIAPLootingBoxLevelUp() const;

    // Groups of packs whose stock is refilled.
    double GetRemainTimeToResetLoopOffer(int id) const;
    bool ShouldResetLoopOffer(int id) const;
    void ResetLoopOffer(int id);
    int GetBoughtTimeInLoopOffer(IAPProductId productId) const;
    bool IsOfCurrentStock(IAPProductId productId, engine::DateTime paidAt) const;

    // ---- Flash and exclusive sales: Sales.cpp

    /// `IsTriggered` says that a sale runs that fits the occasion.
    virtual TriggerAnswer CheckAndTriggerFlashSale(MoneyType lackMoneyType, bool afterWatchAds, bool afterLoseCombat);
    virtual bool IsShowingFlashSale() const;
    double GetRemainTimeToStopFlashSale() const;
    int CurrentFlashSaleIAPProductId() const;                       ///< -1 once it was bought
    const IAPConfigItem& GetCurrentFlashSaleIAPConfigItem() const;  ///< an empty row without one
    bool IsCurrentFlashSaleOpenedForLackResource(MoneyType moneyType) const;
    void BoughtFlashSale();
    void ForceTriggeredFlashSale(IAPProductId productId);  ///< for developers

    bool CheckAndTriggerExclusiveSale();          ///< true when it starts now
    bool CheckAndTriggerNextPackExclusiveSale();  ///< true when the pack has changed
    bool IsTriggeredExclusiveSale() const;
    virtual bool IsShowingExclusiveSale() const;
    double GetRemainTimeToFinishExclusiveSale() const;
    const ExclusivePacksPackConfigItem& GetCurrentExclusivePack() const;
    const IAPConfigItem& GetCurrentExclusiveIAPConfigItem() const;  ///< an empty row without one
    void BoughtExclusiveSale();
    void UpdateExclusivePack();

    // ---- Rewards for spending soon after a starter pack: Upsale.cpp

    bool CheckAndTriggerUpsale(const IAPConfigItem& item);  ///< counts a purchase; true when it starts the upsale
    bool IsShowingUpsale();                                 ///< starts the cooldown when it finds the time over
    double GetRemainTimeToEndUpsale() const;
    double GetRemainUpsaleCooldownTime() const;
    void StartUpsaleCooldown();
    bool HasPurchasedStarterPack() const;
    const UpsaleGroupItem& GetCurrentUpsaleGroup() const;
    float UpsaleAccumulateDollars() const;
    float GetBaseDollarWhenTriggerUpsale() const;
    int UpSaleGroupId() const;
    bool IsMilestoneGroupClaimed(int milestoneGroupId) const;
    bool CanClaimUpsale(int milestoneGroupId) const;  ///< reached, claimed or not
    bool CanClaimAnyUpsaleReward() const;
    void ClaimUpsale(int milestoneGroupId);
    void SetUpsaleGroup(int upsaleGroupId);  ///< starts one
    const IAPConfigItem& GetMinIAPConfigItem() const;

    // ---- Subscriptions, of which the bunker club is one: Subscriptions.cpp

    TriggerAnswer CheckAndTriggerSubscription(IAPProductId id);  ///< saves
    bool IsTriggeredSubscriptions(IAPProductId id) const;
    bool IsCancelledSubscription(IAPProductId id) const;
    engine::DateTime GetExpiredSubscriptionDateTime(IAPProductId id) const;
    double GetRemainTimeExpiredSubscription(IAPProductId id) const;
    bool IsSubscriptionPermanent(IAPProductId id) const;
    bool IsSubscriptionExpired(IAPProductId id) const;
    bool OwnsAnySubscriptionPack(IAPProductId id) const;
    /// Whether the store must be asked if it has renewed.
    bool ShouldCheckSubscription(IAPProductId id, bool isCheckedCancelled) const;
    void SetSubscriptionCancelled(IAPProductId id, bool isCancelled);
    void SetSubscriptionCancelled(const std::string& productId, bool isCancelled);
    void UpdateSubscriptionCurrentData(IAPProductId id, engine::DateTime expiredTime, bool isCancelled);
    bool CanClaimDailyClaimSubscription(IAPProductId id) const;
    void ClaimDailySubscription(IAPProductId id);
    double GetRemainTimeToGetNextDailySubscription() const;
    bool CanClaimFirstTimeSubscription(IAPProductId id) const;  ///< nothing of it was ever bought
    void ExtendSubscriptionPack(IAPProductId benefitId, int durationInDays);
    void UnlockSubscriptionPermanently(IAPProductId benefitId);

    TriggerAnswer CheckAndTriggerBunkerClub() { return CheckAndTriggerSubscription(CLUB); }
    virtual bool IsTriggeredBunkerClub() const { return IsTriggeredSubscriptions(CLUB); }
    bool IsCancelledBunkerClub() const { return IsCancelledSubscription(CLUB); }
    engine::DateTime ExpiredBunkerClubDateTime() const { return GetExpiredSubscriptionDateTime(CLUB); }
    double GetRemainTimeExpiredBunkerClub() const { return GetRemainTimeExpiredSubscription(CLUB); }
    bool IsBunkerClubPermanent() const { return IsSubscriptionPermanent(CLUB); }
    bool IsBunkerClubExpired() const { return IsSubscriptionExpired(CLUB); }
    bool ShouldCheckBunkerClub(bool checksCancelled) const { return ShouldCheckSubscription(CLUB, checksCancelled); }
    void SetBunkerClubCancelled(bool isCancelled) { SetSubscriptionCancelled(CLUB, isCancelled); }
    void UpdateBunkerClubCurrentData(engine::DateTime expiredTime, bool isCancelled) {
        UpdateSubscriptionCurrentData(CLUB, expiredTime, isCancelled);
    }
    bool CanClaimDailyClaimBunkerClub() const { return CanClaimDailyClaimSubscription(CLUB); }
    void ClaimDailyBunkerClub() { ClaimDailySubscription(CLUB); }
    double GetRemainTimeToGetNextDailyBunkerClub() const { return GetRemainTimeToGetNextDailySubscription(); }
    bool CanClaimFirstTimeBunkerClub() const { return CanClaimFirstTimeSubscription(CLUB); }

    // ---- The piggy bank: PiggyBank.cpp

    bool CheckAndTriggerPiggyBank();  ///< true when it starts now
    virtual bool IsTriggeredPiggyBank() const;
    bool IsPurchasedCurrentPiggyBank() const;
    const PiggyBankMilestoneConfigItem& GetCurrentMilestoneConfig() const;
    const PiggyBankMilestoneConfigItem& GetMilestoneConfig(int currentTypeId) const;  ///< the first for an unknown id
    void AddPiggyBankGemAfterUpgrade(int upgradeId);
    virtual bool ShouldDisplayCollectPiggyBank() const;
    double GetRemainTimeToFinishCollect() const;
    double GetRemainTimeToResetPiggyBank() const;
    int GetCurrentPiggyBankGem() const;
    int GetMaxCurrentPiggyBankGemAvailable() const;
    virtual bool IsMaxCurrentPiggyGem() const;
    bool ShouldResetPiggyBank() const;
    void ResetPiggyBank();
    void SetPiggyBankPurchase();

    // ---- Steps that arena wins open: HiddenStash.cpp

    TriggerAnswer CheckAndTriggerHiddenStash();  ///< saves
    bool IsTriggeredHiddenStash() const;
    bool CheckAndResetHiddenStash();  ///< true when a new period has begun
    double GetRemainTimeToResetHiddenStash() const;
    void IncreaseHiddenStashKill();
    const HiddenStashRewardConfigItem& GetCurrentHiddenStashRewardItem() const;  ///< the next step, else the last
    bool CanClaimAnyHiddenStash() const;
    void ClaimedHiddenStashMilestone(int milestoneId);
    void SelectHiddenStashOption(int optionId);
    int HiddenStashClaimedId() const;
    int HiddenStashSelectOptionId() const;  ///< 0, or one that the table has
    int HiddenStashKilled() const;
    int HiddenStashCurrentType() const;  ///< one that the table has
    // For developers.
    void IncreaseHiddenStashType();
    void UpdateHiddenStashStartTimeForTest();

    // ---- What is had without the store: CurrencyShop.cpp

    void AddNormalBought(NormalProductId productId, bool isFree, bool isFromAds);
    int GetBoughtCount(NormalProductId productId) const;
    int GetFreeBoughtCount(NormalProductId productId) const;
    int GetAdsBoughtCount(NormalProductId productId) const;
    bool ShouldResetNormalShop(const ShopNormalConfigItem& row) const;
    double GetRemainTimeToResetNormalShop(const ShopNormalConfigItem& row) const;
    engine::DateTime GetLastTimeResetNormalShop(NormalProductId productId) const;
    void ResetNormalShop(NormalProductId productId);

    /// Starts a boost of profit or adds to one that runs; `ifNotIgnore` only adds.
    void StartBoostProfitBuyTime(NormalProductId productId, float duration, bool isInEvent, bool ifNotIgnore);
    bool IsActiveNormalBoostProfit(NormalProductId productId, bool isInEvent) const;
    double GetRemainBoostProfitTotalSeconds(NormalProductId productId, bool isInEvent) const;

    // Rewards that are free once in an interval, and in between had for a few ads.
    bool IsUnlocked(ShopDailyRewardType id) const;
    double GetRemainTimeToTheNextDailyRewards(ShopDailyRewardType id) const;
    bool CanClaimDailyRewards(ShopDailyRewardType id) const;
    bool CanWatchAdsDailyRewards(ShopDailyRewardType id) const;
    void ClaimDailyRewards(ShopDailyRewardType id);
    void WatchAdsDailyReward(ShopDailyRewardType id);

private:
    static constexpr IAPProductId CLUB = IAPProductId::BunkerClub;

    bool HasReached(int worldId, int stageId) const;
    bool MeetsUnlockCondition(const IAPConfigItem& row) const;
    bool IsPastLastWorld(const IAPConfigItem& row) const;

    bool FlashSaleSuits(MoneyType lackMoneyType, bool afterWatchAds, bool afterLoseCombat) const;
    IAPProductId ChooseFlashSale(MoneyType lackMoneyType, bool afterWatchAds, bool afterLoseCombat) const;
    bool IsPastAdOnlyDays() const;
    void BeginFlashSale(IAPProductId productId, int pause);
    const ExclusivePacksTierConfigItem& ExclusiveTier() const;
    int NextExclusivePackId() const;
    void ScheduleExclusivePack(int tierId, int packId, engine::DateTime from);

    engine::Ref<PlayerShopData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    const FlashPacksConfigItem* _flashSaleConfig;  // chosen once for the run
};

}  // namespace Runtime
