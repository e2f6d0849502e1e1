/*
 * Sells products through the platform's store and turns what was paid into rewards. A tap goes
 * through Serve, which holds the pending flag, to Sell, which puts the questions to the buyer,
 * opens the store and hands a paid purchase to Deliver. Purchases that the store reports on its
 * own reach the same Deliver through DeliverLate, and both paths take turns by way of _isPending.
 * LoadAsync has to hook the store's signal before it connects, and late purchases wait until
 * CatchUp has marked the game as ready.
 */
#include "shop/purchase/IAPManager.h"

#include "app/ui/Window.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/types/ProductExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "engine/base/Log.h"
#include "shop/purchase/VIPConfirmData.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/save/GameReload.h"

namespace Runtime {

using engine::Store;
using engine::the;

namespace {

// The name of the enum value is the product's id in the store, and Deliver parses it back, so
// renaming a value changes what the store is asked for.
std::string NameInStore(IAPProductId productId) { return std::string(engine::enumName(productId)); }

/// All but the subscriptions are used up at once. How often one can be bought is the game's rule, player by player.
std::vector<Store::Product> Catalogue() {
    std::vector<Store::Product> products;
    // Generic, because the rows of both tables have a productId, a cost and GetBundle(), but are
    // of different types.
    const auto add = [&](const auto& row, Store::Product::Kind kind, int days) {
        // Rounded to whole cents, not cut: 4.99 as a float times 100 may fall just short of 499,
        // and lround still gives 499, which with two decimals is 4.99.
        const engine::Decimal price(std::lround(row.cost * 100), 2);
        products.push_back({NameInStore(row.productId), row.GetBundle(), kind, price, days});
    };
    for (const IAPConfigItem& row : Get<DataConfigManager>().GetData<IAPConfig>()->items)
        add(row, Store::Product::Kind::Consumable, 0);
    // This table holds more than subscriptions. Only those go to the store with their days; the
    // other rows are consumables with 0 days, so the store keeps no period for them.
    for (const SubscriptionIAPConfigItem& row : Get<DataConfigManager>().GetData<SubscriptionIAPConfig>()->items)
        if (IAPProductIdExtensions::IsSubscription(row.productId))
            add(row, Store::Product::Kind::Subscription, row.durationInDays);
        else
            add(row, Store::Product::Kind::Consumable, 0);
    return products;
}

/// The words for the player.
std::string ReportFailure(const std::string& productId, Store::Outcome reason) {
    const std::string line = formatText("[IAP] OnPurchaseFailed product={0}, reason={1}", productId, int(reason));
    // A cancel is the buyer's own choice and no trouble, so it is logged as information; the other
    // outcomes are warnings.
    reason == Store::Outcome::Cancelled ? engine::log::info(line) : engine::log::warning(line);
    // The words are picked by the number of the outcome, so the order of Store::Outcome and the
    // keys of the texts belong together.
    return Words(LocalizeKeys::GetIAPErr(int(reason)));
}

/// Its window may stand, and be tapped, for a second more.
bool IsSeasonOver(const IAPConfigItem& row) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    if (row.isEventOffer) return player.PlayerEventOfferOperation->MustLeave();
    const auto event = player.GetMiniGameEventOperation(row.eventId);
    // A row without an event operation has no season that could end, so it is never over.
    return event && !event->IsCanShow();
}

// Nothing is what remains when a window closes without an answer; Sell treats it as a cancel.
enum class BuyerSays : uint8_t { Nothing, GoOn, SignIn };

/// Shows a question and waits until it has gone. `makeData` is given what takes the answer.
template <class MakeData>
Task<BuyerSays> AskAndWait(const char* modalId, MakeData makeData) {
    // Shared with the callbacks, as the window's data may hold them for longer than this task
    // lives.
    const auto answer = std::make_shared<BuyerSays>(BuyerSays::Nothing);
    const Ref<IModalData> data = makeData([answer](BuyerSays says) { return [=] { *answer = says; }; });
    co_await UIManager::ShowWhenIdle(modalId, data);
    // The callbacks only note the answer. The sale goes on once the window has closed, whichever
    // way that came about.
    co_await UIManager::Closed(modalId);
    co_return *answer;
}

Task<BuyerSays> OfferToSignIn(const char* modalId) {
    return AskAndWait(modalId, [](auto says) {
        const auto data = make<ConfirmActionData>(Words("purchase_warning_title"),
                                                  Words("iap_logged_in_required_description"), says(BuyerSays::GoOn),
                                                  says(BuyerSays::SignIn), Words("sign_in"), Words("continue"));
        data->onlyButtonCancels = true;
        return data;
    });
}

// No action is passed for a refusal: the answer then stays Nothing, and Sell reports the purchase
// as cancelled.
Task<BuyerSays> ConfirmVIPPurchase(IAPProductId productId) {
    return AskAndWait(ModalIds::CLAIM_VIP_COIN_CONFIRM, [productId](auto says) {
        return make<ShopVIPConfirmPurchaseModalData>(productId, says(BuyerSays::GoOn), nullptr);
    });
}

}  // namespace

// ---- The start

Task<> IAPManager::LoadAsync() {
    _isConnected = false;
    // Hooked before Connect starts, so that a purchase brought during the connection isn't missed.
    the<Store>().delivered.add([this](const Store::Purchase& purchase) { engine::run(DeliverLate(purchase)); });
    engine::run(Connect());
    return {};
}

Task<> IAPManager::Connect() {
    // Until this has finished, Sell refuses every purchase as unavailable and the prices come from
    // the tables.
    co_await the<Store>().connect(Catalogue());
    _isConnected = true;
}

Task<> IAPManager::CatchUp() {
    // Set before the wait for the store below, as it releases the DeliverLate tasks that may have
    // waited since LoadAsync.
    _isGameReady = true;
    _unseen.clear();  // of the player before
    co_await engine::waitUntil([this] { return _isConnected; });
    for (const SubscriptionPackSet& set : IAPProductIdExtensions::SubscriptionPackSets())
        if (Get<SaveLoadManager>().PlayerShopOperation->ShouldCheckSubscription(set.BenefitId, true))
            co_await RefreshSubscription(set.BenefitId);
}

Task<> IAPManager::DeliverLate(Store::Purchase purchase) {
    // Listed before the wait, so that HasComeLate finds it while it is still waiting.
    _late.push_back(purchase);
    // All three must hold at the same moment: the player's data is there, no other purchase is
    // being served, and the save isn't being replaced. If Sell started this task, it waits at
    // least until Serve has let go of the flag.
    co_await engine::waitUntil([this] { return _isGameReady && !_isPending && !GameReload::IsUnderWay(); });
    // Looked up by its transaction, since other late purchases may have come and gone during the
    // wait and moved the entries.
    std::erase_if(_late, [&](const Store::Purchase& one) { return one.transactionId == purchase.transactionId; });
    // From here on Serve ignores taps until the delivery is over.
    _isPending = true;
    // No window waits for this answer, so the rewards are collected for PresentLatePurchases to
    // show when the player is free.
    if (const Answer answer = co_await Deliver(purchase); answer.granted)
        _unseen.insert(_unseen.end(), answer.granted->begin(), answer.granted->end());
    _isPending = false;
}

bool IAPManager::HasComeLate(const std::string& product) const {
    const PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    return std::ranges::any_of(_late, [&](const Store::Purchase& purchase) {
        // A transaction that the save already knows was granted and only needs confirming, so it
        // must not hold back a new purchase of the same product.
        return purchase.product == product && !shop.HasTransaction(purchase.transactionId);
    });
}

// ---- From the tap to the store

void IAPManager::Purchase(const IAPConfigItem& configItem, SuccessAction successAction, FailedAction failedAction,
                          bool shouldShowConfirmVIP) {
    const bool asksForVIP =
        shouldShowConfirmVIP && configItem.vipPoint > 0 && Get<SaveLoadManager>().PlayerVipOperation->IsOpen();
    // Serve takes the order by value, so the callbacks live in its task for as long as the windows
    // and the store stay open.
    engine::run(Serve({configItem.productId, ModalIds::CONFIRM_ACTION_CUSTOM_2, asksForVIP, std::move(successAction),
                       std::move(failedAction)}));
}

// Differs from Purchase in the window that offers the sign-in, and in that it never asks about
// VIP.
void IAPManager::PurchasePack(const SubscriptionIAPConfigItem& configItem, SuccessAction successAction,
                              FailedAction failedAction) {
    engine::run(Serve({configItem.productId, ModalIds::CONFIRM_ACTION_CUSTOM, false, std::move(successAction),
                       std::move(failedAction)}));
}

void IAPManager::PurchaseSubscription(const SubscriptionIAPConfigItem& configItem, SuccessAction successAction,
                                      FailedAction failedAction) {
    PurchasePack(configItem, std::move(successAction), std::move(failedAction));  // they part after the store
}

Task<> IAPManager::Serve(Order order) {
    // Tests and sets the flag in one step. A second tap ends here and calls neither of its
    // actions.
    if (std::exchange(_isPending, true)) co_return;
    Answer answer;
    // Nothing may escape from Sell, or the flag would stay set and block every later purchase.
    try {
        answer = co_await Sell(order);
    } catch (const std::exception&) {
        engine::log::exception("a purchase failed");
        answer.failure = Words(LocalizeKeys::GetIAPErr(int(Store::Outcome::Failed)));
    }
    // Sent after each attempt, also when Sell ended before it published the start, so listeners
    // must bear a stop without a start.
    WorldMessenger::Publish(IAPScope{}, StopIAPProcessMessage{});
    // Cleared before the actions run, so that an action can begin another purchase at once.
    _isPending = false;
    // An empty list of rewards still counts as success; only an absent one skips this action.
    if (answer.granted && order.successAction) order.successAction(*answer.granted, NameInStore(order.productId));
    if (!answer.failure.empty() && order.failedAction) order.failedAction(answer.failure);
}

Task<IAPManager::Answer> IAPManager::Sell(const Order& order) {
    const std::string name = NameInStore(order.productId);
    // A copy, so that the row stays the same through the waits below.
    const IAPConfigItem row = Get<DataConfigManager>().GetData<IAPConfig>()->GetData(order.productId);
    if (!_isConnected || !CanGrant(order.productId) || IsSeasonOver(row))
        co_return Answer{.failure = ReportFailure(name, Store::Outcome::Unavailable)};
    // Noted before the questions. If the event is there now and gone afterwards, the sale is
    // refused; if it wasn't there to begin with, the sale goes on and the product can be kept for
    // later.
    const bool isForNow = IsEventThere(row);
    BuyerSays buyer = BuyerSays::GoOn;
    if (Get<AuthenticationManager>().NotLoggedIn()) buyer = co_await OfferToSignIn(order.signInWindow);
    if (buyer == BuyerSays::SignIn) {
        co_await UIManager::ShowWhenIdle(ModalIds::SAVE_LOAD);
        co_return Answer();
    }
    if (buyer == BuyerSays::GoOn && order.asksForVIP) buyer = co_await ConfirmVIPPurchase(order.productId);
    // Covers both windows: Nothing from either one ends up here.
    if (buyer != BuyerSays::GoOn) co_return Answer{.failure = ReportFailure(name, Store::Outcome::Cancelled)};
    if (isForNow && !IsEventThere(row))  // its season ended while the buyer was asked
        co_return Answer{.failure = ReportFailure(name, Store::Outcome::Unavailable)};
    // Asked only now, as the store may have delivered during the questions. The late purchase is
    // granted once Serve clears the flag.
    if (HasComeLate(name)) co_return Answer();  // what the buyer had missed comes now, and isn't paid twice
    WorldMessenger::Publish(IAPScope{}, StartIAPProcessMessage{});
    const Store::Purchase purchase = co_await the<Store>().buy(name);
    if (purchase.outcome != Store::Outcome::Paid) co_return Answer{.failure = ReportFailure(name, purchase.outcome)};
    if (GameReload::IsUnderWay()) {  // since a sign-in was answered while the store was open
        // Hands the purchase on instead of granting it into a save that is about to be replaced.
        engine::run(DeliverLate(purchase));
        co_return Answer();
    }
    co_return co_await Deliver(purchase);
}

// ---- What was paid

/// What fails here stays unconfirmed, so that the store brings it again at the next start.
Task<IAPManager::Answer> IAPManager::Deliver(Store::Purchase purchase) {
    // If the game stopped between saving and confirming, the store brings the same transaction
    // again. It is then confirmed without a second grant, and the answer is neither success nor
    // failure.
    if (Get<SaveLoadManager>().PlayerShopOperation->HasTransaction(purchase.transactionId)) {
        the<Store>().confirm(purchase.transactionId);
        co_return Answer();
    }
    IAPProductId productId{};
    // An unknown name must stop here, before the handlers look up its row.
    if (!IAPProductIdExtensions::TryParse(purchase.product, productId) || !CanGrant(productId))
        co_return Answer{.failure = ReportFailure(purchase.product, Store::Outcome::Unavailable)};
    Answer answer;
    try {
        if (IAPProductIdExtensions::IsSubscription(productId))
            answer = co_await OnPurchaseValidSubscription(purchase);
        else if (IAPProductIdExtensions::IsSubscriptionPack(productId))
            answer.granted = co_await OnPurchaseValidPack(purchase);
        else
            answer.granted = co_await OnPurchaseValid(purchase);
    } catch (const std::exception&) {
        // Caught here, so that DeliverLate gets an answer too and goes on to clear the pending
        // flag.
        engine::log::exception("a purchase was not granted");
        answer.failure = Words(LocalizeKeys::GetIAPErr(int(Store::Outcome::Failed)));
    }
    co_return answer;
}

Task<ResourceRows> IAPManager::OnPurchaseValid(const Store::Purchase& purchase) {
    const ResourceRows granted =
        co_await ProcessPurchaseValid(purchase.product, Get<DataConfigManager>().GetData<IAPConfig>()->items,
                                      purchase.transactionId, purchase.paidAt);
    // Comes after the grant, so that a purchase that failed isn't counted as revenue.
    Track(purchase);
    co_return granted;
}

Task<ResourceRows> IAPManager::OnPurchaseValidPack(const Store::Purchase& purchase) {
    // Added here because Track doesn't do it for packs, and before the grant, so that the save
    // made there includes it.
    Get<SaveLoadManager>().PlayerShopOperation->AddTotalDollars(GetSubscriptionPackConfig(purchase.product).cost);
    const ResourceRows granted = co_await ProcessPackGrantValid(purchase.product, purchase.transactionId);
    Track(purchase);
    co_return granted;
}

Task<IAPManager::Answer> IAPManager::OnPurchaseValidSubscription(const Store::Purchase& purchase) {
    const SubscriptionIAPConfigItem& row = GetSubscriptionPackConfig(purchase.product);
    // The store must say that the subscription runs. If it doesn't, or gives no answer, nothing is
    // granted and the transaction stays open.
    if (!co_await RefreshSubscription(row.productId))
        co_return Answer{.failure = Words(LocalizeKeys::HAVE_ERR_OCCURED)};
    ResourceRows granted;
    PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    // The first rewards come once. For a product bought before only the dates change, and the
    // success action gets an empty list.
    if (!shop.IsBought(row.productId)) {
        shop.AddIAPProduct(row.productId);
        granted = GrantFirstRewards(row);
    }
    // Last, so that an exception above leaves the transaction unsettled.
    Settle(purchase.transactionId);
    co_return Answer{.granted = granted};
}

Task<bool> IAPManager::RefreshSubscription(IAPProductId productId) {
    const std::optional<Store::Subscription> state = co_await the<Store>().subscription(NameInStore(productId));
    // Without an answer from the store the dates in the save stay untouched, and the subscription
    // counts as not running.
    if (!state) co_return false;
    // The later date wins: if the store says the 1st and the save the 10th of a month, the 10th
    // stays.
    PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    // Packs may have brought more days than the store knows of.
    const engine::DateTime expiry = std::max(state->expiry, shop.GetExpiredSubscriptionDateTime(productId));
    // Written even when the subscription has run out, so the save also learns of an end or a
    // cancellation.
    shop.UpdateSubscriptionCurrentData(productId, expiry, state->isCancelled);
    co_return state->isActive;
}

}  // namespace Runtime
