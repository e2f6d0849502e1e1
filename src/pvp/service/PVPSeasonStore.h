#pragma once
#include <optional>
#include <string>

#include "data/operations/pvp/PVPProfiles.h"
#include "engine/cloud/Documents.h"

namespace Runtime {

/// The players who rank against each other.
struct PVPTable {
    int id = 0, startRank = 0, platform = 0, rangeType = 0;

    engine::cloud::Query Members() const;
    engine::cloud::Query Ranking() const;
    /// The members closest to a score, above it or else up to it.
    engine::cloud::Query Closest(int score, bool above) const;
    engine::cloud::Query NewestOfItsKind() const;  ///< one member of the table with the highest id
};

/// One season in the hosted database: a document for each player. No server stands between them and the clients.
class PVPSeasonStore {
public:
    explicit PVPSeasonStore(int64_t seasonId);

    struct Read {
        bool isFailed = false;
        engine::Ref<PVPPlayer> player;  ///< none also when there is no such profile
        bool hasValidRank = false;      ///< as it was stored
    };
    engine::Task<Read> LoadPlayer(std::string playerId) const;
    /// None when the query failed. Documents that are no profiles are left out.
    engine::Task<std::optional<PVPPlayers>> Find(engine::cloud::Query query) const;
    engine::Task<int64_t> Count(const PVPTable& table) const;  ///< -1 when it failed

    /// The newest table of this kind while it has room, else a new one; none when the query failed. Nobody reserves a
    /// seat.
    engine::Task<std::optional<int>> ChooseTable(PVPTable kind) const;

    engine::Task<bool> SaveOwn(const PVPPlayer& own) const;  ///< the whole document
    // Nobody waits for these.
    void UpdateOwnAfterFight(const PVPPlayer& own) const;
    void UpdateOpponentAfterFight(const PVPPlayer& opponent) const;

private:
    std::string _name;
};

}  // namespace Runtime
