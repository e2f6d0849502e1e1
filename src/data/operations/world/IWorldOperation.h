#pragma once
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct PlayerStallData;

/// The state of the stage being played, whichever map it belongs to.
class IWorldOperation {
public:
    virtual ~IWorldOperation() = default;

    virtual int VisualWorldId() const = 0;
    virtual int CurrentWorldId() const = 0;
    virtual int CurrentStageId() const = 0;
    virtual int SelectedFavoriteStallId() const = 0;
    virtual engine::DateTime TimeStartSelectedFavoriteFood() const = 0;
    virtual void StartSelectFavoriteFood(int stallId) = 0;
    virtual void StopSelectFavoriteFood() = 0;
    virtual void SkipDelaySelectFavoriteFood() = 0;

    virtual void SetStageId(int worldId, int stageId, bool fromInit) = 0;
    virtual engine::Map<int32_t, engine::Ref<PlayerStallData>> Stalls() const = 0;
    virtual engine::List<int32_t> GetUpgrades() const = 0;
    virtual engine::Ref<PlayerStallData> TryGetStallData(int stallId) const = 0;  ///< none when there is no such stall
    virtual bool IsCompletedUpgrade(int upgradeId) const = 0;
    virtual bool CompleteUpgrade(int upgradeId) = 0;  ///< false when it was complete already
    /// Whether the stage is entered for the first time, so that it begins with its start gold.
    virtual bool ShouldApplyStartData(int64_t startGold) const = 0;

    virtual engine::BigInt CurrentKillTarget() const = 0;
    virtual void IncreaseKillTarget(const engine::BigInt& value) = 0;
    virtual void UpdateFinishedTarget(bool isFinished) = 0;
    virtual bool IsFinishedTarget() const = 0;
};

}  // namespace Runtime
