/*
 * Fetches the remote values once and answers typed questions about them. `Initialize` sets
 * defaults, tries the fetch and then raises one flag, which the basic getters ask before they
 * touch the service. Structured values pass from `GetText` through `Read`, which parses JSON and
 * falls back to a given value. Event calendars go one step further: `Current` picks a season from
 * the parsed list by the game's clock. Nothing parsed is cached, so each call reads its text
 * again.
 */
#include "core/config/RemoteConfigManager.h"

#include "core/Get.h"
#include "core/config/PVPRankingRemoteConfig.h"
#include "core/config/RemoteConfigs.h"
#include "core/config/RemoteGeneralConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "engine/services/Device.h"
#include "engine/services/RemoteConfig.h"

namespace Runtime {

using engine::the;

namespace {

constexpr double FETCH_TIMEOUT_SECONDS = 10;
constexpr float IAP_TRACKING_FACTOR = 0.8f;
constexpr const char* REGION = "RAND";

// A type without a case ends at the empty key below the switch.
std::string RushKey(RushEventType type) {
    switch (type) {
        case RushEventType::Tactical:
            return "event_rush_tactical";
        case RushEventType::Looting:
            return "event_rush_looting";
        case RushEventType::WinArena:
            return "event_rush_arena";
        case RushEventType::FeedPet:
            return "event_rush_feed_pet";
        case RushEventType::Star:
            return "event_rush_star";
        case RushEventType::EventCurrency:
            return "event_rush_event_currency";
    }
    return "";
}

// The named getters in the header spell the same keys again, so a key has to change in both
// places. Events without a calendar give an empty key, which `GetCurrentEventTriggerData` tests
// for.
std::string EventKey(EventId eventId) {
    switch (eventId) {
        case EventId::BoatBreaker:
            return "boat_breaker_event";
        case EventId::EasterEgg:
            return "easter_egg_event";
        case EventId::SlotMachine:
            return "slot_machine_event";
        case EventId::SpecialOffer:
            return "special_offer_event";
        case EventId::ZombieHunt:
            return "zombie_hunt_event";
        case EventId::WeeklyTournament:
            return "event_tournament";
        case EventId::EventOffer:
            return "event_offer";
        default:
            return "";
    }
}

/// The first one that runs, else the first that is to come, else an empty one.
template <class Season, class IsRunning>
Season Current(const std::vector<Season>& seasons, engine::DateTime now, IsRunning isRunning) {
    for (const Season& season : seasons)
        if (isRunning(season)) return season;
    // Takes the first in list order, not the nearest in time: with seasons starting in 9 and in 2
    // days, listed that way, the one in 9 days wins. Calendars should therefore be in order of
    // time.
    for (const Season& season : seasons)
        if (season.StartTime > now) return season;
    return {};
}

// Parses only to see whether it throws; the number itself is dropped.
bool IsAmount(const std::string& text) {
    try {
        StringExtensions::ParseToBigInteger(text);
        return true;
    } catch (const std::exception& problem) {
        engine::log::error(std::string("world_balance_config: ") + problem.what());
        return false;
    }
}

}  // namespace

engine::Task<> RemoteConfigManager::Initialize() {
    // Getters called during the wait below see the flag down and answer with their values for an
    // unfetched state.
    _isFetchedRemoteConfig = false;
    auto& remote = the<engine::RemoteConfig>();
    // Set before the fetch, so that these keys have a value even when it fails. Lowest and newest
    // version both equal the running one.
    remote.setDefaults({{"game_lowest_version_v2", engine::Application::Version},
                        {"game_newest_version_v2", engine::Application::Version},
                        {"region_id", REGION},
                        {"iap_tracking_factor", double(IAP_TRACKING_FACTOR)}});
    try {
        co_await remote.fetch(FETCH_TIMEOUT_SECONDS);
        remote.activate();
    } catch (const std::exception& problem) {
        engine::log::error(std::string("no remote configuration: ") + problem.what());
    }
    // Raised after a failure, too: it means that the attempt is over, not that it succeeded.
    // Otherwise the defaults set above would stay out of reach.
    _isFetchedRemoteConfig = true;
    // Looks the manager up at each call instead of capturing `this`, because the function can be
    // called after the singles are gone.
    RemoteBalance::Get = [] {
        if (!engine::has<Singles>()) return WorldBalanceRemoteConfigCollection();  // the game has ended
        return Runtime::Get<RemoteConfigManager>().GetWorldBalanceRemoteConfigCollection();
    };
}

bool RemoteConfigManager::GetBool(const char* key) const {
    return _isFetchedRemoteConfig && the<engine::RemoteConfig>().getBool(key);
}
int64_t RemoteConfigManager::GetInteger(const char* key) const {
    return _isFetchedRemoteConfig ? the<engine::RemoteConfig>().getInt64(key) : 0;
}
std::string RemoteConfigManager::GetText(const std::string& key) const {
    return _isFetchedRemoteConfig ? the<engine::RemoteConfig>().getString(key, Get<TimeManager>().Now()) : "";
}

// Until the flag is up, the installed version stands for both lowest and newest, so a comparison
// finds nothing to update.
std::string RemoteConfigManager::GetGameLowestVersion() const {
    return _isFetchedRemoteConfig ? GetText("game_lowest_version_v2") : engine::Application::Version;
}
std::string RemoteConfigManager::GetGameNewestVersion() const {
    return _isFetchedRemoteConfig ? GetText("game_newest_version_v2") : engine::Application::Version;
}
std::string RemoteConfigManager::GetRegionCode() const {
    return _isFetchedRemoteConfig ? GetText("region_id") : REGION;
}
// Both branches widen the same float, so the factor before the fetch equals the default given to
// the service.
double RemoteConfigManager::GetIAPTrackingFactor() const {
    return _isFetchedRemoteConfig ? the<engine::RemoteConfig>().getDouble("iap_tracking_factor")
                                  : double(IAP_TRACKING_FACTOR);
}

// `notSet` is returned in two cases: the parser yields no value, or something throws on the way.
// Callers therefore needn't catch malformed JSON.
template <class Config>
Config RemoteConfigManager::Read(const std::string& key, const Config& notSet) const {
    try {
        return engine::json::read<Config>(GetText(key)).value_or(notSet);
    } catch (const std::exception& problem) {
        // Once: the clocks of events ask every second.
        const std::string complaint = "Malformed " + key + " remote config: " + problem.what();
        // The set holds the whole message, so a different problem under the same key is still
        // logged once. It is mutable because the getters are const.
        if (_complaints.insert(complaint).second) engine::log::error(complaint);
        return notSet;
    }
}

RemoteGeneralConfig RemoteConfigManager::GetGeneralConfig() const {
    // A blank config before the fetch, which isn't the same as `GetDefault`, the answer for a
    // value not set afterwards.
    if (!_isFetchedRemoteConfig) return {};
    return Read("general_config", RemoteGeneralConfig::GetDefault());
}

SocialRemoteConfig RemoteConfigManager::GetSocialConfig() const {
    return Read("social_config", SocialRemoteConfig::GetDefault()).WithUrlFallbacks();
}

WorldBalanceRemoteConfigCollection RemoteConfigManager::GetWorldBalanceRemoteConfigCollection() const {
    auto balance = Read("world_balance_config", WorldBalanceRemoteConfigCollection());
    // Drops only the rows whose amount can't be parsed and keeps the rest in order, so one bad row
    // doesn't cost the whole collection.
    std::erase_if(balance.targets, [](const WorldBalanceRemoteConfig& row) { return !IsAmount(row.targetValue); });
    return balance;
}

PVPRankingRemoteConfig RemoteConfigManager::GetPVPRankingRemoteConfig() const {
    return Read("pvp_ranking_config", PVPRankingRemoteConfig::GetDefault());
}

PvpSeasonConfig RemoteConfigManager::GetPVPArenaSeason() const { return Read("pvp_season", PvpSeasonConfig()); }

RushEventRemoteConfig RemoteConfigManager::GetRushEventConfig(const std::string& rushEventConfigKey) const {
    return Read(rushEventConfigKey, RushEventRemoteConfig());
}
RushEventRemoteConfig RemoteConfigManager::GetRushEventConfig(RushEventType rushEventType) const {
    return GetRushEventConfig(RushKey(rushEventType));
}

EventTriggerSeasonConfig RemoteConfigManager::GetEventTriggerSeasonConfig(const std::string& key) const {
    return Read(key, EventTriggerSeasonConfig());
}
EventTriggerSeasonConfig RemoteConfigManager::GetEventLoopSeasonConfig(EventId eventId) const {
    // These two have keys in `EventKey`, yet count as having no loop calendar here. Their seasons
    // are still found through `GetCurrentEventTriggerData`.
    if (eventId == EventId::SpecialOffer || eventId == EventId::WeeklyTournament) return {};
    return GetEventTriggerSeasonConfig(EventKey(eventId));
}

EventTriggerData RemoteConfigManager::GetEventTriggerData(const std::string& key,
                                                          const Seasons& addedOnSeasonCheck) const {
    if (!_isFetchedRemoteConfig) return {};
    const engine::DateTime now = Get<TimeManager>().Now();
    const Seasons remote = GetEventTriggerSeasonConfig(key).Seasons;
    // The end belongs to the season. When one ends at the very second the next begins, the one
    // earlier in the merged list wins.
    return Current(EventTriggerDataExtensions::MergeEventSeasons(addedOnSeasonCheck, remote), now,
                   [&](const auto& season) { return season.StartTime <= now && now <= season.EndTime; });
}

EventTriggerData RemoteConfigManager::GetCurrentEventTriggerData(EventId eventId) const {
    // Without a key there is no calendar to ask for, so the empty season is returned at once.
    const std::string key = EventKey(eventId);
    return key.empty() ? EventTriggerData() : GetEventTriggerData(key);
}

PvpSeason RemoteConfigManager::GetCurrentRushEventSeason(RushEventType rushEventType) const {
    const engine::DateTime now = Get<TimeManager>().Now();
    // Here the end is excluded, unlike in `GetEventTriggerData`: at the exact `EndTime` a rush
    // season is already over.
    return Current(GetRushEventConfig(rushEventType).Seasons, now,
                   [&](const auto& season) { return season.StartTime <= now && now < season.EndTime; });
}

}  // namespace Runtime
