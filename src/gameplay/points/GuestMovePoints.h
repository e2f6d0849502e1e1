#pragma once
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"

namespace Runtime {

struct DefaultConfigItem;
class Guest;

/// Where guests and cars appear, at least half a second apart.
class GuestMoveStartPoint : public engine::Component {
public:
    engine::Task<engine::Ref<Guest>> SpawnGuest(int id, engine::Ref<BaseCharacter> main,
                                                const DefaultConfigItem& defaultConfigItem, engine::Token token);

    void onCreate() override;
    FIELDS(GuestMoveStartPoint, _prefabStaffsName)

private:
    static constexpr float DELAY_TIME = 0.5f;

    std::vector<std::string> _prefabStaffsName;  ///< templates of guests, used in turn
    int _currentIndex = 0;
    double _lastSpawnTime = 0;  ///< unscaled
};

/// Where leaving guests disappear.
class GuestMoveEndPoint : public TargetPoint {
public:
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    FIELDS(GuestMoveEndPoint)
};

}  // namespace Runtime
