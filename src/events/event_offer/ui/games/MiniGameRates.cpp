// What the event's games pay, and how often.
#include "events/event_offer/ui/EventWindow.h"
#include "ui/rewards/storage/RateWords.h"

namespace Runtime {

/// One result: the wheel tells its chance, the slot machine shows its pattern in the markup.
struct EventOffersMiniGameRateItemControl : engine::Component {
    int32_t _id = 0;
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Text> _rateText;

    Task<> Initialize() {
        const auto& row = FirstRow(EventTables().miniGame.rewardsData, &EventsOfferMiniGameItemReward::slotId, _id);
        object().setActive(row.slotId != 0);
        if (row.slotId == 0) return {};
        _rateText->setText(RateText(row.rate));
        return Offer::ShowReward(_resourceItemControl, row.reward);
    }

    FIELDS(EventOffersMiniGameRateItemControl, _id, _resourceItemControl, _rateText)
};
COMPONENT(EventOffersMiniGameRateItemControl);

struct EventOffersMiniGameRateModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;
    std::vector<Ref<EventOffersMiniGameRateItemControl>> _itemControls;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        for (const auto& item : _itemControls) co_await item->Initialize();
    }

    FIELDS_AND_BASE(EventOffersMiniGameRateModal, BaseModal, _closeButton, _itemControls)
};
COMPONENT(EventOffersMiniGameRateModal);

}  // namespace Runtime
