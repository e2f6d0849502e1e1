/*
 * Keeps one document per account, whose field "user" names the player it belongs to. Signing in
 * looks the account up and makes a new player if there is none, while linking claims it for the
 * current player. Both finish in remember, which writes the result to this device's file.
 */
#include "engine/services/LocalSignIn.h"

#include "engine/number/StrongRandom.h"
#include "engine/task/Scheduler.h"

namespace engine {
namespace {

constexpr size_t IdLength = 28;

}  // namespace

LocalSignIn::LocalSignIn(const std::filesystem::path& file, cloud::Client& documents, AccountQuestion ask)
    : PanelSignIn(file, std::move(ask)), accounts_(documents, "accounts") {}

// Whoever is signed in already is kept, with or without an account, so a second call makes no
// second player.
Task<SignIn::User> LocalSignIn::signInAnonymously() {
    co_await nextFrame();
    if (const auto user = currentUser()) co_return *user;
    co_return co_await remember(randomId(IdLength), "");
}

// Gives "" for an account that nobody has yet; the callers rely on that.
Task<std::string> LocalSignIn::owner(std::string account) const {
    const cloud::Snapshot found = co_await accounts_.document(account).get();
    co_return found.exists ? found.fields["user"].text() : "";
}

Task<> LocalSignIn::give(std::string account, std::string id) {
    json::Value::Object fields;
    fields.emplace_back("user", id);
    return accounts_.document(account).set(std::move(fields));
}

Task<SignIn::User> LocalSignIn::signIn(Credential credential) {
    const std::string account = accountOf(credential);
    std::string id = co_await owner(account);
    if (id.empty()) {
        id = randomId(IdLength);
        // The document is written before the device remembers the player: if this fails, the
        // device's file is unchanged.
        co_await give(account, id);
    }
    co_return co_await remember(id, account);
}

Task<std::optional<SignIn::User>> LocalSignIn::link(Credential credential) {
    const std::string account = accountOf(credential);
    const auto user = currentUser();
    if (!user) throw std::runtime_error("nobody is signed in");
    const std::string id = co_await owner(account);
    // The account belongs to another player and stays his. Linking one's own account again passes.
    if (!id.empty() && id != user->id) co_return std::nullopt;
    co_await give(account, user->id);
    co_return co_await remember(user->id, account);
}

Task<> LocalSignIn::deleteUser() {
    // Read before signOut, which empties the file. An anonymous player has no document to remove.
    const std::string account = file_.getString("account");
    if (!account.empty()) co_await accounts_.document(account).remove();
    signOut();
}

}  // namespace engine
