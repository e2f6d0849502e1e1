/*
 * Looks up the identifiers of the ad service in the engine's settings at each call and keeps none.
 * The key goes through `secret`, the others through `text` with a plain word beside the name.
 */
#include "core/config/GameConfig.h"

#include "engine/base/The.h"
#include "engine/services/Settings.h"

namespace Runtime {

using engine::Settings;
using engine::the;

COMPONENT(GameConfig);

std::string GameConfig::ApplovinSdkKey() { return the<Settings>().secret("ads.key"); }
std::string GameConfig::ApplovinRewardUnitAdId() { return the<Settings>().text("ads.rewarded_unit", "rewarded"); }
std::string GameConfig::ApplovinInterstitialAdUnitId() {
    return the<Settings>().text("ads.interstitial_unit", "interstitial");
}
std::string GameConfig::AdPlatform() { return the<Settings>().text("ads.platform", "test"); }

}  // namespace Runtime
