#pragma once
#include <functional>
#include <string>

#include "core/types/Resources.h"

namespace Runtime {

/// What services, texts and windows must know of the loaded player. The save manager fills it in; before that the
/// answers are those of a new player.
struct CurrentPlayer {
    static inline std::function<std::string()> PlayerId = [] { return std::string(); };
    static inline std::function<int()> WorldId = [] { return 1; };
    static inline std::function<int()> StageId = [] { return 1; };
    static inline std::function<int()> EventOfferVisualId = [] { return 1; };
    static inline std::function<RarityType()> FlagRarity = [] { return RarityType::Common; };  ///< of all looting flags
    static inline std::function<bool()> IsInEventOffer = [] { return false; };  ///< plays in the event's map now
};

/// The same for the settings of this device.
struct CurrentSettings {
    static inline std::function<int()> MusicLevel = [] { return 5; };  ///< 0 to 5, as SoundLevel
    static inline std::function<int()> SoundLevel = [] { return 5; };
    static inline std::function<bool()> Vibrates = [] { return true; };
    static inline std::function<std::string()> Language = [] { return std::string(); };  ///< empty: the device's
    static inline std::function<void(const std::string&)> SaveLanguage = [](const std::string&) {};
};

}  // namespace Runtime
