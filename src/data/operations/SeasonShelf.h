#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <vector>

#include "core/types/Resources.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct PlayerSeasonAsideData;

/// What a player has in a season stays with that season. A clock that ran ahead ends it too early; once the clock is
/// right again, it goes on where it stood, and the one that began too early waits for its time. So it is after up to
/// three wrong clocks in a row.
///
/// Name all that belongs to a season, wherever it is saved, and change seasons by `ChangeTo`. What a season that is
/// over still owes doesn't belong to it: it may be claimed at any time, and only once.
class SeasonShelf {
public:
    explicit SeasonShelf(std::string event) : _event(std::move(event)) {}
    const std::string& Event() const { return _event; }

    /// The fields of a record whose names begin so, but for those of the season before.
    template <class Record>
    SeasonShelf& Fields(Record& record, std::string_view prefix = {}) {
        return Fields(engine::recordInfo<Record>(), &record, prefix);
    }
    template <class T>
    SeasonShelf& Value(std::string name, T& value) {
        _values.push_back({std::move(name), &engine::typeInfo<T>(), &value});
        return *this;
    }
    SeasonShelf& Balances(std::initializer_list<MoneyType> money);

    /// Puts the running season aside. True when the other one stood there and is back; else it has yet to begin.
    bool ChangeTo(int64_t seasonId, int64_t runningSeasonId) const;
    /// The same for those whose saved times no longer tell, once the clock was set, which one runs. It need be right
    /// only at the first change.
    bool ChangePeriodTo(int64_t seasonId, int64_t runningSeasonId) const;
    /// The second in which a period begins names it. Its number comes again: each season counts its days anew, and so
    /// does all that began in a wrong year, once the clock is right.
    static int64_t IdOfPeriod(int64_t number, int64_t seconds, engine::DateTime countedFrom);

    // For what begins anew when it breaks, and not with the calendar.
    void Leave(int64_t seasonId) const;
    void ReturnTo(int64_t seasonId) const;  ///< lets go of the running one and of all others that stand aside

    /// For what comes anew with each period of time: whether this one stands aside, since the clock went back into it.
    static bool Holds(const std::string& event, int64_t seasonId);
    /// Of those that aren't older, the one that was put aside first.
    static std::optional<int64_t> FirstSince(const std::string& event, int64_t seasonId);
    /// The same for rounds of some seconds that are named by the second they began: one that isn't over yet, while the
    /// running one is over or has yet to begin.
    static std::optional<int64_t> Unfinished(const std::string& event, int64_t seconds);

    // A season that a wrong clock ended early pays only once, whatever was paid meanwhile.
    static void NotePaid(const std::string& event, int64_t seasonId);
    static bool HasPaid(const std::string& event, int64_t seasonId);

private:
    struct Saved {
        std::string name;
        const engine::TypeInfo* type;
        void* value;
    };
    SeasonShelf& Fields(const engine::RecordInfo& info, void* record, std::string_view prefix);
    void PutAside(std::vector<engine::Ref<PlayerSeasonAsideData>>& seasons, int64_t seasonId,
                  int64_t nextSeasonId) const;
    bool Restore(const engine::Ref<PlayerSeasonAsideData>& season) const;

    std::string _event;
    std::vector<Saved> _values;
    std::vector<MoneyType> _balances;
};

}  // namespace Runtime
