#include "engine/services/LocalSignIn.h"

#include "engine/number/StrongRandom.h"
#include "engine/task/Scheduler.h"
#include "engine/text/Digest.h"

namespace engine {
namespace {

constexpr size_t IdLength = 28;
const std::vector<std::string> Accounts = {"Ann", "Ben", "Cleo"};

/// The account that a token of askProvider stands for.
std::string accountOf(const SignIn::Credential& credential) {
    const size_t end = credential.identityToken.find(' ');
    if (end == std::string::npos || credential.identityToken.substr(end + 1) != digest(credential.nonce))
        throw std::runtime_error("the account's token was made for another attempt");
    return credential.identityToken.substr(0, end);
}

}  // namespace

LocalSignIn::LocalSignIn(const std::filesystem::path& file, cloud::Client& documents, AccountQuestion ask)
    : file_(file), accounts_(documents, "accounts"), ask_(std::move(ask)) {
    file_.renewCopy();
}

std::optional<SignIn::User> LocalSignIn::currentUser() const {
    const std::string id = file_.getString("user");
    if (id.empty()) return std::nullopt;
    return User{id, !file_.hasKey("account")};
}

SignIn::User LocalSignIn::remember(const std::string& id, const std::string& account) {
    file_.setString("user", id);
    if (!account.empty()) file_.setString("account", account);
    file_.save();
    file_.renewCopy();
    return User{id, account.empty()};
}

Task<SignIn::User> LocalSignIn::signInAnonymously() {
    co_await nextFrame();
    if (const auto user = currentUser()) co_return *user;
    co_return remember(randomId(IdLength), "");
}

Task<std::optional<SignIn::Credential>> LocalSignIn::askProvider() {
    const std::string nonce = randomId(32);
    const std::string account = co_await ask_(Accounts);
    if (account.empty()) co_return std::nullopt;
    co_return Credential{account + " " + digest(nonce), nonce};
}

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
        co_await give(account, id);
    }
    co_return remember(id, account);
}

Task<std::optional<SignIn::User>> LocalSignIn::link(Credential credential) {
    const std::string account = accountOf(credential);
    const auto user = currentUser();
    if (!user) throw std::runtime_error("nobody is signed in");
    const std::string id = co_await owner(account);
    if (!id.empty() && id != user->id) co_return std::nullopt;
    co_await give(account, user->id);
    co_return remember(user->id, account);
}

void LocalSignIn::signOut() {
    file_.deleteAll();
    file_.save();
}

Task<> LocalSignIn::deleteUser() {
    const std::string account = file_.getString("account");
    if (!account.empty()) co_await accounts_.document(account).remove();
    signOut();
}

}  // namespace engine
