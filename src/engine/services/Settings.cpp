/*
 * Looks settings up by name, first in the environment and then in the JSON object read by the
 * constructor. Numbers and most flags are checked from their text, and a value of the wrong form
 * is an InputError, not silently the default. Secrets go the other way: an entry in the file is
 * itself an error.
 */
#include "engine/services/Settings.h"

#include <charconv>
#include <fstream>
#include <sstream>

#include "engine/base/Error.h"
#include "engine/json/Json.h"

namespace engine {
namespace {

// "ads.no_fill" is looked up as GRAVELOT_ADS_NO_FILL. Null means unset; a variable set to nothing
// gives "".
const char* environment(const std::string& name) {
    std::string variable = "GRAVELOT_";
    for (const char c : name) variable += c == '.' ? '_' : char(std::toupper(uint8_t(c)));
    return std::getenv(variable.c_str());
}

}  // namespace

Settings::Settings(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) return;
    std::ostringstream text;
    text << stream.rdbuf();
    try {
        values_ = json::Value::parse(text.str());
    } catch (const json::JsonError& problem) {
        throw InputError(file.string() + ": " + problem.what());
    }
    if (!values_.as<json::Value::Object>()) throw InputError(file.string() + ": settings stand between { and }");
}

std::string Settings::text(const std::string& name, std::string otherwise) const {
    // A variable that is set but empty still hides the file's value.
    if (const char* value = environment(name)) return value;
    return values_[name].text(std::move(otherwise));
}

int64_t Settings::integer(const std::string& name, int64_t otherwise) const {
    const std::string digits = text(name);
    // So an empty variable gives `otherwise` here, not the number in the file.
    if (digits.empty()) return otherwise;
    int64_t number = 0;
    const auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // "12px" stops before the end, and a number beyond 64 bits reports a problem; both are
    // refused.
    if (problem != std::errc() || end != digits.data() + digits.size())
        throw InputError("the setting " + name + " is no whole number: " + digits);
    return number;
}

bool Settings::flag(const std::string& name, bool otherwise) const {
    const json::Value& saved = values_[name];
    // Without a variable, a JSON boolean or a missing entry is answered directly. Everything else
    // must read exactly "true" or "false", so an empty variable throws.
    if (!environment(name) && (saved.isNull() || saved.as<bool>())) return saved.flag(otherwise);
    const std::string value = text(name);
    if (value != "true" && value != "false") throw InputError("the setting " + name + " is neither true nor false");
    return value == "true";
}

std::string Settings::secret(const std::string& name) const {
    // Checked before the environment, so the entry is refused even when the variable is set as
    // well.
    if (!values_[name].isNull()) throw InputError("the setting " + name + " belongs in the environment, not in a file");
    const char* value = environment(name);
    return value ? value : "";
}

}  // namespace engine
