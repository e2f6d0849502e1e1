#pragma once
#include <string>

namespace Runtime {

/// The mail that a player in trouble starts from.
struct SupportMail {
    /// An address for engine::openUrl; empty unless `email` is exactly one plain mail address. Nobody signed in: no
    /// `userId`.
    static std::string Link(const std::string& email, const std::string& version, const std::string& userId,
                            const std::string& deviceId);
};

}  // namespace Runtime
