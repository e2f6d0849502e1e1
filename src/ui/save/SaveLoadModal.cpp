/*
 * Shows the account window: sign-in, user id, time of the last automatic save, and the buttons for
 * saving, loading, signing out and deleting. Saving and loading first ask the cloud when its copy
 * was made, so that a question naming that time can come before anything is overwritten. The work
 * itself is done by AccountActions, and confirmations go through one helper. A finished save comes
 * back here to renew the wait on the save button and to close the window.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/BlockScreen.h"
#include "app/ui/CommonButton.h"
#include "app/ui/Countdown.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/util/Constants.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/services/Links.h"
#include "engine/text/Format.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/save/AccountActions.h"
#include "ui/save/Toast.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;
using Objects = std::vector<Ref<Object>>;

PlayerSettingsOperation& Settings() { return *Get<SaveLoadManager>().PlayerSettingsOperation; }

// The confirm callback returns nothing, so it starts the task with engine::run and doesn't wait.
// It holds its own copy of the function, since this call returns before the player answers.
void Ask(const char* modalId, const char* title, std::string text, std::function<Task<>()> confirmed) {
    const auto confirm = [confirmed] { engine::run(confirmed); };
    ConfirmActionModal::Ask(make<ConfirmActionData>(Words(title), std::move(text), nullptr, confirm), modalId);
}

/// The player's account: signing in, and what is kept in the cloud.
class SaveLoadModal : public BaseModal<EmptyModalData> {
public:
    FIELDS_AND_BASE(SaveLoadModal, BaseModal<>, _userIdText, _copyToClipboardButton, _lastTimeSyncedText,
                    _logInContainer, _loggedInContainer, _rewardLoggedInContainer, _gemText, _loginWithGoogleButton,
                    _saveButton, _saveWhenHaveAutoSaveButton, _loadButton, _logoutButton, _deleteAccountButton,
                    _closeButton, _containersHaveAutoSave, _containersNotHaveAutoSave)

protected:
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        ShowWaitForSaving();
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_copyToClipboardButton, [] {
            engine::Clipboard::setText(Settings().PlayerId());
            Toast("copied", ToastType::Success);
        });
        _loginWithGoogleButton->SetClickListener([] { return AccountActions::SignIn(); });
        _saveButton->SetClickListener([this] { return ClickSaveAsync(); });
        _saveWhenHaveAutoSaveButton->SetClickListener([this] { return ClickSaveAsync(); });
        _loadButton->SetClickListener([this] { return ClickLoadAsync(); });
        _logoutButton->SetClickListener([] {
            Ask(ModalIds::CONFIRM_ACTION_CUSTOM, "information", Words("logout_warning"), AccountActions::LogOut);
        });
        _deleteAccountButton->SetClickListener([] {
            Ask(ModalIds::CONFIRM_ACTION, LocalizeKeys::KEY_DELETE_ACCOUNT,
                Words(LocalizeKeys::KEY_DELETE_ACCOUNT_WARNING), AccountActions::DeleteAccount);
        });
        UpdateUI();
        return {};
    }

private:
    // The button is locked while time remains: with 90 left it is off until the countdown's
    // callback turns it on, with 0 it is on at once. The remaining time is passed as a function,
    // so the countdown can ask for the current value. OnSave calls this again, because a save may
    // start a new wait.
    void ShowWaitForSaving() {
        const auto remaining = [] { return Settings().GetRemainTimeToNextSaveToCloudManual(); };
        _saveWhenHaveAutoSaveButton->SetInteractable(remaining() <= 0);
        _saveWhenHaveAutoSaveButton->get<Countdown>()->Show(
            remaining, Life(), [this] { _saveWhenHaveAutoSaveButton->SetInteractable(true); });
    }

    // Called from BaseInitialize only, so the texts show how things stood when the window opened.
    void UpdateUI() {
        _userIdText->setText("UserID: " + Settings().PlayerId());
        const double seconds = Settings().GetLastTimeAutoSaveSuccessToCloud();
        // The value is the time passed since the last save, and an enormous one stands for no save
        // at all. The limit is 10000 days, or 864,000,000 seconds, about 27 years: 3600 is shown
        // as a time ago, 900,000,000 as never saved.
        const bool isNever = seconds > double(engine::TimeSpan::fromDays(10000).totalSeconds());
        _lastTimeSyncedText->setText(isNever ? Words("never_saved")
                                             : engine::formatText(Words(LocalizeKeys::KEY_TIME_AGO),
                                                                  StringExtensions::GetFormatedTime(seconds)));
        const bool isSignedIn = Get<AuthenticationManager>().IsAuthenticated();
        _loggedInContainer->setActive(isSignedIn);
        _logInContainer->setActive(!isSignedIn);
        // Depends only on whether the reward was received, not on being signed in.
        _rewardLoggedInContainer->setActive(
            !Get<SaveLoadManager>().PlayerGeneralOperation->IsReceivedLoggedInRewards());
        _gemText->setText(engine::formatText("+{0}", Constants::REWARD_GEM_FOR_SAVE_LOAD));
        // One of the two groups is shown and the other hidden, so both lists have to be set each
        // time.
        const bool isAutoSaving = Get<RemoteConfigManager>().IsAutoSaveEnabled();
        for (const Ref<Object>& object : _containersHaveAutoSave) object->setActive(isAutoSaving);
        for (const Ref<Object>& object : _containersNotHaveAutoSave) object->setActive(!isAutoSaving);
    }

    /// Nothing follows when the player has left the window before the cloud answered, or when it doesn't answer.
    Task<std::optional<std::pair<bool, engine::DateTime>>> LookAtCloud(const char* failure) {
        // Taken before the wait, so it belongs to the opening in which the button was tapped.
        const engine::Token opening = lifeCycleCts.token();
        std::pair<bool, engine::DateTime> copy;
        try {
            // Lives only inside the try, so the screen is free again before the wait for Idle.
            // That wait is outside so that nothing it throws is reported as a cloud failure.
            const BlockScreen::Blocked blocked(opening);
            copy = co_await Get<SaveLoadManager>().GetCloudSnapshotTime();
        } catch (const std::exception&) {
            Toast(failure, ToastType::Err);
            co_return std::nullopt;
        }
        co_await UIManager::Idle(opening);
        co_return copy;
    }

    Task<> ClickSaveAsync() {
        const auto copy = co_await LookAtCloud(LocalizeKeys::KEY_SAVED_FAILED);
        if (!copy) co_return;
        const auto [isFound, time] = *copy;
        // There is nothing to overwrite, so no question is needed.
        if (!isFound) {
            co_await OnSave();
            co_return;
        }
        const std::string text = engine::formatText(Words(LocalizeKeys::KEY_SAVE_WARNING), time);
        Ask(ModalIds::CONFIRM_ACTION, LocalizeKeys::KEY_SAVE, text, [this] { return OnSave(); });
    }

    // Runs directly after ClickSaveAsync or from the confirmed question. A failed save leaves the
    // window open for another try, with the wait on the button renewed all the same.
    Task<> OnSave() {
        const bool isSaved = co_await AccountActions::Save();
        ShowWaitForSaving();
        if (!isSaved) co_return;
        // The question that led here closes first.
        co_await UIManager::Idle(Life());
        // Close is not told which window to close, so it is called only while this one is the
        // current modal.
        if (Get<UIManager>().CurrentModal() == this) Close();
    }

    // Asks like ClickSaveAsync, but a missing copy ends it with a warning. An existing copy is
    // never loaded without a question, because it replaces the present player. The load doesn't
    // use this window, so it can outlast it.
    Task<> ClickLoadAsync() {
        const auto copy = co_await LookAtCloud(LocalizeKeys::KEY_PVP_FAILED_TO_LOAD);
        if (!copy) co_return;
        const auto [isFound, time] = *copy;
        if (!isFound) {
            Toast(LocalizeKeys::KEY_NO_DATA_TO_LOAD, ToastType::Warning);
            co_return;
        }
        const std::string text = engine::formatText(Words(LocalizeKeys::KEY_LOAD_WARNING), time);
        Ask(ModalIds::CONFIRM_ACTION, LocalizeKeys::KEY_LOAD, text, AccountActions::Load);
    }

    Ref<Text> _userIdText, _lastTimeSyncedText, _gemText;
    Ref<engine::Button> _copyToClipboardButton, _closeButton;
    Ref<Object> _logInContainer, _loggedInContainer, _rewardLoggedInContainer;
    Ref<AbstractCommonButton> _loginWithGoogleButton, _saveButton, _saveWhenHaveAutoSaveButton, _loadButton,
        _logoutButton, _deleteAccountButton;
    Objects _containersHaveAutoSave, _containersNotHaveAutoSave;
};
COMPONENT(SaveLoadModal);

}  // namespace
}  // namespace Runtime
