/*
 * Connects the game with the ad service for rewarded and interstitial ads. Initialize starts the
 * service; OnStarted then subscribes to its events and loads one ad of each kind, and a new load
 * follows whenever an ad is hidden or fails to display. ShowAdsRewards either settles the request
 * at once with a skip ticket or stores callback, placement and viewer and shows an ad. The later
 * events lead to Answer, which hands the stored callback its result once.
 */
#include "shop/ads/IAAManager.h"

#include <cmath>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/GameConfig.h"
#include "core/messages/ShopMessages.h"
#include "core/tracking/FirebaseManager.h"
#include "core/types/ProductExtensions.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/Ads.h"
#include "engine/services/Tracking.h"
#include "engine/task/Scheduler.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ads;
using engine::the;

namespace {

std::string Unit() { return GameConfig::ApplovinRewardUnitAdId(); }
std::string InterstitialUnit() { return GameConfig::ApplovinInterstitialAdUnitId(); }
// The unit alone tells the two kinds of ad apart, which is why Initialize refuses equal units.
bool IsRewarded(const Ads::Impression& ad) { return ad.unit == Unit(); }

void LoadAd(bool isRewarded) {
    if (isRewarded)
        the<Ads>().load(Unit());
    else
        the<Ads>().load(InterstitialUnit(), Ads::Kind::Interstitial);
}

engine::Task<> LoadAdAfter(float seconds, bool isRewarded) {
    co_await engine::delay(seconds);
    LoadAd(isRewarded);
}

void TrackingRevenu(const Ads::Impression& ad) {
    Get<FirebaseManager>().LogAdImpression({{"ad_platform", GameConfig::AdPlatform()},
                                            {"ad_source", ad.network},
                                            {"ad_unit_name", ad.unit},
                                            {"ad_format", ad.format},
                                            {"value", ad.revenue},
                                            {"currency", "USD"},
                                            {"ad_placement", ad.placement}});
    the<engine::Attribution>().reportAdRevenue(
        ad.network, GameConfig::AdPlatform(), ad.revenue,
        {{"ad_unit", ad.unit}, {"ad_type", ad.format}, {"placement", ad.placement}});
}

}  // namespace

engine::Task<> IAAManager::Initialize(std::string userId) {
    if (Unit() == InterstitialUnit())
        throw engine::InputError("the settings ads.rewarded_unit and ads.interstitial_unit are equal");
    // Subscribed before the start, so the event can't be missed.
    the<Ads>().started.add([this] { OnStarted(); });
    the<Ads>().start(GameConfig::ApplovinSdkKey(), userId);
    // Waits at most 15 seconds of real time. The subscription stays, so a late start still enables
    // the ads.
    const double end = the<engine::FrameLoop>().realTime() + 15;
    co_await engine::waitUntil([this, end] { return _isStarted || the<engine::FrameLoop>().realTime() > end; });
    if (!_isStarted) engine::log::warning("the ads have not started in time; the game goes on without them");
}

void IAAManager::OnStarted() {
    _isStarted = true;
    Ads& ads = the<Ads>();
    using Ad = const Ads::Impression&;
    ads.loaded.add([this](Ad ad) { (IsRewarded(ad) ? _rewardedRetries : _interstitialRetries) = 0; });
    ads.loadFailed.add([this](Ad ad) { OnLoadFailed(IsRewarded(ad)); });
    ads.displayed.add([this](Ad ad) { OnDisplayed(IsRewarded(ad)); });
    ads.displayFailed.add([this](Ad ad) {
        // Cleared before Answer, so that the callback may already ask for another ad.
        _isShowingRewardedAd = false;
        LoadAd(IsRewarded(ad));
        if (IsRewarded(ad)) Answer(false);
    });
    ads.hidden.add([this](Ad ad) {
        _isShowingRewardedAd = false;
        LoadAd(IsRewarded(ad));
        // Covers an ad that is closed without a reward: the time it took is still made up for.
        if (IsRewarded(ad)) CheckCompensate();
    });
    ads.rewardReceived.add([this](Ad ad) {
        if (IsRewarded(ad)) OnRewarded();
    });
    ads.revenuePaid.add([](Ad ad) { TrackingRevenu(ad); });
    LoadAd(true);
    LoadAd(false);
}

// Waits longer after each failure in a row: 2, 4, 8, then 16 seconds at most for rewarded ads, and
// up to 64 for interstitials. A successful load sets the counter back to 0.
void IAAManager::OnLoadFailed(bool isRewarded) {
    const int doublings = isRewarded ? std::min(4, ++_rewardedRetries) : std::min(6, ++_interstitialRetries);
    engine::run(LoadAdAfter(std::exp2(float(doublings)), isRewarded));
}

void IAAManager::OnDisplayed(bool isRewarded) {
    if (isRewarded) {
        _startWatchTime = the<engine::FrameLoop>().realTime();
        // Arms CheckCompensate for this ad, together with the start time above.
        _compensated = false;
        return;
    }
    Get<SaveLoadManager>().PlayerGeneralOperation->SetWatchedAds(false);
    Get<SaveLoadManager>().Save(false, false);
    WorldMessenger::Publish(IAAScope{}, DisplayedInterstitialAds{});
}

void IAAManager::ShowInterstitial(IntertisialAdsType type) {
    if (_isStarted && the<Ads>().isReady(InterstitialUnit()))
        the<Ads>().show(InterstitialUnit(), StringExtensions::SnakeCase(engine::enumName(type)));
}

bool IAAManager::IsRewardedAdsReady() const { return _isStarted && the<Ads>().isReady(Unit()); }

bool IAAManager::ShowAdsRewards(RewardAdsType rewardType, Callback callback, int, int) {
    // The second half of a double tap spends no ticket and starts no ad: the first one has its answer, or it is coming.
    constexpr double DOUBLE_TAP = 0.4;
    const double now = engine::frameTime().unscaledTime;
    // After a ticket spent at 10.0, a tap at 10.3 for the same type is swallowed, while one at
    // 10.5 counts as new. True tells the caller that no notice about missing ads is needed.
    if (_isShowingRewardedAd || (rewardType == _ticketType && now < _ticketTime + DOUBLE_TAP)) return true;
    const std::string placement = StringExtensions::SnakeCase(engine::enumName(rewardType));
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    // Tickets come before the readiness check, so they also work when no ad is loaded.
    if (purse.IsEnoughResource(MoneyType::SkipAds, 1)) {
        _ticketType = rewardType;
        _ticketTime = now;
        purse.RemoveResource(MoneyType::SkipAds, 1, ResourceSpendSourceType::WatchAds,
                             std::string(engine::enumName(rewardType)), true);
        Get<QuestManager>().UpdateQuests(QuestType::WatchAds, 0, 1);
        Get<SaveLoadManager>().Save(false, false);
        callback({placement, true, true});
        return true;
    }
    // Returns before any member is changed, and the given callback is dropped uncalled.
    if (!IsRewardedAdsReady()) return false;
    // Callback, placement, viewer and flag are set before show, because the ad's events read them.
    _callback = std::move(callback);
    _placement = placement;
    _viewer = Get<SaveLoadManager>().PlayerData->Auth()->RegisterTime;
    _isShowingRewardedAd = true;
    the<Ads>().show(Unit(), placement);
    return true;
}

// There are two ways to fail, an ad that can't be shown and one that ends without success, and
// both lead to the same toast.
void IAAManager::WatchFor(RewardAdsType rewardType, Callback onEarned) {
    const auto onEnd = [onEarned](const IAACallbackData& result) {
        result.isSucceed ? onEarned(result) : UIManager::ShowNoAdsToast();
    };
    if (!ShowAdsRewards(rewardType, onEnd, 0, 0)) UIManager::ShowNoAdsToast();
}

/// Another player was loaded meanwhile, whom the ad owes nothing.
bool IAAManager::HasLostViewer() const {
    // The registration time serves as the player's identity. Having no player loaded counts as
    // lost too.
    const engine::Ref<PlayerData> player = Get<SaveLoadManager>().PlayerData;
    return !player || player->Auth()->RegisterTime != _viewer;
}

void IAAManager::OnRewarded() {
    // Answer drops the callback uncalled here, as it checks the viewer again itself.
    if (HasLostViewer()) return Answer(false);
    CheckCompensate();
    Get<SaveLoadManager>().PlayerGeneralOperation->SetWatchedAds(true);
    PlayerEventOfferOperation& eventWorld = *Get<SaveLoadManager>().PlayerEventOfferOperation;
    if (eventWorld.IsInEvent()) eventWorld.SetWatchedAds(true);
    Get<SaveLoadManager>().Save(false, false);
    Get<QuestManager>().UpdateQuests(QuestType::WatchAds, 0, 1);
    Answer(true);
}

/// Boosts that run go on for as long as the ad took.
void IAAManager::CheckCompensate() {
    // Runs once per displayed ad, at the reward or at the hiding, whichever comes first. Displayed
    // at 100 and rewarded at 130, the ad gives 30 seconds; hiding it at 135 adds nothing. The flag
    // starts out true, so nothing happens before a first display.
    if (std::exchange(_compensated, true) || HasLostViewer()) return;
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
    // Emptied before the call, so a second event can't pay again and a new request made inside the
    // callback keeps its own.
    const Callback callback = std::exchange(_callback, nullptr);
    if (callback && !HasLostViewer()) callback({_placement, isSucceed, false});
    // Asked for after the callback, so that the save includes what it granted.
    if (isSucceed) Get<SaveLoadManager>().SaveAtEndOfFrame();  // phones like to end a game right after an ad
}

}  // namespace Runtime
