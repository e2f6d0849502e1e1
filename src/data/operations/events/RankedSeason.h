#pragma once
#include <string>

#include "data/leaderboards/GeneralRankConstants.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/events/Ranking.h"

namespace Runtime {

class PlayerGeneralRankOperation;

/// The saved fields of a ranked season. Each event has them under names of its own.
struct RankedSeasonFields {
    int64_t& id;
    engine::DateTime &start, &end;
    std::string& documentId;  ///< of the joined table
    // The season before, whose place is paid
    bool& isOwed;
    int32_t& finalRank;  ///< 0 until it is known
    int64_t& previousId;
    std::string& previousDocumentId;
    engine::BigInt& previousValue;
};

/// The life of a season whose places are paid. It follows the calendar, and when it is over it owes its place, once. A
/// season that a wrong clock ended goes on where it stood when the clock is right again, and owes nothing until then.
class RankedSeason : public engine::Shared {
public:
    /// Of a season that is over, or that another one replaces: notes all that its prize depends on, which it then owes.
    void CalculateNotClaimRankRewards(bool isNewEventAppear);
    void SetPreviousData(int rankOrder);  ///< the final place; 0 or below: there is none, and nothing is owed
    void UnClaimRankrewards();

protected:
    enum class Turn { None, Moved, Resumed, Begun };

    /// The name is that of its shelf.
    RankedSeason(std::string name, RankedSeasonFields saved, engine::Ref<PlayerGeneralRankOperation> ranks);
    ~RankedSeason() override;

    bool IsNew(int64_t id, engine::DateTime start, engine::DateTime end) const;
    /// `id` 0: the calendar has none, and the last one stays.
    Turn FollowCalendar(int64_t id, engine::DateTime start, engine::DateTime end);
    /// Of the season before. Without its table and bots there is none, and nothing is owed. False: it can't be read.
    engine::Task<bool> FindFinalRank(RankRows bots, Ranking::Thresholds thresholds);
    void CloseOwed();  ///< it is paid, or there is nothing to pay

    virtual SeasonShelf WholeSeason() const = 0;  ///< all that goes with it
    virtual RankBoard BoardOf(int64_t seasonId) const = 0;
    virtual engine::BigInt SeasonScore() const = 0;
    virtual void SetSeasonScore(const engine::BigInt&) {}  ///< where it is money, which ends with the season
    virtual bool HasEarnedPlace() const { return !_season.documentId.empty(); }
    virtual void KeepEndedSeason() {}         ///< what else its rewards depend on
    virtual bool PayOwed() { return false; }  ///< that of the season before, as another one ends
    virtual void AnnounceOwed() const = 0;

    const std::string _name;
    const engine::Ref<PlayerGeneralRankOperation> _generalRankOperation;

private:
    void Reopen();

    const RankedSeasonFields _season;
};

}  // namespace Runtime
