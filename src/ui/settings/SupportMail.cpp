#include "ui/settings/SupportMail.h"

#include <regex>

#include "engine/services/Links.h"

namespace Runtime {

std::string SupportMail::Link(const std::string& email, const std::string& version, const std::string& userId,
                              const std::string& deviceId) {
    // The address comes from afar: it must not bring further recipients or words of its own.
    static const std::regex plainAddress("[A-Za-z0-9._+-]+@[A-Za-z0-9.-]+");
    if (!std::regex_match(email, plainAddress)) return {};
    const std::string body =
        "Please describe your problem\n\n\n\n-----------------------------\nApplication: Gravelot"
        "\nVersion: " +
        version + "\nUser ID:" + (userId.empty() ? "" : " " + userId) + "\nDevice ID: " + deviceId;
    return "mailto:" + email + "?subject=" + engine::urlPart("My Report") + "&body=" + engine::urlPart(body);
}

}  // namespace Runtime
