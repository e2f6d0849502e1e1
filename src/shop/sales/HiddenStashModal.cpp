/*
 * Builds the window of the current stash, whose steps are claimed in order as wins come in, and
 * the window where the player picks the reward of a step that offers a choice. The timer and
 * UpdatedHiddenStashMessage both lead to SetUpHiddenStash, which gives the rows their step again
 * and redraws them. Free and ad claims end in StashStep::Pay, while a purchase goes to Checkout.
 * The two windows share no data directly: the chosen option is stored in the shop and read back by
 * the row through Reward().
 */
#include <algorithm>

#include "core/tables/shop/HiddenStashConfig.h"
#include "engine/controls/Toggle.h"
#include "engine/reflect/AtLeast.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "shop/ads/IAAManager.h"
#include "shop/offers/OfferParts.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {
namespace {

const HiddenStashConfigItem& StashTable() { return Get<DataConfigManager>().GetData<HiddenStashConfig>()->Data(); }

/// Nothing where no win is needed.
void ShowWins(Text& text, engine::Slider& bar, int needed) {
    // Wins beyond the need are cut off, so 14 wins for a step that needs 10 show as 10 of 10.
    Offer::ShowProgress(text, bar, std::min(Offer::Shop().HiddenStashKilled(), needed), needed);
    bar.object().setActive(needed > 0);
}

/// A step of one stash. It is copied at the tap, for the next stash may come during an ad.
struct StashStep {
    int type = 0;
    HiddenStashRewardConfigItem row;

    bool IsClaimable() const {
        const PlayerShopOperation& shop = Offer::Shop();
        // Steps go strictly in sequence: with claimed id 2, the step with rewardId 3 passes and 4
        // does not. The type is compared too, because ids alone could match a step of the stash
        // that came after this copy was made.
        return shop.HiddenStashCurrentType() == type && shop.HiddenStashClaimedId() + 1 == row.rewardId &&
               shop.CanClaimAnyHiddenStash();
    }

    void Pay(ResourceData reward, engine::vec3 from) const {
        // The claim is marked only if the step is still next in the current stash, so a late
        // callback cannot move a newer stash forward. The reward below is handed out either way,
        // because the player has already watched the ad.
        if (IsClaimable()) Offer::Shop().ClaimedHiddenStashMilestone(row.rewardId);
        Offer::Hand({reward}, ResourceEarnSourceType::HiddenStash, std::to_string(row.rewardId), from);
        // Saved after the mark and the hand-out, so that one save covers both.
        Get<SaveLoadManager>().Save(false, false);
    }
};

struct HiddenStashItemControl : engine::Component {
    int32_t _id = 0;
    Ref<Text> _winsText;
    Ref<engine::Slider> _winsSlider;
    Ref<AbstractCommonButton> _freeButton, _adsButton, _purchaseButton;
    std::vector<Ref<Button>> _selectOptionButtons;
    std::vector<Ref<Object>> _lockObjects, _claimedObjects, _selectOptionObjects;
    Ref<Object> _canClaimBackground, _selectOptionEmptyObject;
    Ref<ResourceItemControl> _rewardControl;
    StashStep _step;

    void Initialize(int type) {
        const HiddenStashTypeConfigItem& stash = StashTable().GetTypeData(type);
        // Rows are numbered from 1: in a stash with four rewards, the row with _id 5 hides.
        object().setActive(_id <= std::ssize(stash.rewards));
        // Leaves before GetReward would be asked for a step that this stash does not have.
        if (!object().active()) return;
        _step = {type, stash.GetReward(_id)};
        if (_step.row.isIap) _purchaseButton->get<StoreButton>()->Sell(_step.row.iapProductId);
        // The three listeners are set whatever the kind of step, since UpdateUI decides which
        // button is seen.
        _purchaseButton->SetClickListener([this] { OnIAP(); });
        _freeButton->SetClickListener([this] { OnFree(); });
        _adsButton->SetClickListener([this] { OnAds(); });
        for (const Ref<Button>& button : _selectOptionButtons)
            UIExtensions::SetClickListener(button, [] { OpenModal(ModalIds::HIDDEN_STASH_SELECTION); });
        UpdateUI();
    }

    void UpdateUI() {
        const HiddenStashRewardConfigItem& row = _step.row;
        // Claimed ids are cumulative. With claimed id 2, steps 1 and 2 count as claimed, 3 can be
        // claimable and 4 is locked.
        const bool isClaimed = Offer::Shop().HiddenStashClaimedId() >= row.rewardId;
        const bool isClaimable = _step.IsClaimable();
        ShowWins(*_winsText, *_winsSlider, row.requiredWinMatch);
        _canClaimBackground->setActive(isClaimable);
        TransformExtensions::SetActive(_claimedObjects, isClaimed);
        // Claimed and claimable exclude each other, because IsClaimable needs a claimed id one
        // below this rewardId. What is neither is locked.
        TransformExtensions::SetActive(_lockObjects, !isClaimed && !isClaimable);
        TransformExtensions::SetActive(_selectOptionObjects, !isClaimed && row.isSelect);

        // The first flag that is set wins, in the order free, ad, purchase. A step with none of
        // them gets nullptr, which matches no button, so all three stay hidden.
        const auto payment = row.isFree ? _freeButton : row.isAd ? _adsButton : row.isIap ? _purchaseButton : nullptr;
        for (const auto& button : {_freeButton, _adsButton, _purchaseButton}) {
            button->object().setActive(!isClaimed && button == payment);
            // A locked step still shows its button, which just cannot be pressed yet.
            button->SetInteractable(isClaimable);
        }

        const ResourceData* reward = Reward();
        // The empty slot stands in for the reward until an option is picked; a step without a
        // choice has its reward from the start.
        _selectOptionEmptyObject->setActive(!isClaimed && !reward);
        _rewardControl->object().setActive(!isClaimed && reward);
        if (!isClaimed && reward) run(Offer::ShowReward(_rewardControl, *reward));
    }

    /// None while the player has still to choose it.
    const ResourceData* Reward() const {
        // The pointer leads into _step or the config table, so use it at once: the next Initialize
        // overwrites _step.
        if (!_step.row.isSelect) return &_step.row.reward;
        const int option = Offer::Shop().HiddenStashSelectOptionId();
        // Option ids start at 1, and a smaller value means that nothing is chosen yet.
        return option < 1 ? nullptr : &StashTable().GetSelectOptionData(option).reward;
    }

    void OnFree() {
        // Asked again at the tap, because the stash may have moved on since UpdateUI last set the
        // button.
        if (!_step.IsClaimable()) return;
        if (!Reward()) return ShowToast(Words("you_should_choose_reward_first"));
        // Pay works on a copy, so a refresh that reaches Initialize during the claim cannot change
        // the rewardId under it.
        StashStep(_step).Pay(*Reward(), _rewardControl->object().position());
    }

    void OnAds() {
        if (!_step.IsClaimable()) return;
        // Step and position are captured by value and the row itself is not, since it may show
        // another step or be gone when the ad ends.
        const auto onEnd = [step = _step, place = _rewardControl->object().position()](const IAACallbackData& ad) {
            step.Pay(step.row.reward, place);
            engine::run(DataUtils::ShowOfferAds(ad.useTicket));
        };
        Get<IAAManager>().WatchFor(RewardAdsType::HiddenStash, onEnd);
    }

    void OnIAP() {
        if (!_step.IsClaimable()) return;
        // Pay is not called on this path; the row's part ends with passing on the product and the
        // place it is bought from.
        Checkout::Buy(_step.row.iapProductId, {.from = &_rewardControl->object()});
    }

    FIELDS(HiddenStashItemControl, _id, _winsText, _winsSlider, _freeButton, _adsButton, _purchaseButton,
           _selectOptionButtons, _lockObjects, _claimedObjects, _selectOptionObjects, _canClaimBackground,
           _selectOptionEmptyObject, _rewardControl)
};
COMPONENT(HiddenStashItemControl);

/// Arena wins open its steps, one after the other.
struct HiddenStashModal : BaseModal<EmptyModalData>, IHiddenStashUI {
    Ref<Button> _closeButton;
    std::vector<Ref<Button>> _infoButtons;
    Ref<Text> _winsText;
    Ref<engine::Slider> _winsSlider;
    Ref<Countdown> _remainTimeText;
    engine::AtLeast<5, Ref<HiddenStashItemControl>> _controls;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        for (const Ref<Button>& button : _infoButtons) UIExtensions::SetClickListener(button, OnInfo);
        Listen<UpdatedHiddenStashMessage>(DataScope{}, [this] { SetUpHiddenStash(); });
        // Passes the window on as IHiddenStashUI, whose two methods are overridden below. No row
        // is filled here directly, so the first content comes through that interface or the
        // message.
        Offer::Follow(this, Get<GameManager>().HiddenStashTimer);
        return {};
    }

    void SetUpHiddenStash() override {
        const PlayerShopOperation& shop = Offer::Shop();
        for (const auto& row : _controls) row->Initialize(shop.HiddenStashCurrentType());
        // The window's own bar follows the current step, while the bar in a row follows the need
        // of that row.
        ShowWins(*_winsText, *_winsSlider, shop.GetCurrentHiddenStashRewardItem().requiredWinMatch);
    }

    void UpdateCurrentHiddenStashRemainToReset(double time) override { Offer::ShowTime(*_remainTimeText, time); }

    // Static, so it can serve as a click listener without holding on to the window.
    static void OnInfo() {
        const auto goToArena = [] { DataUtils::TriggerGoToQuest(QuestType::WinArena, 0, 0, false); };
        ConfirmActionModal::Ask(
            make<ConfirmActionData>(Words("information"), Words(LocalizeKeys::HIDDEN_STASH_DESCRIPTION), nullptr,
                                    goToArena, Words("go_to")),
            ModalIds::CONFIRM_ACTION_CUSTOM);
    }

    FIELDS_AND_BASE(HiddenStashModal, BaseModal, _closeButton, _infoButtons, _winsText, _winsSlider, _remainTimeText,
                    _controls)
};
COMPONENT(HiddenStashModal);

// ---- The choice of a reward

struct HiddenStashSelectionItemControl : engine::Component {
    Ref<Text> _titleText;
    Ref<ResourceItemControl> _rewardControl;
    int optionId = 0;

    Task<> Initialize(const HiddenStashSelectOptionConfigItem& option) {
        optionId = option.selectOptionId;
        _titleText->setText(Words(LocalizeKeys::GetResourceName(option.reward.resourceType, option.reward.resourceId)));
        // With nothing chosen yet the stored id is below 1, and max turns it into 1: the option
        // with id 1 starts switched on and is what an untouched confirm selects.
        get<engine::Toggle>()->setIsOn(optionId == std::max(Offer::Shop().HiddenStashSelectOptionId(), 1));
        return Offer::ShowReward(_rewardControl, option.reward);
    }

    // A hidden control does not count, since its toggle may be on without standing for an option.
    bool IsOn() const { return object().active() && get<engine::Toggle>()->isOn(); }

    FIELDS(HiddenStashSelectionItemControl, _titleText, _rewardControl)
};
COMPONENT(HiddenStashSelectionItemControl);

struct HiddenStashSelectionModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _confirmButton;
    engine::AtLeast<4, Ref<HiddenStashSelectionItemControl>> _controls;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_confirmButton, [this] { OnConfirm(); });
        // The type is captured at opening, so a message about the same stash leaves the window and
        // the player's pick alone.
        Listen<UpdatedHiddenStashMessage>(DataScope{}, [this, type = Offer::Shop().HiddenStashCurrentType()] {
            if (Offer::Shop().HiddenStashCurrentType() != type) CloseOnceOpen();  // the next stash has another choice
        });
        const auto& options = StashTable().options;
        for (size_t i = 0; i < _controls.size(); ++i) {
            // Spare controls hide. With four controls and three options the last one disappears,
            // and options beyond the number of controls are not shown.
            _controls[i]->object().setActive(i < options.size());
            if (i < options.size()) co_await _controls[i]->Initialize(options[i]);
        }
    }

    void OnConfirm() {
        // If no toggle is on, the stored choice stays as it was, and the window still saves and
        // closes.
        for (const auto& row : _controls)
            if (row->IsOn()) Offer::Shop().SelectHiddenStashOption(row->optionId);
        Get<SaveLoadManager>().Save(false, false);
        CloseOnceOpen();
    }

    FIELDS_AND_BASE(HiddenStashSelectionModal, BaseModal, _closeButton, _confirmButton, _controls)
};
COMPONENT(HiddenStashSelectionModal);

}  // namespace
}  // namespace Runtime
