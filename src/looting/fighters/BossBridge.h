/*
 * Declares the boss fighter by filling in what CharacterBridge leaves to its kinds: states, model
 * and the clips for moving and attacking.
 */
#pragma once
#include "looting/fighters/CharacterBridge.h"

namespace Runtime::Looting {

class ModelHolder;

/// The zombie that blocks the road.
class BossBridge : public CharacterBridge {
public:
    // The return type is qualified because the method has the same name. In the body a name before
    // `::` is looked up without regard to functions, so it finds the enum.
    Looting::EntityType EntityType() const override { return EntityType::Boss; }
    bool IsEnemy() const override { return true; }
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate = false) override;
    void Destroy() override;

    static void describe(engine::Fields<BossBridge>& f);

private:
    CharacterStates GetCharacterStates() override { return BossStates(*this); }
    engine::Task<> CreateModel3DAsync(engine::Ref<CharacterData> data, engine::Token token) override;
    void PlayMoveAttackAnimation(float animationSpeed) override { SetAnimation("Freak", animationSpeed); }
    void PlayMoveBackAnimation(float animationSpeed) override { SetAnimation("Walk 2", animationSpeed); }
    // The kind of attack is ignored: one clip serves for all.
    void PlayAttackAnimation(CharacterAnimType, float speed) override { SetAnimation("Melee Attack", speed); }

    engine::Ref<ModelHolder> visualHolder;
};

}  // namespace Runtime::Looting
