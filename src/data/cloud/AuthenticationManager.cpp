/*
 * Ties the signed-in user to the player in the local save. LoadPlayer picks the id, lets
 * SaveLoadManager load it and, on success, passes it to the ads, analytics and crash services.
 * ProcessToFinalState turns the state of a load into a final one, asking the player where needed.
 * The checks read the current user afresh on each call, so their answers change as soon as the
 * sign-in does.
 */
#include "data/cloud/AuthenticationManager.h"

#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tracking/FirebaseEvents.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveDialogs.h"
#include "engine/base/The.h"
#include "engine/services/Ads.h"
#include "engine/services/Tracking.h"
#include "engine/text/Format.h"

namespace Runtime {
namespace {

using engine::Task;

// Lets callers that ask at the same time wait for one dialog. While a question is open its task is
// handed out again and the new ask is not called, so a second caller's text is not shown; once it
// is done, the next call asks anew.
template <class Ask>
Task<bool> share(Task<bool>& open, Ask ask) {
    if (open.isDone()) open = ask();
    return open;
}

/// What the player loses who goes on here, though another device saved last.
std::string deviceQuestion(bool isGuest, std::optional<engine::DateTime> replaced) {
    const auto words = LocalizationManager::GetLocalize;
    // A save time to be replaced goes before the guest wording.
    if (replaced) return engine::formatText(words(LocalizeKeys::KEY_SAVE_WARNING), *replaced);
    return words(isGuest ? LocalizeKeys::KEY_LOGIN_DATA_WARNING : "different_device_warning");
}

}  // namespace

std::optional<engine::SignIn::User> AuthenticationManager::CurrentUser() const {
    return engine::the<engine::SignIn>().currentUser();
}

bool AuthenticationManager::IsAuthenticated() const {
    const auto user = CurrentUser();
    return user && !user->isAnonymous;
}

bool AuthenticationManager::NotHaveAccount() const {
    const auto user = CurrentUser();
    // An anonymous user counts as an account only when the save already carries its id.
    return !user || (user->isAnonymous && user->id != Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId());
}

bool AuthenticationManager::OwnsCloudPlayer(const std::string& playerId) const {
    return IsAuthenticated() && CurrentUser()->id == playerId;
}

void AuthenticationManager::UndoUnfinishedSignIn() const {
    // Signed in under one id while the save still holds another means the save never took over the
    // new player. Guests are left alone.
    if (IsAuthenticated() && !OwnsCloudPlayer(Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId()))
        engine::the<engine::SignIn>().undoSignIn();
}

Task<SaveLoadManager::LoadAnswer> AuthenticationManager::LoadPlayer(bool fromDevice, bool initQuests,
                                                                    bool ignoreRequestChangeDevice,
                                                                    bool shouldRequestToConfirmLogin) {
    SaveLoadManager& manager = Get<SaveLoadManager>();
    const auto load = std::make_shared<int>();
    // Each cloud load puts its own marker over the former one; the local pointer keeps it alive
    // until this routine ends.
    if (!fromDevice) _cloudLoad = load;
    const auto user = CurrentUser();
    // Fixed before the wait, so the services get the id that was loaded even if the user changes
    // meanwhile. Without a user the save's own id is loaded.
    const std::string playerId = user ? user->id : manager.PlayerSettingsOperation->PlayerId();
    const auto answer = co_await manager.LoadPlayer(playerId, fromDevice, initQuests, ignoreRequestChangeDevice,
                                                    shouldRequestToConfirmLogin);
    if (answer.State == SaveLoadStateType::Success) UpdateUserId(playerId);
    co_return answer;
}

void AuthenticationManager::SetUpPlayerIdAndNotReload() {
    SaveLoadManager& manager = Get<SaveLoadManager>();
    // Comes before the id is read back and saved below; without a user the save keeps its id.
    if (const auto user = CurrentUser()) manager.SetUserId(user->id);
    UpdateUserId(manager.PlayerSettingsOperation->PlayerId());
    manager.Save(true, false);
}

void AuthenticationManager::UpdateUserId(const std::string& userId) const {
    // Ads may be absent and are checked for; the other services are expected to be there.
    if (engine::has<engine::Ads>()) engine::the<engine::Ads>().setUserId(userId);
    engine::the<engine::Analytics>().setUserId(userId);
    engine::the<engine::CrashReports>().setUserId(userId);
    engine::the<engine::Analytics>().setUserProperty(FirebaseUserProperty::PLAYER_ID, userId);
}

Task<SaveLoadStateType> AuthenticationManager::ProcessToFinalState(SaveLoadStateType stateType, std::string deviceModel,
                                                                   bool ignoreRequestChangeDevice,
                                                                   bool shouldRequestToConfirmLogin,
                                                                   std::optional<engine::DateTime> replaced) {
    using enum SaveLoadStateType;
    // A new account has nothing to confirm.
    if (stateType == NewAccount) co_return Success;
    // Stays true when no question applies, as for a different device with the request ignored,
    // which then ends as Success.
    bool isAccepted = true;
    if (stateType == Success && shouldRequestToConfirmLogin)
        isAccepted = co_await share(_loginQuestion, SaveDialogs::Current.ConfirmLogin);
    else if (stateType == DifferentDevice && !ignoreRequestChangeDevice)
        isAccepted = co_await share(_deviceQuestion, [&] {
            return SaveDialogs::Current.ConfirmChangeDevice(deviceModel,
                                                            deviceQuestion(shouldRequestToConfirmLogin, replaced));
        });
    // A refusal turns any state into Failed; apart from an accepted DifferentDevice, other states
    // pass through unchanged.
    if (!isAccepted) co_return Failed;
    co_return stateType == DifferentDevice ? Success : stateType;
}

}  // namespace Runtime
