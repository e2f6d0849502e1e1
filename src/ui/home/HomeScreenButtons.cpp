/*
 * Runs the screen's own buttons, the hand that points at the upgrades and the hints at the daily
 * rewards. BindButtons connects the clicks once; after that CheckAndUpdateButtonsOrFeatures is the
 * common refresh, which other parts of the screen start when something may have been unlocked.
 * Whether an upgrade can be bought is asked asynchronously, so the methods that need it are tasks
 * tied to the life of the screen. The hints also depend on open windows and come back after a
 * short, cancellable delay.
 */
#include <algorithm>

#include "app/launch/GameManager.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/task/Scheduler.h"
#include "features/notifications/NotificationCheckFactory.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/features/ProgressTimers.h"
#include "tutorial/TutorialManager.h"
#include "ui/home/HomeScreen.h"
#include "ui/home/StallLevels.h"
#include "ui/home/buttons/HomeButtonControl.h"
#include "ui/home/buttons/HomeModeSlot.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

constexpr int LEVEL_THAT_RECALLS_UPGRADES = 10;
constexpr float HINT_DELAY = 0.15f;  // so that they don't blink between two windows

PlayerTrackingOperation& Tracking() { return *Get<SaveLoadManager>().PlayerTrackingOperation; }

// Uses the same check as the notification, so button, hand and notification agree on what can be
// bought. The token lets the wait end with the screen.
Task<bool> CanBuyUpgrade(engine::Token token) {
    return NotificationCheckFactory::Ask(NotificationType::CanUnlockUpgrade, token);
}

bool HasBoughtUpgrade() {
    const GameplayManager& game = Get<GameplayManager>();
    return std::ranges::any_of(game.UpgradeConfigItems(), [&](const StageUpgradeConfigItem& upgrade) {
        return game.IsCompletedUpgrade(upgrade.upgradeId);
    });
}

void CheckOnboardQuests() {
    PlayerOnboardQuestOperation& quests = *Get<SaveLoadManager>().PlayerOnboardQuestOperation;
    // Once the quests exist there is nothing left to do, which makes this cheap enough to call on
    // each refresh.
    if (quests.IsInitedOnboardQuest()) return;
    const bool isEquipped = Tracking().IsReachedWorldDataForUnlock(UnlockFeatureType::Equipments) &&
                            Tracking().IsCompletedTutorialId(TutorialId::EQUIP_ITEM);
    // Two ways lead on: the quest feature itself is reached, or equipment is reached and its
    // tutorial completed. With equipment reached but the tutorial still open, the quest feature
    // alone decides.
    if (!isEquipped && !Tracking().IsReachedWorldDataForUnlock(UnlockFeatureType::OnboardQuest)) return;
    quests.CheckAndInit();
    // Follows the quests' own set-up, so that the timer finds them initialized.
    Get<GameManager>().OnboardQuestTimer->CheckAndInitialize();
}

}  // namespace

void HomeScreen::BindButtons() {
    // Gives the tutorial the button's rectangle under a key, so that a tutorial step can point at
    // it.
    Get<TutorialManager>().DefineButton(TutorialKey::HOME_UPGRADE_BUTTON, _upgradesBtn->get<engine::Rect>());
    for (const Ref<HomeModeSlot>& slot : _modeSlots) slot->Initialize(HandleClickBottomButtonScene);
    UIExtensions::SetClickListener(_upgradesBtn, [this] { OnClickUpgrade(); });
    UIExtensions::SetClickListener(_settingBtn, [] { HomeButtonControl::Open(ModalIds::SETTINGS); });
    UIExtensions::SetClickListener(_menuBtn, [] { HomeButtonControl::Open(ModalIds::MENU); });
    UIExtensions::SetClickListener(_returnRewardBtn, [] { HomeButtonControl::Open(ModalIds::RETURN_REWARD); });
    UIExtensions::SetClickListener(_bunkerClubBtn, [] {
        Get<FirebaseManager>().LogVisitPackScreen("HOME_SCREEN", "BunkerClub");
        HomeButtonControl::Open(ModalIds::SHOP_OFFER_BUNKER_CLUB);
    });
}

Task<> HomeScreen::CheckAndUpdateButtonsOrFeatures(bool fromInit) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    for (const Ref<HomeModeSlot>& slot : _modeSlots) slot->UpdateButton();
    UpdateHints(false);
    UpdateFeatureButtons(fromInit);
    ShowReturnRewardButton(player.PlayerReturnRewardOperation->CheckAndTriggerReturnReward().IsTriggered);
    // Checked only at a start. Between starts the button keeps its state, even if the answer would
    // have changed.
    if (fromInit)
        _bunkerClubBtn->object().setActive(player.PlayerShopOperation->CheckAndTriggerBunkerClub().IsTriggered);
    CheckOnboardQuests();
    // Comes last because it may suspend; the updates above are done by then.
    co_await UpdateUpgradeButton();
}

void HomeScreen::ShowReturnRewardButton(bool isRunning) { _returnRewardBtn->object().setActive(isRunning); }

/// A new player sees little but the first stall.
void HomeScreen::UpdateTopVisual() {
    // On the first stage, level 0 hides the top objects and level 1 shows them. On later stages
    // they are shown whatever the levels.
    const bool isShown = !Get<GameplayManager>().IsFirstStage() || HighestStallLevel() > 0;
    for (const Ref<engine::Object>& object : _topObjects) object->setActive(isShown);
}

// ---- Upgrades

/// On the first stage it comes with the first upgrade that the player can pay, and stays.
Task<> HomeScreen::UpdateUpgradeButton() {
    // Awaited before any other state is read, so the stage and the levels below are those at the
    // time of the answer.
    const bool canBuy = co_await CanBuyUpgrade(destroyToken());
    engine::Object& button = _upgradesBtn->object();
    // Here only the stalls count: the button shows as soon as one has a level, whether or not the
    // player can pay. The other branch acts only on a hidden button, so spending the gold doesn't
    // take it away again.
    if (!Get<GameplayManager>().IsFirstStage() || Get<RemoteConfigManager>().GetIAPEnableForReview())
        button.setActive(HighestStallLevel() > 0);
    else if (!button.active())
        button.setActive(canBuy || HasBoughtUpgrade() || Tracking().IsCompletedTutorialId(TutorialId::UNLOCK_UPGRADE));
}

/// A hand reminds those of the upgrades who only raise their first stall.
Task<> HomeScreen::CheckAndDisplayTutUpgradeAgain() {
    if (_isDisplayingTutIntroduceUpgradeAgain) co_return;
    // The cheap conditions come first, and the asynchronous question is put only if they hold.
    // With the highest stall at level 9 nothing is asked; at level 10 the gold decides.
    bool isDue = Get<GameplayManager>().IsFirstStage() &&
                 !Tracking().IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_UPGRADE_MAP1_AGAIN) &&
                 HighestStallLevel() >= LEVEL_THAT_RECALLS_UPGRADES;
    if (isDue) isDue = co_await CanBuyUpgrade(destroyToken());
    ShowUpgradeHand(isDue);
}

void HomeScreen::ShowUpgradeHand(bool isShown) {
    _isDisplayingTutIntroduceUpgradeAgain = isShown;
    _introduceUpgradeAgainObject->setActive(isShown);
}

void HomeScreen::OnClickUpgrade() {
    // A click counts for the tutorial only while the hand is shown, and the game is saved only if
    // this click completed it.
    if (_isDisplayingTutIntroduceUpgradeAgain &&
        Tracking().CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_UPGRADE_MAP1_AGAIN))
        Get<SaveLoadManager>().Save(false, false);
    // Has to follow the test above, because it clears the flag which that test reads.
    ShowUpgradeHand(false);
    HomeButtonControl::Open(ModalIds::UPGRADES, engine::make<UpgradesModalData>());
}

// ---- Hints at the daily rewards in the menu

void HomeScreen::UpdateHints(bool forceHide) {
    PlayerDailyRewardsOperation& rewards = *Get<SaveLoadManager>().PlayerDailyRewardsOperation;
    const bool mayShow = !forceHide && !Get<UIManager>().IsOpenedAModal();
    // Three cases. A reward that isn't triggered, or may not be shown, hides its hint. One that
    // was triggered just now flies in as an icon and sets hasFlown. One that was triggered earlier
    // shows the standing hint, unless its icon has flown. If a window is open at the moment of
    // triggering, the first case applies: nothing flies and hasFlown stays false, so the standing
    // hint can follow later.
    const auto update = [&](TriggerAnswer feature, engine::Object& hint, bool& hasFlown, FlyIconType icon,
                            float stayTime) {
        if (!feature.IsTriggered || !mayShow) {
            hint.setActive(false);
        } else if (feature.IsJustTriggered) {
            hasFlown = true;
            HomeButtonControl::FlyIn(icon, stayTime);
        } else if (!hasFlown) {
            hint.setActive(true);
        }
    };
    // Both operations are asked even when the hints are being forced away, so their trigger checks
    // run on hiding too.
    update(rewards.CheckAndTriggerOnlineStreak(), *_onlineStreakTutObject, _triggeredOnlinStreak,
           FlyIconType::OnlineStreak, 1.25f);
    update(rewards.CheckAndTriggerClaimHours(), *_claimHoursTutObject, _triggeredClaimHours, FlyIconType::ClaimHours,
           0.75f);
}

void HomeScreen::HideHints() {
    // Cancelled first, or a delay that still runs would bring the hints back after they were
    // hidden.
    _tutSupportCts.cancel();
    UpdateHints(true);
}

Task<> HomeScreen::ShowHintsSoon() {
    _tutSupportCts.cancel();
    // The new source gives this call a fresh token. If two windows are cleaned up 0.05 seconds
    // apart, the first wait is cancelled and the hints update 0.15 seconds after the second.
    _tutSupportCts = {};
    co_await engine::delay(HINT_DELAY, _tutSupportCts.token());
    UpdateHints(false);
}

}  // namespace Runtime
