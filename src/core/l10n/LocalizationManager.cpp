/*
 * Looks up texts by key and keeps the saved language, the fonts and the strings in step.
 * SetLanguage saves the choice and then runs InitSelectedLocale, which reads it back and applies
 * it. Strings holds the selected locale; no copy is kept here.
 */
#include "core/l10n/LocalizationManager.h"

#include <algorithm>

#include "core/util/CurrentPlayer.h"
#include "engine/base/The.h"
#include "engine/letters/Fonts.h"
#include "engine/localize/Languages.h"
#include "engine/localize/Strings.h"
#include "engine/services/Device.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Strings;
using engine::the;

std::string LocalizationManager::GetLocalize(std::string_view key) { return the<Strings>().get(key); }

std::string LocalizationManager::GetLevel(std::string_view level) {
    return engine::formatText(GetLocalize("level_short"), level);
}

std::string LocalizationManager::SelectedLocale() { return the<Strings>().selected(); }

void LocalizationManager::InitSelectedLocale() {
    const std::string saved = CurrentSettings::Language();
    const auto& locales = Strings::locales();
    const auto chosen = std::find_if(locales.begin(), locales.end(), [&](const std::string& locale) {
        // An empty string is found in any string, so without this check an unsaved language would
        // pick the first locale.
        return !saved.empty() && locale.find(saved) != std::string::npos;
    });
    const std::string locale = chosen != locales.end() ? *chosen : the<engine::Device>().systemLanguage();
    the<engine::Fonts>().setLanguage(engine::Language::named(locale).code);  // first, for the texts change at once
    the<Strings>().select(locale);
}

void LocalizationManager::SetLanguage(const std::string& language) {
    // Must come first, as InitSelectedLocale reads the saved value, not the argument.
    CurrentSettings::SaveLanguage(language);
    InitSelectedLocale();
}

bool LocalizationManager::IsInSkipCutsceneLocale() {
    const std::string locale = SelectedLocale();
    const auto isNamed = [&](const char* language) { return locale.find(language) != std::string::npos; };
    // Part of the name is enough, so "ChineseSimplified" counts as Chinese.
    return isNamed("Japanese") || isNamed("Korean") || isNamed("Chinese") || isNamed("Russian");
}

}  // namespace Runtime
