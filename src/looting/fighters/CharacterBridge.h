#pragma once
#include <functional>
#include <optional>

#include "core/types/Features.h"
#include "core/types/FighterData.h"
#include "engine/base/Event.h"
#include "engine/scene/Object.h"
#include "looting/combat/ZombieSkillEffects.h"
#include "looting/fighters/CharacterState.h"

namespace Runtime {
class CharacterHUD;
struct BattleSide;
}  // namespace Runtime

namespace Runtime::Looting {

class BattlePet;
class BattleZombiePet;
class CharacterBattleFightingManager;
class LootingWeaponHolder;
enum class BattleEffectType : int32_t;
struct BlockActionTransitionedData;

enum class EntityType : int32_t { Hero, Boss, Pet, LootCrate };

using AwaitableApplyAction = std::function<engine::Task<>()>;

/// On the point of a body where blows of these kinds land.
struct WeaponImpactEffectData : engine::Component {
    std::vector<CharacterAnimType> weaponTypes;
    FIELDS(WeaponImpactEffectData, weaponTypes)
};

/// A fighter: the hero, a boss, or one of the two in the arena. Its object comes from the pool, so Initialize sets
/// everything anew.
class CharacterBridge : public engine::Component {
public:
    using Fight = CharacterBattleFightingManager;
    using Turn = BlockActionTransitionedData;

    CharacterBridge();
    ~CharacterBridge() override;

    // Life, states and looks: CharacterBridge.cpp

    float moveSpeed = 0;  ///< of the state that walks
    bool IsReachedFightPosition = false;

    virtual engine::Task<> Initialize(engine::Ref<CharacterData> data, engine::vec3 position, engine::Token token);
    virtual void Destroy();  ///< back to the pool, with all that it has rented
    engine::Task<> TransitionToState(CharacterStateType newState, engine::Token token);
    CharacterStateType CurrentStateType() const {
        return _currentState ? _currentState->Type : CharacterStateType::None;
    }

    virtual Looting::EntityType EntityType() const = 0;
    virtual bool IsEnemy() const { return false; }  ///< stands on the right
    virtual bool IsPVPPlayer() const { return false; }
    virtual std::optional<Looting::PVPBattleFightingData> PVPBattleFightingData() const { return {}; }
    int32_t EntityId() const { return id; }
    engine::vec3 Position() const { return object().position(); }
    engine::vec3 TextDamagePosition() const { return textDamagePositionTransform->position(); }
    const engine::Ref<engine::Object>& RotateHolder() const { return rotateHolder; }
    BattleSide OwnSide() const;
    const engine::Ref<Looting::BattlePet>& BattlePet() const { return battlePet; }
    std::vector<engine::Ref<BattleZombiePet>> ZombiePets() const;  ///< those that have not struck yet
    virtual std::vector<int32_t> GetListZombieEquipped() const { return {}; }

    /// The clip that plays already goes on, unless forced.
    virtual void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate = false) = 0;
    void PlayIdleAnimation(float animationSpeed) { SetAnimation("Idle", animationSpeed); }
    void PlayMoveAnimation(float animationSpeed) { SetAnimation("Walk", animationSpeed); }
    virtual void SetCharacterHealthBarVisual(bool isVisible);
    void ShowEmojiVisual(bool isWarning, bool isSad);
    void HideEmojiVisual();
    void PlaySound(const char* sound) const;  ///< heard while the player looks at its scene

    void onUpdate() override;
    static void describe(engine::Fields<CharacterBridge>& f);

    // Stats, health and what lasts from turn to turn: CharacterBridgeRules.cpp

    int32_t PoisonedTimes = 0;   ///< ticks to come
    int32_t PoisonedStreak = 0;  ///< ticks suffered; each takes a tenth more than the one before
    bool isStunned = false;

    void UpdateStats(engine::Map<StatType, float> updatedStatsDictionary);  ///< and refills the health
    void UpdateEquipments(const CharacterEquipmentStatInfo& weapons);
    void SetOpponent(CharacterBridge& other) { opponent = &other; }
    void ResetOnStartFight();
    void ResetPerTurn();  ///< picks the weapon: who has both takes turns with them
    void ResetOnEnd();
    CharacterAnimType CurrentEquipmentAttackType() const { return currentEquipmentAttackType; }
    ZombieSkillEffects& ZombieEffects() { return _zombieEffects; }  ///< empty outside the arena

    float GetTotalStatValue(StatType statType) const;
    float GetBattleStatValue(StatType statType) const;  ///< what the opponent's resistance leaves of it
    float GetDealtDamage(bool isCrit) const;
    float GetPetDealtDamage() const { return GetDealtDamage(false) / 4; }

    engine::Event<float, bool, bool> HealthChangedEvent;  ///< by how much; by a critical hit; by poison
    float MaxHp() const { return maxHp; }
    float CurrentHp() const { return currentHp; }
    float HealthShare() const { return maxHp > 0 ? currentHp / maxHp : 0; }
    bool IsDead() const { return currentHp <= 0; }
    void BuffHp(float value);
    void DeductHp(float damage, bool isCrit, bool isPoison);
    void TakeAttackDamage(float dealtDamage, bool isCrit) { DeductHp(dealtDamage, isCrit, false); }

    // Most of these draw.
    bool IsPoisoned() const { return PoisonedTimes > 0; }
    bool CanRegen() const;
    bool CanDodge() const { return Passes(GetBattleStatValue(StatType::Dodge)); }
    bool CanCrit() const { return Passes(GetBattleStatValue(StatType::Crit)); }
    bool CanCausePoison() const { return Passes(GetBattleStatValue(StatType::Poison)); }
    bool CanCauseStun() const { return Passes(GetBattleStatValue(StatType::Stun)); }
    bool CanSteal() const { return GetBattleStatValue(StatType::Steal) > 0; }
    bool CanComboAttack(int comboAttackedTimesCount) const;
    bool CanPetAttack() const;

    engine::Task<> GetPoisoned(engine::Token token);
    engine::Task<> TakePoisonDamage(float speedUp, engine::Token token);
    engine::Task<> GetStunned(float speedUp, engine::Token token);
    void ResetStunnedStatus(float speedUp);
    engine::Task<> RegenHealth(float speedUp, engine::Token token);
    engine::Task<> Steal(float speedUp, float lastDealtDamage, engine::Token token);
    engine::Task<> PlayPetKill(engine::Token token);

    // Attacks, which land when their clips say so: CharacterBridgeAttacks.cpp

    engine::Task<> PresentAttackAsync(const Fight& fight, Turn& turn, engine::Token token);
    engine::Task<> PresentAfterAttackAnimationAsync(const Fight& fight, const Turn& turn, engine::Token token);
    engine::Task<> PresentPetAttackAsync(const Fight& fight, Turn& turn, engine::Token token);
    /// The zombie of that slot strikes and is gone. Without one nothing is applied.
    engine::Task<> PresentZombieSkillPreFightAsync(int zombieIndex, const Fight& fight, engine::Token token,
                                                   AwaitableApplyAction applyAction);

protected:
    virtual CharacterStates GetCharacterStates() = 0;
    /// The model, and whatever goes with it.
    virtual engine::Task<> CreateModel3DAsync(engine::Ref<CharacterData> data, engine::Token token) = 0;
    virtual void PlayMoveAttackAnimation(float animationSpeed) { PlayMoveAnimation(animationSpeed); }
    virtual void PlayMoveBackAnimation(float animationSpeed) { PlayMoveAnimation(animationSpeed); }
    virtual void PlayAttackAnimation(CharacterAnimType type, float animationSpeed) = 0;
    /// Listens to the clips of a model.
    void InitializeAnimationEvents(const engine::Object& model);

    int32_t id = 0;
    bool isFemale = false;
    engine::Ref<Looting::BattlePet> battlePet;
    engine::Ref<CharacterHUD> characterHUD;
    engine::Ref<engine::Object> petTargetTransform;
    std::vector<engine::Ref<engine::Object>> zombiePetTransforms;

private:
    /// How far an attack's clip has come.
    struct ClipMoments {
        bool hit = false, impact = false, end = false;
    };

    static bool Passes(float chance);
    static void Listen(const engine::Object& model, ClipMoments& moments);
    AudioEnvironmentType SoundEnvironment() const;
    BattleSide OtherSide() const;
    void UpdatePetState();

    void OnHealthChanged(float deltaHp, bool isCrit, bool isPoison);
    engine::Task<> ShowText(BattleEffectType type, engine::Token token) const;
    engine::Task<> PresentHealing(BattleEffectType type, float added, float speedUp, engine::Token token);

    engine::Ref<LootingWeaponHolder> GetLootingWeaponHolder(CharacterAnimType weaponAnimType) const;
    engine::vec3 GetAttackPosition(const LootingWeaponHolder* weapon) const;
    engine::vec3 GetSpawnImpactPosition() const;
    engine::Task<> PresentWeaponHit(engine::Ref<LootingWeaponHolder> weapon, const Fight& fight, engine::Token token);
    engine::Task<> DecideBlow(Turn& turn, engine::Token token);
    void SpawnEnemyImpact(const engine::Token& token) const;
    engine::Task<> PlayGetHurtVisual(float speedUp, engine::Token token);
    void Recover(float speedUp);
    engine::Task<> PlayComboVisual(engine::Token token);

    engine::Ref<engine::Object> rotateHolder, weaponEffectRotateTransform, effectContainerTransform;
    engine::Ref<engine::Object> statusEffectBottomPositionTransform, statusEffectTopPositionTransform;
    engine::Ref<engine::Object> textEffectPositionTransform, textDamagePositionTransform;
    std::vector<engine::Ref<WeaponImpactEffectData>> weaponImpactEffectsData;

    CharacterStates states;
    ICharacterState* _currentState = nullptr;
    bool isTransitioningState = false;

    CharacterBridge* opponent = nullptr;  // a reference would keep both alive for ever
    engine::Map<StatType, float> statsDictionary;
    ZombieSkillEffects _zombieEffects;
    float maxHp = 0, currentHp = 0;
    CharacterAnimType equipmentMeleeAttackType{}, equipmentRangedAttackType{}, currentEquipmentAttackType{};
    ClipMoments _attack, _companionAttack;
};

}  // namespace Runtime::Looting
