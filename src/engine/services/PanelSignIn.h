#pragma once
#include <filesystem>
#include <functional>
#include <vector>

#include "engine/services/SignIn.h"
#include "engine/store/KeyValueStore.h"

namespace engine {

/// Lets the player choose one of some accounts; "" when none is chosen.
using AccountQuestion = std::function<Task<std::string>(std::vector<std::string> accounts)>;

Task<std::string> askOnAccountPanel(std::vector<std::string> accounts);

/// Signing in with a few test accounts in place of a provider's. A file knows who is signed in on this device.
class PanelSignIn : public SignIn {
public:
    PanelSignIn(const std::filesystem::path& file, AccountQuestion ask);

    std::optional<User> currentUser() const override;
    bool wasRepaired() const override { return file_.repair() != KeyValueStore::Repair::None; }
    Task<std::optional<Credential>> askProvider() override;
    void signOut() override;
    void undoSignIn() override;

protected:
    static std::string accountOf(const Credential& credential);  ///< that a token of askProvider stands for
    Task<User> remember(std::string id, std::string account);    ///< ends when it lies on the disk

    KeyValueStore file_;

private:
    AccountQuestion ask_;
};

}  // namespace engine
