/*
 * Binds the clock's records to the keys they are stored under, a short one and a longer one for
 * each member. PlayerClockData holds the other two kinds of record in its maps, so their keys are
 * part of its stored form.
 */
#include "data/documents/ClockRecords.h"

namespace Runtime {

void PlayerTimeLeftData::describe(engine::Fields<PlayerTimeLeftData>& f) {
    f.saved<&PlayerTimeLeftData::Time>("Time", "0", "time");
    f.saved<&PlayerTimeLeftData::Seconds>("Seconds", "1", "seconds");
    // The keys skip "2"; a new member should take one above "3".
    f.saved<&PlayerTimeLeftData::Before>("Before", "3", "all_before");
}

void PlayerSeasonAsideData::describe(engine::Fields<PlayerSeasonAsideData>& f) {
    f.saved<&PlayerSeasonAsideData::SeasonId>("SeasonId", "0", "season_id");
    f.saved<&PlayerSeasonAsideData::RunningSeasonId>("RunningSeasonId", "1", "running_season_id");
    f.saved<&PlayerSeasonAsideData::Values>("Values", "2", "values");
}

void PlayerClockData::describe(engine::Fields<PlayerClockData>& f) {
    f.saved<&PlayerClockData::TimesLeft>("TimesLeft", "0", "times_left");
    f.saved<&PlayerClockData::Seasons>("Seasons", "1", "seasons");
    f.saved<&PlayerClockData::Seen>("Seen", "2", "seen");
    // Not "3": there seasons were counted, and their numbers came again.
    f.saved<&PlayerClockData::PaidSeasons>("PaidSeasons", "8", "paid_season_ids");
    // The order of the lines doesn't matter, the keys do: "8" is the highest in use, so a new
    // member gets "9".
    f.saved<&PlayerClockData::OlderSeasons>("OlderSeasons", "4", "older_seasons");
    f.saved<&PlayerClockData::Since>("Since", "5", "since");
    f.saved<&PlayerClockData::SetBy>("SetBy", "6", "set_by");
    f.saved<&PlayerClockData::Ahead>("Ahead", "7", "ahead");
}

}  // namespace Runtime
