#pragma once
#include <string>

#include "data/leaderboards/GeneralRankConstants.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/events/Ranking.h"

namespace Runtime {

/// The saved fields of a ranked season. Each event has them under names of its own.
struct RankedSeasonFields {
    /// Some ids are saved with 32 bits.
    class Id {
    public:
        Id(int32_t& id) : _narrow(&id) {}
        Id(int64_t& id) : _wide(&id) {}
        operator int64_t() const { return _wide ? *_wide : *_narrow; }
        void Set(int64_t id) const { _wide ? void(*_wide = id) : void(*_narrow = int32_t(id)); }

    private:
        int32_t* _narrow = nullptr;
        int64_t* _wide = nullptr;
    };

    Id id;
    engine::DateTime &start, &end;
    std::string& documentId;  ///< of the joined table
    // The season before, whose place is paid
    bool& isOwed;
    int32_t& finalRank;  ///< 0 until it is known
    Id previousId;
    std::string& previousDocumentId;
    engine::BigInt& previousValue;
};

/// The life of a season whose places are paid. It follows the calendar, and when it is over it owes its place, once. A
/// season that a wrong clock ended goes on where it stood when the clock is right again, and owes nothing until then.
class RankedSeason {
protected:
    enum class Turn { None, Moved, Resumed, Begun };

    ~RankedSeason() = default;

    bool IsNew(int64_t id, engine::DateTime start, engine::DateTime end) const;
    /// `id` 0: the calendar has none, and the last one stays.
    Turn FollowCalendar(int64_t id, engine::DateTime start, engine::DateTime end);
    /// Of the season before. Without its table and bots there is none, and nothing is owed. False: it can't be read.
    engine::Task<bool> FindFinalRank(RankRows bots, Ranking::Thresholds thresholds);
    void CloseOwed();  ///< it is paid, or there is nothing to pay

    virtual RankedSeasonFields Season() const = 0;
    virtual SeasonShelf WholeSeason() const = 0;  ///< all that goes with it, named for the event
    virtual RankBoard BoardOf(int64_t seasonId) const = 0;
    virtual engine::BigInt SeasonScore() const = 0;
    virtual bool HasEarnedPlace() const { return !Season().documentId.empty(); }
    virtual void KeepEndedSeason() {}         ///< what else its rewards depend on
    virtual bool PayOwed() { return false; }  ///< that of the season before, as another one ends
    virtual void AnnounceOwed() const = 0;

private:
    void Settle(bool isReplaced);
};

}  // namespace Runtime
