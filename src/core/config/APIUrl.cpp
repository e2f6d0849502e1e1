/*
 * Reads each address from the settings whenever it is asked for and keeps none here. The server
 * time and gift code services fall back to a "local:" address of their own. The store, social and
 * support entries fall back to empty text, so callers must be ready for that.
 */
#include "core/config/APIUrl.h"

#include "engine/base/The.h"
#include "engine/services/Settings.h"

namespace Runtime {
namespace {

std::string Setting(const char* name, const char* otherwise = "") {
    return engine::the<engine::Settings>().text(name, otherwise);
}

}  // namespace

std::string APIUrl::GET_SERVER_TIME() { return Setting("api.server_time", "local:server-time"); }
std::string APIUrl::GIFT_CODE_URL() { return Setting("api.gift_redeem", "local:gift-redeem"); }
std::string APIUrl::CREATE_GIFT_CODE_URL() { return Setting("api.gift_create", "local:gift-create"); }
std::string APIUrl::REMOVE_GIFT_CODE_URL() { return Setting("api.gift_remove", "local:gift-remove"); }
std::string APIUrl::STORE_URL() { return Setting("store.page"); }
std::string APIUrl::FACEBOOK_URL() { return Setting("social.facebook"); }
std::string APIUrl::DISCORD_URL() { return Setting("social.discord"); }
std::string APIUrl::SUPPORT_EMAIL() { return Setting("social.support_email"); }

}  // namespace Runtime
