#pragma once
#include <set>
#include <string>
#include <vector>

#include "core/config/SeasonConfigs.h"
#include "core/types/Events.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PVPRankingRemoteConfig;
struct RemoteGeneralConfig;
struct SocialRemoteConfig;
struct WorldBalanceRemoteConfigCollection;

/// What the makers of the game can change without a new version: switches, numbers, and the calendars of all events.
/// Fetched once at the launch; before that everything is off and every calendar empty. A value that can't be read is
/// an error in the log and counts as not set.
class RemoteConfigManager : public engine::Shared {
public:
    /// Ends after a failed fetch, too: then the built-in defaults hold.
    engine::Task<> Initialize();

    std::string GetGameLowestVersion() const;
    std::string GetGameNewestVersion() const;
    std::string GetRegionCode() const;
    bool GetEnableInterstitialAds() const { return GetBool("enable_interstitial_ads"); }
    bool GetIAPEnableForReview() const { return GetBool("game_enable_iap_for_review"); }
    bool GetEnableFastUpgradeStall() const { return GetBool("enable_improve_ads"); }
    bool GetEnableGiftCode() const { return GetBool("enable_gift_code"); }
    bool GetEnableHelpCenterContactUs() const { return GetBool("help_center"); }
    double GetIAPTrackingFactor() const;
    int64_t GetAutoSaveDelay() const { return GetInteger("auto_save_delay"); }  ///< seconds; 0: never
    bool IsAutoSaveEnabled() const { return GetAutoSaveDelay() > 0; }
    int GetPlayerPlatformId() const { return int(GetInteger("player_platform_id")); }
    int GetFlashSaleSkipAdsType() const { return int(GetInteger("flash_sale_skip_ads_type")); }
    int GetGiveSkipAdsType() const { return int(GetInteger("give_skip_ads_type")); }
    int GetEventSegmentType() const { return int(GetInteger("event_segment_type")); }
    int64_t GetFixingVersion() const { return GetInteger("fixing_version"); }
    int GetChangeStageModeType() const { return ChangeStageModeType; }
    int ChangeStageModeType = 0;  ///< only developers set 1, which puts the reward run between two stages

    RemoteGeneralConfig GetGeneralConfig() const;
    SocialRemoteConfig GetSocialConfig() const;
    WorldBalanceRemoteConfigCollection GetWorldBalanceRemoteConfigCollection() const;
    PVPRankingRemoteConfig GetPVPRankingRemoteConfig() const;
    PvpSeasonConfig GetPVPArenaSeason() const;

    RushEventRemoteConfig GetRushEventConfig(const std::string& rushEventConfigKey) const;
    RushEventRemoteConfig GetRushEventConfig(RushEventType rushEventType) const;
    EventTriggerSeasonConfig GetEventTriggerSeasonConfig(const std::string& key) const;
    EventTriggerSeasonConfig GetEventLoopSeasonConfig(EventId eventId) const;

    // The season that runs now, else the next one, else an empty one. The player's own seasons go before those of the
    // calendar.
    using Seasons = std::vector<EventTriggerData>;
    EventTriggerData GetEventTriggerData(const std::string& key, const Seasons& addedOnSeasonCheck = {}) const;
    EventTriggerData GetCurrentEventTriggerData(EventId eventId) const;
    PvpSeason GetCurrentRushEventSeason(RushEventType rushEventType) const;

    EventTriggerData GetBoatBreakerEventTriggerData() const { return GetEventTriggerData("boat_breaker_event"); }
    EventTriggerData GetEasterEggEventTriggerData() const { return GetEventTriggerData("easter_egg_event"); }
    EventTriggerData GetSlotMachineEventTriggerData() const { return GetEventTriggerData("slot_machine_event"); }
    EventTriggerData GetSpecialOfferEventTriggerData() const { return GetEventTriggerData("special_offer_event"); }
    EventTriggerData GetZombieHuntEventTriggerData(const Seasons& added = {}) const {
        return GetEventTriggerData("zombie_hunt_event", added);
    }
    EventTriggerData GetTournamentEventTriggerData(const Seasons& added = {}) const {
        return GetEventTriggerData("event_tournament", added);
    }
    EventTriggerData GetCurrentEventOfferSeason(const Seasons& added = {}) const {
        return GetEventTriggerData("event_offer", added);
    }

private:
    bool GetBool(const char* key) const;
    int64_t GetInteger(const char* key) const;
    std::string GetText(const std::string& key) const;
    template <class Config>
    Config Read(const std::string& key, const Config& notSet) const;

    bool _isFetchedRemoteConfig = false;
    mutable std::set<std::string> _complaints;
};

}  // namespace Runtime
