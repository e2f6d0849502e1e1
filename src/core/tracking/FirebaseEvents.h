/*
 * Keeps the texts under which the game reports to analytics: events, user properties and
 * parameters, each kind in a struct of its own. FirebaseManager passes event and parameter names
 * on as they are written here, while user property names are put in lower case on the way. Reports
 * are grouped by these texts, so changing one starts a new series and leaves the old one without
 * further data.
 */
#pragma once

namespace Runtime {

// The constant and its text don't always match: EVENT_END is sent as end_event and EVENT_MANAGER
// as event_managers. Search reports for the text, not for the constant.
struct FirebaseEvents {
    static constexpr const char* ADS_CLICK = "ads_click";
    static constexpr const char* CLAIM_QUEST_EVENT = "claim_quest_world_event";
    static constexpr const char* RANK_TRACKING = "rank_tracking";
    static constexpr const char* DAILY_PLAYING = "daily_playing";
    static constexpr const char* STAGE_COMPLETE = "stage_complete";
    static constexpr const char* STAGE_COMPLETE_EVENT = "stage_complete_event";
    static constexpr const char* ENTER_WORLD_EVENT = "enter_world_event";
    static constexpr const char* SELECT_EVENT_MODE = "select_mode_event";
    static constexpr const char* START_MAP = "start_map";
    static constexpr const char* MAP_PERIOD = "map_period";
    // Firebase uses this same name for its own purchase event.
    static constexpr const char* IAP = "purchase";
    // Earning, spending and buying are sent with one set of parameters, built in LogResourceEvent,
    // so the three can be compared field by field.
    static constexpr const char* EARN_RESOURCE = "earn_resource";
    static constexpr const char* SPEND_RESOURCE = "spend_resource";
    static constexpr const char* BUY_RESOURCE = "buy_resource";
    // Start and completion are sent only for tutorials whose order is not 0.
    static constexpr const char* START_TUTORIAL = "start_tutorial";
    static constexpr const char* COMPLETE_TUTORIAL = "complete_tutorial";
    static constexpr const char* START_GAME = "start_game";
    static constexpr const char* ADVENTURE_BOSS_FIGHT = "adventure_boss_fight";
    static constexpr const char* UNLOCK_UPGRADE_MACHINE = "unlock_upgrade_machine";
    static constexpr const char* CLAIM_EVENT_REWARD = "claim_event_reward";
    static constexpr const char* CLAIM_TOURNAMENT_REWARD = "claim_tournament_reward";
    static constexpr const char* COMPLETE_MISSION = "complete_mision";
    static constexpr const char* END_ARENA = "end_arena";
    static constexpr const char* START_ARENA = "start_arena";
    // FirebaseManager repeats this text as a literal in its message to the attribution service, so
    // a change here has to be made there as well.
    static constexpr const char* UNLOCK_FEATURE = "unlock_feature";
    static constexpr const char* VISIT_PACK_SCREEN = "visit_pack_screen";
    static constexpr const char* EVENT_PERIOD = "event_period";
    static constexpr const char* EVENT_STAGE = "event_stage";
    static constexpr const char* EVENT_RENOVATION = "event_renovation";
    static constexpr const char* EVENT_MANAGER = "event_managers";
    static constexpr const char* EVENT_END = "end_event";
    static constexpr const char* START_MINI_EVENT = "start_mini_event";
    static constexpr const char* END_MINI_EVENT = "end_mini_event";
    // The only one of the mini event messages in FirebaseManager that also carries a level.
    static constexpr const char* MINI_EVENT_MILESTONE = "mini_event_milestone";
    static constexpr const char* MINI_EVENT_PURCHASE = "mini_event_purchase";
    static constexpr const char* TRACKING_CRASH = "tracking_crash";
};

struct FirebaseUserProperty {
    static constexpr const char* PLAYER_ID = "player_id";
    // Filled with the device's unique id, after the player's own properties have been set.
    static constexpr const char* USER_ID = "user_id";
    static constexpr const char* CURRENT_WORLD = "current_world_id";
    static constexpr const char* CURRENT_STAGE = "current_stage_id";
    static constexpr const char* DAYS_OF_PLAYING = "days_of_playing";
    static constexpr const char* IAA_COUNT = "iaa_count";
    static constexpr const char* IAP_COUNT = "iap_count";
    static constexpr const char* MAP = "map";
    static constexpr const char* USER_VERSION_ID = "user_version_id";
    // The same text as the event EVENT_STAGE. One is a property of the user and the other an
    // event, so they don't replace each other.
    static constexpr const char* EVENT_STAGE = "event_stage";
    static constexpr const char* EVENT_VISUAL_ID = "event_visual_id";
    static constexpr const char* EVENT_DATA_ID = "event_data_id";
    static constexpr const char* EVENT_SEASON = "event_season";
    static constexpr const char* EVENT_TIME = "event_time";
    static constexpr const char* EVENT_DAY = "event_day";
    static constexpr const char* EVENT_QUEST_ID = "event_quest_id";
};

// Holds only part of the parameter names; others, such as item_category and mission_id, are
// literals where FirebaseManager sends them.
struct FirebaseParamsName {
    static constexpr const char* SOURCE = "source";
    static constexpr const char* WORLD = "world";
    static constexpr const char* STAGE = "stage";
    static constexpr const char* PERIOD_SEC = "period_sec";
    static constexpr const char* TUTORIAL_NAME = "tutorial_name";
    // Sent as text, not as a number.
    static constexpr const char* TUTORIAL_ORDER = "tutorial_order";
};

}  // namespace Runtime
