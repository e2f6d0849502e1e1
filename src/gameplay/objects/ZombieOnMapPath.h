#pragma once
#include "core/tables/world/DefaultConfig.h"
#include "core/time/IUpdateTime.h"
#include "engine/reflect/MathTypes.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

class ZombieOnMap;

/// A field on which some zombies roam. One that is gone is soon followed by another.
class ZombieOnMapPath : public engine::Component, public IUpdateTime {
public:
    engine::Task<> Initialize(const DefaultConfigItem& defaultConfigItem);
    void DeInitialize();  ///< no more come; those that are there go with the stage's guests
    void RemoveZombie(engine::Ref<ZombieOnMap> zombie);
    engine::vec3 GetRandomPositionAround() const;

    const std::vector<engine::Ref<ZombieOnMap>>& Zombies() const { return _zombies; }
    bool HasZombies() const { return !_zombies.empty(); }

    void onEnable() override;
    void onDisable() override;
    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<ZombieOnMapPath>& f);

private:
    engine::Task<> SpawnZombie();
    float DrawDelay() const;

    bool _cantClick = false;
    bool _autoPlay = false;  ///< runs while it is enabled, instead of being listed by its stage
    int _maxNumber = 3;
    std::vector<int> _zombieIds;
    engine::Ref<engine::Object> _spawnPoint;  ///< the middle of the field
    float _rangeX = 2, _rangeY = 1;           ///< half its width and depth
    engine::vec2 _delay{4, 8};                ///< seconds until the next one comes
    std::vector<engine::Ref<ZombieOnMap>> _zombies;
    float _currentTime = 0;
    DefaultConfigItem _defaultConfigItem;
    engine::CancelSource _cts;
};

}  // namespace Runtime
