#include "shop/ads/IAAManager.h"

#include <cmath>

#include "core/Get.h"
#include "core/config/GameConfig.h"
#include "core/util/StringExtensions.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/save/SaveLoadManager.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/Ads.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Ads;
using engine::the;

static std::string Unit() { return GameConfig::ApplovinRewardUnitAdId(); }

engine::Task<> IAAManager::Initialize(std::string userId) {
    the<Ads>().started.add([this] { OnStarted(); });
    the<Ads>().start(GameConfig::ApplovinSdkKey(), userId);
    const double end = the<engine::FrameLoop>().realTime() + 15;
    co_await engine::waitUntil([this, end] { return _isStarted || the<engine::FrameLoop>().realTime() > end; });
}

void IAAManager::OnStarted() {
    _isStarted = true;
    Ads& ads = the<Ads>();
    ads.loaded.add([this](const Ads::Impression&) { _retries = 0; });
    ads.loadFailed.add([this](const Ads::Impression&) { OnLoadFailed(); });
    ads.displayed.add([this](const Ads::Impression&) {
        _startWatchTime = the<engine::FrameLoop>().realTime();
        _compensated = false;
    });
    ads.displayFailed.add([this](const Ads::Impression&) {
        the<Ads>().load(Unit());
        Answer(false);
    });
    ads.hidden.add([this](const Ads::Impression&) {
        the<Ads>().load(Unit());
        CheckCompensate();
    });
    ads.rewardReceived.add([this](const Ads::Impression&) { OnRewarded(); });
    ads.load(Unit());
}

void IAAManager::OnLoadFailed() {
    const float delay = std::exp2(float(std::min(4, ++_retries)));
    engine::run([](float seconds) -> engine::Task<> {
        co_await engine::delay(seconds);
        the<Ads>().load(Unit());
    }(delay));
}

bool IAAManager::IsRewardedAdsReady() const { return _isStarted && the<Ads>().isReady(Unit()); }

bool IAAManager::ShowAdsRewards(RewardAdsType rewardType, Callback callback, int, int) {
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    if (purse.IsEnoughResource(MoneyType::SkipAds, 1)) {
        purse.RemoveResource(MoneyType::SkipAds, 1, ResourceSpendSourceType::WatchAds,
                             std::string(engine::enumName(rewardType)), true);
        Get<QuestManager>().UpdateQuests(QuestType::WatchAds, 0, 1);
        Get<SaveLoadManager>().Save(false, false);
        callback(true);
        return true;
    }
    if (!IsRewardedAdsReady()) return false;
    _callback = std::move(callback);
    the<Ads>().show(Unit(), StringExtensions::SnakeCase(engine::enumName(rewardType)));
    return true;
}

void IAAManager::OnRewarded() {
    CheckCompensate();
    Get<SaveLoadManager>().PlayerGeneralOperation->SetWatchedAds(true);
    Get<SaveLoadManager>().Save(false, false);
    Get<QuestManager>().UpdateQuests(QuestType::WatchAds, 0, 1);
    Answer(true);
}

/// Boosts that run go on for as long as the ad took.
void IAAManager::CheckCompensate() {
    if (std::exchange(_compensated, true)) return;
    const double elapsed = the<engine::FrameLoop>().realTime() - _startWatchTime;
    Get<SaveLoadManager>().PlayerGeneralOperation->SetBoostAdsTime(float(elapsed), true);
    Get<SaveLoadManager>().Save(false, false);
}

void IAAManager::Answer(bool isSucceed) {
    if (const Callback callback = std::exchange(_callback, nullptr)) callback(isSucceed);
}

}  // namespace Runtime
