// What greets a player on the event's map: its cover, and what the stalls have earned meanwhile.
#include "data/operations/OfflineEarnings.h"
#include "engine/tween/Tween.h"
#include "events/event_offer/ui/EventWindow.h"

namespace Runtime {

struct EventOffersActivity : BaseActivity {
    Ref<engine::Slider> _progressSlider;
    // Seconds that the bar takes to go from empty to full.
    float _maxTimeLoading = 2.5f;

    Task<> Initialize(Args args) override {
        co_await BaseActivity::Initialize(args);
        _progressSlider->setValue(0);
        // The bar follows the clock, not the real progress of loading: with 2.5 seconds it is half
        // full after 1.25. The tween is not awaited, so Initialize finishes while the bar still
        // moves.
        engine::tween(_progressSlider, &engine::Slider::value, &engine::Slider::setValue, 1, _maxTimeLoading)
            .easing(engine::Easing::Linear)
            .token(Life());
    }

    FIELDS_AND_BASE(EventOffersActivity, BaseActivity, _progressSlider, _maxTimeLoading)
};
COMPONENT(EventOffersActivity);

/// Pays when it closes, however that comes about.
struct EventOffersOfflineRewardsModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _confirmButton;
    std::vector<Ref<Text>> _goldValues;
    Ref<Object> _currencyImage;
    // Read once on opening, then used for both the display and the payment, so the two reckon with
    // the same rate.
    BigInt _goldInSecond;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        for (const Ref<Button>& button : {_closeButton, _confirmButton})
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        _goldInSecond = Get<GameplayManager>().CalculateGoldGainInSecondEventOffer(false);
        ShowEarnings();
        Listen<TickSecondMessage>(DataScope{},
                                  [this] { ShowEarnings(); });  // the player may leave and return meanwhile
        // Both buttons only close the window, and the payment hangs on the closing alone, so no
        // path pays twice or skips it. The player data of the opening is remembered and compared:
        // if it has been replaced, nothing is paid into the new data.
        WhenClosed([this, owner = Get<SaveLoadManager>().PlayerData] {
            if (Get<SaveLoadManager>().PlayerData == owner) ReceiveGold();  // a reload still owes it
        });
        return {};
    }

    void ShowEarnings() {
        const std::string gold = NumberExtensions::GetFormatNumber(EventOfflineEarnings::Gold(_goldInSecond));
        for (const Ref<Text>& text : _goldValues) text->setText(gold);
    }

    // Pay returns the amount at the moment of closing, which includes time spent with the window
    // open. The two messages come after the payment and carry the same amount, one for each
    // currency.
    void ReceiveGold() {
        const BigInt gold = EventOfflineEarnings::Pay(_goldInSecond);
        for (const MoneyType money : {MoneyType::GoldEventOffer, MoneyType::EventRankCurrency})
            WorldMessenger::Publish(UIScope{},
                                    DisplayCurrencyParticleMessage{false, gold, _currencyImage->position(), money, 0});
    }

    FIELDS_AND_BASE(EventOffersOfflineRewardsModal, BaseModal, _closeButton, _confirmButton, _goldValues,
                    _currencyImage)
};
COMPONENT(EventOffersOfflineRewardsModal);

}  // namespace Runtime
