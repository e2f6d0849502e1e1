/*
 * Presents the special offer's single product, with the time left to buy it. Opening the window
 * records it among the session's displayed popups and then follows the event, whose callbacks
 * update the time or close the window once the offer can't be shown.
 */
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "shop/offers/ShopOfferItemControl.h"

namespace Runtime {
namespace {

struct SpecialOfferModal : BaseModal<IModalData>, IMiniGameEventUI {
    Ref<Text> _remainTimeText;
    Ref<Button> _closeButton;
    Ref<ShopOfferItemControl> _offerItemControl;

    static PlayerSpecialOfferEventOperation& Event() {
        return *Get<SaveLoadManager>().PlayerSpecialOfferEventOperation;
    }

    Task<> BaseInitialize(Ref<IModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // Recorded on opening, whether or not the player buys.
        Get<SaveLoadManager>().PlayerSettingsOperation->AddSessionDisplay(SessionDisplayPopupType::SpecialOffer);
        FollowMiniEvent(this, EventId::SpecialOffer);
        // The product is looked up once here; later event callbacks don't exchange the card.
        return _offerItemControl->Initialize(ProductCard::Row(Event().ProductId()), {.closesWindow = true});
    }

    void SetupMiniGameEventVisual() override {
        if (!Event().IsCanShow()) CloseOnceOpen();
    }
    void UpdateMiniGameEventTime(double time) override {
        _remainTimeText->setText(RewardWindow::TimeLeft("end_in", time));
    }
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    FIELDS_AND_BASE(SpecialOfferModal, BaseModal, _remainTimeText, _closeButton, _offerItemControl)
};
COMPONENT(SpecialOfferModal);

}  // namespace
}  // namespace Runtime
