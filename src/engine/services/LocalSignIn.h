#pragma once
#include "engine/cloud/Documents.h"
#include "engine/services/PanelSignIn.h"

namespace engine {

/// Signing in without any server: all players of this machine share the accounts. The documents know to whom each
/// belongs.
class LocalSignIn final : public PanelSignIn {
public:
    LocalSignIn(const std::filesystem::path& file, cloud::Client& documents, AccountQuestion ask);

    Task<User> signInAnonymously() override;
    Task<User> signIn(Credential credential) override;
    Task<std::optional<User>> link(Credential credential) override;
    Task<> deleteUser() override;

private:
    Task<std::string> owner(std::string account) const;
    Task<> give(std::string account, std::string id);

    cloud::Collection accounts_;
};

}  // namespace engine
