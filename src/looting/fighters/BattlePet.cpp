/*
 * Drives the companions of a fighter: the pet that goes beside it and the zombies of the arena.
 * UpdateVisual puts a model into the container, and for the pet the owner's state is then turned
 * into a gait, which picks the clip. Both are pooled, so Destroy clears the model before the
 * object goes back.
 */
#include "looting/fighters/BattlePet.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/util/TransformExtensions.h"

namespace Runtime::Looting {

COMPONENT(BattlePet);
COMPONENT(BattleZombiePet);

namespace {

// Arrival matters only in Fight and Loot: until the pet has reached its place it walks or runs
// there, then it fights or idles. A state that isn't listed keeps the present gait.
PetBattleStateType GaitBeside(CharacterStateType owner, bool hasArrived, PetBattleStateType current) {
    using Gait = PetBattleStateType;
    using enum CharacterStateType;
    switch (owner) {
        case MoveToFight:
        case MoveBack:
        case MoveForNothing:
            return Gait::Walk;
        case Fight:
            return hasArrived ? Gait::Fight : Gait::Walk;
        case Loot:
            return hasArrived ? Gait::Idle : Gait::Run;
        case MoveToLoot:
            return Gait::Run;
        case Win:
            return Gait::Jump;
        case Lose:
            return Gait::Idle;
        default:
            return current;
    }
}

}  // namespace

void BattlePet::Initialize(const engine::vec3& spawnPosition) {
    object().setPosition(spawnPosition);
    // A pooled pet may still have the turn and gait of its last use.
    VisualContainer()->setLocalRotation(engine::NoRotation);
    PetStateType = PetBattleStateType::Idle;
}

engine::Task<> BattlePet::UpdateVisual(CharacterPetInfo pet, engine::Token token) {
    Id = pet.petId;
    // Stays 0 until the model is shown, so a missing pet or a failed load leaves no chance to
    // attack.
    ChanceToAttack = 0;
    _visualContainer->Clear();
    TransformExtensions::SetActive(_shouldHideObjects, false);
    if (Id < 1) co_return;
    if (!co_await _visualContainer->Show(PrefabKeys::GetBattlePetVisual(Id), token)) co_return;
    ChanceToAttack = pet.chanceToAttack;
    // Forced, because the gait may be the same as before while the model is new.
    UpdateAnimationBaseOnState(true, 1);
    TransformExtensions::SetActive(_shouldHideObjects, true);
}

void BattlePet::Destroy() {
    _visualContainer->Clear();
    Get<PoolManager>().Return(&object());
}

void BattlePet::ChangeStateBasedOnCharacterState(CharacterStateType ownerState, bool hasArrived) {
    const PetBattleStateType gait = GaitBeside(ownerState, hasArrived, PetStateType);
    // Stores the new gait and compares it with the old one, so a call every frame doesn't restart
    // the clip.
    if (std::exchange(PetStateType, gait) != gait) UpdateAnimationBaseOnState(false, 1);
}

void BattlePet::UpdateAnimationBaseOnState(bool forceUpdate, float speedUp) {
    using enum PetBattleStateType;
    if (PetStateType == Jump) return SetAnimation("Jump", speedUp, forceUpdate);
    // Fight has no clip of its own here and shows "Idle". These clips run at twice the given
    // speed, while "Jump" above takes it as it is.
    SetAnimation(PetStateType == Walk ? "Walk" : PetStateType == Run ? "Run" : "Idle", 2 * speedUp, forceUpdate);
}

void BattlePet::SetAnimation(const std::string& anim, float animationSpeed, bool forceUpdate) {
    if (forceUpdate || !_visualContainer->IsPlaying(anim)) _visualContainer->Play(anim, animationSpeed, true);
}

engine::Task<> BattleZombiePet::UpdateVisual(int zombieId, int index, engine::Token token) {
    Id = zombieId;
    Index = index;
    _visualContainer->Clear();
    // An id below 1 means no zombie, and the container stays empty.
    if (Id >= 1) co_await _visualContainer->Show(PrefabKeys::GetBattleZombiePetVisual(Id), token);
}

void BattleZombiePet::Destroy() {
    _visualContainer->Clear();
    Get<PoolManager>().Return(&object());
}

void BattleZombiePet::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    _visualContainer->Play(animation, ModelHolder::Capped(animationSpeed), forceUpdate);
}

}  // namespace Runtime::Looting
