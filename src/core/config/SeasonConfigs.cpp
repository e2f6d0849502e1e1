/*
 * Extends a list of event seasons with those of a second list that end later than its last one.
 */
#include "core/config/SeasonConfigs.h"

namespace Runtime {

std::vector<EventTriggerData> EventTriggerDataExtensions::MergeEventSeasons(
    std::vector<EventTriggerData> original, const std::vector<EventTriggerData>& adding) {
    // Taken once, before the loop, so added seasons don't move the limit.
    const engine::DateTime end = original.empty() ? engine::DateTime() : original.back().EndTime;
    for (const EventTriggerData& season : adding)
        if (season.EndTime > end) original.push_back(season);
    return original;
}

}  // namespace Runtime
