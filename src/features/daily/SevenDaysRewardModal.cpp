// The seven days of gifts: their window, and their card in the shop.
#include "app/launch/GameManager.h"
#include "core/tables/features/SevenDaysRewardsConfig.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/looting/GearPacks.h"
#include "engine/text/Culture.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "shop/ads/IAAManager.h"
#include "shop/ui/ShopCard.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

// Progress is two numbers: how many days were claimed and how many are open. The cells, the window
// and the shop's card derive their state from these.
PlayerDailyRewardsOperation& SevenDays() { return *Saved().PlayerDailyRewardsOperation; }

/// The day's first reward, unless that is gear which is no better than what the hero wears.
ResourceData ChooseReward(const SevenDaysRewardsConfigItem& day) {
    // Throws if the day has no rewards, so a cell hides itself before asking.
    const ResourceData& first = day.rewards.at(0);
    // Gear with no second reward behind it is given even if it is no improvement.
    if (first.resourceType != ResourceType::LootingItemPack || day.rewards.size() < 2) return first;
    return GearPacks::IsWorthWearing(first.resourceId) ? first : day.rewards[1];
}

ResourceRows GrantDay(int dayId, const ResourceData& reward) {
    return Wallet().AddResource(reward, ResourceEarnSourceType::SevenDaysReward, std::to_string(dayId));
}

// One day's cell. It draws itself from the two counters, while the window sets its button
// listeners and does the paying.
struct SevenDaysRewardItemControl : engine::Component {
    int _dayId = 1;
    Ref<Text> _titleText;
    Ref<AbstractCommonButton> _adsButton, _claimButton;
    Ref<Image> _titleImage, _backgroundImage;
    engine::Colour _cantClaimedTitleColor, _cantClaimedBackgroundColor;
    engine::Colour _canWatchAdsTitleColor, _canWatchAdsBackgroundColor;
    engine::Colour _canClaimTitleColor, _canClaimBackgroundColor;
    Ref<Object> _checkGo, _unCheckedGo, _adsDot;
    Ref<ResourceItemControl> _rewardItemControl;
    // Chosen once in Initialize and used for both showing and paying. Choosing again at the claim
    // could give another answer if the hero's gear had changed.
    ResourceData _reward;

    // Days are claimed in order, so one count is enough: with 2 claimed, days 1 and 2 are done.
    bool IsClaimed() const { return _dayId <= SevenDays().SevenDaysRewardsClaimed(); }
    bool IsOpen() const { return !IsClaimed() && _dayId <= SevenDays().SevenDaysRewardsCurrentMilestone(); }
    engine::vec3 Place() const { return _rewardItemControl->object().position(); }

    Task<> Initialize(const SevenDaysRewardsConfigItem& day) {
        object().setActive(!day.rewards.empty());
        if (day.rewards.empty()) return {};
        _reward = ChooseReward(day);
        _titleText->setText(DayName(_dayId));
        return ShowReward(_rewardItemControl, _reward);
    }

    // With 2 days claimed and 4 open, days 3 and 4 show the claim button and no day offers an ad.
    // Once 4 are claimed, day 5 is next and can be had early for an ad, while 6 and 7 stay locked.
    void UpdateUI() {
        const bool isOpen = IsOpen(), isNext = !isOpen && _dayId == SevenDays().SevenDaysRewardsClaimed() + 1;
        _checkGo->setActive(IsClaimed());
        _unCheckedGo->setActive(!IsClaimed());
        _claimButton->object().setActive(isOpen);
        _adsButton->object().setActive(!isOpen);
        _adsButton->SetInteractable(isNext);
        _adsDot->setActive(isNext);
        _titleImage->setColour(isOpen ? _canClaimTitleColor : isNext ? _canWatchAdsTitleColor : _cantClaimedTitleColor);
        _backgroundImage->setColour(isOpen   ? _canClaimBackgroundColor
                                    : isNext ? _canWatchAdsBackgroundColor
                                             : _cantClaimedBackgroundColor);
    }

    FIELDS(SevenDaysRewardItemControl, _dayId, _titleText, _adsButton, _claimButton, _titleImage, _backgroundImage,
           _cantClaimedTitleColor, _cantClaimedBackgroundColor, _canWatchAdsTitleColor, _canWatchAdsBackgroundColor,
           _canClaimTitleColor, _canClaimBackgroundColor, _checkGo, _unCheckedGo, _adsDot, _rewardItemControl)
};
COMPONENT(SevenDaysRewardItemControl);

// Holds the cells for one cycle of days and refills the same cells when another begins. The free
// button pays all open days, and an ad pays just the next one.
struct SevenDaysRewardModal : BaseModal<EmptyModalData>, ISevenDaysRewardUI {
    static constexpr const char* SEVEN_DAYS_TITLE = "seven_days_rewards_title";

    Ref<Text> _titleText, _remainTimeText;
    Ref<Button> _closeButton;
    std::vector<Ref<Object>> _visuals;  ///< by the cycle
    std::vector<Ref<SevenDaysRewardItemControl>> _itemControls;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        WhenClosed(FlyHomeOnce);
        // Set once, outside ShowCycle, because the cells stay the same from cycle to cycle.
        // Whichever claim button is pressed, the handler pays for all open cells.
        for (const Ref<SevenDaysRewardItemControl>& cell : _itemControls) {
            cell->_claimButton->SetClickListener([this] { OnClaimFree(); });
            cell->_adsButton->SetClickListener([this, cell] { OnClaimAds(*cell); });
        }
        co_await ShowCycle();
        // Follows the timer only after the cells have their rewards.
        FollowTimer(this, Get<GameManager>().SevenDaysRewardTimer);
        Listen<TriggeredFeatureMessage>(DataScope{}, [this](const TriggeredFeatureMessage& message) {
            // A newly triggered cycle brings other rewards, so the open window loads its cells
            // again.
            if (message.FeatureType == UnlockFeatureType::SevenDaysReward) run(ShowCycle());
        });
    }

    Task<> ShowCycle() {
        co_await Newest();
        const size_t cycle = size_t(SevenDays().SevenDaysRewardType());
        // The looks repeat when there are more cycles than visuals: with 3 visuals, cycle 4 shows
        // number 1.
        for (size_t i = 0; i < _visuals.size(); ++i) _visuals[i]->setActive(i == cycle % _visuals.size());
        const auto& days = SevenDays().SevenDaysCycle().days;
        for (const Ref<SevenDaysRewardItemControl>& cell : _itemControls)
            co_await cell->Initialize(FirstRow(days, &SevenDaysRewardsConfigItem::dayId, cell->_dayId));
    }

    /// Shows where the window can be found again.
    static void FlyHomeOnce() {
        // Only the first closing shows the flight, as NoteFirstOpening answers true just once.
        if (NoteFirstOpening(TutorialSoftId::PACK_SEVEN_DAYS)) Offer::FlyHome(FlyIconType::SevenDaysRewards, 0.75f);
    }

    void SetupSevenDaysReward() override {
        const std::string title = formatText(Words(SEVEN_DAYS_TITLE), SevenDays().SevenDaysRewardsCurrentMilestone());
        _titleText->setText(engine::upper(title));
        for (const auto& cell : _itemControls) cell->UpdateUI();
        if (!HasNextDay()) _remainTimeText->setText("");  // the clock stops with the last claim
    }

    void UpdateCurrentSevenDaysReward(double remainTime) override {
        // The timer may go on ticking after the text was cleared. Without this test it would write
        // the clock back.
        if (HasNextDay()) _remainTimeText->setText(TimeLeft("next_day_in_with_value", remainTime));
    }

    // The last cell stands for the whole week: once it is open or claimed, there is no day left to
    // wait for. The list of cells must not be empty.
    bool HasNextDay() const {
        const SevenDaysRewardItemControl& last = *_itemControls.back();
        return !last.IsClaimed() && !last.IsOpen();
    }

    // With 1 day claimed and 3 open, this pays days 2 and 3 and shows them together. The rewards
    // fly from the last cell paid.
    void OnClaimFree() {
        ResourceRows granted;
        engine::vec3 place(0);
        for (const Ref<SevenDaysRewardItemControl>& cell : _itemControls) {
            // A hidden cell had no rewards for its day, so its _reward must not be paid.
            if (!cell->object().active() || !cell->IsOpen()) continue;
            Append(granted, GrantDay(cell->_dayId, cell->_reward));
            place = cell->Place();
        }
        // Has to follow the loop, since IsOpen depends on the count of claimed days that this call
        // updates.
        SevenDays().ClaimSevenDaysRewards();
        SaveAndShow(granted, place);
        SetupSevenDaysReward();
    }

    void OnClaimAds(const SevenDaysRewardItemControl& cell) {
        // Compares with the cycle and day noted at the press. It is asked before the ad and again
        // after it, because meanwhile the day may have been claimed or a new cycle begun. A day
        // that merely opens during the ad still passes, as the claimed count is unchanged.
        const auto isNext = [dayId = cell._dayId, cycle = SevenDays().SevenDaysRewardType()] {
            return SevenDays().SevenDaysRewardType() == cycle && dayId == SevenDays().SevenDaysRewardsClaimed() + 1;
        };
        // Takes copies of the day, reward and place, so the player is paid even if the window was
        // closed during the ad. Only the redraw needs the window, and IfStillOpen guards it.
        const auto onEnd = [isNext, dayId = cell._dayId, reward = cell._reward, place = cell.Place(),
                            redraw = IfStillOpen([this] { SetupSevenDaysReward(); })](const IAACallbackData& ad) {
            if (!isNext()) return;
            // Marked before the grant, so that the save inside SaveAndShow holds both.
            SevenDays().WatchAdsSevenDaysRewards(dayId);
            SaveAndShow(GrantDay(dayId, reward), place);
            redraw();
            engine::run(DataUtils::ShowOfferAds(ad.useTicket));
        };
        if (isNext()) Get<IAAManager>().WatchFor(RewardAdsType::SevenDaysReward, onEnd);
    }

    FIELDS_AND_BASE(SevenDaysRewardModal, BaseModal, _titleText, _remainTimeText, _closeButton, _visuals, _itemControls)
};
COMPONENT(SevenDaysRewardModal);

/// Shows the last day's gift, and leads to the window.
struct ShopSevenDaysRewardsItemControl : ShopCard, ISevenDaysRewardUI {
    Ref<ResourceItemControl> _rewardItemControl;
    Ref<Text> _currentText;
    Ref<Button> _claimButton;

    Task<> SetUp() override {
        BeginLife();
        UIExtensions::SetClickListener(_claimButton, [] { OpenModal(ModalIds::SEVEN_DAYS_REWARD); });
        // Redraws the gift as well as the number, since the message may come with another cycle or
        // after the choice of gift has changed.
        Listen<UpdatedSevenDaysRewardMessage>(DataScope{}, [this] {
            SetupSevenDaysReward();
            run(ShowLastGift());
        });
        FollowTimer(this, Get<GameManager>().SevenDaysRewardTimer);
        return ShowLastGift();
    }

    Task<> ShowLastGift() {
        const auto& days = SevenDays().SevenDaysCycle().days;
        // A cycle without days gives an empty task and leaves the picture as it is.
        return days.empty() ? Task<>() : ShowReward(_rewardItemControl, ChooseReward(days.back()));
    }

    void SetupSevenDaysReward() override {
        // The card hides itself when the operation has no seven days to show, and comes back by
        // the same call.
        ShowIf(SevenDays().CanShowSevenDaysReward());
        _currentText->setText(std::to_string(SevenDays().SevenDaysRewardsCurrentMilestone()));
    }
    // The card has no clock, but the timer's interface asks for this method.
    void UpdateCurrentSevenDaysReward(double) override {}

    FIELDS_AND_BASE(ShopSevenDaysRewardsItemControl, ShopCard, _rewardItemControl, _currentText, _claimButton)
};
COMPONENT(ShopSevenDaysRewardsItemControl);

}  // namespace
}  // namespace Runtime
