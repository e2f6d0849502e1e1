/*
 * Sorts saved fields by their names alone, save for one record type that IsOfSeason exempts.
 * SavedTimes asks it which times to pass over and how to correct the rest after the clock has
 * jumped. A place is a chain through `above`, and the questions differ in how far up they look.
 */
#include "data/save/SavedNames.h"

#include "core/config/EventTriggerData.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

std::string SavedPlace::Text() const { return (above ? above->Text() + "/" : std::string()) + std::string(name); }

bool SavedNames::IsOfSeason(const engine::TypeInfo& record, std::string_view name) {
    if (&record == &engine::typeInfo<EventTriggerData>()) return false;
    // A bare "LastTimeResetQuests" isn't of a season; with anything before it, it is.
    const bool isQuestDay = name.ends_with("LastTimeResetQuests") && name != "LastTimeResetQuests";
    return isQuestDay || name.ends_with("EventStartTime") || name.ends_with("EventEndTime") || name == "StartTime" ||
           name == "EndTime" || name == "PiggyBankData" || name == "IntervalActivityEventNonTycoonData";
}

bool SavedNames::TellsPlayersApart(std::string_view name) { return name == "RegisterTime"; }

// Climbs the whole chain, so a time anywhere below a "Last" name counts.
bool SavedNames::HadHappened(const SavedPlace& place) {
    if (place.name == "LastTimeTriggeredExclusivePack") return false;  // that one is scheduled
    return place.name.find("Last") != place.name.npos || (place.above && HadHappened(*place.above));
}

bool SavedNames::IsPaidFor(const SavedPlace& place) {
    return place.name == "ExpiredBunkerClub" || (place.above && place.above->name == "ExpiredSubscriptions");
}

bool SavedNames::IsHisUntilThen(const SavedPlace& place) {
    // Looks at the field and one level above, no further.
    const auto isBoost = [](const SavedPlace* of) { return of && of->name.find("Boost") != of->name.npos; };
    return IsPaidFor(place) || isBoost(&place) || isBoost(place.above);
}

bool SavedNames::GoesWithItsSeason(std::string_view name) {
    return name.find("Prev") == name.npos && !name.ends_with("TriggeredTime") && !name.ends_with("RankOrder") &&
           name.find("CacheRank") == name.npos;
}

}  // namespace Runtime
