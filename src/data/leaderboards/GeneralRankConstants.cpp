/*
 * Turns an event and a season into the names and numbers under which its leaderboard is found.
 * RankBoard gathers them once when it is built, so that code working with a board need not know
 * whether it came from an EventId or a RushEventType.
 */
#include "data/leaderboards/GeneralRankConstants.h"

#include "core/util/StringExtensions.h"
#include "engine/base/The.h"
#include "engine/services/Settings.h"

namespace Runtime {

std::string GeneralRankConstants::PLAYER_LIBRARY() {
    return engine::the<engine::Settings>().text("cloud.player_library", "player_library");
}

// Holds no season, so a member limit set under this name applies to all seasons of the event.
std::string GeneralRankConstants::GetTargetEventIdStr(EventId eventId) {
    return StringExtensions::SnakeCase(engine::enumName(eventId));
}

std::string GeneralRankConstants::GetTargetEventIdStr(RushEventType type) {
    return StringExtensions::SnakeCase(engine::enumName(type));
}

// Season 12 of Plinko gives "Plinko_12". The season is part of the name, so each one has a
// document of its own.
std::string GeneralRankConstants::GetEventTargetRankDocument(EventId eventId, int64_t seasonId) {
    return std::string(engine::enumName(eventId)) + "_" + std::to_string(seasonId);
}

std::string GeneralRankConstants::GetEventTargetRankDocument(RushEventType type, int64_t seasonId) {
    return std::string(engine::enumName(type)) + "_" + std::to_string(seasonId);
}

// The device's key is the event's value plus 100, while a rush event's is its bare value. The two
// kinds stay apart only as long as rush values and shifted event values do not meet.
RankBoard::RankBoard(EventId eventId, int64_t seasonId)
    : targetId(GeneralRankConstants::GetTargetEventId(eventId)),
      eventKey(GeneralRankConstants::GetTargetEventIdStr(eventId)),
      document(GeneralRankConstants::GetEventTargetRankDocument(eventId, seasonId)),
      delayType(eventId == EventId::EventOffer ? GenerateDelayType::EventOffer : GenerateDelayType::EventOthers) {}

RankBoard::RankBoard(RushEventType type, int64_t seasonId)
    : targetId(GeneralRankConstants::GetTargetEventId(type)),
      eventKey(GeneralRankConstants::GetTargetEventIdStr(type)),
      document(GeneralRankConstants::GetEventTargetRankDocument(type, seasonId)),
      delayType(GenerateDelayType::EventRush) {}

}  // namespace Runtime
