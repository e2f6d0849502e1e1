#pragma once
#include <string>
#include <string_view>

namespace engine {
struct TypeInfo;
}

namespace Runtime {

/// Where a value is saved: the field, and what it lies in.
struct SavedPlace {
    const SavedPlace* above;
    std::string_view name;

    std::string Text() const;
};

/// What the names of saved fields tell when the device's clock was wrong. Whoever gives a field another name may change
/// that: `tests/saves/fields.txt` shows it.
struct SavedNames {
    /// Seasons go by their calendar, as does the day that a season's quests are of. It is the same for everybody; but a
    /// new player's own seasons began by his clock.
    static bool IsOfSeason(const engine::TypeInfo& record, std::string_view name);
    /// A prize that is on its way must find its winner again.
    static bool TellsPlayersApart(std::string_view name);
    /// For saves from before times were watched, by the names that fields had then: they may hold a time from the year
    /// that a wrong clock showed.
    static bool HadHappened(const SavedPlace& place);
    /// Days of a membership cost money: those that are bought come on top of those that the right clock will find.
    static bool IsPaidFor(const SavedPlace& place);
    /// What the player has until then. Where it is in doubt whether he was away or the clock was wrong, he keeps it.
    static bool IsHisUntilThen(const SavedPlace& place);
    /// Not what the season before still owes, nor rankings, which are read anew, nor the time that all periods count
    /// from.
    static bool GoesWithItsSeason(std::string_view name);
};

}  // namespace Runtime
