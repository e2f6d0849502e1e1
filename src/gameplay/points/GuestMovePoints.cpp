/*
 * Lets guests into the scene at spaced moments and takes them out again. SpawnGuest books a time
 * slot, waits for it and spawns the next template; the end point cleans an arriving character and
 * returns its object to the pool.
 */
#include "gameplay/points/GuestMovePoints.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "engine/frame/FrameLoop.h"
#include "gameplay/actors/guests/Guest.h"

namespace Runtime {

using engine::Ref;

COMPONENT(GuestMoveStartPoint);
COMPONENT(GuestMoveEndPoint);

void GuestMoveStartPoint::onCreate() { _lastSpawnTime = engine::frameTime().unscaledTime - DELAY_TIME; }

engine::Task<Ref<Guest>> GuestMoveStartPoint::SpawnGuest(int id, Ref<BaseCharacter> main,
                                                         const DefaultConfigItem& defaultConfigItem,
                                                         engine::Token token) {
    const double now = engine::frameTime().unscaledTime;
    // The slot is booked before the wait, so overlapping calls queue up. With the last slot at
    // 9.8, two calls at 10.0 get 10.3 and 10.8.
    const double slot = std::max(now, _lastSpawnTime + DELAY_TIME);
    _lastSpawnTime = slot;
    if (slot > now) co_await engine::unscaledDelay(float(slot - now), token);

    // The list must not be empty, as its size is the divisor.
    _currentIndex = (_currentIndex + 1) % int(_prefabStaffsName.size());
    co_return co_await Guest::Spawn(_prefabStaffsName[size_t(_currentIndex)], object().position(),
                                    engine::make<GuestData>(id, main, 0.f, 0.f), defaultConfigItem, token);
}

void GuestMoveEndPoint::ProcessWhenReach(BaseCharacter& character) {
    const Ref<engine::Object> body(&character.object());
    character.DeInitialize();
    Get<PoolManager>().Return(body);
}

}  // namespace Runtime
