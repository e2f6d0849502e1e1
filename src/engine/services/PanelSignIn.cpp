/*
 * Plays the provider with three fixed accounts and keeps the signed-in player in a file.
 * askProvider makes a credential, accountOf checks it and takes the account out, and remember
 * stores the outcome. The file's keys are "user", "account" (missing for an anonymous player) and
 * "before", the anonymous player that undoSignIn can bring back.
 */
#include "engine/services/PanelSignIn.h"

#include "engine/number/StrongRandom.h"
#include "engine/text/Digest.h"

namespace engine {

PanelSignIn::PanelSignIn(const std::filesystem::path& file, AccountQuestion ask) : file_(file), ask_(std::move(ask)) {
    file_.renewCopy();
}

// A token is the account, a space and the digest of the nonce. It is split at the first space, so
// an account's name must not contain one.
std::string PanelSignIn::accountOf(const Credential& credential) {
    const size_t end = credential.identityToken.find(' ');
    if (end == std::string::npos || credential.identityToken.substr(end + 1) != digest(credential.nonce))
        throw std::runtime_error("the account's token was made for another attempt");
    return credential.identityToken.substr(0, end);
}

std::optional<SignIn::User> PanelSignIn::currentUser() const {
    const std::string id = file_.getString("user");
    if (id.empty()) return std::nullopt;
    return User{id, !file_.hasKey("account")};
}

Task<SignIn::User> PanelSignIn::remember(std::string id, std::string account) {
    const auto before = currentUser();
    // Has to come before "user" is overwritten. When an account is only linked, "before" and
    // "user" are the same id.
    if (!account.empty() && before && before->isAnonymous) file_.setString("before", before->id);
    file_.setString("user", id);
    if (!account.empty()) file_.setString("account", account);
    co_await file_.savedInBackground();
    file_.renewCopy();
    co_return User{id, account.empty()};
}

Task<std::optional<SignIn::Credential>> PanelSignIn::askProvider() {
    const std::string nonce = randomId(32);
    const std::vector<std::string> accounts = {"Ann", "Ben", "Cleo"};
    const std::string account = co_await ask_(accounts);
    // The player chose none, which is no error.
    if (account.empty()) co_return std::nullopt;
    co_return Credential{account + " " + digest(nonce), nonce};
}

void PanelSignIn::signOut() {
    file_.deleteAll();
    file_.save();
}

void PanelSignIn::undoSignIn() {
    // Read first, because signOut deletes this key too. After a sign-in that changed the player,
    // everything is cleared and the earlier id restored; after a link only the account is dropped.
    // Without an earlier anonymous player he ends signed out.
    const std::string before = file_.getString("before");
    if (before != file_.getString("user")) signOut();  // else he was only given the account
    if (before.empty()) return;
    file_.setString("user", before);
    // Deleted, not set to "": currentUser goes by whether the key exists.
    file_.deleteKey("account");
    file_.save();
}

}  // namespace engine
