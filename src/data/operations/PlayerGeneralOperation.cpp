/*
 * Reads and changes the player's general document: time away, play time, ad state, event badges,
 * gift codes and one-time claims. Time away is handled by two separate absences, one for the world
 * event and one for the rest, and callers choose between them with a flag. Ads depend on several
 * methods together: one turns interstitials on, one stamps the last ad shown, and a third weighs
 * both against purchases, tutorial progress and a cooldown. Changes are made in the document in
 * memory, and none of the methods here saves it.
 */
#include "data/operations/PlayerGeneralOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/time/TimeManager.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/text/Culture.h"

namespace Runtime {
// The initializers read through the member _data because the parameter has already been moved
// from. That works because _data is declared before the two absences in the class, so keep that
// order.
PlayerGeneralOperation::PlayerGeneralOperation(engine::Ref<PlayerGeneralData> data,
                                               engine::Ref<PlayerShopData> shopData)
    : _data(std::move(data)),
      _shopData(std::move(shopData)),
      _absence(_data->LastedTimeOnline),
      _absenceWorldEvent(_data->LastedTimeOnlineWorldEvent) {
    // Badges and gift codes may be null in the document. They are created here because later
    // methods look up, iterate and add without checking.
    if (!_data->EventBadges) _data->EventBadges = decltype(_data->EventBadges)::make();
    if (!_data->ReceivedGiftCodes) _data->ReceivedGiftCodes = decltype(_data->ReceivedGiftCodes)::make();
    // Both absences are ended at the present time during construction, so the time away can be
    // asked for right after it.
    UpdateCurrentOfflineTime();
    UpdateCurrentOfflineTimeWorldEvent();
}

engine::DateTime PlayerGeneralOperation::LastedTimeOnline() const { return _data->LastedTimeOnline; }
engine::DateTime PlayerGeneralOperation::GeneralLastTimeOnline() const { return _data->GeneralLastOnlineTime; }
void PlayerGeneralOperation::SetLastOnlineTime(engine::DateTime dateTime) { _absence.SeePlayerAt(dateTime); }
void PlayerGeneralOperation::SetLastOnlineTimeWorldEvent(engine::DateTime dateTime) {
    _absenceWorldEvent.SeePlayerAt(dateTime);
}
// The clock record is optional. When there is one, its Seen time is kept equal to the general last
// online time.
void PlayerGeneralOperation::SetGeneralLastOnlineTime(engine::DateTime dateTime) {
    _data->GeneralLastOnlineTime = dateTime;
    if (_data->Clock) _data->Clock->Seen = dateTime;
}
void PlayerGeneralOperation::UpdateCurrentOfflineTime() { _absence.EndAt(Get<TimeManager>().Now()); }
void PlayerGeneralOperation::UpdateCurrentOfflineTimeWorldEvent() {
    _absenceWorldEvent.EndAt(Get<TimeManager>().Now());
}
// Restarts just the chosen absence; the other one keeps its time.
void PlayerGeneralOperation::RestartOfflineTime(bool isInWorldEvent) {
    (isInWorldEvent ? _absenceWorldEvent : _absence).RestartAt(Get<TimeManager>().Now());
}
double PlayerGeneralOperation::GetOfflineTimeInSeconds(bool isInEvent) const {
    return (isInEvent ? _absenceWorldEvent : _absence).Seconds();
}
// The limit is configured in minutes and compared in seconds, and reaching it exactly is enough:
// with minOfflineMinutes at 5, 300 seconds passes and 299 does not.
bool PlayerGeneralOperation::IsEnoughTimeToShowOffline(bool isInWorldEvent) const {
    const DefaultConfigItem& defaults = Get<DataConfigManager>().GetData<DefaultConfig>()->Data();
    return GetOfflineTimeInSeconds(isInWorldEvent) >= defaults.minOfflineMinutes * 60;
}

int PlayerGeneralOperation::DaysOfPlaying() const { return int(_data->DaysOfPlaying); }
// Adds to the total play time on each call, but counts a day only when the present day interval is
// later than the one last recorded.
void PlayerGeneralOperation::AddSecondsOfPlaying(float seconds) {
    constexpr int DAY = 86400;
    _data->SecondsOfPlaying += seconds;
    const TimeManager& time = Get<TimeManager>();
    // A clock that was turned back also ends here, so no day is counted twice that way. A long gap
    // still adds one day: if the last record is in interval 10 and now is in 12, DaysOfPlaying
    // grows by 1, not by 2.
    if (time.GetTimeInInterval(_data->LastTimeRecordDaysOfPlaying, DAY) >= time.NowInInterval(DAY)) return;
    _data->DaysOfPlaying += 1;
    _data->LastTimeRecordDaysOfPlaying = time.Now();
}

bool PlayerGeneralOperation::IsBoostingAds() const { return _data->EndBoostAdsTime >= Get<TimeManager>().Now(); }
double PlayerGeneralOperation::GetRemainBoostAdsTotalSeconds() const {
    return (_data->EndBoostAdsTime - Get<TimeManager>().Now()).totalSeconds();
}
// A running boost is extended from its end, not from now: with 100 seconds left, adding 50 leaves
// 150. A boost that is over restarts from now, so the time since it ended is not taken off the new
// one.
void PlayerGeneralOperation::SetBoostAdsTime(float seconds, bool ifNotIgnore) {
    const bool isRunning = _data->EndBoostAdsTime > Get<TimeManager>().Now();
    // With no boost to extend, this leaves the end time alone and publishes nothing.
    if (!isRunning && ifNotIgnore) return;
    _data->EndBoostAdsTime =
        (isRunning ? _data->EndBoostAdsTime : Get<TimeManager>().Now()) + engine::TimeSpan::fromSeconds(seconds);
    WorldMessenger::Publish(BoostAdsScope{}, UpdateBoostAdsMessage{});
}

int PlayerGeneralOperation::NumberWatchedAds() const { return _data->WatchedRewardedAdsTime; }
void PlayerGeneralOperation::SetWatchedAds(bool isRewarded) {
    if (isRewarded) ++_data->WatchedRewardedAdsTime;
    // Stamped for both kinds of ad, so a rewarded ad also restarts the cooldown that
    // ShouldDisplayInterstitialAds measures.
    _data->LastTimeShowAds = Get<TimeManager>().Now();
}

// Each condition must hold: ads enabled remotely, nothing bought, the trigger set, the vault
// tutorial completed and the cooldown passed. The cooldown must be exceeded, not just reached.
bool PlayerGeneralOperation::ShouldDisplayInterstitialAds() const {
    const auto& bought = _shopData->IAPBought;
    // The purchase map may be null, which counts as not having paid. An entry with a count of 0
    // doesn't count as a purchase either.
    const bool hasPaid =
        bought && std::any_of(bought.begin(), bought.end(), [](const auto& product) { return product.second > 0; });
    return Get<RemoteConfigManager>().GetEnableInterstitialAds() && !hasPaid && _data->TriggeredIntertitialAds &&
           Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(TutorialId::UNLOCK_VAULT) &&
           (Get<TimeManager>().Now() - _data->LastTimeShowAds).totalSeconds() > Constants::INTERSTITAL_ADS_COOLDOWN;
}

// This can only turn the trigger on. Once it is set, watching more rewarded ads does not take it
// back.
void PlayerGeneralOperation::CheckAndTriggerIntertitialAds(int worldId, int stageId) {
    if (worldId == TutorialConstants::UNLOCK_INTERSTITIAL_ADS_WORLD_ID &&
        stageId == TutorialConstants::GetUnlockInterstitialAdsStageId() &&
        _data->WatchedRewardedAdsTime < Constants::NUMBER_AVOID_INTERSTITIAL_ADS)
        _data->TriggeredIntertitialAds = true;
}

EventBadge PlayerGeneralOperation::GetBadge(EventId eventId, EventMode eventMode) const {
    const int32_t* badge = _data->EventBadges.find(EventIdExtenstions::GetBadgeId(eventId, eventMode));
    return badge ? EventBadge(*badge) : EventBadge::None;
}

// Collects one event's badges into a new map, still keyed by the full badge id.
engine::Map<int32_t, int32_t> PlayerGeneralOperation::GetBadges(EventId eventId) const {
    const int first = EventIdExtenstions::GetBadgeId(eventId, EventMode::None);
    auto badges = engine::Map<int32_t, int32_t>::make();
    // An event owns the nine ids after its None id. If that id were 30, badges 31 to 39 are taken,
    // while 30 itself and 40 are left out. A mode whose id lies further away would be missed.
    for (const auto& [id, badge] : _data->EventBadges)
        if (id > first && id < first + 10) badges[id] = badge;
    return badges;
}

// A badge can only rise here. Setting an equal or lower one changes nothing, and a missing badge
// compares as None, so setting None returns false too.
bool PlayerGeneralOperation::TrySetBadge(EventId eventId, EventMode mode, EventBadge badge) {
    if (badge <= GetBadge(eventId, mode)) return false;
    _data->EventBadges[EventIdExtenstions::GetBadgeId(eventId, mode)] = int32_t(badge);
    return true;
}

bool PlayerGeneralOperation::IsReceivedLoggedInRewards() const { return _data->IsReceivedLoggedInReward; }
void PlayerGeneralOperation::SetReceiveLoginReward() { _data->IsReceivedLoggedInReward = true; }

// Both sides are lowered for each comparison, so a stored "Gift1" matches an entered "GIFT1".
bool PlayerGeneralOperation::IsReceiveGiftCode(const std::string& code) const {
    const auto& codes = _data->ReceivedGiftCodes;
    return std::any_of(codes.begin(), codes.end(),
                       [&](const std::string& received) { return engine::lower(received) == engine::lower(code); });
}
// Stores the code as it was given; the lookup takes care of letter case. It does not look for an
// earlier entry, so ask IsReceiveGiftCode first.
void PlayerGeneralOperation::ReceiveGiftCode(const std::string& code) { _data->ReceivedGiftCodes.add(code); }
void PlayerGeneralOperation::ClearGiftCodes() { _data->ReceivedGiftCodes.clear(); }
bool PlayerGeneralOperation::ClaimedDiscordJoin() const { return _data->ClaimedDiscordReward; }
// The flag is set before the message goes out, so a listener that reads it back sees the claim.
void PlayerGeneralOperation::ClaimJoinDiscord() {
    _data->ClaimedDiscordReward = true;
    WorldMessenger::Publish(DataScope{}, UpdateOtherDataMessage{});
}
bool PlayerGeneralOperation::ClaimedFacebookJoin() const { return _data->ClaimedFacebookReward; }
void PlayerGeneralOperation::ClaimJoinFacebook() {
    _data->ClaimedFacebookReward = true;
    WorldMessenger::Publish(DataScope{}, UpdateOtherDataMessage{});
}
int PlayerGeneralOperation::NumberOfWatchedInvestorAds() const { return _data->WatchedInvestorAds; }
void PlayerGeneralOperation::WatchInvestorAds() { ++_data->WatchedInvestorAds; }
int64_t PlayerGeneralOperation::NumberEnteredGame() const { return _data->EnteredGame; }
void PlayerGeneralOperation::IncreaseEnteredGame() { ++_data->EnteredGame; }
int PlayerGeneralOperation::UserTrackingVersionId() const { return _data->UserTrackingVersionId; }
// Stores the fixed number 2 and returns that same value, so the caller needs no second read.
int PlayerGeneralOperation::SetUserTrackingVersionId() { return _data->UserTrackingVersionId = 2; }

}  // namespace Runtime
