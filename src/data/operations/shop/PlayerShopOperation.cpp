/*
 * Records what the player bought and answers questions from that record. A purchase enters through
 * AddIAPProduct, which raises the counts, marks the player as paying, delays the next flash sale,
 * tells listeners and passes the price on to the upsale. Transaction ids and kept products are
 * separate lists that AddIAPProduct doesn't touch, so the caller has to update them around a
 * grant. Purchases for world events are stored by event and run. The methods work on one shared
 * document, whose collections the constructor prepares.
 */
#include "data/operations/shop/PlayerShopOperation.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/RowMessages.h"
#include "core/tables/shop/FlashPacksConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/types/ProductExtensions.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

namespace {

constexpr size_t REMEMBERED_TRANSACTIONS = 50;

template <class... Collections>
void MakeMissing(Collections&... collections) {
    (Made(collections), ...);
}

const FlashPacksConfigItem& ChosenFlashSales() {
    const auto table = Get<DataConfigManager>().GetData<FlashPacksConfig>();
    // Without a table this gives an empty row, so _flashSaleConfig can be used without a null
    // check.
    return table ? table->GetData() : EmptyRow<FlashPacksConfigItem>();
}

}  // namespace

PlayerShopOperation::PlayerShopOperation(engine::Ref<PlayerShopData> data, engine::Ref<PlayerWorldData> world)
    : _data(std::move(data)), _worldData(std::move(world)), _flashSaleConfig(&ChosenFlashSales()) {
    PlayerShopData& d = *_data;
    // Has to come before the list below, which reaches into PiggyBankData for its PurchasedIds.
    if (!d.PiggyBankData) d.PiggyBankData = engine::make<PlayerPiggyBankData>();
    MakeMissing(d.BoostProfitEndTime, d.BoostProfitEndTimeWorldEvent, d.IAPBought, d.NormalBought, d.NormalAdsBought,
                d.NormalFreeBought, d.LastTimeNormalReset, d.PiggyBankData->PurchasedIds,
                d.TriggeredIAPPackageMilestone, d.WorldEventBattlePassBought, d.WorldEventBoostProfitBought,
                d.NextTimeClaimShopDailyRewards, d.CurrentWatchAdsDailyRewards, d.IAPBoughtCanReset,
                d.LoopOfferLastResetTime, d.HiddenStashIAPBought, d.ExpiredSubscriptions, d.IsTriggeredSubscriptions,
                d.IsNotCancelledSubscriptions, d.LastTimeClaimedSubscriptions, d.ListUpsaleGroupClaimed,
                d.GrantedTransactions, d.KeptProducts, d.KeptProductTimes);
    d.HiddenStashType = std::max(d.HiddenStashType, 1);
}

void PlayerShopOperation::AddIAPProduct(IAPProductId productId, std::optional<engine::DateTime> paidAt) {
    ++_data->IAPBought[int32_t(productId)];
    // IAPBought counts for good, while this count belongs to the current stock. A purchase without
    // a time counts as part of that stock.
    if (!paidAt || IsOfCurrentStock(productId, *paidAt)) ++_data->IAPBoughtCanReset[int32_t(productId)];
    if (IAPProductIdExtensions::IsActivityPass(productId, true))
        Get<SaveLoadManager>().PlayerIntervalActivityEventOperation->UnlockPremium(true);
    _data->HiddenStashIAPBought.add(int32_t(productId));
    // Later purchases set CanClaimFirstPurchase again, but the method of that name also checks
    // ClaimedFirstPurchase, so the present doesn't come back.
    _data->IsPaidUser = _data->CanClaimFirstPurchase = true;
    _data->MilestoneTimeToDowngradeExclusiveTier = Now();
    // The later time wins. With a cooldown of one hour, a sale due in 10 minutes moves to one hour
    // from now, and one due in 5 hours stays.
    _data->NextTimeTriggeredFlashSale =
        std::max(_data->NextTimeTriggeredFlashSale, After(Now(), _flashSaleConfig->cooldownAfterBuyAnyPack));
    WorldMessenger::Publish(ShopScope{}, BoughtIAPMessage{productId, Product(productId)});
    // A copy, because the cost may be filled in below and the table must not change. A product
    // whose own row costs 0 takes its price from the subscription table, so that the upsale counts
    // what was paid.
    IAPConfigItem paid = Product(productId);
    if (paid.cost == 0) paid.cost = Table<SubscriptionIAPConfig>().GetData(productId).cost;
    CheckAndTriggerUpsale(paid);
}

void PlayerShopOperation::AddTotalDollars(float dollars) { _data->TotalDollars += dollars; }
float PlayerShopOperation::GetTotalDollars() const { return _data->TotalDollars; }
bool PlayerShopOperation::IsPaidUser() const { return _data->IsPaidUser; }
int PlayerShopOperation::GetBoughtCount(IAPProductId productId) const { return ValueOf(_data->IAPBought, productId); }

bool PlayerShopOperation::IsBought(const std::string& productId) const {
    IAPProductId id{};
    // A name that can't be parsed counts as not bought, and the unset id is then not looked up.
    return IAPProductIdExtensions::TryParse(productId, id) && IsBought(id);
}

int PlayerShopOperation::GetTotalIAPCount() const {
    int count = 0;
    // Repeats count too: one product bought twice and another once give 3.
    for (const auto& [product, times] : _data->IAPBought) count += times;
    return count;
}

std::map<IAPProductId, int> PlayerShopOperation::GetBoughtIAPs() const {
    std::map<IAPProductId, int> bought;
    for (const auto& [product, times] : _data->IAPBought) bought[IAPProductId(product)] = times;
    return bought;
}

bool PlayerShopOperation::IsBoostAllProfitPermanentX2() const {
    // An entry is enough here, whatever its count, whereas IsBought needs a count above 0. So
    // don't add a zero entry for these products.
    return _data->IAPBought.contains(int32_t(IAPProductId::IncreaseAllProfit));
}
bool PlayerShopOperation::IsBoostAllProfitPermanentX4() const {
    return _data->IAPBought.contains(int32_t(IAPProductId::IncreaseAllProfitX4Forever));
}

void PlayerShopOperation::AddTransaction(const std::string& transactionId) {
    std::vector<std::string>& known = _data->GrantedTransactions.items();
    // Doesn't look for duplicates, so ask HasTransaction first. The oldest id is in front, and the
    // 51st pushes it out.
    known.push_back(transactionId);
    if (known.size() > REMEMBERED_TRANSACTIONS) known.erase(known.begin());
}

bool PlayerShopOperation::HasTransaction(const std::string& transactionId) const {
    return _data->GrantedTransactions.contains(transactionId);
}

// This is the live list, from which TakeKeptProduct erases. Copy it before a loop that takes
// products.
const std::vector<int32_t>& PlayerShopOperation::KeptProducts() const { return _data->KeptProducts.items(); }

void PlayerShopOperation::KeepProduct(IAPProductId productId, engine::DateTime paidAt) {
    _data->KeptProducts.add(int32_t(productId));
    // There is one time for each product, so keeping the same product again replaces the earlier
    // time.
    _data->KeptProductTimes[int32_t(productId)] = paidAt;
}

engine::DateTime PlayerShopOperation::KeptProductPaidAt(IAPProductId productId) const {
    return ValueOf(_data->KeptProductTimes, productId);
}

void PlayerShopOperation::TakeKeptProduct(IAPProductId productId) {
    std::vector<int32_t>& kept = _data->KeptProducts.items();
    const auto found = std::ranges::find(kept, int32_t(productId));
    // Removes one entry: taking 7 from 7, 9, 7 leaves 9, 7. A product that isn't kept changes
    // nothing, and the stored time stays readable.
    if (found != kept.end()) kept.erase(found);
}

// ---- The present for the first purchase

bool PlayerShopOperation::CanDisplayFirstPurchase() const {
    return !_data->ClaimedFirstPurchase && IsReached(UnlockFeatureType::FirstPurchase);
}
bool PlayerShopOperation::CanClaimFirstPurchase() const {
    return _data->CanClaimFirstPurchase && !_data->ClaimedFirstPurchase;
}
bool PlayerShopOperation::IsFirstPurchasedClaimed() const { return _data->ClaimedFirstPurchase; }
void PlayerShopOperation::ClaimFirstPurchaseReward() { _data->ClaimedFirstPurchase = true; }

void PlayerShopOperation::ClaimFirstPurchase() {
    ClaimFirstPurchaseReward();
    // The present isn't counted in IAPBought, and its message carries an empty row, which
    // listeners must expect.
    WorldMessenger::Publish(ShopScope{}, BoughtIAPMessage{IAPProductId::FirstPurchase, {}});
}

// ---- World events

void PlayerShopOperation::BoughtBattlePassWorldEvent(EventId eventId, int64_t currentId) {
    Made(_data->WorldEventBattlePassBought[int32_t(eventId)]).add(currentId);
}

void PlayerShopOperation::BoughtBoostProfitWorldEvent(EventId eventId, int64_t currentId,
                                                      NormalProductId normalProductId) {
    // Both levels are made on the way, so the first boost of an event needs no preparation.
    Made(Made(_data->WorldEventBoostProfitBought[int32_t(eventId)])[int32_t(normalProductId)]).add(currentId);
}

void PlayerShopOperation::ValidateBoughtIAP(EventId eventId, int64_t currentId) {
    const auto validate = [currentId](const engine::List<int64_t>& runs) {
        // A run id of 0 stands for a run that wasn't known at the purchase. With 57 as the current
        // run, a list of 0 and 41 becomes 41 and 57. A list without a 0 stays as it is, so calling
        // this again does no harm.
        if (runs && runs.remove(0)) runs.add(currentId);
    };
    validate(ValueOf(_data->WorldEventBattlePassBought, eventId));
    if (const auto boosts = ValueOf(_data->WorldEventBoostProfitBought, eventId))
        for (const auto& [product, runs] : boosts) validate(runs);
}

}  // namespace Runtime
