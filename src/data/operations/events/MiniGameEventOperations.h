#pragma once
#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerGeneralRankOperation;
struct PlayerMiniGameData;
struct PlayerWorldData;
struct ZombieZoneConfigItem;

/// A mini event before its first season.
template <EventId Id>
class PlayerMiniGameEventOperationOf : public engine::Shared, public IPlayerMiniGameEventOperation {
public:
    explicit PlayerMiniGameEventOperationOf(engine::Ref<PlayerMiniGameData> data) : _data(std::move(data)) {}
    PlayerMiniGameEventOperationOf(engine::Ref<PlayerMiniGameData> data, engine::Ref<PlayerWorldData> worldData,
                                   engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
        : _data(std::move(data)),
          _worldData(std::move(worldData)),
          _generalRankOperation(std::move(generalRankOperation)) {}

    Runtime::EventId EventId() const override { return Id; }
    int DataId() const override { return 0; }
    int VisualId() const override { return 0; }
    bool PreviousSeasonClaimedRewards() const override { return true; }
    bool IsCanShow() const override { return false; }
    double GetRemainTimeToStart() const override { return 0; }
    void BuyIAPProduct(IAPProductId) override {}

    engine::Task<> InitQuests() { co_return; }

protected:
    engine::Ref<PlayerMiniGameData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerGeneralRankOperation> _generalRankOperation;
};

class PlayerBoatBreakerEventOperation : public PlayerMiniGameEventOperationOf<EventId::BoatBreaker> {
public:
    using PlayerMiniGameEventOperationOf::PlayerMiniGameEventOperationOf;
    engine::Task<bool> CheckAndInitBoatBreakerEvent(int /*eventId*/, int /*dataId*/, int /*visualId*/,
                                                    engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        co_return false;
    }
};

class PlayerSlotMachineEventOperation : public PlayerMiniGameEventOperationOf<EventId::SlotMachine> {
public:
    using PlayerMiniGameEventOperationOf::PlayerMiniGameEventOperationOf;
    int VisualId() const override;
    int NumberUnlockedOfSet(int setId) const;  ///< the pieces of a dish
    engine::Task<bool> CheckAndInitSlotMachineEvent(int /*eventId*/, int /*dataId*/, int /*visualId*/,
                                                    engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        co_return false;
    }
};

class PlayerEasterEggEventOperation : public PlayerMiniGameEventOperationOf<EventId::EasterEgg> {
public:
    using PlayerMiniGameEventOperationOf::PlayerMiniGameEventOperationOf;
    engine::Task<bool> CheckAndInitEasterEggEvent(int /*eventId*/, int /*dataId*/, int /*visualId*/,
                                                  engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        co_return false;
    }
};

class PlayerSpecialOfferEventOperation : public PlayerMiniGameEventOperationOf<EventId::SpecialOffer> {
public:
    using PlayerMiniGameEventOperationOf::PlayerMiniGameEventOperationOf;
    engine::Task<bool> CheckAndInitSpecialOfferEvent(int /*eventId*/, int /*dataId*/, int /*visualId*/,
                                                     engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        co_return false;
    }
};

class PlayerZombieHuntEventOperation : public PlayerMiniGameEventOperationOf<EventId::ZombieHunt> {
public:
    using PlayerMiniGameEventOperationOf::PlayerMiniGameEventOperationOf;
    bool CheckAndInitZombieHuntEvent(int64_t /*eventId*/, engine::DateTime /*startTime*/,
                                     engine::DateTime /*endTime*/) {
        return false;
    }
    bool CanAccess() const { return false; }
    double GetRemainTime() const;  ///< seconds
    int CachedRankOrder() const;
    virtual bool IsReachedTheEarliestUnlockCondition() const { return false; }
    ZombieZoneConfigItem GetEarliestUnlockCondition() const;  ///< the first zone
    void FoundZombie(int number);                             ///< counts also while no hunt runs
};

}  // namespace Runtime
