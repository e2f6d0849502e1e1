#pragma once
#include "core/types/Foods.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

/// A thing whose look can hop about while the thing itself goes straight.
class VisualContainerObject : public engine::Component {
public:
    const engine::Ref<engine::Object>& Visual() const { return _visual; }
    const engine::Ref<engine::Object>& Load() const { return _load; }  ///< holds what it carries
    void ResetVisual();

    FIELDS(VisualContainerObject, _visual, _load)

private:
    engine::Ref<engine::Object> _visual, _load;
};

/// Takes the food that guests offer, and pays its price as score.
class EventOfferSacrificeGate : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override { _cts = {}; }
    void DeInitialize() override { _cts.cancel(); }

    const std::vector<engine::Ref<engine::Object>>& Points() const { return _points; }  ///< where guests throw to
    void StartFly(const engine::vec3& from, FoodType food, const engine::BigInt& holdValue);

    FIELDS(EventOfferSacrificeGate, _points, _targetFlyTo, _projectilePrefab, _textPrefab, _soundFx)

private:
    engine::Task<> Fly(engine::vec3 from, FoodType food, engine::BigInt holdValue, engine::Token token);
    engine::Task<> Arc(engine::Ref<engine::Object> projectile, FoodType food, engine::Token token) const;

    std::vector<engine::Ref<engine::Object>> _points;
    engine::Ref<engine::Object> _targetFlyTo;
    std::string _projectilePrefab;
    std::string _textPrefab, _soundFx;  ///< each may be empty
    engine::CancelSource _cts;
};

}  // namespace Runtime
