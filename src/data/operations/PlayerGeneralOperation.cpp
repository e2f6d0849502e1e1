#include "data/operations/PlayerGeneralOperation.h"

#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerShopData.h"

namespace Runtime {

PlayerGeneralOperation::PlayerGeneralOperation(engine::Ref<PlayerGeneralData> data,
                                               engine::Ref<PlayerShopData> shopData)
    : _data(std::move(data)), _shopData(std::move(shopData)) {
    if (!_data->EventBadges) _data->EventBadges = decltype(_data->EventBadges)::make();
    if (!_data->ReceivedGiftCodes) _data->ReceivedGiftCodes = decltype(_data->ReceivedGiftCodes)::make();
}

engine::DateTime PlayerGeneralOperation::LastedTimeOnline() const { return _data->LastedTimeOnline; }
engine::DateTime PlayerGeneralOperation::GeneralLastTimeOnline() const { return _data->GeneralLastOnlineTime; }
void PlayerGeneralOperation::SetLastOnlineTime(engine::DateTime dateTime) { _data->LastedTimeOnline = dateTime; }
void PlayerGeneralOperation::SetLastOnlineTimeWorldEvent(engine::DateTime dateTime) {
    _data->LastedTimeOnlineWorldEvent = dateTime;
}
void PlayerGeneralOperation::SetGeneralLastOnlineTime(engine::DateTime dateTime) {
    _data->GeneralLastOnlineTime = dateTime;
}
void PlayerGeneralOperation::UpdateCurrentOfflineTime() {}
void PlayerGeneralOperation::UpdateCurrentOfflineTimeWorldEvent() {}
double PlayerGeneralOperation::GetOfflineTimeInSeconds(bool) const { return {}; }
bool PlayerGeneralOperation::IsEnoughTimeToShowOffline(bool) const { return {}; }
int PlayerGeneralOperation::DaysOfPlaying() const { return int(_data->DaysOfPlaying); }
void PlayerGeneralOperation::AddSecondsOfPlaying(float) {}
bool PlayerGeneralOperation::IsBoostingAds() const { return {}; }
double PlayerGeneralOperation::GetRemainBoostAdsTotalSeconds() const { return {}; }
void PlayerGeneralOperation::SetBoostAdsTime(float, bool) {}
int PlayerGeneralOperation::NumberWatchedAds() const { return _data->WatchedRewardedAdsTime; }
void PlayerGeneralOperation::SetWatchedAds(bool) {}
bool PlayerGeneralOperation::ShouldDisplayInterstitialAds() const { return {}; }
void PlayerGeneralOperation::CheckAndTriggerIntertitialAds(int, int) {}
EventBadge PlayerGeneralOperation::GetBadge(EventId, EventMode) const { return {}; }
engine::Map<int32_t, int32_t> PlayerGeneralOperation::GetBadges(EventId) const { return {}; }
bool PlayerGeneralOperation::TrySetBadge(EventId, EventMode, EventBadge) { return {}; }
bool PlayerGeneralOperation::IsReceivedLoggedInRewards() const { return _data->IsReceivedLoggedInReward; }
void PlayerGeneralOperation::SetReceiveLoginReward() { _data->IsReceivedLoggedInReward = true; }
bool PlayerGeneralOperation::IsReceiveGiftCode(const std::string&) const { return {}; }
void PlayerGeneralOperation::ReceiveGiftCode(const std::string& code) { _data->ReceivedGiftCodes.add(code); }
void PlayerGeneralOperation::ClearGiftCodes() { _data->ReceivedGiftCodes.clear(); }
bool PlayerGeneralOperation::ClaimedDiscordJoin() const { return _data->ClaimedDiscordReward; }
void PlayerGeneralOperation::ClaimJoinDiscord() {}
bool PlayerGeneralOperation::ClaimedFacebookJoin() const { return _data->ClaimedFacebookReward; }
void PlayerGeneralOperation::ClaimJoinFacebook() {}
int PlayerGeneralOperation::NumberOfWatchedInvestorAds() const { return _data->WatchedInvestorAds; }
void PlayerGeneralOperation::WatchInvestorAds() { ++_data->WatchedInvestorAds; }
int64_t PlayerGeneralOperation::NumberEnteredGame() const { return _data->EnteredGame; }
void PlayerGeneralOperation::IncreaseEnteredGame() { ++_data->EnteredGame; }
int PlayerGeneralOperation::UserTrackingVersionId() const { return _data->UserTrackingVersionId; }
int PlayerGeneralOperation::SetUserTrackingVersionId() { return _data->UserTrackingVersionId = 2; }

}  // namespace Runtime
