// The packs that the event sells for money.
#include <algorithm>

#include "data/documents/PlayerEventOfferData.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "shop/offers/ShopOfferItemControl.h"

namespace Runtime {

/// Cards in a pack, and the level that they lead to.
struct EventOffersCardPackItemControl : DataControl<ResourceItemControl::Data> {
    Ref<EventOfferCard> _itemControl;
    Ref<LevelStepView> _step;
    Ref<Text> _resourceValueText;
    Ref<Object> _automateMark;

    Task<> BaseInitialize(Ref<ResourceItemControl::Data> data) override {
        const LevelLadder ladder = EventMap::LadderOf(data->resourceId);
        // The number of cards is used three times: for the count text, for the step on the ladder
        // and for the automation check.
        const int cards = data->resourceVale.toInt32();
        _resourceValueText->setText(EventMap::Times(cards));
        _step->ShowWith(ladder, cards);
        // Only manager cards can carry the mark. It shows if this many cards lead to a level that
        // automates, or if the automate pack has been bought already.
        _automateMark->setActive(
            data->resourceId.ResourceType() == ResourceType::EventCharacterCard &&
            (ladder.With(cards).automates || RunningEvent().IsBoughtIAPPackage(IAPProductId::EventOfferAutomatePack)));
        return _itemControl->Show(data->resourceId.Id(), true);
    }

    FIELDS_AND_BASE(EventOffersCardPackItemControl, DataControl, _itemControl, _step, _resourceValueText, _automateMark)
};
COMPONENT(EventOffersCardPackItemControl);

/// One pack. Buying it closes its window.
struct EventOffersPackageItemControl : BaseWidget {
    Ref<StoreButton> _buyButton;
    Ref<Object> _purchasedButton, _saleTagGo;
    Ref<Text> _nameText, _oldPriceText, _profitText;
    // Character cards and machine shards go into the first container, all other rewards into the
    // second.
    Ref<ControlContainer> cardContainer, resourceContainer;

    // Fills the control for one product. isShowForTest makes the pack look on sale even when the
    // rules wouldn't offer it.
    Task<> Initialize(IAPProductId product, bool isShowForTest) {
        BeginLife();
        co_await StopOnClose();
        // A copy, so the pack's values stay the same across the waits below.
        const EventOfferPack pack = EventTables().Pack(product);
        const bool isOnSale = isShowForTest || RunningEvent().CanShowOfferBasedOnBuyTimeAndUnlockCondition(product);
        // Exactly one of the buy button and the purchased mark is active.
        _buyButton->object().setActive(isOnSale);
        _purchasedButton->setActive(!isOnSale);
        _buyButton->Sell(product, {.closesWindow = true, .closesAtOnce = true});
        _nameText->setText(ProductWords::Name(product));
        _profitText->setText(ProductWords::RoundedPercent(pack.profitValue));
        // A profit value of 1 or less is no bargain, so there is no sale tag and no old price. The
        // old price also needs the pack to be on sale.
        _saleTagGo->setActive(pack.profitValue > 1);
        _oldPriceText->object().setActive(pack.profitValue > 1 && isOnSale);
        // Turns the profit into a share of the price: a value of 2.5 gives 1 - 1 / 2.5 = 0.6. The
        // lower bound of 1 keeps the divisor from being zero and the share from being negative; a
        // value of 0.5 gives 0.
        _oldPriceText->setText(ProductWords::OldPrice(product, 1 - 1 / std::max(pack.profitValue, 1.f)));
        for (const ResourceData& reward : pack.rewards) {
            // Null stands for a plain resource and decides both the container and the control used
            // below.
            const char* card =
                reward.resourceType == ResourceType::EventCharacterCard  ? ControlIds::EVENT_OFFER_MANAGER_PACK_ITEM
                : reward.resourceType == ResourceType::EventMachineShard ? ControlIds::EVENT_OFFER_RENOVATE_PACK_ITEM
                                                                         : nullptr;
            const Ref<ControlContainer> container = card ? cardContainer : resourceContainer;
            const Args args{
                make<ResourceItemControl::Data>(reward.ResourceId(), reward.resourceNumber, RarityType::Legendary)};
            // Waiting for each control before the next keeps the rewards in the order of the pack.
            co_await container->show({card ? card : ControlIds::EVENT_OFFER_RESOURCE_PACK_ITEM, false}, args);
        }
        // Counted after the loop, when all cards have been added. A pack of plain resources hides
        // the empty card container.
        cardContainer->object().setActive(cardContainer->count() > 0);
    }

    FIELDS_AND_BASE(EventOffersPackageItemControl, BaseWidget, _buyButton, _purchasedButton, _saleTagGo, _nameText,
                    _oldPriceText, _profitText, cardContainer, resourceContainer)
};
COMPONENT(EventOffersPackageItemControl);

/// Base of the windows that show packs of the season's table, and their time. They close when the last of these packs
/// is over.
template <class T>
struct EventOfferPacksModal : BaseModal<T>, IEventOfferIAPPackageUI {
    Ref<Button> _closeButton;
    Ref<Countdown> _remainTimeText;
    std::vector<Ref<EventOffersPackageItemControl>> _itemControls;
    // The products of this opening. IsOnOffer asks about all of them to decide whether the window
    // still has something to sell.
    std::vector<IAPProductId> _products;
    // The last known answer of IsOnOffer. The window closes on a change from true to false, not on
    // a plain false.
    bool _wasOnOffer = false;

    // Shared setup of the single and the multi pack window. It fills one control for each product
    // and connects the window to each product's timer.
    Task<> ShowPacks(std::vector<IAPProductId> products, bool isShowForTest) {
        UIExtensions::SetClickListener(_closeButton, [this] { this->CloseOnceOpen(); });
        _products = products;
        // Must be set before the timers are followed. A pack opened for a test without being on
        // offer starts as false here, so a timer's update doesn't close its window.
        _wasOnOffer = IsOnOffer();
        // Hidden until a timer reports a positive remaining time, so a pack without a running
        // timer shows no clock.
        _remainTimeText->object().setActive(false);
        for (size_t i = 0; i < _itemControls.size(); ++i) {
            // Controls beyond the list are hidden: with 3 controls and 2 products, the third is
            // switched off and skipped.
            _itemControls[i]->object().setActive(i < products.size());
            if (i >= products.size()) continue;
            co_await _itemControls[i]->Initialize(products[i], isShowForTest);
            Offer::Follow(this, Get<GameplayManager>().TryGetEventOfferIAPPackageTimer(products[i]));
        }
    }

    // True as long as at least one of the products can still be bought.
    bool IsOnOffer() const {
        return std::ranges::any_of(_products, [](IAPProductId product) {
            return RunningEvent().CanShowOfferBasedOnBuyTimeAndUnlockCondition(product);
        });
    }
    void SetEventOfferIAPPackageVisual() override {
        const bool isOnOffer = IsOnOffer();
        // With two packs, the end of the first leaves the answer true and the window open. The end
        // of the second turns it to false and closes the window. Further calls find false before
        // and after and do nothing.
        if (std::exchange(_wasOnOffer, isOnOffer) && !isOnOffer) this->CloseOnceOpen();
    }
    void UpdateCurrentEventOfferIAPPackageTime(double remainTotalSeconds) override {
        // A time of zero or less leaves the text as it is. The closing is left to
        // SetEventOfferIAPPackageVisual.
        if (remainTotalSeconds <= 0) return;
        _remainTimeText->object().setActive(true);
        // No pack outlasts its event.
        Offer::ShowTime(*_remainTimeText, std::min(remainTotalSeconds, RunningEvent().GetRemainTime()));
    }

    FIELDS_AND_BASE(EventOfferPacksModal, BaseModal<T>, _closeButton, _remainTimeText, _itemControls)
};

struct EventOfferSinglePackModal : EventOfferPacksModal<EventOfferSinglePackModalData> {
    Task<> BaseInitialize(Ref<EventOfferSinglePackModalData> data) override {
        // A single pack is a list of one, so the closing and time rules of the base apply
        // unchanged.
        return ShowPacks({data->productId}, data->isShowForTest);
    }

    FIELDS_AND_BASE(EventOfferSinglePackModal, EventOfferPacksModal)
};
COMPONENT(EventOfferSinglePackModal);

struct EventOfferMultiPackModal : EventOfferPacksModal<EventOfferMultiPackModalData> {
    Task<> BaseInitialize(Ref<EventOfferMultiPackModalData> data) override {
        return ShowPacks(data->productIds, data->isShowForTest);
    }

    FIELDS_AND_BASE(EventOfferMultiPackModal, EventOfferPacksModal)
};
COMPONENT(EventOfferMultiPackModal);

struct EventOffersAutomatePackModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;
    Ref<ShopOfferItemControl> _offerItemControl;
    bool _isBoostShown = false;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // Reset for each opening, so a purchase made in this one can show its boost.
        _isBoostShown = false;
        const auto showBoost = [this] {  // both the store and its button tell of a purchase
            // The exchange returns the old value: the first call gets false and shows the boost, a
            // second one gets true and does nothing.
            if (!std::exchange(_isBoostShown, true)) EventMap::ShowBoost(int(EventOfferConstant::IAP_DOUBLE_PROFIT));
        };
        return _offerItemControl->Initialize(ProductCard::Row(IAPProductId::EventOfferAutomatePack),
                                             {.refresh = showBoost, .closesWindow = true});
    }

    FIELDS_AND_BASE(EventOffersAutomatePackModal, BaseModal, _closeButton, _offerItemControl)
};
COMPONENT(EventOffersAutomatePackModal);

// ---- Presents for each new stall

struct EventOffersUnlockStallsPackItemControl : engine::Component {
    static constexpr IAPProductId PRODUCT = IAPProductId::EventOfferUnlockStallsPack;

    // Selects the row of the reward table, and is also the number under which the claim is
    // recorded.
    int32_t _id = 0;
    Ref<Text> _requiredText;
    Ref<Object> _claimedObject, _canClaimMark;
    Ref<AbstractCommonButton> _claimButton;
    Ref<ControlContainer> _rewardContainer;

    // Looks the row up on each call. An id that isn't in the table gives a row whose own id is 0,
    // which Initialize takes as a sign to hide the item.
    const EventOfferUnlockStallPackConfigItem& Row() const {
        return FirstRow(EventTables().matrix.unlockPackRewards,
                        &EventOfferUnlockStallPackConfigItem::unlockStallRewardId, _id);
    }

    Task<> Initialize() {
        object().setActive(Row().unlockStallRewardId != 0);
        // A hidden item gets no text, listener or rewards, and returns a task that has nothing to
        // do.
        if (!object().active()) return {};
        _requiredText->setText(
            formatText(Words("event_offer_unlock_stalls_pack_item"),
                       ResourceInfo::Name(EventMap::CardOf(Row().unlockStallRequiredStallId, false))));
        _claimButton->SetClickListener([this] { OnClaim(); });
        UpdateUI();
        return ResourceItemControl::ShowAll(_rewardContainer, Row().rewards);
    }

    // Redraws the claim state alone; the text and the rewards stay as Initialize set them.
    void UpdateUI() {
        const PlayerEventOfferOperation& rules = RunningEvent();
        const bool isClaimed = rules.IsClaimedUnlockStallPackItem(_id);
        _claimedObject->setActive(isClaimed);
        _claimButton->object().setActive(!isClaimed);
        // Depends on the stall being unlocked, not on the purchase. The button therefore still
        // answers a player who hasn't bought the pack, and OnClaim replies with a warning.
        _claimButton->SetInteractable(rules.StallLevel(Row().unlockStallRequiredStallId) > 0);
        // Stricter than the button: the mark needs both the purchase and a reward that can be
        // claimed now.
        _canClaimMark->setActive(rules.IsBoughtIAPPackage(PRODUCT) && rules.CanClaimUnlockStallPackItem(Row()));
    }

    // Without the purchase it warns and stops. With it, a reward that can't be claimed yet or any
    // more is passed over without a word.
    void OnClaim() {
        PlayerEventOfferOperation& rules = RunningEvent();
        if (!rules.IsBoughtIAPPackage(PRODUCT)) return ShowToast(Words("event_offer_unlock_stalls_pack_warning"));
        if (!rules.CanClaimUnlockStallPackItem(Row())) return;
        // The claim is recorded before the rewards are added, and one save then keeps both.
        // UpdateUI comes afterwards, so it already finds the item claimed.
        rules.ClaimUnlockStallPackItem(_id);
        // The source id joins the product's enum name and the item's id, so item 3 ends in _3 and
        // each present can be told apart.
        const ResourceRows granted =
            EventMap::Purse().AddResources(Row().rewards, ResourceEarnSourceType::Iap,
                                           formatText("{0}_{1}", std::string(engine::enumName(PRODUCT)), _id));
        EventMap::Save();
        UpdateUI();
        DataUtils::DisplayRewards(granted, {}, {.shouldOpenPopup = true});
    }

    FIELDS(EventOffersUnlockStallsPackItemControl, _id, _requiredText, _claimedObject, _canClaimMark, _claimButton,
           _rewardContainer)
};
COMPONENT(EventOffersUnlockStallsPackItemControl);

struct EventOffersUnlockStallsPackModal : BaseModal<EmptyModalData> {
    std::vector<Ref<EventOffersUnlockStallsPackItemControl>> _itemControls;
    std::vector<Ref<Object>> _iapVisuals;
    Ref<ShopOfferItemControl> _offerItemControl;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        Offer::MarkAsShown(SessionDisplayPopupType::EventOfferUnlockStalls);
        // The items are set up before the offer, whose refresh callback goes through all of them.
        for (const auto& item : _itemControls) co_await item->Initialize();
        // Unlike the automate pack's offer, this one doesn't ask to close the window. After a
        // purchase the player stays and can claim the presents, which the refresh has just
        // redrawn.
        const Seller seller{.refresh = [this] { UpdateUI(); }};
        co_await _offerItemControl->Initialize(ProductCard::Row(IAPProductId::EventOfferUnlockStallsPack), seller);
        UpdateUI();
    }

    void UpdateUI() {
        // The parts that advertise the purchase vanish once the pack is bought, while the presents
        // stay.
        TransformExtensions::SetActive(_iapVisuals,
                                       !RunningEvent().IsBoughtIAPPackage(IAPProductId::EventOfferUnlockStallsPack));
        for (const auto& item : _itemControls) item->UpdateUI();
    }

    FIELDS_AND_BASE(EventOffersUnlockStallsPackModal, BaseModal, _itemControls, _iapVisuals, _offerItemControl,
                    _closeButton)
};
COMPONENT(EventOffersUnlockStallsPackModal);

}  // namespace Runtime
