/*
 * Shows the home menu and sends the player on to the window he picks. BaseInitialize wires the
 * buttons, fills in avatar, version and name, and lets UpdateUI decide which entries are offered,
 * judged by the state at opening. Entries leave through LeaveFor, which closes the menu before it
 * follows the route.
 */
#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/util/UIExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/services/Device.h"
#include "engine/text/Format.h"
#include "ui/common/Lessons.h"
#include "ui/common/Words.h"
#include "ui/home/PlayerAvatarItemControl.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

using engine::Button;
using engine::Ref;
using engine::Task;

bool IsSignedIn() { return Get<AuthenticationManager>().IsAuthenticated(); }

/// Each entry takes the menu's place.
struct HomeMenuModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _settingsButton, _claimHoursButton, _onlineStreakButton, _accountButton, _giftCodeButton;
    Ref<PlayerAvatarItemControl> _avatarItemControl;
    Ref<engine::Text> _playerNameText, _versionText;
    Ref<engine::Object> _rewardSignInContainer;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_settingsButton, [] { LeaveFor(ModalIds::SETTINGS); });
        UIExtensions::SetClickListener(_accountButton, [] { LeaveFor(ModalIds::SAVE_LOAD); });
        UIExtensions::SetClickListener(_claimHoursButton, [] { LeaveFor(ModalIds::CLAIM_HOURS); });
        UIExtensions::SetClickListener(_onlineStreakButton, [] { LeaveFor(ModalIds::ONLINE_STREAK); });
        // Asks again at the tap, since the player may have been signed out after UpdateUI showed
        // the button.
        UIExtensions::SetClickListener(_giftCodeButton, [] {
            if (IsSignedIn()) LeaveFor(ModalIds::GIFT_CODE);
        });

        const SaveLoadManager& player = Get<SaveLoadManager>();
        // Once the looting lesson is done, the avatar gets a callback that closes the menu; until
        // then it gets none.
        if (IsLessonDone(TutorialId::LOOTING))
            _avatarItemControl->Initialize([] { Close(false); }, false);
        else
            _avatarItemControl->Initialize(nullptr, true);
        WhenClosed([this] { _avatarItemControl->DeInitialize(); });
        _versionText->setText(engine::formatText(Words(LocalizeKeys::KEY_VERSION), engine::Application::Version));
        _playerNameText->setText(player.PlayerAuthOperation->PlayerName());
        UpdateUI();
        return {};
    }

    void UpdateUI() {
        const SaveLoadManager& player = Get<SaveLoadManager>();
        // Being signed in or having received the reward is each enough to hide the container.
        _rewardSignInContainer->setActive(!IsSignedIn() && !player.PlayerGeneralOperation->IsReceivedLoggedInRewards());
        // Signing in alone doesn't bring up the entry: the remote configuration can switch gift
        // codes off.
        _giftCodeButton->object().setActive(IsSignedIn() && Get<RemoteConfigManager>().GetEnableGiftCode());
        PlayerDailyRewardsOperation& daily = *player.PlayerDailyRewardsOperation;
        // This entry and the next appear only if their check reports them as triggered, so the
        // menu has no button for a feature that hasn't begun.
        _onlineStreakButton->object().setActive(daily.CheckAndTriggerOnlineStreak().IsTriggered);
        _claimHoursButton->object().setActive(daily.CheckAndTriggerClaimHours().IsTriggered);
    }

    // Uses nothing of the menu object, which Close may already be taking down. The route isn't
    // awaited; run starts it on its own.
    static void LeaveFor(const char* modalId) {
        Close(false);
        run(Route::Follow(Route::Window(modalId)));
    }

    FIELDS_AND_BASE(HomeMenuModal, BaseModal, _closeButton, _settingsButton, _claimHoursButton, _onlineStreakButton,
                    _accountButton, _giftCodeButton, _avatarItemControl, _playerNameText, _versionText,
                    _rewardSignInContainer)
};
COMPONENT(HomeMenuModal);

}  // namespace
}  // namespace Runtime
