/*
 * Runs the daily wheel, from choosing which spin button to offer up to showing the prize. Each
 * button leads to a draw by LuckyWheelRules, and PresentSpining then turns the wheel to the drawn
 * slot, with the payment made by the wheel's settle callback. The tier held in the counters
 * decides which prizes and which button are shown. Messages, the shop and the timer can all ask
 * for a refresh, but buttons and prizes are left alone while the wheel turns and are brought up to
 * date at its end.
 */
#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "core/audio/AudioManager.h"
#include "core/messages/RowMessages.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "engine/reflect/AtLeast.h"
#include "features/lucky_wheel/LuckyWheelMilestonePanel.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "shop/ads/IAAManager.h"
#include "shop/offers/OfferParts.h"
#include "shop/ui/StoreButton.h"
#include "ui/common/Showing.h"
#include "ui/common/SpinningWheel.h"

namespace Runtime {
namespace {

// The values are compared with the stored tier and serve as indexes into _tierLooks, so the order
// matters.
enum WheelTier { NormalTier, SuperTier, MegaTier };

struct LuckyWheelNewSlotItemControl : engine::Component {
    Ref<Text> _resourceText;
    Ref<Object> _light, _prize, _superSpinItem, _megaSpinItem, _superSpinBackground, _megaSpinBackground;

    void UpdateVisualByRewardTierType(int tier, const LuckyDrawNewConfigTierRewardSlotItem& reward) {
        ToggleLight(false);
        _superSpinBackground->setActive(tier == SuperTier);
        _megaSpinBackground->setActive(tier == MegaTier);
        // A mega slot shows the wheel that it leads to: the super item on the normal wheel and the
        // mega item on the super wheel. On the mega wheel neither is shown.
        _superSpinItem->setActive(reward.isMegaSlot && tier == NormalTier);
        _megaSpinItem->setActive(reward.isMegaSlot && tier == SuperTier);
        _prize->setActive(!reward.isMegaSlot);
        _resourceText->setText(std::to_string(reward.slotReward.resourceNumber));
    }

    void ToggleLight(bool isLit) { _light->setActive(isLit); }

    FIELDS(LuckyWheelNewSlotItemControl, _resourceText, _light, _prize, _superSpinItem, _megaSpinItem,
           _superSpinBackground, _megaSpinBackground)
};
COMPONENT(LuckyWheelNewSlotItemControl);

/// The daily wheel. A mega slot pays nothing, but gives a free spin on a richer wheel.
struct LuckyWheelNewModal : BaseModal<EmptyModalData>, ILuckyDrawNewUI {
    using Rules = LuckyWheelRules;

    Ref<SpinningWheel> _wheel;
    engine::AtLeast<10, Ref<LuckyWheelNewSlotItemControl>> _slots;
    engine::AtLeast<3, Ref<Object>> _tierLooks;
    Ref<LuckyWheelMilestonePanel> _milestones;
    Ref<AbstractCommonButton> _freeButton, _useTicketButton, _watchAdsButton, _disableButton, _superSpinButton,
        _megaSpinButton;
    Ref<Object> _buttonContainer, _adIcon, _congratulation, _skipAdsOffer;
    std::vector<Ref<Text>> _remainSpinAdsTexts;
    Ref<Text> _timeRemainToResetLuckyWheel, _timeRemainToResetAdsText, _skipAdsText;
    Ref<StoreButton> _iapSkipAdsButton;
    Ref<Button> _closeButton;

    // The tier that is painted now. It can lag behind Tier() after a mega slot, and the difference
    // tells PresentSpining to repaint.
    int _shownTier = NormalTier;

    static int Tier() { return Rules::Counters().CurrentLuckyWheelRewardTierType(); }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<AudioManager>().StopMusic();
        WhenClosed([] { Get<AudioManager>().BackVolumeMusic(); });
        _congratulation->setActive(false);
        _wheel->Initialize();
        BindButtons();
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == MoneyType::LuckyWheelSpin) UpdateButtonsAtRest();
        });
        Listen<BoughtIAPMessage>(ShopScope{}, [this] { UpdateButtonsAtRest(); });
        Listen<UpdatedLuckyDrawNumberMessage>(DataScope{}, [this] { UpdateButtonsAtRest(); });
        co_await _milestones->Initialize();
        Offer::Follow(this, Get<GameManager>().LuckyDrawTimer);
        // A slot that is still owed is spun as soon as the window is ready. It comes last, since
        // the spin uses the wheel, the buttons and the milestones set up above.
        if (const auto* owed = Rules::OwedSlot()) run(PresentSpining(*owed));
    }

    void SetUpVisualLuckyDrawNew() override {
        _milestones->UpdateUI();
        if (_wheel->IsSpinning()) return;  // it keeps the prizes that it was started for, and catches up at its end
        run(UpdateVisualByRewardTier(true));
        UpdateSpinButtonState();
    }

    void UpdateCurrentLuckyDrawNew(double time) override {
        _timeRemainToResetLuckyWheel->setText(formatText(Words("reset_in"), StringExtensions::GetFormatedTime(time)));
    }

    void UpdateCurrentLuckyDrawNewAds(double time) override {
        _timeRemainToResetAdsText->setText(formatText(Words("free_in"), StringExtensions::GetFormatedTime(time)));
    }

    // ---- Buttons

    void BindButtons() {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        for (const auto& button : {_freeButton, _superSpinButton, _megaSpinButton})
            button->SetClickListener([this] { OnFreeSpin(); });
        _useTicketButton->SetClickListener([this] { OnUseTicketButton(); });
        _watchAdsButton->SetClickListener([this] { OnWatchAds(); });
        // Stays off for good, because SpinButtons leaves it out and SetButtonsInteractable
        // therefore never reaches it.
        _disableButton->SetInteractable(false);
        const IAPProductId withoutAds = IAPProductId::SkipAdsLuckyWheel;
        const ResourceRows& spins = Get<DataConfigManager>().GetData<IAPConfig>()->GetData(withoutAds).rewards;
        _skipAdsText->setText(formatText(Words(LocalizeKeys::KEY_LUCKY_WHEEL_SKIP_ADS_DESCRIPTION),
                                         spins.empty() ? 0 : spins[0].resourceNumber));
        _iapSkipAdsButton->Sell(withoutAds, {.refresh = [this] { UpdateButtonsAtRest(); }});
    }

    // The order of the tests is the order of priority. A richer wheel's free spin goes first, then
    // the introduction. With ads skipped, an ad spin costs nothing to watch and goes before a
    // ticket; otherwise the ticket is offered first and the ad only when there is no ticket.
    const Ref<AbstractCommonButton>& OfferedButton() const {
        if (Tier() == MegaTier) return _megaSpinButton;
        if (Tier() == SuperTier) return _superSpinButton;
        if (!Rules::IsIntroduced()) return _freeButton;
        const bool hasAdSpin = Rules::Counters().CanWatchAdsLuckyDraw();
        if (hasAdSpin && Rules::SkipsAds()) return _watchAdsButton;
        if (Payment::CanPay({MoneyType::LuckyWheelSpin, 1})) return _useTicketButton;
        return hasAdSpin ? _watchAdsButton : _disableButton;
    }

    void UpdateButtonsAtRest() {
        if (!_wheel->IsSpinning()) UpdateSpinButtonState();
    }

    void UpdateSpinButtonState() {
        _skipAdsOffer->setActive(Rules::IsIntroduced() && !Rules::SkipsAds());
        _adIcon->setActive(!Rules::SkipsAds());
        // Exactly one button remains visible, counting the disabled one, which is handled on its
        // own in the next line.
        for (const auto& button : SpinButtons()) button->object().setActive(button == OfferedButton());
        _disableButton->object().setActive(_disableButton == OfferedButton());
        const int limit = Rules::Table().limitAds, watched = Rules::Counters().CurrentWatchedAdsLuckyDrawTime();
        for (const Ref<Text>& text : _remainSpinAdsTexts)
            text->setText(formatText("{0}: {1}/{2}", Words("spin"), std::max(0, limit - watched), limit));
        SetButtonsInteractable(!_wheel->IsSpinning());
    }

    std::vector<Ref<AbstractCommonButton>> SpinButtons() const {
        return {_freeButton, _useTicketButton, _watchAdsButton, _superSpinButton, _megaSpinButton};
    }

    void SetButtonsInteractable(bool isOn) {
        for (const auto& button : SpinButtons()) button->SetInteractable(isOn);
    }

    void OnFreeSpin() {
        // The introduction is spun free on the normal wheel as well; after it, a free spin needs a
        // higher tier.
        if (!_wheel->IsSpinning() && (Tier() != NormalTier || !Rules::IsIntroduced()))
            run(PresentSpining(Rules::Draw(!Rules::IsIntroduced())));
    }

    void OnUseTicketButton() {
        // The wheel is tested first, so that a tap during a spin does not take a ticket.
        if (!_wheel->IsSpinning() && Rules::TakeTicket()) run(PresentSpining(Rules::DrawPaid()));
    }

    void OnWatchAds() {
        if (_wheel->IsSpinning() || !Rules::Counters().CanWatchAdsLuckyDraw()) return;
        // The position is read before the ad, as the callback may run after the window has closed.
        const auto spin = [this, life = Life(), place = _wheel->object().position()](const IAACallbackData&) {
            Rules::Counters().WatchAdsSpinLuckyDraw();
            Get<SaveLoadManager>().Save();
            // The life must be tested before the wheel, which belongs to the window. If the window
            // is gone or the wheel is already turning, the prize is drawn and paid at once,
            // without a spin.
            if (!life.isCancelled() && !_wheel->IsSpinning()) return run(PresentSpining(Rules::DrawPaid()));
            DataUtils::DisplayRewards(Rules::Pay(Rules::Draw(false)), place);
        };
        // With ads skipped, the same callback runs directly, so the spin still counts towards the
        // daily limit.
        if (Rules::SkipsAds()) return spin({});
        Get<IAAManager>().WatchFor(RewardAdsType::LuckyWheel, spin);
    }

    // ---- The spin

    Task<> PresentSpining(LuckyDrawNewConfigTierRewardSlotItem slot) {
        co_await StopOnClose();
        // Slot ids count from 1 and cells from 0, so slot 1 is cell 0. An id of 0 would become a
        // huge index, at which at() throws.
        const Ref<LuckyWheelNewSlotItemControl> cell = _slots.at(size_t(slot.slotId - 1));
        const auto granted = std::make_shared<ResourceRows>();
        SetButtonsInteractable(false);
        const SpinningWheel::Turn turn{.slot = slot.slotId - 1,
                                       .settle = [slot, granted] { *granted = Rules::Pay(slot); },
                                       .light = [cell](bool isLit) { cell->ToggleLight(isLit); }};
        co_await _wheel->Spin(turn);

        if (slot.isMegaSlot) {
            ShowAgain(*_congratulation);
            ShowAgain(*_buttonContainer);
        } else {
            DataUtils::DisplayRewards(*granted, cell->_resourceText->object().position());
            _milestones->UpdateProgress();
        }
        // Shows the next button while the wheel is not yet released. The same call after Release
        // asks IsSpinning again and makes the button usable, so no spin can start during the
        // repaint and the short pause.
        UpdateSpinButtonState();
        if (Tier() != _shownTier) co_await UpdateVisualByRewardTier(false);
        co_await engine::delay(0.3f, Life());
        _wheel->Release();
        UpdateSpinButtonState();
    }

    Task<> UpdateVisualByRewardTier(bool fromInit) {
        co_await Newest();
        _shownTier = Tier();
        const auto& slots = Rules::Counters().GetCurrentTierRewardLuckyDraw().slots;
        for (int tier = 0; tier < std::ssize(_tierLooks); ++tier) _tierLooks[tier]->setActive(tier == _shownTier);
        // The smaller of the two sizes is the limit, so a table and a window of different lengths
        // do not run past each other.
        for (size_t i = 0; i < std::min(slots.size(), _slots.size()); ++i) {
            _slots[i]->UpdateVisualByRewardTierType(_shownTier, slots[i]);
            // On opening or refreshing, all slots change at once. After a spin they turn over one
            // by one with a sound, which takes 0.5 seconds for 10 slots.
            if (fromInit) continue;
            PlaySfx(SoundIds::UNBOX_FAST);
            co_await engine::delay(0.05f, Life());
        }
    }

    FIELDS_AND_BASE(LuckyWheelNewModal, BaseModal, _wheel, _slots, _tierLooks, _milestones, _freeButton,
                    _useTicketButton, _watchAdsButton, _disableButton, _superSpinButton, _megaSpinButton,
                    _buttonContainer, _adIcon, _congratulation, _skipAdsOffer, _remainSpinAdsTexts,
                    _timeRemainToResetLuckyWheel, _timeRemainToResetAdsText, _skipAdsText, _iapSkipAdsButton,
                    _closeButton)
};
COMPONENT(LuckyWheelNewModal);

}  // namespace
}  // namespace Runtime
