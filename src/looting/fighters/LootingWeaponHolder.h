#pragma once
#include "core/types/Features.h"
#include "gameplay/actors/guests/GuestHoldItem.h"

namespace Runtime::Looting {

/// On the model of a weapon: where its owner stands to attack, and what is seen and heard then. An effect without a
/// template or a point is left out. All but the bullet go back to their pools by themselves.
class LootingWeaponHolder : public engine::Component {
public:
    bool IsRangedWeapon() const { return _isRangedWeapon; }
    /// A shooter steps so far forward; with other weapons one stops so far short of the opponent.
    float OffsetAttackX() const { return _offsetAttackX; }
    float OffsetAttackY() const { return _offsetAttackY; }  ///< towards the camera

    engine::Task<> SpawnMuzzleAsync(engine::quat rotation, engine::Token token, AudioEnvironmentType env,
                                    float scale = 1, float scaleSound = 1);
    /// The caller moves it and gives it back.
    engine::Task<engine::Ref<engine::Object>> SpawnBulletAsync(engine::quat rotation, engine::Token token,
                                                               float scale = 1);
    /// Ends when the bullet has arrived and is gone.
    engine::Task<> Shoot(engine::quat rotation, engine::vec3 target, float speedUp, engine::Token token);
    engine::Task<> SpawnImpactsAsync(engine::quat rotation, engine::vec3 impactPosition, engine::Token token,
                                     AudioEnvironmentType env, float scale = 1, float scaleSound = 1);
    engine::Task<> SpawnEnvironmentImpactAsync(engine::quat rotation, engine::Token token);

    static void describe(engine::Fields<LootingWeaponHolder>& f);

private:
    bool _isRangedWeapon = false, _showDefaultImpact = false;
    float _bulletFlyDuration = 0.25f, _offsetAttackX = 1, _offsetAttackY = 0;
    std::string _muzzlePrefab, _projectilePrefab, _impactPrefab, _environmentImpactPrefab;
    SoundItemSetting _muzzleSfx, _impactSfx;
    engine::Ref<engine::Object> _spawnMuzzleTransform, _spawnBulletTransform, _spawnEnvironmentImpactTransform;
};

}  // namespace Runtime::Looting
