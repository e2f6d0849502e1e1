#pragma once
#include "core/types/Events.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerGeneralRankOperation;
struct PlayerMiniGameData;

/// A short event in which players race for one kind of progress.
class PlayerEventRushOperation : public engine::Shared {
public:
    PlayerEventRushOperation(Runtime::RushEventType type, engine::Ref<PlayerMiniGameData> data,
                             engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
        : _type(type), _data(std::move(data)), _generalRankOperation(std::move(generalRankOperation)) {}

    Runtime::RushEventType RushEventType() const { return _type; }
    bool CheckAndInitEvent(int64_t /*eventId*/, engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        return false;
    }
    engine::Task<> InitQuests(bool /*force*/) { co_return; }
    virtual bool IsCanShow() const { return false; }
    virtual bool IsWaitingNextEvent() const { return false; }
    virtual double GetRemainTime() const { return 0; }
    virtual double GetRemainTimeToStart() const { return 0; }

private:
    Runtime::RushEventType _type;
    engine::Ref<PlayerMiniGameData> _data;
    engine::Ref<PlayerGeneralRankOperation> _generalRankOperation;
};

template <RushEventType Type>
class PlayerRushOperationOf : public PlayerEventRushOperation {
public:
    PlayerRushOperationOf(engine::Ref<PlayerMiniGameData> data,
                          engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
        : PlayerEventRushOperation(Type, std::move(data), std::move(generalRankOperation)) {}
};

class PlayerTacticalRushEventOperation : public PlayerRushOperationOf<RushEventType::Tactical> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerLootingRushEventOperation : public PlayerRushOperationOf<RushEventType::Looting> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerWinArenaRushEventOperation : public PlayerRushOperationOf<RushEventType::WinArena> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerFeedPetRushEventOperation : public PlayerRushOperationOf<RushEventType::FeedPet> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerStarRushEventOperation : public PlayerRushOperationOf<RushEventType::Star> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};
class PlayerEventCurrencyRushEventOperation : public PlayerRushOperationOf<RushEventType::EventCurrency> {
    using PlayerRushOperationOf::PlayerRushOperationOf;
};

}  // namespace Runtime
