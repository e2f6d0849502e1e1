#pragma once
#include <string>
#include <string_view>

namespace Runtime {

/// The game's texts in the player's language. Those that code asks for are listed in `LocalizeKeys`; templates write
/// the key itself.
struct LocalizationManager {
    static std::string GetLocalize(std::string_view key);
    static std::string GetLevel(std::string_view level);  ///< "Lv.3" of "3"

    /// Chooses the language that the player picked, else that of the device, else English.
    static void InitSelectedLocale();
    static void SetLanguage(const std::string& language);  ///< and remembers it
    static std::string SelectedLocale();

    /// Languages into which the opening film isn't translated.
    static bool IsInSkipCutsceneLocale();
};

}  // namespace Runtime
