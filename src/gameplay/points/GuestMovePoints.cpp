#include "gameplay/points/GuestMovePoints.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/tables/DefaultConfig.h"
#include "engine/frame/FrameLoop.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"

namespace Runtime {

using engine::Ref;

COMPONENT(GuestMoveStartPoint);
COMPONENT(GuestMoveEndPoint);

void GuestMoveStartPoint::onCreate() { _lastSpawnTime = engine::frameTime().unscaledTime - DELAY_TIME; }

engine::Task<Ref<Guest>> GuestMoveStartPoint::SpawnGuest(int id, Ref<BaseCharacter> main,
                                                         const DefaultConfigItem& defaultConfigItem,
                                                         engine::Token token) {
    const double now = engine::frameTime().unscaledTime;
    const double slot = std::max(now, _lastSpawnTime + DELAY_TIME);
    _lastSpawnTime = slot;
    if (slot > now) co_await engine::unscaledDelay(float(slot - now), token);

    _currentIndex = (_currentIndex + 1) % int(_prefabStaffsName.size());
    const std::string address = _prefabStaffsName[size_t(_currentIndex)];
    const Ref<engine::Object> body = co_await Get<PoolManager>().Rent(address, true, token);
    body->setName(address + "." + std::to_string(id));
    body->setPosition(object().position());
    const Ref<Guest> guest = body->get<Guest>();
    const float height = Get<GameplayManager>().StageContainer()->CustomerHighOffset();
    const float speed = defaultConfigItem.GetSpeed(guest->CharacterSpeedType());
    co_await guest->Initialize(engine::make<GuestData>(id, main, speed, height));
    co_return guest;
}

void GuestMoveEndPoint::ProcessWhenReach(BaseCharacter& character) {
    const Ref<engine::Object> body(&character.object());
    character.DeInitialize();
    Get<PoolManager>().Return(body);
}

}  // namespace Runtime
