// The VIP club: its panel in the shop, the rewards that come again, and the list of its levels.
#include "data/operations/shop/PlayerVipOperation.h"
#include "engine/base/Log.h"
#include "engine/number/Round.h"
#include "engine/reflect/AtLeast.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "shop/offers/OfferParts.h"
#include "shop/ui/ShopCard.h"

namespace Runtime {
namespace {

// Dereferenced without a test, so the player's data must be there before anything in the club is
// drawn.
PlayerVipOperation& Vip() { return *Get<SaveLoadManager>().PlayerVipOperation; }
// Level 3 gives "VIP.3"; the pattern is fixed and does not go through the translated words.
std::string VipName(int level) { return formatText("VIP.{0}", level); }

/// Cell i shows reward i; those without one hide.
template <class Cells>
Task<> ShowIntervalRewards(const Cells& cells, const std::vector<VipConfigLevelRewarditem>& rewards) {
    for (size_t i = 0; i < cells.size(); ++i) {
        // A row with an amount below 1 counts as no reward. With four cells and rewards of 5, 0
        // and 2, cells 0 and 2 show and cells 1 and 3 hide, so a gap stays where the empty row is.
        const bool hasReward = i < rewards.size() && rewards[i].reward.resourceNumber >= 1;
        cells[i]->object().setActive(hasReward);
        if (hasReward) co_await cells[i]->Initialize(rewards[i]);
    }
}

/// The way to the next level, and what that brings.
struct VipProgressView : BaseWidget {
    Ref<Text> _currentLevelText, _nextLevelText, _currentProgressText, _nextRewardText;
    Ref<engine::Slider> _progressSlider;
    Ref<ControlContainer> _container;

    // Touches texts and bar only, which is why it can run on each change of the coins. At the
    // highest level the next level's name is left empty and the reward line says that all is
    // reached.
    void UpdateProgressUI() {
        const auto [coins, required] = Vip().GetLevelUpProgress();
        const int next = Vip().GetNextLevelConfig().level;
        _currentLevelText->setText(VipName(Vip().GetCurrentVipLevel()));
        _nextLevelText->setText(Vip().IsMaxLevel() ? "" : VipName(next));
        _nextRewardText->setText(Vip().IsMaxLevel() ? Words("all_is_reached")
                                                    : formatText(Words(LocalizeKeys::VIP_NEXT_LEVEL_REWARD), next));
        // At the highest level 0 is passed as the need, which ShowProgress takes as complete: the
        // text for the maximum and a full bar, whatever the coins are. Below it, 30 coins of 120
        // show "30/120" and a quarter of the bar.
        Offer::ShowProgress(*_currentProgressText, *_progressSlider, coins, Vip().IsMaxLevel() ? 0 : required);
    }

    // Runs again on the same view: the shop's panel calls it on setup and after a level-up. The
    // rewards of the next level are filled only here, since they depend on the level; a change of
    // coins refreshes just the texts and the bar.
    Task<> UpdateUIAsync() {
        BeginLife();
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == ResourceId(MoneyType::VipCoin)) UpdateProgressUI();
        });
        UpdateProgressUI();
        return ResourceItemControl::ShowAll(
            _container, Vip().IsMaxLevel() ? ResourceRows() : Vip().GetNextLevelConfig().claimedRewards);
    }

    FIELDS(VipProgressView, _currentLevelText, _nextLevelText, _currentProgressText, _nextRewardText, _progressSlider,
           _container)
};
COMPONENT(VipProgressView);

// The club's panel in the shop. It looks after its buttons itself and leaves the way to the next
// level to the progress view. A level-up redraws both; a change of coins makes each refresh its
// own part, as both listen for it.
struct ShopVIPContainer : ShopCard {
    Ref<VipProgressView> _progress;
    Ref<Button> _levelUpRewardButton, _infoButton;
    Ref<AbstractCommonButton> _claimIntervalRewardButton;
    std::vector<Ref<Object>> _canClaimMilestoneRewardObjects, _canNotClaimMilestoneRewardObjects;

    Task<> SetUp() override {
        BeginLife();
        UIExtensions::SetClickListener(_levelUpRewardButton, [this] { OnClickLevelUpReward(); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::VIP_INFO); });
        _claimIntervalRewardButton->SetClickListener([] { OpenModal(ModalIds::VIP_CLAIM_INFO); });
        Listen<VipLevelUpMessage>(DataScope{}, [this] { run(UpdateUIAsync()); });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == ResourceId(MoneyType::VipCoin)) UpdateButtons();
        });
        ShowIf(Vip().IsOpen());
        // While the club is not open the card is hidden and an empty task is returned, so the
        // progress view is not touched.
        return Vip().IsOpen() ? UpdateUIAsync() : Task<>();
    }

    Task<> UpdateUIAsync() {
        co_await Newest();
        UpdateButtons();
        co_await _progress->UpdateUIAsync();
    }

    // Gives three states: the level-up can be claimed, it cannot yet, or the highest level is
    // reached. In the last, neither set of objects shows unless CanLevelUp still says yes, hence
    // the extra test for the maximum.
    void UpdateButtons() {
        TransformExtensions::SetActive(_canClaimMilestoneRewardObjects, Vip().CanLevelUp());
        TransformExtensions::SetActive(_canNotClaimMilestoneRewardObjects, !Vip().CanLevelUp() && !Vip().IsMaxLevel());
        // Level 0 is the state before the first VIP level; the window of recurring rewards cannot
        // be opened from here until it is left.
        _claimIntervalRewardButton->SetInteractable(Vip().GetCurrentVipLevel() != 0);
    }

    // Does not redraw anything itself; the panel does that when VipLevelUpMessage arrives.
    void OnClickLevelUpReward() {
        if (!Vip().CanLevelUp()) return;
        const ResourceRows rewards = Vip().LevelUp();
        // The level is read after LevelUp, so the rewards are booked under the level reached:
        // going from 2 to 3 gives the id "3".
        Offer::Hand(rewards, ResourceEarnSourceType::VipLevelUp, std::to_string(Vip().GetCurrentVipLevel()),
                    _levelUpRewardButton->object().position());
    }

    FIELDS_AND_BASE(ShopVIPContainer, ShopCard, _progress, _levelUpRewardButton, _infoButton,
                    _claimIntervalRewardButton, _canClaimMilestoneRewardObjects, _canNotClaimMilestoneRewardObjects)
};
COMPONENT(ShopVIPContainer);

// ---- The rewards that come again

struct ShopVIPClaimItemControl : BaseWidget, IVIPClaimItemTimerUI {
    Ref<ResourceItemControl> _rewardControl;
    Ref<Text> _remainingTimeText;
    Ref<AbstractCommonButton> _claimButton;
    Ref<engine::Slider> _progressSlider;
    Ref<Object> _canClaimBadge;
    // Key to this cell's timer, claim and interval. It is 0 until Initialize has run.
    int _rewardId = 0;

    Task<> Initialize(const VipConfigLevelRewarditem& row) {
        BeginLife();
        // Must be set before Follow, because the clock's calls go through CanClaim and the
        // interval lookup, and both use this id.
        _rewardId = row.rewardId;
        _claimButton->SetClickListener([this] { OnClickClaim(); });
        engine::log::info(formatText("Initializing ShopVIPClaimItemControl for rewardId: {0}", _rewardId));
        Offer::Follow(this, Get<GameManager>().TryGetVIPClaimItemTimer(_rewardId));
        return Offer::ShowReward(_rewardControl, row.reward);
    }

    bool CanClaim() const { return Vip().CanClaimIntervalReward(_rewardId); }

    // The part that changes only when the reward becomes due or is claimed; the time and the bar
    // are refreshed separately below.
    void SetupVIPClaimItemVisual() override {
        _claimButton->SetInteractable(CanClaim());
        _canClaimBadge->setActive(CanClaim());
    }

    // The id that comes along is ignored, since the cell has registered with the timer of its own
    // reward.
    void UpdateVIPClaimItemTime(int, float remainTime) override {
        _remainingTimeText->setText(CanClaim()
                                        ? Words("claim_rewards")
                                        : formatText(Words("claim_in"), StringExtensions::GetFormatedTime(remainTime)));
        // The bar fills as the wait runs down: with an interval of 14400 seconds and 3600 left it
        // stands at 1 - 0.25 = 0.75. A reward that is due sets it to 1 without looking at the
        // remaining time.
        _progressSlider->setValue(CanClaim() ? 1 : 1 - remainTime / Vip().GetRewardInterval(_rewardId));
    }

    void OnClickClaim() {
        // Test and claim are one call: an empty result means that nothing was due, and the cell
        // stays as it is. With a result the claim is already recorded, as Offer::Hand requires.
        const std::optional<ResourceData> reward = Vip().ClaimIntervalReward(_rewardId);
        if (!reward) return;
        Offer::Hand({*reward}, ResourceEarnSourceType::VipIntervalReward, std::to_string(_rewardId),
                    _claimButton->object().position());
        // Redrawn here so that the cell changes with the tap and not with the clock's next call.
        // The remaining time is read after the claim and so belongs to the new wait.
        SetupVIPClaimItemVisual();
        UpdateVIPClaimItemTime(_rewardId, Vip().GetTimeRemainingSeconds(_rewardId));
    }

    FIELDS_AND_BASE(ShopVIPClaimItemControl, BaseWidget, _canClaimBadge, _rewardControl, _remainingTimeText,
                    _claimButton, _progressSlider)
};
COMPONENT(ShopVIPClaimItemControl);

struct ShopVIPClaimModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _infoButton;
    Ref<Text> _titleText;
    Ref<VipProgressView> _progress;
    engine::AtLeast<4, Ref<ShopVIPClaimItemControl>> _claimItemControls;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::VIP_INFO); });
        _titleText->setText(formatText(Words(LocalizeKeys::VIP_LEVEL_TITLE), Vip().GetCurrentVipLevel()));
        // The cells are filled one after another for the level held at opening, and the progress
        // view comes after them.
        co_await ShowIntervalRewards(_claimItemControls, Vip().GetCurrentLevelRewards());
        co_await _progress->UpdateUIAsync();
    }

    FIELDS_AND_BASE(ShopVIPClaimModal, BaseModal, _closeButton, _infoButton, _titleText, _progress, _claimItemControls)
};
COMPONENT(ShopVIPClaimModal);

// ---- The levels, page by page

struct ShopVIPInfoItemControl : engine::Component {
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Text> _infoText;

    Task<> Initialize(const VipConfigLevelRewarditem& row) {
        // The float divisor keeps the fraction for the rounding: 28800 seconds show as 8 hours,
        // and 7000 seconds, about 1.94 hours, as 2.
        const int hours = int(engine::roundEven(row.interval / 3600.f));
        _infoText->setText(formatText(Words(LocalizeKeys::VIP_CLAIM_EVERY_HOURS), hours));
        return Offer::ShowReward(_resourceItemControl, row.reward);
    }

    FIELDS(ShopVIPInfoItemControl, _resourceItemControl, _infoText)
};
COMPONENT(ShopVIPInfoItemControl);

struct ShopVIPInfoModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _previousLevelButton, _nextLevelButton;
    Ref<Text> _currentLevelText;
    engine::AtLeast<4, Ref<ShopVIPInfoItemControl>> _itemControls;
    Ref<ControlContainer> _container;
    // The level on view, not the player's own. The arrows read it when they are tapped, so each
    // tap steps from the page shown at that moment.
    int _currentDisplayLevel = 0;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_previousLevelButton, [this] { run(ShowLevel(_currentDisplayLevel - 1)); });
        UIExtensions::SetClickListener(_nextLevelButton, [this] { run(ShowLevel(_currentDisplayLevel + 1)); });
        return ShowLevel(Vip().GetCurrentVipLevel());
    }

    Task<> ShowLevel(int wanted) {
        co_await Newest();
        const int highest = Vip().GetMaxVipLevel();
        // Keeps the page within 1 and the highest level. A player at level 0 opens on page 1, and
        // with a highest level of 10 a wish for 11 stays at 10. The arrows and the table lookup
        // below rely on this clamped value.
        _currentDisplayLevel = std::min(std::max(wanted, 1), highest);
        _previousLevelButton->object().setActive(_currentDisplayLevel != 1);
        _nextLevelButton->object().setActive(_currentDisplayLevel < highest);
        _currentLevelText->setText(VipName(_currentDisplayLevel));
        // Found by its level number and not by its position, so the order of the rows in the table
        // does not matter.
        const VipConfigLevelItem& level = FirstRow(Get<DataConfigManager>().GetData<VipConfig>()->GetData().levels,
                                                   &VipConfigLevelItem::level, _currentDisplayLevel);
        // The recurring rewards go into the fixed cells; what is handed out once on reaching the
        // level goes into the container, the same list that the progress view shows for the next
        // level.
        co_await ShowIntervalRewards(_itemControls, level.rewards);
        co_await ResourceItemControl::ShowAll(_container, level.claimedRewards);
    }

    FIELDS_AND_BASE(ShopVIPInfoModal, BaseModal, _closeButton, _previousLevelButton, _nextLevelButton,
                    _currentLevelText, _itemControls, _container)
};
COMPONENT(ShopVIPInfoModal);

}  // namespace
}  // namespace Runtime
