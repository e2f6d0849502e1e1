/*
 * Picks the most profitable pack on offer that holds a given manager's card and fills a banner
 * with it, or hides the banner. Setup looks up the pack, draws it and then listens for purchases
 * and changes of offers. When one of these makes another pack the best, the whole setup runs
 * again.
 */
#include "events/event_offer/ui/packs/PackBanner.h"

#include "characters/preview/FigurePreviews.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"

namespace Runtime {

COMPONENT(EventOffersPackBannerItemControl);

namespace {

// Returns the count from the first matching reward, or 0 if the pack doesn't hold the card.
int64_t CardsIn(const EventOfferPack& pack, ResourceId card) {
    for (const ResourceData& reward : pack.rewards)
        if (reward.ResourceId() == card) return reward.resourceNumber;
    return 0;
}

// The comparison is strict, so the first of equals wins: profits 2, 3 and 3 give the second pack.
// A pack with a profit value of 0 isn't chosen, and null means that none fits.
const EventOfferPack* BestPackWith(ResourceId card) {
    const EventOfferPack* best = nullptr;
    for (const EventOfferPack* pack : RunningEvent().PacksOnOffer())
        if (CardsIn(*pack, card) > 0 && pack->profitValue > (best ? best->profitValue : 0)) best = pack;
    return best;
}

}  // namespace

void EventOffersPackBannerItemControl::describe(engine::Fields<EventOffersPackBannerItemControl>& f) {
    f.base<BaseWidget>();
    FIELD_LIST(EventOffersPackBannerItemControl, _rewardContainer, _characterHolder, _packStep, _profitObject,
               _profitText, _getButton)
}

Task<> EventOffersPackBannerItemControl::Initialize(int managerId) {
    BeginLife();
    co_await StopOnClose();
    const ResourceId card = EventMap::CardOf(managerId, true);
    const EventOfferPack* pack = BestPackWith(card);
    object().setActive(pack != nullptr);
    if (pack) co_await ShowPack(managerId, *pack);
    // Compares only which pack is best, so messages that don't change the choice cause no redraw.
    const auto refresh = [this, managerId, card, pack] {
        if (BestPackWith(card) != pack) run(Initialize(managerId));
    };
    Listen<BoughtIAPMessage>(ShopScope{}, refresh);
    Listen<UpdateTriggeredIAPPackageStateMessage>(EventOfferScope{}, refresh);  // also when its time is over
}

Task<> EventOffersPackBannerItemControl::ShowPack(int managerId, const EventOfferPack& pack) {
    co_await StopOnClose();
    const ResourceId card = EventMap::CardOf(managerId, true);
    UIExtensions::SetClickListener(_getButton,
                                   [product = pack.iapProductId] { EventOfferPackWindow::Of(product).Open(); });
    _profitObject->setActive(pack.profitValue > 1);
    _profitText->setText(ProductWords::RoundedPercent(pack.profitValue));
    _packStep->ShowWith(EventMap::LadderOf(card), CardsIn(pack, card));
    const ResourceRows rewards = ResourceDataExtenstions::MergeRewardsIgnoreTypes({pack.rewards});
    co_await ResourceItemControl::ShowAll(_rewardContainer, rewards);
    co_await _characterHolder->ShowCharacter(EventMap::CharacterOf(managerId), {}, Life());
}

}  // namespace Runtime
