#pragma once
#include "core/types/EventRules.h"
#include "engine/base/Ref.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerGeneralRankOperation;
class PlayerTrackingOperation;
struct PlayerSegmentData;
struct PlayerWorldData;

/// The weekly tournament.
class PlayerIntervalTournamentEventOperation : public engine::Shared {
public:
    PlayerIntervalTournamentEventOperation(engine::Ref<PlayerSegmentData> data,
                                           engine::Ref<PlayerGeneralRankOperation> generalRankOperation,
                                           engine::Ref<PlayerTrackingOperation> trackingOperation,
                                           engine::Ref<PlayerWorldData> worldData)
        : _data(std::move(data)),
          _generalRankOperation(std::move(generalRankOperation)),
          _trackingOperation(std::move(trackingOperation)),
          _worldData(std::move(worldData)) {}

    bool CheckAndInitIntervalTournament(int /*eventId*/, engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        return false;
    }
    virtual bool CanAccess() const { return false; }
    virtual bool ClaimedPreviousRewards() const { return true; }
    int GetEarnCoin(IntervalTournamentActivityType) const { return 0; }

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerGeneralRankOperation> _generalRankOperation;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
