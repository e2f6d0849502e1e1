/*
 * Holds the fixed table of languages and finds an entry by its name or by a device's setting. Both
 * searches fall back to the first entry, so English has to stay there. What they return points
 * into the table and stays valid for the whole run.
 */
#include "engine/localize/Languages.h"

#include <algorithm>
#include <cctype>

namespace engine {

static constexpr Language Languages[] = {
    {.name = "English", .code = "en"},
    {.name = "Vietnamese", .code = "vi"},
    {.name = "Japanese", .code = "ja"},
    {.name = "Korean", .code = "ko"},
    {.name = "French", .code = "fr"},
    {.name = "German", .code = "de"},
    {.name = "Indonesian", .code = "id"},
    {.name = "Portuguese", .code = "pt"},
    {.name = "Russian", .code = "ru"},
    {.name = "Thai", .code = "th"},
    {.name = "ChineseSimplified", .code = "zh-CN"},
    {.name = "ChineseTraditional", .code = "zh-TW", .otherCode = "zh-HK"},
    {.name = "Arabic", .code = "ar", .readsFromRight = true},
    {.name = "Danish", .code = "da"},
    {.name = "Dutch", .code = "nl"},
    {.name = "Italian", .code = "it"},
    {.name = "Swedish", .code = "sv"},
    {.name = "Turkish", .code = "tr"},
    {.name = "Spanish", .code = "es"},
    {.name = "Hindi", .code = "hi"},
    {.name = "Polish", .code = "pl"},
    {.name = "Malay", .code = "ms"},
};

std::span<const Language> Language::all() { return Languages; }

const Language& Language::named(std::string_view name) {
    const auto found = std::ranges::find(Languages, name, &Language::name);
    return found != std::end(Languages) ? *found : Languages[0];
}

// "de_AT.UTF-8" becomes "de-AT.UTF-8" and fits "de", as no letter follows. That check keeps "kok"
// from passing for Korean, "ko".
const Language& Language::ofDevice(std::string setting) {
    std::ranges::replace(setting, '_', '-');
    const auto isSet = [&](std::string_view code) {
        return !code.empty() && setting.starts_with(code) &&
               (setting.size() == code.size() || !std::isalpha(uint8_t(setting[code.size()])));
    };
    for (const Language& language : Languages)
        if (isSet(language.code) || isSet(language.otherCode)) return language;
    // Runs only after all full codes have failed, or "zh-TW" would end at the "zh" of "zh-CN".
    // "zh-SG" does end there, as the simplified entry stands first.
    for (const Language& language : Languages)  // as spoken in another country
        if (isSet(language.code.substr(0, language.code.find('-')))) return language;
    return Languages[0];
}

}  // namespace engine
