// What greets a player on the event's map: its cover, and what the stalls have earned meanwhile.
#include "events/event_offer/ui/home/Arrival.h"

#include "core/time/TimeManager.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "engine/tween/Tween.h"
#include "events/event_offer/ui/EventWindow.h"

namespace Runtime {

struct EventOffersActivity : BaseActivity {
    Ref<engine::Slider> _progressSlider;
    float _maxTimeLoading = 2.5f;

    Task<> Initialize(Args args) override {
        co_await BaseActivity::Initialize(args);
        _progressSlider->setValue(0);
        engine::tween(_progressSlider, &engine::Slider::value, &engine::Slider::setValue, 1, _maxTimeLoading)
            .easing(engine::Easing::Linear)
            .token(Life());
    }

    FIELDS_AND_BASE(EventOffersActivity, BaseActivity, _progressSlider, _maxTimeLoading)
};
COMPONENT(EventOffersActivity);

bool EventAbsence::HasEarned() {
    if (!RunningEvent().IsEnoughTimeToShowOffline()) return false;
    for (const auto& [id, stall] : RunningEvent().Stalls())
        if (stall->Level >= 1 && stall->IsAutomated) return true;
    return false;
}

void EventAbsence::Restart() {
    PlayerEventOfferOperation& rules = RunningEvent();
    rules.SetOfflineTimeUnpaid(false);
    rules.SetLastOnlineTime(Get<TimeManager>().Now());
    rules.UpdateCurrentOfflineTime();
}

/// Pays when it closes, however that comes about.
struct EventOffersOfflineRewardsModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _confirmButton;
    std::vector<Ref<Text>> _goldValues;
    Ref<Object> _currencyImage;
    BigInt _goldInSecond;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        for (const Ref<Button>& button : {_closeButton, _confirmButton})
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        _goldInSecond = Get<GameplayManager>().CalculateGoldGainInSecondEventOffer(false);
        ShowEarnings();
        Listen<TickSecondMessage>(DataScope{},
                                  [this] { ShowEarnings(); });  // the player may leave and return meanwhile
        WhenClosed([this] { ReceiveGold(); });
        return {};
    }

    BigInt Earnings() const {
        // Who leaves it open and comes back after the season has earned only until its end.
        const double afterEnd = std::max(-RunningEvent().GetRemainTime(), 0.0);
        return MathHelper::Multiply(_goldInSecond, std::max(RunningEvent().GetOfflineTimeInSeconds() - afterEnd, 0.0));
    }

    void ShowEarnings() {
        for (const Ref<Text>& text : _goldValues) text->setText(NumberExtensions::GetFormatNumber(Earnings()));
    }

    void ReceiveGold() {
        const BigInt gold = Earnings();
        EventAbsence::Restart();
        for (const MoneyType money : {MoneyType::GoldEventOffer, MoneyType::EventRankCurrency}) {
            EventMap::Purse().AddResource(money, gold, ResourceEarnSourceType::None, "", true);
            WorldMessenger::Publish(UIScope{},
                                    DisplayCurrencyParticleMessage{false, gold, _currencyImage->position(), money, 0});
        }
        Get<SaveLoadManager>().Save(true, false);  // the gold and the new time together, or a crash would pay again
    }

    FIELDS_AND_BASE(EventOffersOfflineRewardsModal, BaseModal, _closeButton, _confirmButton, _goldValues,
                    _currencyImage)
};
COMPONENT(EventOffersOfflineRewardsModal);

}  // namespace Runtime
