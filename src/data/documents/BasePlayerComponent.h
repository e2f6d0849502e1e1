#pragma once
#include <string>

#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// The base of every saved document. A document is stored whole, as one JSON text on the device and one document in the
/// cloud. The short names of its members are the format of all stored progress: they never change and are never reused.
struct BasePlayerComponent : engine::Shared {
    BasePlayerComponent();

    std::string PlayerId;
    engine::DateTime SnapshotTime;  ///< of the last change that was written
    std::string Hash;               ///< of the text last written or read; never stored

    static void describe(engine::Fields<BasePlayerComponent>& f);
};

/// Where documents are kept: keys of the device's store and collections of the cloud.
struct CollectionName {
    static constexpr const char* PLAYER_AUTH = "player_auth";
    static constexpr const char* PLAYER_RESOURCE = "player_resource";
    static constexpr const char* PLAYER_WORLD = "player_world";
    static constexpr const char* PLAYER_GENERAL = "player_general";
    static constexpr const char* PLAYER_SHOP = "player_shop";
    static constexpr const char* PLAYER_MINI_GAME = "player_mini_game";
    static constexpr const char* PLAYER_LOOTING = "player_looting";
    static constexpr const char* PLAYER_PVP_ARENA = "player_pvp_arena";
    static constexpr const char* PLAYER_DAILY_REWARDS = "player_daily_rewards";
    static constexpr const char* PLAYER_EVENT_OFFER = "player_event_offer";
    static constexpr const char* PLAYER_SEGMENT = "player_segment";
    static constexpr const char* PVP_SEASON = "pvp_season";
    static constexpr const char* GIFT_CODE = "gift_code";
};

}  // namespace Runtime
