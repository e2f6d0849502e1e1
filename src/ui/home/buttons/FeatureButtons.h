/*
 * Declares home screen buttons that each open one feature's window. HomeUnlockButtonControl holds
 * the shared course for features that are first announced and then start: a subclass hands over
 * its feature and icon, answers CheckAndTrigger and IsTriggered, and passes its public update
 * method on to Refresh. The others derive from HomeButtonControl directly. Three of those are also
 * timer listeners: they register in SetUp, and the timer then drives them through the overridden
 * interface methods.
 */
#pragma once
#include "core/resources/ResourceId.h"
#include "data/operations/TriggerAnswer.h"
#include "gameplay/timers/events/EventTimers.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "gameplay/timers/features/ProgressTimers.h"
#include "gameplay/timers/world/StageTimers.h"
#include "ui/common/LoadedIcon.h"
#include "ui/home/buttons/HomeButtonControl.h"

namespace Runtime {

// The home screen's buttons for what opens once and stays.

/// Grey while its feature is only announced. When the feature starts, its icon flies in and brings the button.
class HomeUnlockButtonControl : public HomeButtonControl {
protected:
    HomeUnlockButtonControl(UnlockFeatureType feature, FlyIconType icon) : _feature(feature), _icon(icon) {}

    // Gives the full state that Refresh acts on, including whether the start is new. IsTriggered
    // is the plain question that a tap asks.
    virtual TriggerAnswer CheckAndTrigger() = 0;
    virtual bool IsTriggered() = 0;
    // What the window gets when a tap opens it; override it where empty data isn't enough.
    virtual engine::Ref<IModalData> WindowData() const { return engine::make<EmptyModalData>(); }
    // Runs on each Initialize, so that a later start can fly in again. An override has to call it.
    void SetUp() override { _shouldDisableWaitingFlyIcon = false; }
    void Refresh();

private:
    void OnClick() override;

    UnlockFeatureType _feature;
    FlyIconType _icon;
    // Set once the icon has been sent off. From then on Refresh leaves the visibility alone while
    // the feature is triggered.
    bool _shouldDisableWaitingFlyIcon = false;
};

class HomeDailyTasksItemControl : public HomeUnlockButtonControl {
public:
    HomeDailyTasksItemControl() : HomeUnlockButtonControl(UnlockFeatureType::DailyTasks, FlyIconType::DailyTasks) {}
    void UpdateDailyTasksButton(bool /*fromInit*/) { Refresh(); }
    // Names HomeButtonControl as the base, although the class derives from
    // HomeUnlockButtonControl: the members added there are constructor values and state, not
    // listed fields.
    FIELDS_AND_BASE(HomeDailyTasksItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    TriggerAnswer CheckAndTrigger() override;
    bool IsTriggered() override;
};

class HomeLuckyWheelItemControl : public HomeUnlockButtonControl {
public:
    HomeLuckyWheelItemControl() : HomeUnlockButtonControl(UnlockFeatureType::LuckyWheel, FlyIconType::LuckyWheel) {}
    void UpdateLuckyWheelButton(bool /*fromInit*/) { Refresh(); }
    FIELDS_AND_BASE(HomeLuckyWheelItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    void SetUp() override;
    TriggerAnswer CheckAndTrigger() override;
    bool IsTriggered() override;
};

class HomeLifetimeBattlePassItemControl : public HomeUnlockButtonControl {
public:
    HomeLifetimeBattlePassItemControl()
        : HomeUnlockButtonControl(UnlockFeatureType::LifetimeAchievement, FlyIconType::LifetimeBattlePass) {}
    void UpdateButton(bool /*fromInit*/) { Refresh(); }
    FIELDS_AND_BASE(HomeLifetimeBattlePassItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    engine::Ref<IModalData> WindowData() const override;
    TriggerAnswer CheckAndTrigger() override;
    // Uses the same check as Refresh and drops the rest of the answer.
    bool IsTriggered() override { return CheckAndTrigger().IsTriggered; }
};

// Visible from the announcement on. It listens to nothing itself, so its owner has to call
// UpdateVaultButton whenever the unlock may have changed.
class HomeVaultItemControl : public HomeButtonControl {
public:
    void UpdateVaultButton(bool fromInit);
    FIELDS_AND_BASE(HomeVaultItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    void SetUp() override { DefineForTutorials(TutorialKey::HOME_VAULT_BUTTON); }
    void OnClick() override;
};

/// The chest storage, and how many boxes wait in it.
class HomeGachaItemControl : public HomeButtonControl {
public:
    // A task, because the box tables load first; the button isn't set up until they are there.
    engine::Task<> Initialize();
    void UpdateGachaButton();
    static void describe(engine::Fields<HomeGachaItemControl>& f);

private:
    std::string Window() const override;
    void SetUp() override;

    engine::Ref<engine::Object> _notiContainer;
    engine::Ref<engine::Text> _numberOfChest;
    std::vector<ResourceId> _boxes;  ///< all that there are
};

/// A ring runs down while a favourite food sells, and another one until the next may be chosen.
class HomeSelectFavoriteItemControl : public HomeButtonControl, public ISelectFavoriteUI {
public:
    // Sets only the visibility; which of the three containers is on comes from the timer's calls.
    void UpdateUI(bool /*init*/) { Show(IsUnlocked(UnlockFeatureType::SelectFavoriteFood)); }
    void SetupSelectFavoriteFoodVisual(bool isInDelay) override;
    void UpdateFavoriteFood(double remainTotalSeconds, bool isInDelay) override;
    void EndFavoriteFood() override { ShowOnly(_inactiveFavoriteFoodContainer); }
    static void describe(engine::Fields<HomeSelectFavoriteItemControl>& f);

private:
    std::string Window() const override;
    void SetUp() override;
    void ShowOnly(const engine::Ref<engine::Object>& phase);

    engine::Ref<engine::Image> _favoriteFoodIcon, _activeFavoriteFoodProgressImage, _delayFavoriteFoodProgressImage;
    engine::Ref<engine::Object> _activeFavoriteFoodContainer, _inactiveFavoriteFoodContainer,
        _delayFavoriteFoodContainer;
    LoadedIcon _icon;
};

// Shows the seven days gifts while they can be had, with the picture that fits the current set of
// rewards.
class HomeSevenDaysRewardItemControl : public HomeButtonControl {
public:
    struct VisualData {
        engine::Ref<engine::Object> visualObject;
        int32_t type = 0;  ///< of the set of rewards
        FIELDS(VisualData, visualObject, type)
    };
    FIELDS_AND_BASE(HomeSevenDaysRewardItemControl, HomeButtonControl, _visualByTypes)

private:
    std::string Window() const override;
    void SetUp() override;
    void UpdateUI();

    std::vector<VisualData> _visualByTypes;
};

/// Only the time that is left of the comeback gifts: their button is the home screen's own.
class HomeReturnRewardItemControl : public HomeButtonControl, public IReturnRewardTimerUI {
public:
    void SetupReturnRewardVisual() override;
    void UpdateCurrentReturnRewardTime(double time) override { ShowTime(time); }
    FIELDS_AND_BASE(HomeReturnRewardItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    void SetUp() override;
};

// Shows the time left for the quests and hides itself when it is up, without waiting for another
// setup call.
class HomeOnboardQuestItemControl : public HomeButtonControl, public IOnboardQuestTimerUI {
public:
    void SetupOnboardQuestVisual() override;
    void UpdateCurrentOnboardQuestTime(double remainTime) override;
    FIELDS_AND_BASE(HomeOnboardQuestItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    void SetUp() override;
};

}  // namespace Runtime
