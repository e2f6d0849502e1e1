#pragma once
#include <string>
#include <vector>

#include "core/types/LootingGear.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class TweenAnimation;
}

namespace Runtime {

class CharacterHUD;
class CharacterLootingEquipmentHolder;
struct HeroLook;
namespace Looting {
class LootingWeaponHolder;
}

/// One of those who chase the hero. It is unseen until it is set up.
class ReceiveStageRewardEnemyLine : public engine::Component {
public:
    engine::Task<> SetUp(float maxHealth, float animSpeed);  ///< has its health before the first wait
    void MinusHealth(double damage, bool fromBomb);
    engine::vec3 ShootTarget() const { return _shootTargetTransform->position(); }
    double CurrentHealth = 0;

    void onEnable() override { Disappear(); }
    static void describe(engine::Fields<ReceiveStageRewardEnemyLine>& f);

private:
    void Disappear();
    engine::Task<> SpawnEffect(std::string address);
    engine::Task<> SpawnTextDamage(double damage);

    engine::Ref<CharacterHUD> _characterHUD;
    engine::Ref<engine::Object> _visualContainer, _shootTargetTransform, _textDamagePosition;
    engine::Ref<engine::TweenAnimation> _hitTween;
    std::string _textDamagePrefab = "DealDamageTextDamage2";
    float _maxHealth = 0;
};

/// The player's hero with gun and hat, who shoots once for each tap.
class ReceiveStageRewardMainCharacter : public engine::Component {
public:
    struct AnimData {
        CharacterAnimType animType{};
        std::string idleAnim = "Idle", attackAnim = "Attack";
        FIELDS(AnimData, animType, idleAnim, attackAnim)
    };

    static HeroLook Look(int spareGunId);  ///< that gun is for a player who has none; 0 leaves the hand empty
    engine::Task<> Initialize(double attack);
    void SetUpForGameplay();
    void Shoot();  ///< ends the shot before, but not its bullet
    engine::Task<> ThrowBomb();
    void Deinitialize();

    static void describe(engine::Fields<ReceiveStageRewardMainCharacter>& f);

private:
    engine::Task<> ChooseAnimations(int gunId);
    engine::Task<> ShootAsync(engine::Token shot);
    engine::Task<> SpawnBulletAsync(engine::Ref<ReceiveStageRewardEnemyLine> target);

    engine::Ref<CharacterLootingEquipmentHolder> _equipmentHolder;
    engine::Ref<engine::Object> _visual, _bombSpawnTransform;
    int _defaultIdOfGun = 1016;
    float _projectileSpeed = 20, _scaleBullet = 0.75f, _bombFlyTime = 0.5f;
    std::string _bombPrefab, _bombImpactPrefab, _bombSoundFx, _bombImpactSoundFx;
    std::vector<AnimData> _animData;

    engine::Ref<Looting::LootingWeaponHolder> _weaponHolder;
    engine::CancelSource _attackCts;
    AnimData _anims;
    double _attack = 0;
    bool _attackTriggered = false, _isFinishedAnimAttack = false;
};

}  // namespace Runtime
