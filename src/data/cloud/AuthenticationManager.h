#pragma once
#include <memory>
#include <optional>

#include "data/save/SaveLoadManager.h"
#include "engine/services/SignIn.h"

namespace Runtime {

/// Who is signed in, and the player that belongs to it. An anonymous user has an identity in the cloud, but no
/// documents there.
class AuthenticationManager : public engine::Shared {
public:
    std::optional<engine::SignIn::User> CurrentUser() const;
    bool IsAuthenticated() const;  ///< signed in, and not anonymously
    bool NotLoggedIn() const { return !IsAuthenticated(); }
    /// Nobody is signed in, or the player has yet to get the identity of who was just signed in anonymously.
    bool NotHaveAccount() const;
    /// Whether the documents of this player in the cloud belong to who is signed in. Nobody else's are written.
    bool OwnsCloudPlayer(const std::string& playerId) const;
    /// For a game that ended between signing in and loading the account's player: the player on the device would pass
    /// for the account's, and take its place in the cloud.
    void UndoUnfinishedSignIn() const;

    /// Loads the player of the current user, if there is one.
    engine::Task<SaveLoadManager::LoadAnswer> LoadPlayer(bool fromDevice, bool initQuests,
                                                         bool ignoreRequestChangeDevice,
                                                         bool shouldRequestToConfirmLogin);
    /// Gives the loaded player the current user's identity.
    void SetUpPlayerIdAndNotReload();
    void UpdateUserId(const std::string& userId) const;  ///< tells the outside services

    /// Asks the player where a load or a look at the cloud needs a decision. A question that is open already is shared.
    /// `replaced`: when the progress was saved that the player's would replace.
    engine::Task<SaveLoadStateType> ProcessToFinalState(SaveLoadStateType stateType, std::string deviceModel,
                                                        bool ignoreRequestChangeDevice,
                                                        bool shouldRequestToConfirmLogin,
                                                        std::optional<engine::DateTime> replaced = {});

    /// The progress on this device is about to be replaced, if the player agrees.
    bool IsLoadingFromCloud() const { return !_cloudLoad.expired(); }

private:
    engine::Task<bool> _loginQuestion;
    engine::Task<bool> _deviceQuestion;
    std::weak_ptr<void> _cloudLoad;
};

}  // namespace Runtime
