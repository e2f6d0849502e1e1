#pragma once
#include <string>

#include "core/types/Events.h"

namespace Runtime {

/// Which setting says how often a table is read.
ENUM(GenerateDelayType, int32_t, EventOffer = 0, EventOthers = 1, EventRush = 2)

/// The names of the hosted leaderboards. A table is `general_rank/EVENT_SEASON/data/TABLE`.
struct GeneralRankConstants {
    static constexpr const char* GENERAL_RANK = "general_rank";
    static constexpr const char* DATA = "data";
    static constexpr const char* COUNT_JOINED_TAG = "count_joined";
    static constexpr const char* PLATFORM = "platform";
    static constexpr const char* MEMBER_TAG = "member";
    static constexpr int MOST_MEMBERS = 500;  ///< that a host lets into one table
    static std::string PLAYER_LIBRARY();      ///< the collection of profiles

    /// Under which an event's table is kept on the device.
    static int GetTargetEventId(EventId eventId) { return int(eventId) + 100; }
    static int GetTargetEventId(RushEventType type) { return int(type); }
    /// Under which the settings limit its members.
    static std::string GetTargetEventIdStr(EventId eventId);
    static std::string GetTargetEventIdStr(RushEventType type);
    static std::string GetEventTargetRankDocument(EventId eventId, int64_t seasonId);
    static std::string GetEventTargetRankDocument(RushEventType type, int64_t seasonId);
};

/// The leaderboard of one season of one event, which holds any number of tables.
struct RankBoard {
    RankBoard(EventId eventId, int64_t seasonId);
    RankBoard(RushEventType type, int64_t seasonId);

    int targetId;
    std::string eventKey, document;
    GenerateDelayType delayType;
};

}  // namespace Runtime
