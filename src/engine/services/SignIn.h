#pragma once
#include <optional>
#include <string>

#include "engine/task/Task.h"

namespace engine {

/// Who plays, as the hosted services know it.
class SignIn {
public:
    struct User {
        std::string id;  ///< 20 to 40 letters and digits
        bool isAnonymous = true;
    };
    /// What an account's provider says of whoever signed in there. Secret: neither shown nor logged.
    struct Credential {
        std::string identityToken;
        std::string nonce;  ///< made for this attempt; the token holds its digest, so that it serves nobody else
    };

    virtual ~SignIn() = default;
    /// Known over restarts. Log-out from the game alone doesn't change it.
    virtual std::optional<User> currentUser() const = 0;
    /// What it keeps on this device was found damaged at this start. The user may have been forgotten.
    virtual bool wasRepaired() const { return false; }

    // A failure is that of the task. Where nothing is said of these, nobody can sign in.
    virtual Task<User> signInAnonymously();
    /// The provider's own window; none when the player leaves it.
    virtual Task<std::optional<Credential>> askProvider();
    /// As the user to whom the account belongs; a new one for a new account.
    virtual Task<User> signIn(Credential credential);
    /// Gives a new account to the current user, who keeps the id. None when the account belongs to another user.
    virtual Task<std::optional<User>> link(Credential credential);
    virtual void signOut();
    /// Again the anonymous user who signed in with the present account, where that is possible; else nobody.
    virtual void undoSignIn() { signOut(); }
    virtual Task<> deleteUser();
};

}  // namespace engine
