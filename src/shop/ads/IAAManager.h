#pragma once
#include <functional>
#include <string>

#include "core/types/Products.h"
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Advertisements that pay.
class IAAManager : public engine::Shared {
public:
    engine::Task<> Initialize(std::string /*userId*/) { return {}; }
    /// False when there is none to show. Else the callback learns whether the player has earned the reward; it may be
    /// called at once.
    bool ShowAdsRewards(RewardAdsType, std::function<void(bool isSucceed)>, int /*sourceId*/, int /*sourceValue*/) {
        return false;
    }
    void ShowInterstitial(IntertisialAdsType) {}
};

}  // namespace Runtime
