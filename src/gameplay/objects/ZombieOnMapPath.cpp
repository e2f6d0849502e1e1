/*
 * Keeps a field stocked with up to _maxNumber zombies. Initialize fills it and registers for time
 * updates, UpdateTime counts down and spawns when there is room, and RemoveZombie starts the
 * countdown afresh. DeInitialize stops the updates and cancels rents that still wait for the pool.
 */
#include "gameplay/objects/ZombieOnMapPath.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/ZombieOnMap.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Random;
using engine::Ref;

COMPONENT(ZombieOnMapPath);

void ZombieOnMapPath::describe(engine::Fields<ZombieOnMapPath>& f) {
    FIELD_LIST(ZombieOnMapPath, _cantClick, _autoPlay, _maxNumber, _zombieIds, _spawnPoint, _rangeX, _rangeY, _delay);
}

void ZombieOnMapPath::onEnable() {
    if (_autoPlay) run(Initialize(Get<GameplayManager>().DefaultConfig()));
}

void ZombieOnMapPath::onDisable() {
    if (_autoPlay) DeInitialize();
}

engine::Task<> ZombieOnMapPath::Initialize(const DefaultConfigItem& defaultConfigItem) {
    _defaultConfigItem = defaultConfigItem;
    _currentTime = 0;
    _cts = {};
    _zombies.clear();
    for (int i = 0; i < _maxNumber; ++i) run(SpawnZombie());
    Get<TimeManager>().RegisterUpdateTime(this);
    return {};
}

void ZombieOnMapPath::DeInitialize() {
    Get<TimeManager>().UnRegisterUpdateTime(this);
    _cts.cancel();
}

void ZombieOnMapPath::UpdateTime(float deltaTime) {
    if (int(_zombies.size()) >= _maxNumber) return;
    if (_currentTime <= 0)
        run(SpawnZombie());
    else
        _currentTime -= deltaTime;
}

// Taking min and max lets the two ends of the delay be entered in either order.
float ZombieOnMapPath::DrawDelay() const {
    return Random::range(std::min(_delay.x, _delay.y), std::max(_delay.x, _delay.y));
}

// The ranges reach to both sides, so the default 2 and 1 give a field 4 wide and 2 deep.
engine::vec3 ZombieOnMapPath::GetRandomPositionAround() const {
    return _spawnPoint->position() +
           engine::vec3(Random::range(-_rangeX, _rangeX), 0, Random::range(-_rangeY, _rangeY));
}

/// Mostly some gold, seldom gems, sometimes nothing.
static ResourceData DrawReward() {
    // Only zombies that pass this draw make the next one, so the gem rate is a share of the
    // rewarded. With rates of 0.8 and 0.1, for instance, 8 in 100 would bring gems.
    if (Random::value() > Constants::ZOMBIE_GET_REWARD) return {ResourceType::GivingGold, 0, 0};
    if (Random::value() <= Constants::ZOMBIE_GEM_RATE) return {MoneyType::Gem, Constants::ZOMBIE_GEM};
    return {ResourceType::GivingGold, 0, Constants::ZOMBIE_GIVING_GOLD};
}

engine::Task<> ZombieOnMapPath::SpawnZombie() {
    // Drawn before the first wait: the zombie joins the list only once its body has come, and
    // until then a countdown left at zero would spawn another on the next update.
    _currentTime = DrawDelay();
    // An empty id list has no valid index, so at throws here.
    const int zombieId = _zombieIds.at(size_t(Random::range(0, int(_zombieIds.size()))));
    const Ref<engine::Object> body =
        co_await Get<PoolManager>().Rent(PrefabKeys::GetZombie(zombieId), true, _cts.token());
    const Ref<ZombieOnMap> zombie = body->get<ZombieOnMap>();
    body->setPosition(GetRandomPositionAround());
    zombie->Visual().setRotation(_spawnPoint->rotation());
    _zombies.push_back(zombie);
    const float speed = _defaultConfigItem.GetSpeed(zombie->CharacterSpeedType());
    const ResourceData reward = DrawReward();
    run(zombie->Initialize(engine::make<ZombieOnMapData>(_cantClick, speed, this, reward, object().position().y)));
}

void ZombieOnMapPath::RemoveZombie(Ref<ZombieOnMap> zombie) {
    zombie->DeInitialize();
    std::erase(_zombies, zombie);
    // The full delay starts now, even if a countdown for another free slot was already under way.
    _currentTime = DrawDelay();
}

}  // namespace Runtime
