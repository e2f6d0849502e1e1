#pragma once
#include "core/types/Foods.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"
#include "gameplay/objects/RunnerTarget.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class Animator;
}

namespace Runtime {

class CharacterGoOnPathMap;
class Guest;
class GuestAnimationEventHolder;
class GuestHoldItem;
class GuestMoveEndPoint;

/// A launcher. A guest hands over its food and its runners and leaves; each runner then gets a throw of its own.
class Thrower : public TargetPoint, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override;

    engine::Object& Transform() const override { return *_targetStandTransform; }
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    void SetSelected(engine::Object&) override { IsSelected = true; }
    void UnSelect() override { IsSelected = false; }

    const engine::Ref<GuestMoveEndPoint>& EndPoint() const { return _endPoint; }
    const std::vector<engine::Ref<CharacterGoOnPathMap>>& Paths() const { return _paths; }

    bool IsSelected = false;

    static void describe(engine::Fields<Thrower>& f);

private:
    engine::Task<> ProcessAsync(engine::Ref<Guest> guest);
    engine::Task<> ThrowProcessingAsync(FoodType foodType, RunnerTargets runners, engine::Token token);
    void Unload();
    engine::Task<> StartShooting(engine::Ref<GuestHoldItem> item, RunnerTarget runner);

    engine::Ref<GuestMoveEndPoint> _endPoint;
    engine::Ref<engine::Object> _targetPlaceItemTransform;  ///< holds what is loaded, and nothing else
    engine::Ref<engine::Object> _targetStandTransform;
    std::vector<engine::Ref<CharacterGoOnPathMap>> _paths;
    std::vector<engine::Ref<engine::Animator>> _animators;  ///< their "ThrowItem" calls Throw and then Finished
    float _animSpeed = 1;
    engine::Ref<GuestAnimationEventHolder> _holder;

    bool _isProcessing = false;
    engine::CancelSource _cts;
};

}  // namespace Runtime
