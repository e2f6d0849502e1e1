#pragma once
#include <string>

namespace Runtime {

/// Addresses of services and pages, from the settings of the installation. Services without one are answered inside the
/// game; pages without one are empty.
struct APIUrl {
    static std::string GET_SERVER_TIME();
    static std::string GIFT_CODE_URL();
    static std::string CREATE_GIFT_CODE_URL();
    static std::string REMOVE_GIFT_CODE_URL();
    static std::string STORE_URL();
    static std::string FACEBOOK_URL();
    static std::string DISCORD_URL();
    static std::string SUPPORT_EMAIL();
};

}  // namespace Runtime
