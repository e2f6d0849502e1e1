#pragma once
#include "gameplay/actors/ITarget.h"

namespace Runtime {

class CharacterGoOnPathMap;
class GuestMoveEndPoint;
class ZombieOnMapPath;

/// A place from which guests attack with their food.
class ThrowToEnemyPoint : public TargetPoint {
public:
    bool IsAvailable() const;  ///< there is something to attack
    const engine::Ref<GuestMoveEndPoint>& EndPoint() const { return _endPoint; }
    const std::vector<engine::Ref<ZombieOnMapPath>>& MapPaths() const { return _mapPaths; }
    const std::vector<engine::Ref<CharacterGoOnPathMap>>& GoPaths() const { return _goPaths; }
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    void SetSelected(engine::Object&) override { IsSelected = true; }
    void UnSelect() override { IsSelected = false; }

    bool IsSelected = false;

    static void describe(engine::Fields<ThrowToEnemyPoint>& f);

private:
    engine::Ref<GuestMoveEndPoint> _endPoint;
    std::vector<engine::Ref<ZombieOnMapPath>> _mapPaths;
    std::vector<engine::Ref<CharacterGoOnPathMap>> _goPaths;  ///< served only without the others
};

}  // namespace Runtime
