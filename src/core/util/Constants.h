/*
 * Holds the fixed numbers, names and id rules that other code looks up, as static members of
 * structs that carry no data of their own. Worlds, events, art sets and tutorials are told apart
 * by plain ints, so the helpers either test which range an id lies in or build an id by adding an
 * offset. IsWorldEventId rests on WORLD_EVENT_ID, and the tutorial ids rest on blocks that start
 * at 1000, 2000, 3000, 4000 and 10000. The values are constexpr, so none changes at run time, and
 * a new offset has to keep clear of the blocks already taken.
 */
#pragma once
#include <cstdint>
#include <string>

#include "core/types/Events.h"
#include "core/types/Resources.h"

namespace Runtime {

/// Fixed numbers of the game that are no design data.
struct Constants {
    // Worlds and stages
    static constexpr int32_t MAX_WORLD = 9;
    static constexpr bool IS_CAN_LOOP_WORLD = false;
    // The border between plain worlds and event worlds. An int32_t ends at 2147483647, so an event
    // world id still fits, but multiplying one by even 3 overflows.
    static constexpr int32_t WORLD_EVENT_ID = 1000000000;
    static constexpr int32_t FILTER_EVENT_ID = 1000;
    static constexpr int32_t UNLOCK_SPEED_UP_WORLD_ID = 2;
    static constexpr int32_t UNLOCK_SPEED_UP_STAGE_ID = 1;
    static constexpr int32_t MIN_GOLD = 18000;
    // Profit multipliers
    static constexpr float MULTIPLY_PERFECT = 6.0f;
    static constexpr float MULTIPLY_DIVINE = 26.0f;
    static constexpr float MULTIPLY_DOUBLE = 2.0f;
    static constexpr float MULTIPLY_GOLDEN_GUEST = 16.0f;
    static constexpr float SHOP_BUFF_ALL_PROFIT_MULTIPLIER = 2.0f;
    static constexpr float SHOP_BUFF_ALL_PROFIT_MULTIPLIER_X4 = 4.0f;
    static constexpr float GIVING_COIN_FACTOR = 0.6f;
    static constexpr float PRODUCTIVE_PRODUCE_TIME_MULTIPLIER = 2.0f;
    static constexpr int32_t INTERVAL_ACTIVITY_PRO_MULTIPLY_REWARD = 3;
    // Advertising
    static constexpr int32_t NUMBER_AVOID_INTERSTITIAL_ADS = 5;
    static constexpr int32_t INTERSTITAL_ADS_COOLDOWN = 60;
    static constexpr int32_t INTERSTITAL_ADS_GEM_REWARDS = 5;
    static constexpr float COOLDOWN_OPEN_MACHINE_GEM_ADS = 10.0f;
    // Timing and motion
    static constexpr int32_t DELAY_TIME_TO_MANUAL_SAVE = 300;
    static constexpr float DELAY_TIME_BEFORE_SLEEP = 3.5f;
    static constexpr float TIME_TO_RECORD_LOGIN = 14400.0f;
    static constexpr float ROTATE_SPEED = 540.0f;
    static constexpr int32_t MAX_ANIM_SPEED = 6;
    static constexpr float EXTRA_WORKER_MOVE_SPEED = 5.5f;
    static constexpr float EXTRA_WORKER_PRODUCE_FOOD_TIME = 8.0f;
    static constexpr float EVENT_OFFER_STAFF_MOVE_SPEED = 3.75f;
    static constexpr float EVENT_OFFER_GUEST_MOVE_SPEED = 3.5f;
    // Rewards and costs
    static constexpr int32_t REWARD_GEM_FOR_SAVE_LOAD = 10;
    static constexpr int32_t REWARD_DISCORD_JOIN = 20;
    static constexpr int32_t REWARD_FACEBOOK_JOIN = 10;
    static constexpr int32_t ZOMBIE_HUNT_GEM_COST = 8;
    static constexpr float ZOMBIE_GET_REWARD = 0.7f;
    static constexpr float ZOMBIE_GEM_RATE = 0.05f;
    static constexpr int32_t ZOMBIE_GIVING_GOLD = 1;
    static constexpr int32_t ZOMBIE_GEM = 10;
    static constexpr float LOOTING_GIVING_GOLD = 8.0f;
    static constexpr int32_t UNLOCK_FLAG_GEM = 400;
    static constexpr int32_t LEVEL_UP_LOOT_BOX_STEP = 5;
    // Login quest target ids
    static constexpr int32_t DAILY_BATTLE_PASS_LOGIN_QUEST_TARGET_ID = 1;
    // The login targets run from 1 to 5 without repeats. Two quest lists with the same number
    // could no longer be told apart by the target id alone.
    static constexpr int32_t DAILY_TASKS_LOGIN_QUEST_TARGET_ID = 2;
    static constexpr int32_t RETURN_REWARD_QUEST_LOGIN_TARGET_ID = 3;
    static constexpr int32_t ONBOARD_QUEST_LOGIN_TARGET_ID = 4;
    static constexpr int32_t ACHIEVENMENT_QUEST_LOGIN_TARGET_ID = 5;
    // Rankings
    static constexpr int32_t NUMBER_IN_RANK = 50;
    static constexpr int32_t NUMBER_DISPLAY_TOURNAMENT = 10;
    static constexpr int32_t EVENT_OFFER_MIN_USERS = 150;
    static constexpr int32_t EVENT_OFFER_MAX_USERS = 350;
    // Event visual and data ids
    static constexpr int32_t EVENT_OFFER_MAX_VISUAL_ID = 6;
    // Data ids and visual ids are counted apart: here data ids run to 12 but visual ids to 6, so a
    // data id such as 9 can't serve as a visual id.
    static constexpr int32_t EVENT_OFFER_MAX_DATA_ID = 12;
    static constexpr int32_t BOAT_BREAKER_MAX_VISUAL_ID = 2;
    static constexpr int32_t BOAT_BREAKER_MAX_DATA_ID = 2;
    static constexpr int32_t SLOT_MACHINE_MAX_VISUAL_ID = 2;
    static constexpr int32_t SLOT_MACHINE_MAX_DATA_ID = 5;
    static constexpr int32_t EASTER_EGG_MAX_VISUAL_ID = 2;
    static constexpr int32_t EASTER_EGG_MAX_DATA_ID = 2;
    // The data limit stands before the visual one here, the reverse of the pairs above.
    static constexpr int32_t SPECIAL_OFFER_MAX_DATA_ID = 1;
    static constexpr int32_t SPECIAL_OFFER_MAX_VISUAL_ID = 1;
    // Other
    static constexpr int32_t MAX_SKIN_ID_OLD_VERSION = 31;
    static constexpr int32_t USER_TRACKING_VERSION_ID = 2;
    // A float, so an int id compared with it is converted to float first. That is exact up to
    // 16777216; beyond it neighbouring ids may fall together.
    static constexpr float MIN_EQUIPMENT_ID = 1000.0f;
    static constexpr const char* GOLD_MAT = "gold_mat";
    static constexpr const char* DIVINE_MAT = "divine_mat";
    // In .NET format notation # prints a digit only where one is needed: 2.5 stays 2.5, 2 stays 2,
    // and 1.256 becomes 1.26.
    static constexpr const char* FORMAT_2_DIGITS = "{0:0.##}";
    static constexpr const char* FORMAT_1_DIGITS = "{0:0.#}";
    // Plain colours
    static constexpr const char* GRAY_COLOR = "#CCCCCC";
    static constexpr const char* BLUE_COLOR = "#3A99D1";
    static constexpr const char* GREEN_COLOR = "#78A72F";
    static constexpr const char* PURPLE_COLOR = "#AA6CF9";
    static constexpr const char* YELLOW_COLOR = "#FAED65";
    // Two hex digits each for red, green and blue, with no alpha: here 255, 83 and 76.
    static constexpr const char* RED_COLOR = "#FF534C";
    static constexpr const char* BROWN_COLOR = "#73441B";

    static int GetMaxDataId(EventId eventId);
    static int GetMaxVisualId(EventId eventId);
    /// The art set of a world: from world 10 on the sets 2 to 9 repeat.
    static int GetVisualWorldId(int worldId);
};

struct ConstanstExtensions {
    // The comparison is strict: 9 and 1000000000 are plain worlds, 1000000001 is the first event
    // world.
    static bool IsWorldEventId(int worldId) { return worldId > Constants::WORLD_EVENT_ID; }
    static EventId GetEventId(int worldId);
};

/// The event-offer mode: fixed rates, and what belongs to its art sets (visual ids 1 to 6).
struct EventOfferConstant {
    static constexpr float MINI_GAME_DISCOUNT = 0.2f;
    static constexpr float IAP_DOUBLE_PROFIT = 2.0f;
    // The four rates add up to 0.95 and don't rise steadily with rarity (epic is below rare), so
    // they can't be read as shares of a single draw.
    static constexpr float RATE_ROLL_CHARACTER_COMMON = 0.15f;
    static constexpr float RATE_ROLL_CHARACTER_RARE = 0.25f;
    static constexpr float RATE_ROLL_CHARACTER_EPIC = 0.2f;
    static constexpr float RATE_ROLL_CHARACTER_LEGENDARY = 0.35f;
    static constexpr int32_t CURRENCY_CONVERT_TO_GEM = 3;
    static constexpr int32_t CHARACTER_CARD_CONVERT_TO_GEM = 200;
    static constexpr int32_t RENOVATE_CARD_CONVERT_TO_GEM = 200;
    static constexpr int32_t DEFAULT_DATA_ID = 1;

    // Visual id 6 borrows art set 3 and other ids pass unchanged, so an id outside 1 to 6 isn't
    // caught here. Converting twice does no harm, since 3 stays 3.
    static int ConvertVisualIdToVisualId(int visualId) { return visualId == 6 ? 3 : visualId; }
    /// The art set of the loaded player's event, converted.
    static int CurrentVisual();
    /// Draws whether a character of this rarity belongs to the event.
    static bool ShouldChooseCharacterOnEvent(RarityType rarityType);
    // The argument is ignored: the answer is false for every data id, so code behind this check
    // isn't reached.
    static bool IsDataIdHasSegment(int) { return false; }
    // It makes no difference whether the id was converted before: 5 maps to itself, and 6 becomes
    // 3, which fails as 6 does.
    static bool ShouldCheckMusic(int visualId) { return visualId == 5; }
    static int GetEventCharacterGachaBox(int visualId, int resourceId);
    static int GetGiveCurrencyCharacter(int visualId);
    static int GetTutorialCharacterId(int visualId);
    static int GetEventOfferManagerCharacterId(int managerId, int visualId);
    static int GetEventOfferIconCharacterId(int visualId);
    static int GetDataIdFitWithVisualId(int visualId);
};

/// Names of animation states.
struct Anim {
    // The names are const char*, so == between two of them compares addresses. Compare the text
    // through std::string or std::string_view.
    static constexpr const char* IDLE = "Idle";
    static constexpr const char* IDLE_FOR_TRAVEL = "IdleForTravel";
    static constexpr const char* WALK = "Walk";
    static constexpr const char* WALK_BRING_FOOD = "WalkBringFood";
    // The same state as IDLE, so the state's name alone can't tell preparing food from idling.
    static constexpr const char* PREPARE_FOOD = "Idle";
    static constexpr const char* SLEEP = "Sleep";
    static constexpr const char* PRESENT = "Present";
    // Shares its state with FLY; a change to one text leaves the other behind.
    static constexpr const char* JUMP = "Fly";
    static constexpr const char* FLY = "Fly";
    static constexpr const char* SHOOT = "Shoot";
    static constexpr const char* SHOOT_ONE_SHOT = "character_body_shooting_one_shot";
    static constexpr const char* SHOOT_TWO_HAND = "character_body_shooting_2_hand";
    static constexpr const char* THROW = "ThrowItem";
    static constexpr const char* SACRIFICE = "Sacrifice";
    static constexpr const char* FREAK = "Freak";
    static constexpr const char* GET_HURT = "GetHurt";
    static constexpr const char* STUN = "Stun";
    static constexpr const char* WIN = "Win";
    static constexpr const char* LOSE = "Lose";
};

struct SceneNames {
    static constexpr const char* MAIN_SCENE = "a__main-scene";
    static constexpr const char* DEBUG_SCENE = "b__debug-scene";
};

struct LayerMaskConstants {
    static constexpr const char* DEFAULT = "Default";
    static constexpr const char* UICamera = "UICamera";
};

/// Tiers of the invited helper.
struct HelperConstants {
    static constexpr int32_t FREE_TIER = 1;
    static constexpr int32_t GEM_TIER = 2;
    static constexpr int32_t ADS_TIER = 3;
};

struct TutorialConstants {
    static constexpr int32_t UNLOCK_INTERSTITIAL_ADS_WORLD_ID = 1;
    // Goes with UNLOCK_INTERSTITIAL_ADS_WORLD_ID: together they name stage 3 of world 1. Being
    // constexpr, the function can still stand in a constant expression.
    static constexpr int32_t GetUnlockInterstitialAdsStageId() { return 3; }
    static constexpr int32_t LEVEL_STALL_INTRODUCE_NEXT_WORLD_BUTTON = 15;
    static constexpr int32_t BOOST_ADS_UNLOCK_STALL_LEVEL = 20;
    static constexpr int32_t TUTORIAL_SURVIVOR_ID = 1;
    static constexpr int32_t TUTORIAL_SURVIVOR_COLLECTION_ID = 1;

    // The ids of lessons that exist once for each stage, product or level.
    static constexpr int32_t GetTutorialIdForConversationTutNewStage(int32_t stageId, int32_t worldId) {
        // Stage 3 of world 2 becomes 20003. Ids stay distinct while stage ids lie in 0 to 9999.
        // The product fits an int32_t only up to world 214748, so event world ids, which are above
        // 1000000000, must not be passed.
        return stageId + worldId * 10000;
    }
    // Product 5 becomes 1005. Product ids have to stay in 0 to 999, or the result runs into the
    // next-stage block at 2000.
    static constexpr int32_t GetTutorialIdForIntroduceEventOffPack(int32_t productId) { return productId + 1000; }
    // Stage 7 becomes 2007. From stage 1000 on the result would reach the block for renovated
    // profit lessons at 3000.
    static constexpr int32_t GetTutorialIdForIntroduceEventOfferNextStage(int32_t stageId) { return stageId + 2000; }
    static constexpr int32_t GetTutorialIdForIncreaseEventOfferProfit(int32_t ownerId, int32_t level, bool isRenovate) {
        // Owner 1 at level 2 gives 3021 when renovated and 4021 when not. Owners must stay in 0 to
        // 9, since owner 12 at level 1 equals owner 2 at level 2. Renovated levels must stay below
        // 100 to keep out of the 4000 block, and the others below 600 to keep out of the
        // conversation ids from 10000 on.
        return ownerId + level * 10 + (isRenovate ? 3000 : 4000);
    }

    // The keys of controls that exist once for each product, by its name, or item.
    static std::string GetEventOfferDefineButton(std::string_view product);
    static std::string GetTacticalItemDefineButton(int32_t tacticalId);
};

struct IAPConstant {
    static constexpr const char* DEFAULT_CURRENCY = "USD";
};

}  // namespace Runtime
