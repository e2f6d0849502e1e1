/*
 * Gives a player personal event seasons, dated from the day on which the player meets a configured
 * world and stage. The check walks the event types of the config and builds those that are due. It
 * stores their seasons in the segment document together with a built flag per event type, and
 * lookups read the seasons back from there. The flag keeps a later check from building again with
 * new dates, so flag and seasons have to be written and cleared together.
 */
#include "data/operations/features/PlayerOnboardEventOperation.h"

#include "core/tables/features/OnboardEventConfig.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/features/FeatureRules.h"

namespace Runtime {

using namespace FeatureRules;

PlayerOnboardEventOperation::PlayerOnboardEventOperation(engine::Ref<PlayerSegmentData> data,
                                                         engine::Ref<PlayerWorldData> worldData)
    : _data(std::move(data)), _worldData(std::move(worldData)) {
    Complete(_data->OnboardEventData, _data->OnboardEventDataInited);
    // Comes after Complete, because it reads both collections.
    RepairEventTypesInitedWithoutSeasons();
}

// Drops the built flag of an event type that has no seasons stored. With the flag left on,
// CheckAndSetOnboardForEvent would skip that type and the player would stay without seasons.
void PlayerOnboardEventOperation::RepairEventTypesInitedWithoutSeasons() {
    // The keys are collected first, so that the map is not changed while it is being iterated.
    std::vector<int32_t> lost;
    for (const auto& [event, isBuilt] : _data->OnboardEventDataInited)
        if (isBuilt && !_data->OnboardEventData.contains(event)) lost.push_back(event);
    for (const int32_t event : lost) _data->OnboardEventDataInited.remove(event);
}

engine::List<EventTriggerData> PlayerOnboardEventOperation::GetOnboardEventData(EventId eventId) const {
    const auto* seasons = _data->OnboardEventData.find(int32_t(eventId));
    return seasons ? *seasons : engine::List<EventTriggerData>();
}

void PlayerOnboardEventOperation::CheckAndSetOnboardForEvent() {
    for (const OnboardEventTypeConfigItem& item : RowOf<OnboardEventConfig>().eventTypes)
        if (_worldData->CurrentWorldId == item.checkWorldId && _worldData->CurrentStageId >= item.checkStageId &&
            !_data->OnboardEventDataInited[int32_t(item.eventType)])
            BuildOnboardSeasons(item);
}

// Lays the seasons end to end from today's midnight: with durations of 3 and 4 days the second
// starts where the first ends and closes 7 days after the start. Any seasons stored for the type
// are replaced.
void PlayerOnboardEventOperation::BuildOnboardSeasons(const OnboardEventTypeConfigItem& item) {
    const auto seasons = engine::List<EventTriggerData>::make();
    engine::DateTime start = Clock().GetMidnightTimeOfCurrent();
    for (const OnboardEventSeasonConfigItem& season : item.seasons) {
        const engine::DateTime end = start + engine::TimeSpan::fromDays(season.durationInDays);
        // The id is built from the start date and the configured event id: a start on day 32 of
        // 2025 with eventId 5 gives 2025 * 1000 + 32 + 5 = 2025037.
        seasons.add({start.year() * 1000 + start.dayOfYear() + season.eventId, season.eventVisualId, season.eventDataId,
                     start, end});
        start = end;
    }
    _data->OnboardEventData[int32_t(item.eventType)] = seasons;
    _data->OnboardEventDataInited[int32_t(item.eventType)] = true;
}

void PlayerOnboardEventOperation::ResetOnboardEventDataForTest() {
    _data->OnboardEventData.clear();
    _data->OnboardEventDataInited.clear();
}

// Skips the world, stage and built checks, so seasons that exist are rebuilt from today.
void PlayerOnboardEventOperation::ForceSetOnboardForEventTest(std::optional<EventId> eventType) {
    for (const OnboardEventTypeConfigItem& item : RowOf<OnboardEventConfig>().eventTypes)
        if (!eventType || item.eventType == *eventType) BuildOnboardSeasons(item);
}

}  // namespace Runtime
