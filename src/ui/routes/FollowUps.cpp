/*
 * Decides which offer window may follow an ad, a lost fight or a missing currency. Both Show
 * functions first run MakeFirstOffers, which waits for a fitting moment and tries the more
 * pressing offers; they add their own just when it answers true. A flash sale can also be
 * requested directly through CheckTriggerAndDisplayFlashSale, whose answer tells whether its
 * window was shown.
 */
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "core/util/CurrentPlayer.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "shop/ui/OfferWindowData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/MayInterrupt.h"
#include "ui/routes/Route.h"

namespace Runtime {

using engine::make;
using engine::Task;

namespace {

PlayerShopOperation& Shop() { return *Get<SaveLoadManager>().PlayerShopOperation; }

/// Each offer comes once a run; its window notes that it has.
Task<bool> OfferOnce(SessionDisplayPopupType type, const char* modalId, Route::Data data = {}) {
    // False means that nothing was shown, which lets the caller try another offer.
    if (!Get<SaveLoadManager>().PlayerSettingsOperation->ShouldSessionDisplay(type)) co_return false;
    co_await Route::Follow(Route::Window(modalId, data));
    co_return true;
}

/// Once it is bought, its window has nothing to sell and only hands out presents.
bool IsStallsPackForSale() {
    return CurrentPlayer::IsInEventOffer() && !Get<SaveLoadManager>().PlayerEventOfferOperation->IsBoughtIAPPackage(
                                                  IAPProductId::EventOfferUnlockStallsPack);
}

/// What goes before the usual offer after an ad; true when there is still room for that. First the player sees what the
/// ad has brought.
Task<bool> MakeFirstOffers(bool useTicket) {
    // The token ties this wait to the UI manager's lifetime.
    co_await engine::waitUntil(&MayInterrupt, Get<UIManager>().destroyToken());
    if (Get<TutorialManager>().IsShowing()) co_return false;
    // Someone who pays with tickets and still has one needs no offer. After the last one is spent,
    // the offers go on.
    if (useTicket && Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(MoneyType::SkipAds, 1))
        co_return false;
    if (co_await DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType::None, true, false)) co_return false;
    if (!IsStallsPackForSale()) co_return true;
    // The answer is turned round: a pack shown now leaves no room for the usual offer, while one
    // already shown this run does.
    co_return !co_await OfferOnce(SessionDisplayPopupType::EventOfferUnlockStalls,
                                  ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK);
}

}  // namespace

Task<bool> DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType moneyType, bool afterWatchAds, bool afterLoseCombat,
                                                      bool displayWhenShowing) {
    if (Get<TutorialManager>().IsShowing()) co_return false;
    const TriggerAnswer sale = Shop().CheckAndTriggerFlashSale(moneyType, afterWatchAds, afterLoseCombat);
    // Saved before the window opens, so the new sale is recorded however long the player stays
    // there.
    if (sale.IsJustTriggered) Get<SaveLoadManager>().Save();
    // A new sale needs the shop's confirmation that it is showing. One that was already running
    // appears just when the caller asks for it with displayWhenShowing.
    const bool isShown = sale.IsJustTriggered ? Shop().IsShowingFlashSale() : sale.IsTriggered && displayWhenShowing;
    if (!isShown) co_return false;
    const auto data = make<FlashSaleModalData>(moneyType, afterWatchAds, afterLoseCombat);
    co_await Route::Follow(Route::Window(ModalIds::FLASH_SALE, data));
    co_return true;
}

Task<> DataUtils::ShowOfferAds(bool useTicket) {
    if (!co_await MakeFirstOffers(useTicket)) co_return;
    const auto data = make<ShopAdsOffersModalData>(IAPProductId::BuySkipAds3);
    co_await OfferOnce(SessionDisplayPopupType::OfferAds, ModalIds::SHOP_OFFER_ADS, data);
}

Task<> DataUtils::ShowOffserBunkerClub(bool useTicket) {
    if (!co_await MakeFirstOffers(useTicket)) co_return;
    // A club that was never triggered, or one that is still running, brings no window.
    if (Shop().IsTriggeredBunkerClub() && Shop().IsBunkerClubExpired())
        co_await OfferOnce(SessionDisplayPopupType::BunkerClub, ModalIds::SHOP_OFFER_BUNKER_CLUB);
}

}  // namespace Runtime
