#pragma once
#include <string>
#include <string_view>

#include "core/l10n/LocalizationManager.h"

namespace Runtime {

/// The text of a key in the player's language.
inline std::string Words(std::string_view key) { return LocalizationManager::GetLocalize(key); }

inline std::string InColor(std::string_view color, const std::string& text) {
    return "<color=" + std::string(color) + ">" + text + "</color>";
}

}  // namespace Runtime
