#pragma once
#include <functional>

#include "core/types/Foods.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

struct SoundItemSetting {
    std::string sfx;
    float volume = 1;
    float rateMute = 0;  ///< how often it is left out, 0 to 1
    FIELDS(SoundItemSetting, sfx, volume, rateMute)
};

/// Something that a guest holds and fires at a zombie.
class GuestHoldItem : public engine::Component {
public:
    /// Rents the item of a food into a hand or a launcher, in the place of what was there.
    static engine::Task<engine::Ref<GuestHoldItem>> PutInto(engine::Ref<engine::Object> holder,
                                                            Runtime::FoodType foodType, engine::Token token);
    /// Ends when the projectile has arrived. The item may go back to its pool meanwhile, and the shooter with its
    /// stage.
    engine::Task<> StartShootingAsync(engine::Ref<engine::Object> rotateTransform, engine::vec3 target);

    Runtime::FoodType FoodType{};

    static void describe(engine::Fields<GuestHoldItem>& f);

private:
    engine::Task<> Fly(engine::vec3 start, engine::quat rotation, engine::vec3 target);
    engine::Task<> SpawnMuzzleAsync(engine::quat rotation);
    engine::Task<> SpawnImpactAsync(engine::quat rotation, engine::vec3 target);

    float _flyTime = 0.3f;
    std::string _muzzlePrefab, _projectilePrefab, _impactPrefab;  ///< each may be empty
    SoundItemSetting _muzzleSfx, _impactSfx;
    engine::Ref<engine::Object> _spawnMuzzleTransform;
    engine::Ref<engine::Object> _spawnBulletTransform;
};

/// Passes events of a guest's animations on to the state that waits for them.
class GuestAnimationEventHolder : public engine::Component {
public:
    engine::Task<> UntilFinished(engine::Token token);  ///< takes the place of the end action
    void SetEndAction(std::function<void()> action) { _endAction = std::move(action); }
    void SetThrowAction(std::function<void()> action) { _throwAction = std::move(action); }
    void SetShootingAction(std::function<void()> action) { _shootingAction = std::move(action); }

    void Throw() { Invoke(std::exchange(_throwAction, {})); }  ///< once for each action
    void Shooting() { Invoke(_shootingAction); }
    void Finished() { Invoke(_endAction); }

    FIELDS(GuestAnimationEventHolder)
    CALLS(GuestAnimationEventHolder, Throw, Shooting, Finished)

private:
    static void Invoke(std::function<void()> action) {
        if (action) action();  // it may set the next one
    }

    std::function<void()> _endAction, _throwAction, _shootingAction;
};

}  // namespace Runtime
