#pragma once
#include <optional>
#include <string>

namespace engine {

/// Who plays, as the hosted services know it.
class SignIn {
public:
    struct User {
        std::string id;  ///< 20 to 40 letters and digits
        bool isAnonymous = true;
    };

    virtual ~SignIn() = default;
    virtual std::optional<User> currentUser() const = 0;
};

/// Nobody: the game is played on this device alone.
class NobodySignedIn final : public SignIn {
public:
    std::optional<User> currentUser() const override { return std::nullopt; }
};

}  // namespace engine
