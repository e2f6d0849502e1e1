// The gift on the event map, and the lists of what each level of a card or of the gift brings.
#include <cmath>

#include "characters/preview/FigurePreviews.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/FocusingModal.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "gameplay/event_offer/EventGift.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {

/// `<event-gift/>`: the event currency of one gift, with what the vault adds.
struct EventGiftView : engine::Component, EventGift {
    Ref<ResourceItemControl> _itemControl;
    Ref<Object> _vaultBuffContainer;
    Ref<Text> _vaultBuffText;

    // The factor is shown with at most two decimals: 1.256 becomes 126 / 100 and reads x1.26,
    // while 1.5 reads x1.5. A factor of 1 adds nothing, so its badge is hidden. The reward itself
    // goes through Of, the same call that Give uses, so the window shows the amount that is handed
    // out.
    Task<> Show(int reward) {
        _vaultBuffContainer->setActive(Buff() > 1);
        _vaultBuffText->setText(formatText("x{0:0.##}", std::nearbyint(Buff() * 100) / 100));
        return Offer::ShowReward(_itemControl, Of(reward));
    }

    FIELDS(EventGiftView, _itemControl, _vaultBuffContainer, _vaultBuffText)
};
COMPONENT(EventGiftView);

// One gift can be had in two ways, for gems or for an ad. Both end in Give, so a purchase also
// counts as a watched ad and moves the progress bar.
struct EventOffersGiveCurrencyModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _infoButton, _claimAdsButton;
    Ref<PriceButton> _buyGemButton;
    Ref<Text> _titleText, _levelText, _progressText;
    Ref<engine::Slider> _progressSlider;
    Ref<EventGiftView> _gift;
    Ref<CharacterPreview> _characterHolder;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const PlayerEventOfferOperation& rules = RunningEvent();
        const EventsOfferGeneralMilestoneConfigItem& milestone = rules.CurrencyMilestone();
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton,
                                       [] { OpenModal(ModalIds::EVENT_OFFER_GIVE_CURRENCY_LEVEL_DETAIL); });
        UIExtensions::SetClickListener(_claimAdsButton, [this] { OnClaimAds(); });
        _buyGemButton->SetPrice(Price());
        _buyGemButton->OnCanPay([this] { OnBuyGem(); });
        _titleText->setText(Words(formatText("get_event_currency_{0}", EventOfferConstant::CurrentVisual())));
        _levelText->setText(EventMap::LevelWords(milestone.receiveCurrencyMilestoneId));
        // Compares addresses, not values, so CurrencyMilestone has to return a reference into this
        // same table. A copy would never count as the last, and the bar would then show a target
        // instead of 0.
        const bool isLast = &milestone == &EventTables().general.milestones.back();
        Offer::ShowProgress(*_progressText, *_progressSlider, rules.WatchedAdsCurrencyTime(),
                            isLast ? 0 : milestone.receiveCurrencyRequired);
        co_await _gift->Show(milestone.receiveCurrencyReward);
        co_await _characterHolder->ShowCharacter(EventOfferConstant::GetGiveCurrencyCharacter(rules.VisualId()), {},
                                                 Life());
    }

    static ResourceData Price() { return {MoneyType::Gem, EventTables().general.receiveCurrencyCost}; }

    // Static, with the start position passed in, so that it can run after the window has gone. It
    // tests the limit again because an ad takes time, and the answer from before the ad may no
    // longer hold.
    static void Give(engine::vec3 from) {
        PlayerEventOfferOperation& rules = RunningEvent();
        if (!rules.CanWatchAdsCurrency()) return;
        // Worked out before the watch is counted, since counting can lead on to the next milestone
        // and the player is owed the reward of the present one.
        const ResourceData gift = EventGift::Of(rules.CurrencyMilestone().receiveCurrencyReward);
        rules.WatchAdsCurrency();
        Offer::Hand({gift}, ResourceEarnSourceType::EventOfferGiveCurrency, EventMap::SeasonSourceId(), from);
        EventMap::Save();
    }

    void OnBuyGem() {
        // Give would return without a gift once the limit is reached, so this test has to come
        // before the gems are taken.
        if (!RunningEvent().CanWatchAdsCurrency()) return;
        EventMap::Purse().RemoveResource(Price(), ResourceSpendSourceType::EventOfferGiveCurrency);
        Give(_gift->object().position());
        CloseOnceOpen();
    }

    void OnClaimAds() {
        if (!RunningEvent().CanWatchAdsCurrency()) return;
        Get<IAAManager>().WatchFor(
            RewardAdsType::GiveCurrencyEventOffer,
            [from = _gift->object().position(), close = IfStillOpen([this] { CloseOnceOpen(); })](const auto&) {
                Give(from);
                close();
            });
    }

    FIELDS_AND_BASE(EventOffersGiveCurrencyModal, BaseModal, _closeButton, _infoButton, _claimAdsButton, _buyGemButton,
                    _titleText, _levelText, _progressText, _progressSlider, _gift, _characterHolder)
};
COMPONENT(EventOffersGiveCurrencyModal);

// ---- Level by level

struct EventLevelRowData : engine::Shared {
    // Leaves isCurrent at false. ShowLevels sets it on the finished list, so those who build the
    // rows need not know the player's level.
    EventLevelRowData(int level, BigInt value) : level(level), value(std::move(value)) {}
    int level;
    BigInt value;
    bool isCurrent = false;
};

struct EventLevelRow : DataControl<EventLevelRowData> {
    Ref<Text> _levelText;
    Ref<Object> _currentLook;

    // Returns a task because a row may have to load something for its value, as the gift row does;
    // the factor row has nothing to wait for.
    virtual Task<> ShowValue(const BigInt& value) = 0;

    Task<> BaseInitialize(Ref<EventLevelRowData> data) override {
        _levelText->setText(EventMap::LevelWords(data->level));
        _currentLook->setActive(data->isCurrent);
        return ShowValue(data->value);
    }

    FIELDS_AND_BASE(EventLevelRow, DataControl, _levelText, _currentLook)
};

struct EventOffersLevelMultiplierItemControl : EventLevelRow {
    Ref<Text> _multiplierText;

    Task<> ShowValue(const BigInt& value) override {
        _multiplierText->setText(EventMap::Times(value));
        return {};
    }

    FIELDS_AND_BASE(EventOffersLevelMultiplierItemControl, EventLevelRow, _multiplierText)
};
COMPONENT(EventOffersLevelMultiplierItemControl);

struct EventOffersGiveCurrencyLevelItemControl : EventLevelRow {
    Ref<EventGiftView> _gift;

    // The shared row data carries a BigInt for the sake of the factors. A reward has to fit in 32
    // bits here.
    Task<> ShowValue(const BigInt& value) override { return _gift->Show(value.toInt32()); }

    FIELDS_AND_BASE(EventOffersGiveCurrencyLevelItemControl, EventLevelRow, _gift)
};
COMPONENT(EventOffersGiveCurrencyLevelItemControl);

/// Base of a list of levels that scrolls to the player's.
template <class T>
struct EventLevelListModal : FocusingModal<T> {
    Ref<Button> _closeButton;
    Ref<ControlContainer> _container;
    // Found by ShowLevels and absent from the field list below. It stays null when no row has the
    // player's level, and then nothing is scrolled to.
    Ref<Object> _currentRow;

    // The strings and rows are taken by value on purpose. The callers return this task without
    // awaiting it, so their local vector is gone by the time the coroutine resumes; a reference
    // would dangle.
    Task<> ShowLevels(std::string rowId, std::vector<Ref<EventLevelRowData>> rows, int currentLevel) {
        UIExtensions::SetClickListener(_closeButton, [this] { this->CloseOnceOpen(); });
        // Cleared before the first wait, so that a row from an earlier filling is not focused.
        _currentRow = nullptr;
        for (const Ref<EventLevelRowData>& row : rows) {
            row->isCurrent = row->level == currentLevel;
            const Args args{row};
            // Awaited one by one, which keeps the rows in the order of the list and makes the
            // control available for the lookup by id below.
            const int id = co_await _container->show({rowId, false}, args);
            if (row->isCurrent) _currentRow = &_container->control(id)->object();
        }
    }

    void DidPushEnter(Args args) override {
        FocusingModal<T>::DidPushEnter(args);
        // Scrolling starts here and not in ShowLevels, once the window has been entered. The task
        // is started without being awaited, as this method cannot wait.
        if (_currentRow) engine::run(this->Focus(_currentRow));
    }

    FIELDS_AND_BASE(EventLevelListModal, FocusingModal<T>, _closeButton, _container)
};

/// Of a manager or of a renovation.
struct EventOffersLevelMultiplierModal : EventLevelListModal<EventOfferCardModalData> {
    Ref<Text> _titleText;

    Task<> BaseInitialize(Ref<EventOfferCardModalData> data) override {
        // The card alone tells a manager from a renovation, so both kinds of window share this
        // code and differ just in the card that was passed in.
        const LevelLadder ladder = EventMap::LadderOf(data->card);
        _titleText->setText(ResourceInfo::Name(data->card));
        std::vector<Ref<EventLevelRowData>> rows;
        for (const LevelLadder::Step& step : ladder.Steps())
            rows.push_back(make<EventLevelRowData>(step.level, step.multiplier));
        return ShowLevels(ControlIds::EVENT_OFFER_LEVEL_MULTIPLIER, rows, ladder.Level());
    }

    FIELDS_AND_BASE(EventOffersLevelMultiplierModal, EventLevelListModal, _titleText)
};
COMPONENT(EventOffersLevelMultiplierModal);

struct EventOffersGiveCurrencyLevelDetailModal : EventLevelListModal<EmptyModalData> {
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        std::vector<Ref<EventLevelRowData>> rows;
        for (const auto& milestone : EventTables().general.milestones)
            rows.push_back(
                make<EventLevelRowData>(milestone.receiveCurrencyMilestoneId, milestone.receiveCurrencyReward));
        // The highlight compares this level with receiveCurrencyMilestoneId, so the two must be
        // numbered alike. They are not positions in the table.
        return ShowLevels(ControlIds::EVENT_OFFER_GIVE_CURRENCY_LEVEL_DETAIL, rows,
                          RunningEvent().WatchedAdsCurrencyLevel());
    }

    FIELDS_AND_BASE(EventOffersGiveCurrencyLevelDetailModal, EventLevelListModal)
};
COMPONENT(EventOffersGiveCurrencyLevelDetailModal);

}  // namespace Runtime
