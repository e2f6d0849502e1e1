/*
 * Fills the shop window and, if it was opened for gems, skipping ads or event currency, brings the
 * matching card into view. The setup notes that card, loads both config tables and only then sets
 * up the cards below the window. After the window has entered, the card is focused, and a message
 * announces that the shop is ready.
 */
#include "core/messages/WindowMessages.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/FocusingModal.h"
#include "shop/ui/ShopCard.h"
#include "shop/ui/ShopWindowData.h"

namespace Runtime {

/// One page of the shop's cards.
struct EventOffersShopModal : FocusingModal<ShopModalData> {
    std::vector<Ref<Object>> _miniGameContainers, _notMiniGameContainers;
    Ref<Object> _gemCard, _skipAdsCard, _currencyCard;
    Ref<Object> _focusCard;

    Task<> BaseInitialize(Ref<ShopModalData> data) override {
        // Other open types leave this null, which also clears a card chosen by an earlier opening.
        _focusCard = data->openType == ShopOpenType::BuyGem             ? _gemCard
                     : data->openType == ShopOpenType::BuySkipAds       ? _skipAdsCard
                     : data->openType == ShopOpenType::BuyEventCurrency ? _currencyCard
                                                                        : nullptr;
        co_await Get<DataConfigManager>().Load<IAPConfig>();
        co_await Get<DataConfigManager>().Load<ShopNormalConfig>();
        co_await ShopCard::SetUpAll(&object());
        TransformExtensions::SetActive(_miniGameContainers, EventTables().miniGame.isOpen);
        TransformExtensions::SetActive(_notMiniGameContainers, !EventTables().miniGame.isOpen);
    }

    void DidPushEnter(Args args) override {
        FocusingModal::DidPushEnter(args);
        const auto announce = [] { WorldMessenger::Publish(UIScope{}, FinishedSetupShopModalMessage{}); };
        // An inactive card can't be focused, so the announcement is then made directly instead of
        // being handed to Focus.
        if (_focusCard && _focusCard->active())
            run(Focus(_focusCard, announce));
        else
            announce();
    }

    FIELDS_AND_BASE(EventOffersShopModal, FocusingModal, _miniGameContainers, _notMiniGameContainers, _gemCard,
                    _skipAdsCard, _currencyCard)
};
COMPONENT(EventOffersShopModal);

}  // namespace Runtime
