/*
 * Supplies the built-in values of two configurations and names the fields of the first for
 * `engine::Fields`. Each `GetDefault` builds its object from constants or from `APIUrl`, without
 * looking at anything fetched. For the social settings, `WithUrlFallbacks` lays those defaults
 * under a configuration that has gaps; the filled copy is its result, and the object it is called
 * on stays as it was.
 */
#include "core/config/RemoteGeneralConfig.h"

#include "core/config/APIUrl.h"
#include "core/types/Events.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

RemoteGeneralConfig RemoteGeneralConfig::GetDefault() {
    RemoteGeneralConfig config;
    config.LimitMembers = decltype(LimitMembers)::make();
    // Generic because the events come from two enumerations, `EventId` and `RushEventType`, which
    // share one map. The key is made from the enumerator's name, `WeeklyTournament` giving
    // "weekly_tournament", so renaming an enumerator changes the key too.
    const auto limit = [&](auto event, int32_t members) {
        config.LimitMembers[StringExtensions::SnakeCase(engine::enumName(event))] = members;
    };
    for (EventId event :
         {EventId::EventOffer, EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine, EventId::ZombieHunt})
        limit(event, 50);
    limit(EventId::WeeklyTournament, 10);
    for (RushEventType event :
         {RushEventType::Tactical, RushEventType::Looting, RushEventType::WinArena, RushEventType::FeedPet})
        limit(event, 100);
    config.EventOfferUpdateDelay = config.EventOthersUpdateDelay = config.EventRushUpdateDelay = 300;
    config.EventOfferBots = 50;
    config.EventOfferUpdateResourceDelay = config.EventRushUpdateResourceDelay = 300;
    // An hour, against the five minutes of the delays above.
    config.UpdateOtherPlayerDelay = 3600;
    // `EventOfferAdsRequired` is not set here and keeps the 0 of its declaration.
    return config;
}

// The names are given as text, so renaming a member leaves them unchanged.
void RemoteGeneralConfig::describe(engine::Fields<RemoteGeneralConfig>& f) {
    using Config = RemoteGeneralConfig;
    f.saved<&Config::LimitMembers>("LimitMembers", "limit_members");
    f.saved<&Config::EventOfferUpdateDelay>("EventOfferUpdateDelay", "event_offer_update_delay");
    f.saved<&Config::EventOthersUpdateDelay>("EventOthersUpdateDelay", "event_others_update_delay");
    f.saved<&Config::EventRushUpdateDelay>("EventRushUpdateDelay", "event_rush_update_delay");
    f.saved<&Config::EventOfferBots>("EventOfferBots", "event_offer_bots");
    f.saved<&Config::EventOfferUpdateResourceDelay>("EventOfferUpdateResourceDelay",
                                                    "event_offer_update_resource_delay");
    f.saved<&Config::EventRushUpdateResourceDelay>("EventRushUpdateResourceDelay", "event_rush_update_resource_delay");
    f.saved<&Config::EventOfferAdsRequired>("EventOfferAdsRequired", "event_offer_ads_required");
    f.saved<&Config::UpdateOtherPlayerDelay>("UpdateOtherPlayerDelay", "update_other_player_delay");
}

SocialRemoteConfig SocialRemoteConfig::GetDefault() {
    // Both links start switched off, although their URLs are already present.
    return {{false, APIUrl::DISCORD_URL()}, {false, APIUrl::FACEBOOK_URL()}, APIUrl::SUPPORT_EMAIL()};
}

SocialRemoteConfig SocialRemoteConfig::WithUrlFallbacks() const {
    const SocialRemoteConfig fallback = GetDefault();
    const auto orElse = [](std::string& text, const std::string& other) {
        // Only blank text is replaced: two spaces give way to the default, while " a" stays, with
        // its space. `Enable` is not touched, so a link that is off stays off even when its URL is
        // filled in.
        if (text.find_first_not_of(" \t\r\n") == std::string::npos) text = other;
    };
    SocialRemoteConfig config = *this;
    orElse(config.Discord.Url, fallback.Discord.Url);
    orElse(config.Facebook.Url, fallback.Facebook.Url);
    orElse(config.SupportEmail, fallback.SupportEmail);
    return config;
}

}  // namespace Runtime
