/*
 * A window of gifts for a streak of days, claimed by one button that pays every day that is ready.
 * GiftOf decides what a day pays, and both the cells and the claim go through it, so the player
 * gets what was shown. The timer refreshes the state and the clock, and the cells are rebuilt when
 * the streak differs from the one last shown.
 */
#include "app/launch/GameManager.h"
#include "core/tables/features/OnlineStreakRewardsConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "features/quests/Days.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/features/DailyRewardTimers.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

struct OnlineStreakModal : BaseModal<EmptyModalData>, IOnlineStreakUI {
    Ref<Button> _closeButton, _claimButton;
    Ref<Object> _disableButton;
    Ref<Text> _dayText, _remainTimeText;
    Ref<DayCells> _days;
    // The streak the cells were built for. It is compared with the current one to avoid loading
    // them again at each redraw.
    int _shownStreak = 0;

    static PlayerDailyRewardsOperation& Streak() { return *Saved().PlayerDailyRewardsOperation; }
    static const auto& Days() { return Get<DataConfigManager>().GetData<OnlineStreakRewardsConfig>()->GetData().days; }

    /// The very first claim pays a chest for each day, in place of its rewards.
    static ResourceRows GiftOf(const OnlineStreakDayRewardsConfigItem& day) {
        constexpr uint16_t welcomeChest = 6;
        // The tutorial's mark tells whether a claim was made before. OnClaim sets it, so until
        // then each day answers with the chest.
        if (Saved().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_ONLINE_STREAK))
            return day.rewards;
        return {{ResourceType::StageChest, welcomeChest, 1}};
    }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_claimButton, [this] { OnClaim(); });
        co_await ShowGifts();
        // Comes after the gifts, so the first redraw finds _shownStreak filled in.
        FollowTimer(this, Get<GameManager>().OnlineStreakTimer);
    }

    Task<> ShowGifts() {
        co_await Newest();
        // Noted before the cells are awaited, so a redraw during that wait doesn't start the same
        // load again.
        _shownStreak = Streak().CurrentDailyStreak();
        std::vector<ResourceRows> gifts;
        // The first day and the days ready now go through GiftOf, the others show their plain
        // rewards. Before the first claim, with days 1 and 2 ready, that gives two chests and then
        // the rewards of day 3 onward.
        for (const auto& day : Days())
            gifts.push_back(gifts.empty() || Streak().CanClaimDailyStreakReward(day.dayStreakRequired) ? GiftOf(day)
                                                                                                       : day.rewards);
        co_await _days->Show(gifts);
    }

    void SetUpVisualOnlineStreak() override {
        if (_shownStreak != Streak().CurrentDailyStreak()) run(ShowGifts());
        _dayText->setText(std::to_string(Streak().CurrentDailyStreak()));
        const bool canClaim = Streak().CanClaimAnyDailyStreakReward();
        // Two objects take turns in place of one button that is greyed out.
        _claimButton->object().setActive(canClaim);
        _disableButton->setActive(!canClaim);
        _days->SetupVisual(Streak().CurrentDailyStreak(),
                           [](int dayId) { return Streak().CanClaimDailyStreakReward(dayId); });
    }

    void UpdateCurrentOnlineStreak(double remainTime) override {
        _remainTimeText->setText(TimeLeft("next_day_in_with_value", remainTime));
    }

    void OnClaim() {
        ResourceRows granted;
        for (const OnlineStreakDayRewardsConfigItem& day : Days()) {
            if (!Streak().CanClaimDailyStreakReward(day.dayStreakRequired)) continue;
            Streak().ClaimDailyStreakReward(day.dayStreakRequired);
            Append(granted, Wallet().AddResources(GiftOf(day), ResourceEarnSourceType::DailyStreak,
                                                  std::to_string(day.dayStreakRequired)));
        }
        // Must stay after the loop: GiftOf reads this mark, and setting it earlier would turn the
        // chests of the first claim into plain rewards.
        NoteFirstOpening(TutorialSoftId::INTRODUCE_ONLINE_STREAK);
        SaveAndShow(granted, _claimButton->object().position());
        SetUpVisualOnlineStreak();
    }

    FIELDS_AND_BASE(OnlineStreakModal, BaseModal, _closeButton, _claimButton, _disableButton, _dayText, _remainTimeText,
                    _days)
};
COMPONENT(OnlineStreakModal);

}  // namespace
}  // namespace Runtime
