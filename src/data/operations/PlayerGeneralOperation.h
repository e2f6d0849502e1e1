#pragma once
#include <string>

#include "core/types/Events.h"
#include "data/operations/Absence.h"
#include "engine/base/Map.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct PlayerGeneralData;
struct PlayerShopData;

/// Times, counters, badges and gift codes of the player.
class PlayerGeneralOperation : public engine::Shared {
public:
    PlayerGeneralOperation(engine::Ref<PlayerGeneralData> data, engine::Ref<PlayerShopData> shopData);

    engine::DateTime LastedTimeOnline() const;
    engine::DateTime GeneralLastTimeOnline() const;
    void SetLastOnlineTime(engine::DateTime dateTime);
    void SetLastOnlineTimeWorldEvent(engine::DateTime dateTime);
    void SetGeneralLastOnlineTime(engine::DateTime dateTime);

    // How long the player was away changes only through these.
    void UpdateCurrentOfflineTime();
    void UpdateCurrentOfflineTimeWorldEvent();
    void RestartOfflineTime(bool isInWorldEvent);  ///< it was paid, or nothing was earned
    double GetOfflineTimeInSeconds(bool isInEvent) const;
    bool IsEnoughTimeToShowOffline(bool isInWorldEvent) const;

    int DaysOfPlaying() const;
    void AddSecondsOfPlaying(float seconds);

    bool IsBoostingAds() const;
    double GetRemainBoostAdsTotalSeconds() const;  ///< negative when the boost is over
    /// Starts the ad boost or adds to one that runs; `ifNotIgnore` only adds.
    void SetBoostAdsTime(float seconds, bool ifNotIgnore);

    int NumberWatchedAds() const;
    void SetWatchedAds(bool isRewarded);
    bool ShouldDisplayInterstitialAds() const;
    void CheckAndTriggerIntertitialAds(int worldId, int stageId);

    EventBadge GetBadge(EventId eventId, EventMode eventMode) const;  ///< None when there is none
    engine::Map<int32_t, int32_t> GetBadges(EventId eventId) const;
    bool TrySetBadge(EventId eventId, EventMode mode, EventBadge badge);  ///< false when it is no better

    bool IsReceivedLoggedInRewards() const;
    void SetReceiveLoginReward();
    bool IsReceiveGiftCode(const std::string& code) const;  ///< in any letter case
    void ReceiveGiftCode(const std::string& code);
    void ClearGiftCodes();

    bool ClaimedDiscordJoin() const;
    void ClaimJoinDiscord();
    bool ClaimedFacebookJoin() const;
    void ClaimJoinFacebook();

    int NumberOfWatchedInvestorAds() const;
    void WatchInvestorAds();
    int64_t NumberEnteredGame() const;
    void IncreaseEnteredGame();
    int UserTrackingVersionId() const;
    int SetUserTrackingVersionId();

private:
    engine::Ref<PlayerGeneralData> _data;
    engine::Ref<PlayerShopData> _shopData;
    Absence _absence, _absenceWorldEvent;
};

}  // namespace Runtime
