#pragma once
#include "core/types/CharacterPetInfo.h"
#include "looting/fighters/CharacterState.h"
#include "looting/fighters/ModelHolder.h"

namespace Runtime::Looting {

enum class PetBattleStateType : int32_t { None, Idle, Walk, Run, Fight, Jump };

/// Follows a hero, who moves it, and may bite once a turn. A hero without a pet has one that shows nothing.
class BattlePet : public engine::Component {
public:
    int32_t Id = -1;
    float ChanceToAttack = 0;
    PetBattleStateType PetStateType{};

    void Initialize(const engine::vec3& spawnPosition);
    engine::Task<> UpdateVisual(CharacterPetInfo pet, engine::Token token);
    void Destroy();  ///< back to the pool, with its model

    void ChangeStateBasedOnCharacterState(CharacterStateType ownerState, bool hasArrived);
    void UpdateAnimationBaseOnState(bool forceUpdate, float speedUp);
    /// The clip that plays already goes on as it is, unless forced.
    void SetAnimation(const std::string& anim, float animationSpeed, bool forceUpdate = false);
    engine::Ref<engine::Object> VisualContainer() const { return &_visualContainer->object(); }

    FIELDS(BattlePet, _visualContainer, _shouldHideObjects)

private:
    engine::Ref<ModelHolder> _visualContainer;
    std::vector<engine::Ref<engine::Object>> _shouldHideObjects;  ///< without a model
};

/// Stands behind an arena fighter until it has used its skill.
class BattleZombiePet : public engine::Component {
public:
    int32_t Id = -1;
    int32_t Index = 0;  ///< its slot

    engine::Task<> UpdateVisual(int zombieId, int index, engine::Token token);
    void Destroy();  ///< back to the pool, with its model
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate = false);

    FIELDS(BattleZombiePet, _visualContainer)

private:
    engine::Ref<ModelHolder> _visualContainer;
};

}  // namespace Runtime::Looting
