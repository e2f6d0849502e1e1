#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace Runtime {

/// Switches of this build and identifiers of outside services. The identifiers come from the settings of the
/// installation, keys from the environment only.
class GameConfig : public engine::Component {
public:
    static constexpr float OneSecondInGame = 1;

    bool allowSaveLoadDevice = true;      ///< documents are kept on the device
    bool allowHashBeforeSaveLoad = true;  ///< unchanged documents aren't written again

    static std::string ApplovinSdkKey();
    static std::string ApplovinRewardUnitAdId();
    static std::string ApplovinInterstitialAdUnitId();
    static std::string AdPlatform();  ///< who brings the ads, for analytics

    FIELDS(GameConfig, allowSaveLoadDevice, allowHashBeforeSaveLoad)
};

}  // namespace Runtime
