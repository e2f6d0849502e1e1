/*
 * Sets up the cards of a page one at a time, and gives them shared ways to appear once their
 * feature is reached and to open the window with a box's rates.
 */
#include "shop/ui/ShopCard.h"

#include "app/ui/Window.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/routes/Route.h"

namespace Runtime {

Task<> ShopCard::SetUpAll(Ref<Object> page, bool afterPurchase) {
    for (const Ref<ShopCard>& card : page->findAllBelow<ShopCard>(true))
        if (!afterPurchase || card->FollowsPurchases()) co_await card->SetUp();
}

void ShopCard::ShowIf(bool isOffered) {
    // With UnlockFeatureType::None the save isn't asked and isOffered decides alone. A false
    // isOffered hides the card even when its feature is reached.
    object().setActive(
        isOffered && (_unlockFeatureType == UnlockFeatureType::None ||
                      Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(_unlockFeatureType)));
}

void ShopCard::ShowRatesOf(const ResourceData& box) {
    if (box.resourceType == ResourceType::GachaBox)
        run(Route::Follow(Route::Window(ModalIds::GACHA_RATE_INFO, make<GachaRateModalData>(box.resourceId))));
    if (box.resourceType == ResourceType::EventOfferGachaBox)
        run(Route::Follow(
            Route::Window(ModalIds::EVENT_OFFER_GACHA_DETAIL, make<EventOffersGachaDetailModalData>(box.resourceId))));
}

}  // namespace Runtime
