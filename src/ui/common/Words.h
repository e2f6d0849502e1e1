#pragma once
#include <string>
#include <string_view>

#include "core/l10n/LocalizationManager.h"

namespace Runtime {

/// The text of a key in the player's language.
inline std::string Words(std::string_view key) { return LocalizationManager::GetLocalize(key); }

/// "Lv.3"
inline std::string LevelText(int level) { return LocalizationManager::GetLevel(std::to_string(level)); }
/// "Lv.3/10"
inline std::string LevelText(int level, int highest) {
    return LocalizationManager::GetLevel(std::to_string(level) + "/" + std::to_string(highest));
}

inline std::string InColor(std::string_view color, const std::string& text) {
    return "<color=" + std::string(color) + ">" + text + "</color>";
}

}  // namespace Runtime
