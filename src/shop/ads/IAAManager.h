#pragma once
#include <functional>
#include <string>

#include "core/types/Products.h"
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Advertisements that pay. One is kept loaded; a skip ticket pays without it.
class IAAManager : public engine::Shared {
public:
    using Callback = std::function<void(bool isSucceed)>;

    engine::Task<> Initialize(std::string userId);
    bool IsRewardedAdsReady() const;
    /// False when there is none to show. Else the callback learns whether the player has earned the reward; it may be
    /// called at once.
    bool ShowAdsRewards(RewardAdsType rewardType, Callback callback, int sourceId, int sourceValue);
    /// Nobody sees ads that pay nothing.
    void ShowInterstitial(IntertisialAdsType) {}

private:
    void OnStarted();
    void OnLoadFailed();
    void OnRewarded();
    void CheckCompensate();
    void Answer(bool isSucceed);

    bool _isStarted = false;
    int _retries = 0;  ///< failed loads in a row
    Callback _callback;
    double _startWatchTime = 0;
    bool _compensated = true;
};

}  // namespace Runtime
