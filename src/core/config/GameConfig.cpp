#include "core/config/GameConfig.h"

#include "engine/base/The.h"
#include "engine/services/Settings.h"

namespace Runtime {

using engine::Settings;
using engine::the;

COMPONENT(GameConfig);

std::string GameConfig::ApplovinSdkKey() { return the<Settings>().secret("ads.key"); }
std::string GameConfig::ApplovinRewardUnitAdId() { return the<Settings>().text("ads.rewarded_unit"); }
std::string GameConfig::ApplovinInterstitialAdUnitId() { return the<Settings>().text("ads.interstitial_unit"); }
std::string GameConfig::GoogleWebClientId() { return the<Settings>().text("signin.client_id"); }

}  // namespace Runtime
