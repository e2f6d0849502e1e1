/*
 * Runs the account changes: signing in or out, deleting the account, and saving to or loading from
 * the cloud. A sign-in first settles which user the service has, then loads that user's player
 * from the cloud, and starts the game anew only after that; when the load fails, the user, the id
 * and the device's own player are put back. Restarts go through GameReload::Run, and guards mark
 * the stretches in which the player may be replaced. Exceptions from the sign-in dialogue and from
 * cloud calls end up as plain results here, so the player gets a message.
 */
#include "ui/save/AccountActions.h"

#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tracking/FirebaseManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveDialogs.h"
#include "data/save/SaveRecovery.h"
#include "engine/base/Log.h"
#include "engine/base/The.h"
#include "ui/save/GameReload.h"
#include "ui/save/Toast.h"

namespace Runtime {
namespace {

using engine::Task;
using enum SaveLoadStateType;

/// How signing in with an account ended. `Confirmed`: the player already agreed to change to another player.
enum class AuthenticationResult { Failed, Successful, Confirmed };

engine::SignIn& Service() { return engine::the<engine::SignIn>(); }

// Linking is tried first because it keeps the present player: the account is joined to the user
// the service already has. Only when that is refused is the player asked, and a no ends as Failed
// like a missing credential. With no current user, neither step runs and the result of a sign-in
// is Successful.
Task<AuthenticationResult> Authenticate() {
    const auto credential = co_await Service().askProvider();
    if (!credential) co_return AuthenticationResult::Failed;
    const bool isAnonymous = Service().currentUser().has_value();
    if (isAnonymous && co_await SaveDialogs::Await(Service().link(*credential)))
        co_return AuthenticationResult::Successful;
    // The account belongs to another player: theirs would take the place of this one.
    if (isAnonymous && !co_await SaveDialogs::Current.ConfirmLogin()) co_return AuthenticationResult::Failed;
    co_await SaveDialogs::Await(Service().signIn(*credential));
    co_return isAnonymous ? AuthenticationResult::Confirmed : AuthenticationResult::Successful;
}

Task<> LoadFromDevice() { co_await Get<AuthenticationManager>().LoadPlayer(true, true, false, false); }

// Runs as the prepare step of a reload, so the loading screen is already up and an exception ends
// in the reload's error message. Clearing must come before the load, which would otherwise find
// the old player again.
Task<> StartAsNewPlayer() {
    co_await SaveDialogs::Current.EndWindows();
    Get<SaveLoadManager>().ClearData();
    co_await LoadFromDevice();
}

/// After Success the player of the account is the current one.
Task<SaveLoadManager::LoadAnswer> LoadFromCloud(bool asksToConfirm) {
    // The guards are counted, so they nest: inside SignIn the count goes from 1 to 2 here and back
    // to 1 afterwards. For Load this is the only guard until the restart takes its own.
    const GameReload::UnderWay underWay;
    try {
        co_return co_await Get<AuthenticationManager>().LoadPlayer(false, true, false, asksToConfirm);
    } catch (const std::exception&) {
        engine::log::exception("the player was not loaded from the cloud");
    }
    co_return SaveLoadManager::LoadAnswer{Failed, {}};
}

// The player is already loaded, so Run gets no prepare step. A failed restart leaves the recovery
// copy as it was.
Task<bool> RunLoadedPlayer() {
    const bool isRunning = co_await GameReload::Run();
    if (isRunning) Get<SaveRecovery>().RenewCopy();  // it still holds the player before
    co_return isRunning;
}

Task<> ContinueAs(AuthenticationResult result, std::string ownId) {
    // Confirmed turns the question off, since the player has just agreed to the change; after
    // Successful the load may still ask.
    const bool isLoaded = (co_await LoadFromCloud(result != AuthenticationResult::Confirmed)).State == Success;
    PlayerSettingsOperation& settings = *Get<SaveLoadManager>().PlayerSettingsOperation;
    if (isLoaded) {
        // Set and saved before the upload and the restart begin.
        settings.SetShouldReceiveLoginRewards(true);
        settings.SaveData();
        // A new account has nothing in the cloud yet.
        engine::run(Get<SaveLoadManager>().TryToSaveCloud(false, false));
        // No else is needed: a failed restart has already shown its own error.
        if (co_await RunLoadedPlayer()) Toast(LocalizeKeys::KEY_LOGIN_SUCCESS, ToastType::Success);
        if (SaveRecovery::HoldsUploads()) engine::run(AccountActions::Save());  // which asks first
        co_return;
    }
    Service().undoSignIn();  // as somebody new he would compete with himself on the leaderboards
    // The load may have changed the id before it failed. It has to be back before LoadFromDevice
    // runs.
    if (settings.PlayerId() != ownId) Get<SaveLoadManager>().SetUserId(ownId);
    co_await GameReload::Run(LoadFromDevice);
    Get<FirebaseManager>().LogEvent("bug_login", {{"error", "refuse to login!"}});
    Toast(LocalizeKeys::KEY_LOGIN_FAILED, ToastType::Err);
}

}  // namespace

Task<> AccountActions::SignIn() {
    static bool isRunning = false;
    if (isRunning) co_return;
    // The destructor clears the flag however the coroutine ends, also by an exception from
    // ContinueAs, which the try below doesn't cover.
    struct Running {
        Running() { isRunning = true; }
        ~Running() { isRunning = false; }
    } running;
    const GameReload::UnderWay underWay;  // also while a guest is asked whether another player may replace this one

    Get<SaveLoadManager>().Save(true, false);
    // Copied before Authenticate, as ContinueAs needs the id from before the sign-in to go back
    // to.
    const std::string ownId = Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId();
    AuthenticationResult result = AuthenticationResult::Failed;
    try {
        result = co_await Authenticate();
    } catch (const std::exception& problem) {
        engine::log::exception("signing in failed");
        Get<FirebaseManager>().LogEvent("bug_login", {{"error", problem.what()}, {"method", "Google"}});
    }
    if (result == AuthenticationResult::Failed)
        Toast(LocalizeKeys::KEY_LOGIN_FAILED, ToastType::Err);
    else
        co_await ContinueAs(result, ownId);
}

Task<> AccountActions::LogOut() {
    Service().signOut();
    co_await GameReload::Run(StartAsNewPlayer);
}

Task<> AccountActions::DeleteAccount() {
    // Deletion comes first within the prepare step: if it throws, the local data is not cleared
    // and Run reports the error.
    co_await GameReload::Run([]() -> Task<> {
        co_await Service().deleteUser();
        co_await StartAsNewPlayer();
    });
}

Task<bool> AccountActions::Save() {
    bool isSaved = false;
    try {
        // Any state but Success counts as not saved, just as an exception does.
        isSaved = co_await Get<SaveLoadManager>().TryToSaveCloud(false, true) == Success;
    } catch (const std::exception&) {
        engine::log::exception("the player was not saved to the cloud");
    }
    Toast(isSaved ? LocalizeKeys::KEY_SAVED_SUCCESS : LocalizeKeys::KEY_SAVED_FAILED,
          isSaved ? ToastType::Success : ToastType::Err);
    co_return isSaved;
}

Task<> AccountActions::Load() {
    const auto answer = co_await LoadFromCloud(false);
    if (answer.State == Success)
        co_await RunLoadedPlayer();
    else if (answer.PreviousDeviceModel.empty())  // else the player has declined to take it from there
        Toast(LocalizeKeys::KEY_PVP_FAILED_TO_LOAD, ToastType::Err);
}

}  // namespace Runtime
