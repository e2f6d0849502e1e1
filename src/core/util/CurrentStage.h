#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/resources/QuestConfigItem.h"
#include "core/tables/event_offer/EventsOfferChestsConfig.h"
#include "core/tables/event_offer/EventsOfferManagersConfig.h"
#include "engine/scene/Object.h"

namespace Runtime {

/// What the rules over the player's data must know of the loaded stage. The gameplay manager fills it in; before that
/// there is no stage, whose gold is worth nothing.
struct CurrentStage {
    /// False for a stage that only later versions of the game have.
    static inline std::function<bool(int worldId, int stageId)> Exists = [](int, int) { return true; };
    static inline std::function<bool()> IsEventWorld = [] { return false; };
    static inline std::function<std::vector<QuestConfigItem>()> Quests = [] { return std::vector<QuestConfigItem>(); };
    static inline std::function<std::vector<int>()> UpgradeIds = [] { return std::vector<int>(); };
    static inline std::function<bool()> IsLastOfAll = [] { return false; };
    static inline std::function<bool()> AreStallsAtTop = [] { return false; };

    // What one unit of rewarded gold is worth here.
    static inline std::function<engine::BigInt()> UnitToGivingGold = [] { return engine::BigInt(); };
    static inline std::function<engine::BigInt()> UnitToGivingGoldEventMiniGame = [] { return engine::BigInt(); };

    // The event world.
    static inline std::function<int()> HighestProfitPerSecondStallId = [] { return 0; };  ///< 0: none
    /// None when the event's map has no such stall.
    static inline std::function<engine::Ref<engine::Object>(int stallId)> EventOfferStall = [](int) { return nullptr; };
    /// For analytics: the stage's tier and reward, such as "2.5". Empty: no stage of it is loaded.
    static inline std::function<std::string()> EventOfferStage = [] { return std::string(); };
    static inline std::function<std::vector<EventsOfferManagersCardConfigItem>()> EventOfferManagerCards = [] {
        return std::vector<EventsOfferManagersCardConfigItem>();
    };
    static inline std::function<std::vector<EventsOfferChestsChestConfigItem>()> EventOfferChests = [] {
        return std::vector<EventsOfferChestsChestConfigItem>();
    };
};

}  // namespace Runtime
