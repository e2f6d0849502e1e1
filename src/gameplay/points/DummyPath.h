/*
 * Describes a path that spawns walkers by a timer and gives them access to its curve and end
 * point. A spawned dummy receives the path itself in its data and can read both through the
 * getters.
 */
#pragma once
#include "core/tables/world/DefaultConfig.h"
#include "core/time/IUpdateTime.h"
#include "engine/task/Task.h"
#include "gameplay/points/GuestMovePoints.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

// Inherits the arrival handling of GuestMoveEndPoint: the character is deinitialized and its
// object goes back to the pool.
class DummyEndPoint : public GuestMoveEndPoint {
public:
    FIELDS(DummyEndPoint)
};

/// A way on which passers-by come and go.
class DummyPath : public engine::Component, public IUpdateTime {
public:
    void Initialize(const DefaultConfigItem& defaultConfigItem);
    void Deinitialize();

    const engine::Ref<DummyEndPoint>& EndPoint() const { return _endPoint; }
    const engine::Ref<engine::CurvePath>& PathCreator() const { return _pathCreator; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<DummyPath>& f);

private:
    engine::Task<> SpawnDummy();

    engine::Ref<engine::Object> _startPoint;
    engine::Ref<DummyEndPoint> _endPoint;
    std::vector<std::string> _prefabKeys;
    engine::Ref<engine::CurvePath> _pathCreator;
    float _delay = 0;               ///< seconds before the first one
    engine::vec2 _interval{5, 10};  ///< the shortest and the longest pause
    // Seconds left until the next spawn; may fall below zero.
    float _currentTime = 0;
    DefaultConfigItem _defaultConfigItem;
};

}  // namespace Runtime
