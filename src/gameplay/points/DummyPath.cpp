/*
 * Sends passers-by onto a path at random intervals. Initialize arms a countdown and registers for
 * time updates, UpdateTime runs the countdown down, and SpawnDummy then rents a random model, puts
 * it at the start point and sets it going. Deinitialize ends the updates, so it belongs with each
 * Initialize.
 */
#include "gameplay/points/DummyPath.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/time/TimeManager.h"
#include "engine/number/Random.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/staff/Dummy.h"

namespace Runtime {

COMPONENT(DummyPath);
COMPONENT(DummyEndPoint);

void DummyPath::describe(engine::Fields<DummyPath>& f) {
    FIELD_LIST(DummyPath, _startPoint, _endPoint, _prefabKeys, _pathCreator, _delay, _interval)
}

void DummyPath::Initialize(const DefaultConfigItem& defaultConfigItem) {
    _defaultConfigItem = defaultConfigItem;
    _currentTime = _delay;
    Get<TimeManager>().RegisterUpdateTime(this);
}

void DummyPath::Deinitialize() { Get<TimeManager>().UnRegisterUpdateTime(this); }

void DummyPath::UpdateTime(float deltaTime) {
    // The call that brings the count to zero still returns, so the spawn falls on the next one:
    // with 1 second left and steps of 0.5, the third call spawns.
    if (_currentTime > 0) {
        _currentTime -= deltaTime;
        return;
    }
    _currentTime = engine::Random::range(_interval.x, _interval.y);
    if (!_prefabKeys.empty()) run(SpawnDummy());
}

engine::Task<> DummyPath::SpawnDummy() {
    const std::string& address = _prefabKeys[engine::Random::range(0, int(_prefabKeys.size()))];
    const engine::Ref<engine::Object> model = co_await Get<PoolManager>().Rent(address, true, destroyToken());
    const engine::Ref<Dummy> dummy = model->get<Dummy>();
    model->setPosition(_startPoint->position());
    const float speed = _defaultConfigItem.GetSpeed(dummy->CharacterSpeedType());
    run(dummy->Initialize(engine::make<DummyData>(speed, this)));
}

}  // namespace Runtime
