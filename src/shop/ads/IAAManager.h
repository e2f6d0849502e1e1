#pragma once
#include <functional>
#include <string>

#include "core/types/Products.h"
#include "engine/base/Ref.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct IAACallbackData {
    std::string placementId;
    bool isSucceed = false;  ///< the reward is earned
    bool useTicket = false;  ///< a ticket was spent in place of the ad
};

/// Advertisements. One that pays is kept loaded, and one that doesn't; a skip ticket pays without any.
class IAAManager : public engine::Shared {
public:
    using Callback = std::function<void(const IAACallbackData&)>;

    engine::Task<> Initialize(std::string userId);
    bool IsRewardedAdsReady() const;
    bool IsShowingRewardedAd() const { return _isShowingRewardedAd; }  ///< or about to
    /// False when there is none to show. Else the callback learns whether the player has earned the reward; it may be
    /// called at once. While another ad is on its way nothing happens.
    bool ShowAdsRewards(RewardAdsType rewardType, Callback callback, int sourceId, int sourceValue);
    /// The usual way: tells the player when no ad can be shown, and calls only when the reward is earned.
    void WatchFor(RewardAdsType rewardType, Callback onEarned);
    void ShowInterstitial(IntertisialAdsType type);  ///< if one is loaded

private:
    void OnStarted();
    void OnLoadFailed(bool isRewarded);
    void OnDisplayed(bool isRewarded);
    void OnRewarded();
    bool HasLostViewer() const;
    void CheckCompensate();
    void Answer(bool isSucceed);

    bool _isShowingRewardedAd = false;
    RewardAdsType _ticketType{};  ///< for what the last ticket was spent
    double _ticketTime = 0;
    bool _isStarted = false;
    int _rewardedRetries = 0, _interstitialRetries = 0;  ///< failed loads in a row
    Callback _callback;
    std::string _placement;    ///< of the ad that is showing
    engine::DateTime _viewer;  ///< who began to watch it, by the time of his first start
    double _startWatchTime = 0;
    bool _compensated = true;
};

}  // namespace Runtime
