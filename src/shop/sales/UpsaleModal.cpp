/*
 * Runs a track of milestones that open as the player spends money during a timed event. The timer
 * and each purchase lead to SetUpsaleVisual, which shows either the track or the notice that it is
 * over, then redraws milestones and progress bar. Milestones are stored as offsets from the amount
 * spent when the event began, so markers add that base and Progress() subtracts it. A reward item
 * claims for itself and asks the shop for its state.
 */
#include "core/messages/RowMessages.h"
#include "core/tables/shop/UpsaleConfig.h"
#include "engine/number/Round.h"
#include "engine/reflect/AtLeast.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "shop/offers/OfferParts.h"
#include "shop/purchase/IAPManager.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {
namespace {

/// An amount of money on the track.
struct UpsaleMilestoneMarker : engine::Component {
    Ref<Text> _moneyText;
    Ref<Object> _nextLook;
    engine::Colour _normalColor, _nextColor;

    /// `money` is in the tables' dollars; a cheap product gives the rate to the store's currency.
    void SetMilestone(float money, bool isNextMilestone) {
        const IAPManager& store = Get<IAPManager>();
        const IAPConfigItem& sample = Offer::Shop().GetMinIAPConfigItem();
        // The ratio of local price to table cost serves as the exchange rate. If the sample costs
        // 2 in the table and 50 in the store, 10 becomes 10 / 2 * 50 = 250. The sample's cost must
        // not be zero.
        const float local = money / sample.cost * store.GetLocalizedPrice(sample.productId).toFloat();
        const std::string symbol = store.GetCurrencySymbol(sample.productId);
        // Large amounts drop their fraction: 1234.9 is cut to 1234. Exactly 1000 still takes the
        // other branch, which rounds to two decimals.
        _moneyText->setText(local > 1000 ? formatText("{0}{1:N0}", symbol, int64_t(local))
                                         : formatText("{0}{1}", symbol, engine::roundEven(double(local), 2)));
        _moneyText->setColour(isNextMilestone ? _nextColor : _normalColor);
        _nextLook->setActive(isNextMilestone);
    }

    FIELDS(UpsaleMilestoneMarker, _moneyText, _nextLook, _normalColor, _nextColor)
};
COMPONENT(UpsaleMilestoneMarker);

struct UpsaleMilestoneRewardItem : BaseWidget {
    Ref<ControlContainer> _rewardContainer;
    Ref<Object> _claimedObject, _unclaimedObject, _canClaimBadge;
    Ref<AbstractCommonButton> _claimButton;
    UpsaleMilestoneItem _milestone;

    Task<> Init(const UpsaleMilestoneItem& milestone) {
        BeginLife();
        // Kept as a copy, because the claim comes from a later click, long after the caller's
        // reference was passed.
        _milestone = milestone;
        _claimButton->SetClickListener([this] { OnClickClaim(); });
        InitClaim();
        return ResourceItemControl::ShowAll(_rewardContainer, milestone.rewards, ControlIds::RESOURCE_ITEM_SIMPLE);
    }

    // Both states are asked of the shop rather than stored, so calling InitClaim after a claim is
    // enough to show the change.
    bool IsReached() const { return Offer::Shop().CanClaimUpsale(_milestone.rewardId); }
    bool IsClaimed() const { return Offer::Shop().IsMilestoneGroupClaimed(_milestone.rewardId); }

    void InitClaim() {
        _claimedObject->setActive(IsClaimed());
        _unclaimedObject->setActive(!IsClaimed());
        _canClaimBadge->setActive(IsReached());
        _claimButton->SetInteractable(IsReached());
    }

    void OnClickClaim() {
        // Checked again at the click, since the event may have ended while the item was still on
        // screen.
        if (!Offer::Shop().IsShowingUpsale() || !IsReached() || IsClaimed()) return;
        // The claim is marked before the hand-out and saved after it, so the save holds both.
        Offer::Shop().ClaimUpsale(_milestone.rewardId);
        Offer::Hand(_milestone.rewards, ResourceEarnSourceType::Upsale, "", _claimButton->object().position());
        Get<SaveLoadManager>().Save(false, false);
        InitClaim();
    }

    FIELDS_AND_BASE(UpsaleMilestoneRewardItem, BaseWidget, _rewardContainer, _claimedObject, _unclaimedObject,
                    _canClaimBadge, _claimButton)
};
COMPONENT(UpsaleMilestoneRewardItem);

/// A track of rewards for what is spent within some days.
struct UpsaleModal : BaseModal<EmptyModalData>, IUpsaleUI {
    float _baseProgress = 0;  ///< where the first milestone stands; the others share a further 1
    Ref<Button> _closeButton, _infoButton;
    Ref<Countdown> _remainTimeText;
    Ref<Object> _visual, _overObject;
    Ref<engine::Slider> _progressSlider;
    Ref<UpsaleMilestoneMarker> _currentMoney;
    engine::AtLeast<4, Ref<UpsaleMilestoneMarker>> _markers;
    engine::AtLeast<4, Ref<UpsaleMilestoneRewardItem>> _rewardItems;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_infoButton,
                                       [] { ConfirmActionModal::Tell(Words(LocalizeKeys::KEY_UPSALE_DESCRIPTION)); });
        Offer::Follow(this, Get<GameManager>().UpsaleTimer);
        Listen<BoughtIAPMessage>(ShopScope{}, [this] { run(FollowPurchase()); });
        return {};
    }

    Task<> FollowPurchase() {
        // Placed before the frame wait, during which the window may be closed.
        co_await StopOnClose();
        co_await engine::nextFrame();  // by then its money is counted
        SetUpsaleVisual();
    }

    void SetUpsaleVisual() override {
        const bool isShowing = Offer::Shop().IsShowingUpsale();
        _visual->setActive(isShowing);
        _overObject->setActive(!isShowing);
        // The current group is read only while the event runs, so nothing below may move above
        // this return.
        if (!isShowing) return;
        SetupMilestones();
        run(SetupProgressBar());
    }

    void UpdateCurrentUpsaleEventTime(double time) override { Offer::ShowTime(*_remainTimeText, time); }

    void SetupMilestones() {
        const PlayerShopOperation& shop = Offer::Shop();
        const std::vector<UpsaleMilestoneItem>& steps = shop.GetCurrentUpsaleGroup().milestones;
        // The first step that cannot be claimed is the next goal. Once there is none, next equals
        // end() and no marker is highlighted.
        const auto next = std::ranges::find_if(steps, [&](auto& step) { return !shop.CanClaimUpsale(step.rewardId); });
        // Bounded by the shortest of the three lists: six steps on four markers draw the first
        // four.
        for (size_t i = 0; i < std::min({steps.size(), _markers.size(), _rewardItems.size()}); ++i) {
            run(_rewardItems[i]->Init(steps[i]));
            // With a base of 20, an offset of 5 puts the marker at 25, the same scale as the
            // player's total.
            _markers[i]->SetMilestone(shop.GetBaseDollarWhenTriggerUpsale() + steps[i].moneyOffset,
                                      steps.begin() + i == next);
        }
    }

    float Progress() const {
        const PlayerShopOperation& shop = Offer::Shop();
        const std::vector<UpsaleMilestoneItem>& steps = shop.GetCurrentUpsaleGroup().milestones;
        // Money spent before the event does not count towards it.
        const float spent = shop.UpsaleAccumulateDollars() - shop.GetBaseDollarWhenTriggerUpsale();
        float progress = 0, from = 0;
        for (size_t i = 0; i < steps.size(); ++i) {
            // The first step takes _baseProgress and the others split 1 evenly. Testing i first
            // also keeps a single step from dividing by zero.
            const float share = i == 0 ? _baseProgress : 1.f / float(steps.size() - 1);
            const float to = steps[i].moneyOffset;
            // With offsets 5, 10, 20, a _baseProgress of 0.2 and 15 spent, two steps give 0.2 +
            // 0.5 and the third adds 0.5 * (15 - 10) / (20 - 10), so the result is 0.95. Offsets
            // have to rise for this to work.
            if (spent < to) return progress + share * (spent - from) / (to - from);
            progress += share;
            from = to;
        }
        return progress;
    }

    Task<> SetupProgressBar() {
        // Both tweens below carry this token, which ties them to this run of the animation rather
        // than to a later one.
        const engine::Token filling = co_await Newest();
        const Ref<Object> marker = &_currentMoney->object();
        // The full length of a track with two or more steps, matching what Progress() returns once
        // the last step is passed.
        _progressSlider->max = 1 + _baseProgress;
        _progressSlider->setValue(0);
        // The marker stays at zero size while the bar fills and pops up afterwards, because the
        // first tween is awaited.
        marker->setLocalScale(engine::vec3(0));
        _currentMoney->SetMilestone(Offer::Shop().UpsaleAccumulateDollars(), false);
        co_await tween(_progressSlider, &engine::Slider::value, &engine::Slider::setValue, Progress(), 0.5f)
            .token(filling);
        co_await tweenScale(marker, 1, 0.5f).easing(engine::Easing::OutBack).token(filling);
    }

    FIELDS_AND_BASE(UpsaleModal, BaseModal, _baseProgress, _closeButton, _infoButton, _remainTimeText, _visual,
                    _overObject, _progressSlider, _currentMoney, _markers, _rewardItems)
};
COMPONENT(UpsaleModal);

}  // namespace
}  // namespace Runtime
