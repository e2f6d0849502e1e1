// Where play coins come from: the packs tab, and the windows behind an event's info.
#include "events/mini_events/ui/MiniEventWindow.h"
#include "shop/ads/IAAManager.h"
#include "shop/offers/ShopOfferItemControl.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {
namespace {

std::string CoinsLeftToday(int used, int limit) {
    // A count above the limit shows as none left: 3 used of 5 gives "2/5", 7 used of 5 gives
    // "0/5".
    return formatText(Words("daily_limit_with_number"), formatText("{0}/{1}", std::max(limit - used, 0), limit));
}

/// One way to more coins. It follows the day's allowances.
struct MiniEventCoinItem : BaseWidget {
    using Present = std::function<void(const ResourceRows& granted, const engine::vec3& place)>;

    Ref<ResourceItemControl> _reward;
    Ref<Text> _remainText;
    EventId _eventId{};
    // How granted coins are shown. It is a value that can be copied into callbacks, so a claim can
    // be presented without going through the item.
    Present _present;

    // Stores the event and the presentation, listens for the two daily messages, lets the derived
    // item wire its buttons once, then draws. Later messages only repeat UpdateUI.
    Task<> Initialize(EventId eventId, Present present = ShowClaimed) {
        BeginLife();
        _eventId = eventId;
        _present = std::move(present);
        Listen<UpdateMiniEventDailyRewardMessage>(MiniEventScope{}, [this] { run(UpdateUI()); });
        Listen<UpdateMiniEventWatchAdsStateMessage>(MiniEventScope{}, [this] { run(UpdateUI()); });
        // Comes after _eventId is set, since SetUp may already read the event, as the gem item
        // does for its price.
        SetUp();
        return UpdateUI();
    }

    virtual void SetUp() = 0;
    virtual Task<> UpdateUI() = 0;
    MiniEventSeason& Event() const { return MiniEventClaims::Season(_eventId); }
    // Where the claim's presentation starts: at the reward's own cell.
    engine::vec3 Place() const { return _reward->object().position(); }
    Task<> ShowCoins(int coins) { return RewardWindow::ShowReward(_reward, {Event().PlayGameMoneyType(), coins}); }

    FIELDS(MiniEventCoinItem, _reward, _remainText)
};

/// The day's free coins, then coins for ads. Without a free button only those.
struct MiniEventGameFreeItemControl : MiniEventCoinItem {
    // May be none; the item then offers ads from the start.
    Ref<Button> _freeButton;
    Ref<AbstractCommonButton> _adsButton;

    void SetUp() override {
        if (_freeButton) UIExtensions::SetClickListener(_freeButton, [this] { OnClaimFree(); });
        _adsButton->SetClickListener([this] { OnClaimAds(); });
    }

    Task<> UpdateUI() override {
        // The free claim goes first. While it is open the ads button is hidden, and once it is
        // taken the two swap places.
        const bool isFree = _freeButton && Event().ShouldClaimDailyRewards();
        if (_freeButton) _freeButton->object().setActive(isFree);
        _adsButton->object().setActive(!isFree);
        _adsButton->SetInteractable(Event().CanWatchAds());
        // The free coins are one claim a day, so the text reads "1/1"; for ads it counts down from
        // the day's limit.
        _remainText->setText(isFree ? CoinsLeftToday(0, 1)
                                    : CoinsLeftToday(Event().CurrentWatchAds(), Event().LimitWatchAds()));
        return ShowCoins(isFree ? Event().DailyFreeCoin() : Event().AdsCoin());
    }

    void OnClaimFree() {
        // An empty result means nothing was granted, so no sound is played, though _present is
        // still called with the empty rows. The item isn't redrawn here; it relies on the messages
        // it listens to.
        const ResourceRows granted = MiniEventClaims::DailyCoins(_eventId);
        if (!granted.empty()) PlaySfx(SoundIds::REWARD_CLAIM);
        _present(granted, Place());
    }

    void OnClaimAds() {
        // Asked again at the click, because the allowance may have changed since the button was
        // last drawn.
        if (!Event().CanWatchAds()) return;
        // The callback holds copies of the event id, the presentation and the place, and not the
        // item. The ad may end after the window has closed, and the coins are still claimed and
        // shown then.
        Get<IAAManager>().WatchFor(Event().RewardAdsType(),
                                   [eventId = _eventId, present = _present, place = Place()](auto&) {
                                       present(MiniEventClaims::AdCoins(eventId), place);
                                   });
    }

    static void describe(engine::Fields<MiniEventGameFreeItemControl>& f) {
        f.base<MiniEventCoinItem>();
        FIELD_LIST(MiniEventGameFreeItemControl, _adsButton)
        OPTIONAL_LIST(MiniEventGameFreeItemControl, _freeButton)
    }
};
COMPONENT(MiniEventGameFreeItemControl);

// Sells coins for gems, up to a number of purchases a day.
struct MiniEventGameBuyByGemItemControl : MiniEventCoinItem {
    Ref<PriceButton> _buyButton;
    // Set in the markup: whether a toast tells the player that the gems don't suffice.
    bool _tellsOfLack = false;

    ResourceData Price() const { return {MoneyType::Gem, Event().BuyGemCost()}; }

    void SetUp() override {
        // The price is put on the button once; UpdateUI only changes the count, the availability
        // and the coins.
        _buyButton->SetPrice(Price());
        UIExtensions::SetClickListener(_buyButton->get<Button>(), [this] { OnBuy(); });
    }

    Task<> UpdateUI() override {
        _remainText->setText(CoinsLeftToday(Event().CurrentBuyGem(), Event().LimitBuyGem()));
        _buyButton->SetAvailable(Event().CanBuyByGem());
        return ShowCoins(Event().BuyGemRewardAmount());
    }

    void OnBuy() {
        if (!Event().CanBuyByGem()) return;
        // The toast has to come before the next check, which returns when the player can't pay.
        // CanPay only asks, while CanPayElseLead may also lead the player elsewhere.
        if (_tellsOfLack && !Payment::CanPay(Price())) ShowToast(Words("not_enough_resource"));
        if (!Payment::CanPayElseLead(Price())) return;
        _present(MiniEventClaims::GemCoins(_eventId), Place());
        // The two messages this item listens to concern daily rewards and ads, so a purchase
        // redraws the count itself.
        run(UpdateUI());
    }

    FIELDS_AND_BASE(MiniEventGameBuyByGemItemControl, MiniEventCoinItem, _buyButton, _tellsOfLack)
};
COMPONENT(MiniEventGameBuyByGemItemControl);

/// As many of the season's packs as there are cards.
Task<> ShowMiniEventPacks(std::vector<Ref<ShopOfferItemControl>> cards, EventId eventId) {
    const auto packs = MiniEventClaims::Season(eventId).GetIAPProductIds();
    for (size_t i = 0; i < cards.size(); i++) {
        // With 3 packs and 4 cards the fourth card is hidden; with more packs than cards the
        // surplus isn't shown.
        cards[i]->object().setActive(i < packs.size());
        if (i >= packs.size()) continue;
        // Captures the card and not the index, so that each seller refreshes the card it belongs
        // to.
        const Seller seller{.refresh = [card = cards[i].get()] { card->UpdateUI(); }};
        co_await cards[i]->Initialize(ProductCard::Row(packs[i].iapProductId), seller);
    }
}

struct MiniEventPackSheet : BaseSheet<MiniEventData> {
    // Held by their base type: which kind of item stands here is up to the markup, and the sheet
    // only calls Initialize.
    Ref<MiniEventCoinItem> _freeItem, _gemItem;
    std::vector<Ref<ShopOfferItemControl>> _packs;

    Task<> BaseInitialize(Ref<MiniEventData> data) override {
        co_await _freeItem->Initialize(data->eventId);
        co_await _gemItem->Initialize(data->eventId);
        co_await ShowMiniEventPacks(_packs, data->eventId);
    }

    FIELDS_AND_BASE(MiniEventPackSheet, BaseSheet, _freeItem, _gemItem, _packs)
};
COMPONENT(MiniEventPackSheet);

// ---- Windows

struct MiniEventBundlesModal : MiniEventSideModal {
    std::vector<Ref<ShopOfferItemControl>> _packs;

    // Shows the same packs as the tab's sheet, through the same function.
    Task<> Fill() override { return ShowMiniEventPacks(_packs, _eventId); }

    FIELDS_AND_BASE(MiniEventBundlesModal, MiniEventSideModal, _packs)
};
COMPONENT(MiniEventBundlesModal);

// Common part of the buy-coin windows. A derived window names its bundles window and may replace
// the way coins are shown; both items receive that presentation.
struct MiniEventBuyCoinModal : MiniEventSideModal {
    Ref<MiniEventCoinItem> _adsItem, _gemItem;
    Ref<Button> _bundlesButton;

    virtual std::string GetBundleModalId(int visualId) const = 0;
    virtual MiniEventCoinItem::Present Presentation() const { return ShowClaimed; }

    Task<> Fill() override {
        // The bundles id is worked out at the click, from the season's visual id at that time.
        UIExtensions::SetClickListener(
            _bundlesButton, [this] { OpenModal(GetBundleModalId(MiniEventClaims::Season(_eventId).VisualId())); });
        co_await _gemItem->Initialize(_eventId, Presentation());
        co_await _adsItem->Initialize(_eventId, Presentation());
    }

    FIELDS_AND_BASE(MiniEventBuyCoinModal, MiniEventSideModal, _adsItem, _gemItem, _bundlesButton)
};

struct BoatBreakerBuyCoinModal : MiniEventBuyCoinModal {
    std::string GetBundleModalId(int visualId) const override { return ModalIds::GetBoatBreakerBundles(visualId); }
    MiniEventCoinItem::Present Presentation() const override { return ShowParticles; }

    // Static, so the stored presentation holds no pointer to the window and can still run when an
    // ad ends after it has closed. For empty rows it does nothing, not even the sound.
    static void ShowParticles(const ResourceRows& granted, const engine::vec3& place) {
        for (const ResourceData& row : granted) {
            const BigInt coins = row.ResourceNumberBigInt();
            // Every row is announced twice, once by money type and once by resource id, with the
            // same number and place.
            WorldMessenger::Publish(
                UIScope{}, DisplayCurrencyParticleMessage{
                               .Number = coins, .SpawnPosition = place, .MoneyType = MoneyType(row.resourceId)});
            WorldMessenger::Publish(UIScope{},
                                    DisplayResourceParticleMessage{
                                        .Number = coins, .ResourceId = row.ResourceId(), .SpawnPosition = place});
            PlaySfx(SoundIds::REWARD_CLAIM);
        }
    }

    FIELDS_AND_BASE(BoatBreakerBuyCoinModal, MiniEventBuyCoinModal)
};
COMPONENT(BoatBreakerBuyCoinModal);

// Keeps the default ShowClaimed and differs only in its bundles window.
struct EasterEggBuyCoinModal : MiniEventBuyCoinModal {
    std::string GetBundleModalId(int visualId) const override { return ModalIds::GetEasterEggBundles(visualId); }
    FIELDS_AND_BASE(EasterEggBuyCoinModal, MiniEventBuyCoinModal)
};
COMPONENT(EasterEggBuyCoinModal);

struct SlotMachineBuyCoinModal : MiniEventBuyCoinModal {
    std::string GetBundleModalId(int visualId) const override { return ModalIds::GetSlotMachineBundles(visualId); }
    FIELDS_AND_BASE(SlotMachineBuyCoinModal, MiniEventBuyCoinModal)
};
COMPONENT(SlotMachineBuyCoinModal);

/// The rules of a game, which its markup tells.
struct MiniEventDescriptionModal : MiniEventSideModal {
    // Has nothing to fill in, as the text is in the markup.
    Task<> Fill() override { return {}; }
    FIELDS_AND_BASE(MiniEventDescriptionModal, MiniEventSideModal)
};
COMPONENT(MiniEventDescriptionModal);

// Adds no behaviour; it gives the markup a component type of its own.
struct BoatBreakerInfoModal : MiniEventDescriptionModal {
    FIELDS_AND_BASE(BoatBreakerInfoModal, MiniEventDescriptionModal)
};
COMPONENT(BoatBreakerInfoModal);

struct EasterEggInfoModal : MiniEventDescriptionModal {
    FIELDS_AND_BASE(EasterEggInfoModal, MiniEventDescriptionModal)
};
COMPONENT(EasterEggInfoModal);

/// `<mini-event-buy-coins/>` opens a buy-coin window.
struct MiniEventBuyCoinButton : engine::Component {
    // Id of the window to open. It is read at the click, so it needn't be set yet when the button
    // is created.
    std::string _window;

    void onCreate() override {
        // The component expects a Button on its own object.
        UIExtensions::SetClickListener(get<Button>(), [this] { OpenModal(_window); });
    }

    FIELDS(MiniEventBuyCoinButton, _window)
};
COMPONENT(MiniEventBuyCoinButton);

}  // namespace
}  // namespace Runtime
