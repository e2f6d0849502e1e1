#pragma once
#include <optional>

#include "core/resources/ResourceData.h"
#include "core/types/EventRules.h"
#include "data/operations/events/RankedSeason.h"

namespace Runtime {

class PlayerGeneralRankOperation;
class PlayerTrackingOperation;
struct PlayerSegmentData;
struct PlayerWorldData;

/// The weekly tournament: everyday play earns cups, which rank the player among a hosted table and ten bots. The caller
/// saves, unless a routine says otherwise.
class PlayerIntervalTournamentEventOperation : public RankedSeason {
public:
    PlayerIntervalTournamentEventOperation(engine::Ref<PlayerSegmentData> data,
                                           engine::Ref<PlayerGeneralRankOperation> generalRankOperation,
                                           engine::Ref<PlayerTrackingOperation> trackingOperation,
                                           engine::Ref<PlayerWorldData> worldData);
    ~PlayerIntervalTournamentEventOperation() override;

    // The season

    /// Settles a season that is over or replaced. True when the season or its times are new.
    bool CheckAndInitIntervalTournament(int eventId, engine::DateTime startTime, engine::DateTime endTime);
    int CurrentSeasonId() const;
    bool IsCanShow() const;          ///< it runs
    virtual bool CanAccess() const;  ///< and the player has come far enough
    double GetRemainTime() const;    ///< seconds; negative after its end

    // Cups and places

    int GetEarnCoin(IntervalTournamentActivityType type) const;  ///< grant them only while CanAccess
    engine::BigInt Points() const;
    ResourceRows RewardsOf(int place) const;  ///< by how far the player was when he joined
    RankBoard Board() const;
    const std::string& CurrentDocumentId() const;  ///< empty until a table is joined
    int RankOrder() const;                         ///< as last ranked
    /// Ranks the player now, saves and announces the place.
    RankRows CheckAndUpdateRankStates();
    /// Finds the final place of a season that owes its reward, or else joins or refreshes the running one. It saves.
    engine::Task<bool> LoadRanks();
    /// Ranks the player now, and joins a table first if he has cups and an account: he need not open the window.
    engine::Task<> KeepRanking();

    // The season before

    virtual bool ClaimedPreviousRewards() const;
    int PreviousRankOrder() const;  ///< 0 until it is known
    /// Answers what the place got, which may be nothing. None unless a reward waits and its place is known.
    std::optional<ResourceRows> ClaimPreviousRewards();
    void UnClaimRankRewards();

private:
    SeasonShelf WholeSeason() const override;
    RankBoard BoardOf(int64_t seasonId) const override { return {EventId::WeeklyTournament, seasonId}; }
    engine::BigInt SeasonScore() const override { return Points(); }
    void SetSeasonScore(const engine::BigInt& cups) override;
    bool HasEarnedPlace() const override { return RankedSeason::HasEarnedPlace() && Points() > 0; }
    void KeepEndedSeason() override;
    void AnnounceOwed() const override;

    void CheckAndInitDataTypeId();
    RankRows BotsOfSeason() const;
    engine::Task<> SetCurrentDocumentId(std::string documentId);

    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
