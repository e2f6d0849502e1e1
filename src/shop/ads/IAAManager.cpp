#include "shop/ads/IAAManager.h"

#include <cmath>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/config/GameConfig.h"
#include "core/types/ProductExtensions.h"
#include "core/util/StringExtensions.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/Ads.h"
#include "engine/task/Scheduler.h"
#include "gameplay/stage/GameplayManager.h"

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
    const std::string placement = StringExtensions::SnakeCase(engine::enumName(rewardType));
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    if (purse.IsEnoughResource(MoneyType::SkipAds, 1)) {
        purse.RemoveResource(MoneyType::SkipAds, 1, ResourceSpendSourceType::WatchAds,
                             std::string(engine::enumName(rewardType)), true);
        Get<QuestManager>().UpdateQuests(QuestType::WatchAds, 0, 1);
        Get<SaveLoadManager>().Save(false, false);
        callback({placement, true, true});
        return true;
    }
    if (!IsRewardedAdsReady()) return false;
    _callback = std::move(callback);
    _placement = placement;
    the<Ads>().show(Unit(), placement);
    return true;
}

void IAAManager::WatchFor(RewardAdsType rewardType, Callback onEarned) {
    const auto onEnd = [onEarned](const IAACallbackData& result) {
        if (result.isSucceed) onEarned(result);
    };
    if (!ShowAdsRewards(rewardType, onEnd, 0, 0)) UIManager::ShowNoAdsToast();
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
    const float elapsed = float(the<engine::FrameLoop>().realTime() - _startWatchTime);
    SaveLoadManager& save = Get<SaveLoadManager>();
    save.PlayerGeneralOperation->SetBoostAdsTime(elapsed, true);
    save.PlayerEventOfferOperation->SetBoostAdsTime(elapsed, true);
    for (const NormalProductId boost : NormalProductIdExtensions::BoostProfitIds())
        save.PlayerShopOperation->StartBoostProfitBuyTime(boost, elapsed, Get<GameplayManager>().IsInEventWorld(),
                                                          true);
    save.Save(false, false);
}

void IAAManager::Answer(bool isSucceed) {
    if (const Callback callback = std::exchange(_callback, nullptr)) callback({_placement, isSucceed, false});
}

}  // namespace Runtime
