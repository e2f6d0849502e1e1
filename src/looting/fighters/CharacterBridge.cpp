/*
 * Holds what fighters share: setup, teardown, states, the pet at their side, and sounds.
 * Initialize clears traces of the last use, builds the states, enters Idle and then loads the
 * model. From then on onUpdate runs the current state every frame and moves the pet. Clip events
 * of the model only raise flags in a ClipMoments, which attack code can read.
 */
#include "looting/fighters/CharacterBridge.h"

#include "characters/CharacterHUD.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/ClipEvents.h"
#include "looting/fighters/Steps.h"
#include "looting/scene/BattlePoints.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime::Looting {

using engine::Ref;
using engine::Task;

COMPONENT(WeaponImpactEffectData);

CharacterBridge::CharacterBridge() = default;
CharacterBridge::~CharacterBridge() = default;

void CharacterBridge::describe(engine::Fields<CharacterBridge>& f){
    FIELD_LIST(CharacterBridge, characterHUD, rotateHolder, weaponEffectRotateTransform, effectContainerTransform,
               statusEffectBottomPositionTransform, statusEffectTopPositionTransform, textEffectPositionTransform,
               textDamagePositionTransform, weaponImpactEffectsData)
        OPTIONAL_LIST(CharacterBridge, petTargetTransform, zombiePetTransforms)}

// ---- Life

Task<> CharacterBridge::Initialize(Ref<CharacterData> data, engine::vec3 position, engine::Token token) {
    object().setPosition(position);
    rotateHolder->setLocalRotation(engine::NoRotation);
    id = data->id;
    isFemale = data->isFemale;
    moveSpeed = 0;
    // The object is pooled, so counters and zombie effects of an earlier fight must not reach the
    // new fighter.
    PoisonedTimes = PoisonedStreak = 0;
    _zombieEffects = {};
    UpdateStats(data->statInfo.statsDictionary);
    UpdateEquipments(data->statInfo);
    characterHUD->Initialize();
    characterHUD->UpdateProgress(1, false);
    // Points into `states`, so it is cleared before they are replaced; otherwise the transition
    // below would call ExitBehavior on a destroyed state.
    _currentState = nullptr;
    states = GetCharacterStates();
    co_await TransitionToState(CharacterStateType::Idle, token);
    co_await CreateModel3DAsync(data, token);
    // A cancel during loading ends here with an exception, so the caller doesn't go on with an
    // unfinished fighter.
    token.throwIfCancelled();
}

void CharacterBridge::Destroy() {
    PoolManager& pools = Get<PoolManager>();
    ResetOnEnd();
    // Effects hang below this object and would go into the fighter's pool with it if they weren't
    // returned first.
    pools.ReturnChildren(*effectContainerTransform);
    if (battlePet) battlePet->Destroy();
    // Without this, onUpdate could go on moving a pet that is back in its pool.
    battlePet = nullptr;
    for (const Ref<BattleZombiePet>& zombie : ZombiePets()) zombie->Destroy();
    pools.Return(&object());
}

// Built anew on each call from what hangs below the slots. Empty slots are left out, so an index
// here isn't a slot number: with slot 0 empty, the zombie of slot 1 comes first.
std::vector<Ref<BattleZombiePet>> CharacterBridge::ZombiePets() const {
    std::vector<Ref<BattleZombiePet>> zombies;
    for (const Ref<engine::Object>& slot : zombiePetTransforms)
        if (const Ref<BattleZombiePet> zombie = slot->findBelow<BattleZombiePet>(true)) zombies.push_back(zombie);
    return zombies;
}

// ---- States

Task<> CharacterBridge::TransitionToState(CharacterStateType newState, engine::Token token) {
    token.throwIfCancelled();
    // Looked up before anything changes, so an unknown state throws while the old one is still in
    // place.
    const auto next = std::ranges::find(states, newState, &ICharacterState::Type);
    if (next == states.end())
        throw std::logic_error(object().name() + " has no state " + std::to_string(int(newState)));
    // Keeps onUpdate from running the new state's behaviour before its EnterBehavior has finished.
    isTransitioningState = true;
    // The new state is already current while the old one exits. A change to the same state exits
    // and enters it again.
    if (ICharacterState* previous = std::exchange(_currentState, next->get())) previous->ExitBehavior();
    co_await _currentState->EnterBehavior(token);
    isTransitioningState = false;
}

void CharacterBridge::onUpdate() {
    if (_currentState && !isTransitioningState) _currentState->UpdateBehavior(engine::frameTime().delta);
    if (battlePet) UpdatePetState();
}

void CharacterBridge::UpdatePetState() {
    constexpr float PET_MIN_SPEED = 2;
    const CharacterStateType state = CurrentStateType();
    // The pet is 1 slower than its owner but never below 2: 4 beside an owner at 5, and still 2
    // when the owner stands, so it can catch up. On the way back it keeps the owner's full speed.
    const float speed = state == CharacterStateType::MoveBack ? moveSpeed : std::max(moveSpeed - 1, PET_MIN_SPEED);
    // In a fight it holds its place while its owner runs to and fro.
    const bool hasArrived = battlePet->PetStateType == PetBattleStateType::Fight ||
                            !Steps::Take(battlePet->object(), petTargetTransform->position(), speed);
    battlePet->ChangeStateBasedOnCharacterState(state, hasArrived);
}

BattleSide CharacterBridge::OwnSide() const {
    return Get<LootingPVPArenaEntitiesManager>().GetBattleSide(IsPVPPlayer(), IsEnemy());
}

BattleSide CharacterBridge::OtherSide() const {
    return Get<LootingPVPArenaEntitiesManager>().GetBattleSide(IsPVPPlayer(), !IsEnemy());
}

// ---- What is seen and heard

void CharacterBridge::InitializeAnimationEvents(const engine::Object& model) { Listen(model, _attack); }

// The callbacks hold a reference to `moments`, which must therefore outlive their use. Assigning
// them replaces those of an earlier listener on the same model.
void CharacterBridge::Listen(const engine::Object& model, ClipMoments& moments) {
    const Ref<CharacterBridgeAnimationEvent> relay = model.findBelow<CharacterBridgeAnimationEvent>(true);
    // Without the relay no flag would be raised, so such a model fails when it is hooked up and
    // not in the middle of an attack.
    if (!relay) throw std::logic_error(model.name() + " lacks a CharacterBridgeAnimationEvent");
    relay->OnAttackHitAnimationEventCallback = [&moments] { moments.hit = true; };
    relay->OnImpactSpawnedAnimationEventCallback = [&moments] { moments.impact = true; };
    relay->OnAttackCompletedAnimationEventCallback = [&moments] { moments.end = true; };
}

void CharacterBridge::SetCharacterHealthBarVisual(bool isVisible) {
    characterHUD->SetHealthBarVisibility(isVisible);
    // Brought up to date even when the bar is being hidden.
    characterHUD->UpdateProgress(HealthShare(), false);
}

void CharacterBridge::ShowEmojiVisual(bool isWarning, bool isSad) {
    characterHUD->ShowEmojiVisibility(isWarning, isSad);
}

void CharacterBridge::HideEmojiVisual() { characterHUD->HideEmoji(); }

AudioEnvironmentType CharacterBridge::SoundEnvironment() const {
    return IsPVPPlayer() ? AudioEnvironmentType::Arena : AudioEnvironmentType::Looting;
}

void CharacterBridge::PlaySound(const char* sound) const {
    // Started without being awaited, so a sound doesn't hold up the fight.
    engine::run(Get<AudioManager>().PlaySfx(sound, SoundEnvironment()));
}

}  // namespace Runtime::Looting
