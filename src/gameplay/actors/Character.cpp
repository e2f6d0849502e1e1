/*
 * Runs a worker's life around its state manager: Initialize builds the states, UpdateTime drives
 * them, and DeInitialize gives everything back to the pool. The task lives in a few references
 * (guest, order, target, food) that outside callers set and Clean empties. Carried food is either
 * placed in the hands or follows as a pet, and both kinds are kept in producedFood, so one routine
 * puts them away.
 */
#include "gameplay/actors/Character.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/CharacterParts.h"
#include "gameplay/actors/CharacterStates.h"
#include "gameplay/actors/CharacterUI.h"
#include "gameplay/actors/Food.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/pets/FoodPetFollower.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

void Character::describe(engine::Fields<Character>& f) {
    f.base<BaseCharacter>();
    FIELD_LIST(Character, characterVisual, riderContainer, foodVisualContainer, ui, foodHolder, sleepEffect)
    OPTIONAL_LIST(Character, petFollowTarget)
}

// The state manager is made in Initialize, so this and the two methods below need a life that has
// begun.
bool Character::IsAvailable() const { return CharacterStateTypeExtensions::IsAvailable(CurrentState()); }
CharacterStateType Character::CurrentState() const { return stateManager->CurrentStateKey(); }
Task<> Character::ChangeToState(CharacterStateType state) {
    return stateManager->TransitionToState(state, LifeTimeToken());
}

// Either food list being filled marks a partial cook. One who serves and has such a list, but
// cannot produce all, is still CanOrderAndProduceSome_Waiter; without serving, the same lists give
// CanProduceAllOrSome_Chef.
StaffType Character::GetStaffType() const {
    const bool cooksSome = !FoodsCanProduce().empty() || !FoodsCantProduce().empty();
    if (CanOrderAndServe())
        return CanProduceAll() ? StaffType::CanDoBoth_Cashier : StaffType::CanOrderAndProduceSome_Waiter;
    return CanProduceAll() || cooksSome ? StaffType::CanProduceAllOrSome_Chef : StaffType::None;
}

Task<> Character::Initialize(Ref<CharacterData> characterData) {
    currentAnimators = animators;
    // DeInitialize cancelled the source of the last life, so a new one is needed before
    // LifeTimeToken is handed to the states.
    lifeTimeCancellationTokenSource = {};
    stateManager = engine::make<CharacterStateManager>();
    standOnRider = false;
    // StandOnRider moves both containers onto the vehicle; a reused worker starts back on the
    // ground.
    characterVisual->setLocalPosition({});
    foodVisualContainer->setLocalPosition({});
    passedTravelPathIndeces.clear();
    ui->object().setActive(false);
    staffType = GetStaffType();

    const bool cooks = CanProduceAll() || !FoodsCanProduce().empty() || !FoodsCantProduce().empty();
    co_await stateManager->Initialize(MakeCharacterStates(*this, CanOrderAndServe(), cooks), CharacterStateType::Idle,
                                      LifeTimeToken());
    // Comes last because it registers for time updates, and UpdateTime needs a state manager that
    // is ready.
    co_await BaseCharacter::Initialize(characterData);
}

void Character::DeInitialize() {
    // Stops updates and cancels the life token first, so that no state is updated while its task
    // is taken apart.
    BaseCharacter::DeInitialize();
    if (target) target->UnSelect();  // others may rest there now
    // Must follow UnSelect, since it forgets the target without releasing it.
    Clean();
    Get<PoolManager>().ReturnChildren(*riderContainer);
    Get<PoolManager>().ReturnChildren(*foodHolder);
}

// Does nothing with empty hands, so it may be called twice. A follower is shut down before its
// object goes back to the pool.
void Character::PutFoodAway() {
    if (!producedFood) return;
    if (const Ref<FoodPetFollower> follower = producedFood->get<FoodPetFollower>()) follower->DeInitialize();
    Get<PoolManager>().Return(&producedFood->object());
    producedFood = nullptr;
}

void Character::Clean() {
    // Only food that follows gets the effect. Its position is read here, before PutFoodAway
    // returns the object to the pool.
    if (producedFood && producedFood->get<FoodPetFollower>())
        engine::run(SpawnDisappearEffect(producedFood->object().position()));
    PutFoodAway();
    processTarget = nullptr;
    guestProducedOrder = nullptr;
    target = nullptr;
    guest = nullptr;
    guestOrder = nullptr;
}

void Character::SetGuest(Ref<Runtime::Guest> newGuest) {
    guest = std::move(newGuest);
    guest->SetSelectedToProcess();
}

// Links both sides: the worker learns the order and its guest, and the order learns who is in
// charge. The order must not be null.
void Character::SetGuestOrder(Ref<Runtime::GuestOrder> order) {
    guestOrder = std::move(order);
    guest = guestOrder->guest;
    guestOrder->isProcessing = true;
    guestOrder->inCharge = this;
}

engine::Object& Character::PetFollowTarget() const { return petFollowTarget ? *petFollowTarget : object(); }

Task<> Character::SpawnDisappearEffect(engine::vec3 spawnPosition) {
    const Ref<engine::Object> effect = co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_NEW_BOX_APPEAR);
    effect->setPosition(spawnPosition);
}

// The new food is rented before the old is put away, so the hands keep the old one during the
// wait. ProducedOrder must be set by the time the rent ends.
Task<> Character::PutFoodOnHand(engine::Token token) {
    const Ref<engine::Object> food = co_await RentCarriedFood(token);
    PutFoodAway();  // it takes the food anew after each ride
    producedFood = Food::Place(*food, *foodHolder, *ProducedOrder());
}

Task<> Character::GeneratePetFollow(engine::Token token) {
    const Ref<engine::Object> food = co_await RentCarriedFood(token);
    PutFoodAway();
    food->setPosition(PetFollowTarget().position());
    food->setLocalScale(1);
    // The rented prefab needs both a FoodPetFollower and a Food; PutFoodAway later finds the
    // follower through the same object.
    const Ref<FoodPetFollower> follower = food->get<FoodPetFollower>();
    follower->Initialize();
    follower->SetFollowTarget(this);
    producedFood = food->get<Food>();
    producedFood->SetData(*ProducedOrder());
}

Task<> Character::StandOnRider(std::string riderPrefabName) {
    if (standOnRider) co_return;
    // Set before the wait, so that a second call made while the vehicle loads does not rent
    // another.
    standOnRider = true;
    const Ref<engine::Object> vehicle = co_await Get<PoolManager>().Rent(riderPrefabName, true, LifeTimeToken());
    vehicle->setParent(riderContainer.get(), false);
    vehicle->setLocalPosition({});
    vehicle->setLocalScale(1);
    vehicle->setLocalRotation(engine::NoRotation);
    const Ref<CharacterRider> rider = vehicle->get<CharacterRider>();
    // The mount points are read as world positions, so the vehicle has to be attached and centred
    // first.
    characterVisual->setPosition(rider->visualCharacterTransform->position());
    foodVisualContainer->setPosition(rider->visualFoodTransform->position());
    // The vehicle's animators join only the current list; Initialize resets that to the worker's
    // own.
    currentAnimators.insert(currentAnimators.end(), rider->animators.begin(), rider->animators.end());
    // One who gets its vehicle on the way must not slide on it.
    if (const std::string animation = currentAnim; !animation.empty() && !animators.empty())
        SetAnimation(animation, animators.front()->speed, true);
}

void Character::UpdateTime(float deltaTime) { stateManager->Update(deltaTime); }

}  // namespace Runtime
