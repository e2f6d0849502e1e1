#pragma once
#include <filesystem>
#include <functional>
#include <vector>

#include "engine/cloud/Documents.h"
#include "engine/services/SignIn.h"
#include "engine/store/KeyValueStore.h"

namespace engine {

/// Lets the player choose one of some accounts; "" when none is chosen.
using AccountQuestion = std::function<Task<std::string>(std::vector<std::string> accounts)>;

Task<std::string> askOnAccountPanel(std::vector<std::string> accounts);

/// Signing in without any server: a few accounts that all players of this machine share. The documents know to whom
/// each belongs; the file knows who is signed in on this device.
class LocalSignIn final : public SignIn {
public:
    LocalSignIn(const std::filesystem::path& file, cloud::Client& documents, AccountQuestion ask);

    std::optional<User> currentUser() const override;
    bool wasRepaired() const override { return file_.repair() != KeyValueStore::Repair::None; }
    Task<User> signInAnonymously() override;
    Task<std::optional<Credential>> askProvider() override;
    Task<User> signIn(Credential credential) override;
    Task<std::optional<User>> link(Credential credential) override;
    void signOut() override;
    Task<> deleteUser() override;

private:
    Task<std::string> owner(std::string account) const;
    Task<> give(std::string account, std::string id);
    User remember(const std::string& id, const std::string& account);

    KeyValueStore file_;
    cloud::Collection accounts_;
    AccountQuestion ask_;
};

}  // namespace engine
