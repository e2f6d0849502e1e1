#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <vector>

#include "core/types/Resources.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// What a player has in a season stays with that season. A clock that ran ahead ends it too early; once the clock is
/// right again, it goes on where it stood, and the one that began too early waits for its time.
///
/// Name all that belongs to a season, wherever it is saved, and change seasons by `ChangeTo`. What a season that is
/// over still owes doesn't belong to it: it may be claimed at any time, and only once.
class SeasonShelf {
public:
    explicit SeasonShelf(std::string event) : _event(std::move(event)) {}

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

    /// Puts the running season aside; 0 lets go of it. True when the other one stood there and is back; else it has yet
    /// to begin.
    bool ChangeTo(int64_t seasonId, int64_t runningSeasonId) const;

    /// For what comes anew with each period of time: whether this one stands aside, since the clock went back into it.
    static bool Holds(const std::string& event, int64_t seasonId);
    static std::optional<int64_t> Aside(const std::string& event);  ///< the one that stands there
    /// The same for rounds of some seconds that are named by the second they began: the one that isn't over yet.
    static std::optional<int64_t> Unfinished(const std::string& event, int64_t seconds);

private:
    struct Saved {
        std::string name;
        const engine::TypeInfo* type;
        void* value;
    };
    SeasonShelf& Fields(const engine::RecordInfo& info, void* record, std::string_view prefix);

    std::string _event;
    std::vector<Saved> _values;
    std::vector<MoneyType> _balances;
};

}  // namespace Runtime
