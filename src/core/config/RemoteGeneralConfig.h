#pragma once
#include <string>

#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// Numbers of the events and their leaderboards.
struct RemoteGeneralConfig {
    engine::Map<std::string, int32_t> LimitMembers;  ///< players of one leaderboard, by the event's name in snake case
    // Seconds
    int32_t EventOfferUpdateDelay = 0;
    int32_t EventOthersUpdateDelay = 0;
    int32_t EventRushUpdateDelay = 0;
    int32_t EventOfferBots = 0;
    int32_t EventOfferUpdateResourceDelay = 0;
    int32_t EventRushUpdateResourceDelay = 0;
    int32_t EventOfferAdsRequired = 0;
    int32_t UpdateOtherPlayerDelay = 0;

    static RemoteGeneralConfig GetDefault();
    static void describe(engine::Fields<RemoteGeneralConfig>& f);
};

struct SocialLinkConfig {
    bool Enable = false;
    std::string Url;

    static void describe(engine::Fields<SocialLinkConfig>& f) {
        f.saved<&SocialLinkConfig::Enable>("Enable", "enable");
        f.saved<&SocialLinkConfig::Url>("Url", "url");
    }
};

/// Where players meet and find help. What is not configured comes from the settings of the installation.
struct SocialRemoteConfig {
    SocialLinkConfig Discord;
    SocialLinkConfig Facebook;
    std::string SupportEmail;

    static SocialRemoteConfig GetDefault();
    SocialRemoteConfig WithUrlFallbacks() const;

    static void describe(engine::Fields<SocialRemoteConfig>& f) {
        f.saved<&SocialRemoteConfig::Discord>("Discord", "discord");
        f.saved<&SocialRemoteConfig::Facebook>("Facebook", "facebook");
        f.saved<&SocialRemoteConfig::SupportEmail>("SupportEmail", "support_email");
    }
};

}  // namespace Runtime
