/*
 * Declares two kinds of places that guests walk to with food: one reacts to the arrival, the other
 * only offers its end point and a selection flag. Selection is a flag and not a count, so a single
 * UnSelect clears it.
 */
#pragma once
#include "gameplay/actors/ITarget.h"

namespace Runtime {

class GuestMoveEndPoint;
class ZombieOnMapPath;

/// A place from which guests attack with their food.
class ThrowToEnemyPoint : public TargetPoint {
public:
    // The answer follows the zombies of the moment, so it can change between choosing this place
    // and arriving at it.
    bool IsAvailable() const;  ///< there is something to attack
    const engine::Ref<GuestMoveEndPoint>& EndPoint() const { return _endPoint; }
    const std::vector<engine::Ref<ZombieOnMapPath>>& MapPaths() const { return _mapPaths; }
    using TargetPoint::ProcessWhenReach;
    // The using line keeps other base overloads of this name visible, which this override would
    // hide.
    void ProcessWhenReach(BaseCharacter& character) override;
    void SetSelected(engine::Object&) override { IsSelected = true; }
    void UnSelect() override { IsSelected = false; }

    bool IsSelected = false;

    static void describe(engine::Fields<ThrowToEnemyPoint>& f);

private:
    engine::Ref<GuestMoveEndPoint> _endPoint;
    std::vector<engine::Ref<ZombieOnMapPath>> _mapPaths;
};

/// A launcher that guests load with their food.
class Thrower : public TargetPoint {
public:
    const engine::Ref<GuestMoveEndPoint>& EndPoint() const { return _endPoint; }
    void SetSelected(engine::Object&) override { IsSelected = true; }
    void UnSelect() override { IsSelected = false; }

    bool IsSelected = false;

    static void describe(engine::Fields<Thrower>& f);

private:
    engine::Ref<GuestMoveEndPoint> _endPoint;
};

}  // namespace Runtime
