/*
 * Signs players in through database calls, on top of the panel sign-in that remembers the user.
 * The token lives twice, in the database object for its calls and in the file for the next start,
 * and sign-in and undo set both.
 */
#include "engine/services/HostedSignIn.h"

#include "engine/cloud/PostgresDocuments.h"

namespace engine {
namespace {

/// A token that can't be given back is forgotten all the same, and nobody else has it.
Task<> giveTokenBack(cloud::PostgresDocuments& database) {
    try {
        co_await database.call("sign_out", {});
    } catch (const std::exception&) {
    }
}

}  // namespace

HostedSignIn::HostedSignIn(const std::filesystem::path& file, cloud::PostgresDocuments& database, AccountQuestion ask)
    : PanelSignIn(file, std::move(ask)), database_(database) {
    database_.token = file_.getString("token");
    database_.onUnknownToken = [this] { forget(); };
}

// The handler captures this object, so it must not stay behind in the database.
HostedSignIn::~HostedSignIn() { database_.onUnknownToken = nullptr; }

Task<SignIn::User> HostedSignIn::signInTo(std::string account) {
    const std::vector arguments{account};
    const json::Value user = co_await database_.call("sign_in", arguments);
    // Concerns anonymous sign-ins, whose account is empty: the user who arrived during the wait is
    // kept, and the new token is dropped.
    if (account.empty() && currentUser()) co_return *currentUser();  // another sign-in was quicker
    // Must come before the token is overwritten, as undoSignIn() goes back to the anonymous user
    // with it.
    if (currentUser() && currentUser()->isAnonymous) file_.setString("token before", database_.token);
    database_.token = user["token"].text();
    file_.setString("token", database_.token);
    co_return co_await remember(user["id"].text(), account);
}

Task<SignIn::User> HostedSignIn::signInAnonymously() {
    if (const auto user = currentUser()) co_return *user;
    co_return co_await signInTo("");
}

Task<SignIn::User> HostedSignIn::signIn(Credential credential) { co_return co_await signInTo(accountOf(credential)); }

Task<std::optional<SignIn::User>> HostedSignIn::link(Credential credential) {
    const std::vector account{accountOf(credential)};
    const auto user = currentUser();
    if (!user) throw std::runtime_error("nobody is signed in");
    const json::Value isLinked = co_await database_.call("link", account);
    // A refusal is an empty result, not an exception. On success the user keeps both id and token.
    if (!isLinked.flag()) co_return std::nullopt;
    co_return co_await remember(user->id, account.front());
}

void HostedSignIn::signOut() {
    if (currentUser()) run(giveTokenBack(database_));
    forget();
}

void HostedSignIn::undoSignIn() {
    const std::string token = file_.getString("token before");
    PanelSignIn::undoSignIn();
    // Without a user or a token set aside, the current token stays as it is.
    if (!currentUser() || token.empty()) return;
    database_.token = token;
    file_.setString("token", token);
    file_.save();
}

Task<> HostedSignIn::deleteUser() {
    // If the call throws, forget() is not reached and the user stays signed in.
    co_await database_.call("delete_user", {});
    forget();
}

void HostedSignIn::forget() {
    database_.token.clear();
    // Names the base class on purpose: this class's signOut() calls forget() and would recurse
    // without end.
    PanelSignIn::signOut();
}

}  // namespace engine
