#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/objects/RunnerTarget.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

class Guest;

/// A path on which runners come, mostly because a guest has bought something to hit them with.
class CharacterGoOnPathMap : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override { _cts.cancel(); }

    /// Runners that are nobody's yet; no more than the limit allows, unless forced.
    engine::Task<> SpawnCharacterAsync(bool force, int number);
    /// A few that become this guest's targets.
    engine::Task<> SpawnCharacterAsync(engine::Ref<Guest> guest);
    /// Adds so many free ones to the guest's targets, or all that there are.
    void FindTargetsAsync(Guest& guest, int number);
    void RemoveTarget(const CharacterGoOnPath& target);

    int LimitSpawn() const { return _limitSpawn; }
    bool AutoSpawn() const { return !_ignoredAutoSpawn; }
    const engine::CurvePath& Path() const { return *_path; }
    const engine::Ref<engine::Object>& TargetShooting() const { return _targetShooting; }
    /// Also those that still wait to start, the oldest first.
    const std::vector<engine::Ref<CharacterGoOnPath>>& Characters() const { return _characters; }

    static void describe(engine::Fields<CharacterGoOnPathMap>& f);

private:
    engine::Task<RunnerTargets> RentBatch(int number, bool isSelected);
    engine::Task<> InitCharacters(RunnerTargets characters);

    int _limitSpawn = 0;  ///< 0: none
    bool _ignoredAutoSpawn = false;
    engine::Ref<engine::Object> _targetShooting;  ///< for runners who shoot back
    engine::Ref<engine::CurvePath> _path;
    std::vector<std::string> _prefabNames;
    engine::Ref<engine::Object> _spawnPoint, _endPoint;
    float _moveSpeed = 3;
    std::string _startAnim, _endAnim;
    float _animSpeed = 1, _endAnimSpeed = 1;
    int _minNumber = 2, _maxNumber = 3;  ///< for one guest
    float _delaySpawn = 0.75f;           ///< before each one of a batch

    std::vector<engine::Ref<CharacterGoOnPath>> _characters;
    engine::CancelSource _cts;
};

}  // namespace Runtime
