#pragma once
#include "engine/services/PanelSignIn.h"

namespace engine {
namespace cloud {
class PostgresDocuments;
}

/// Signing in at the hosted database. That gives this device a token, which goes with every call from then on.
class HostedSignIn final : public PanelSignIn {
public:
    HostedSignIn(const std::filesystem::path& file, cloud::PostgresDocuments& database, AccountQuestion ask);
    ~HostedSignIn() override;

    Task<User> signInAnonymously() override;
    Task<User> signIn(Credential credential) override;
    Task<std::optional<User>> link(Credential credential) override;
    void signOut() override;
    void undoSignIn() override;
    Task<> deleteUser() override;

private:
    Task<User> signInTo(std::string account);
    void forget();

    cloud::PostgresDocuments& database_;
};

}  // namespace engine
