/*
 * Keeps a pet near the main character and sends it for tips in between. UpdateTime runs the
 * current state first and then two timers: one follows a change of the main character's state
 * after a short delay, the other looks for a tip. Both end in a choice of target and a call of
 * ChangeToState. Initialize has to come first, as it makes the state manager that the other
 * methods use, while LoadData may run again when another pet is equipped.
 */
#include "gameplay/actors/pets/Pet.h"

#include <algorithm>

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/characters/PetConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/Food.h"
#include "gameplay/actors/pets/PetStates.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/ThroughWallPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

constexpr double DELAY_TIME_TO_CATCH_UP_MAIN = 0.4;

/// Those of `some` that `others` lack.
std::vector<int> Lacking(const std::set<int>& some, const std::set<int>& others) {
    std::vector<int> lacking;
    // Needs sorted input, which sets give, and keeps the order: {1, 2, 3} without {1} gives {2,
    // 3}, so the front is the lowest index and the back the highest.
    std::ranges::set_difference(some, others, std::back_inserter(lacking));
    return lacking;
}

}  // namespace

using engine::Object;
using engine::Ref;
using engine::Task;

COMPONENT(Pet);
COMPONENT(PetVisual);

void Pet::describe(engine::Fields<Pet>& f){FIELD_LIST(Pet, _visual, _petHolder, _foodHolder)}

Task<> Pet::Initialize(Ref<CharacterMain> mainCharacter, PetPositionType positionType, Ref<ThroughWallPath> go,
                       Ref<ThroughWallPath> back) {
    main = std::move(mainCharacter);
    petPositionType = positionType;
    goPath = std::move(go);
    backPath = std::move(back);
    inServingArea = shouldUpdateStateBasedOnMain = false;
    currentTimeToCollectTip = currentTimeToCatchUpMain = 0;
    passedTravelPathIndeces.clear();
    moveToTargets.clear();
    currentAnim.clear();
    currentAnimators.clear();
    // DeInitialize cancels the source, so a pet that is initialized again needs a fresh one.
    lifeTimeCancellationTokenSource = {};
    object().setPosition(
        main->GetPetPositionTarget(petPositionType, main->object().position())->Transform().position());

    // The states take goPath and backPath when they are made, so both must be set by now.
    stateManager = engine::make<PetStateManager>();
    co_await stateManager->Initialize(MakePetStates(*this), PetStateType::Idle,
                                      lifeTimeCancellationTokenSource.token());
    // Ticks may start only now, since UpdateTime uses the state manager; the model may still be
    // loading when they do.
    Get<TimeManager>().RegisterUpdateTime(this);
    co_await LoadData();
}

void Pet::DeInitialize() {
    lifeTimeCancellationTokenSource.cancel();
    Get<TimeManager>().UnRegisterUpdateTime(this);
    Clean();
    Get<PoolManager>().ReturnChildren(*_foodHolder);
}

Task<> Pet::LoadData() {
    // Numbers this load for the check after the wait: if a second call raises loads to 2 while the
    // first still waits for its model, the first finds 1 against 2 and gives its model back.
    const int load = ++loads;
    // Both abilities stay off until the new model stands, and for good if nothing is equipped.
    canDeliverFoods = canCollectTips = false;
    currentAnimators.clear();
    Get<PoolManager>().ReturnChildren(*_petHolder);
    const Ref<PlayerPetData> data = Get<SaveLoadManager>().PlayerPetOperation->TryGetEquippedData(petPositionType);
    _foodHolder->setActive(bool(data));  // what a pet carried that was taken off still arrives
    if (!data) co_return;
    playerPetData = data;

    const Ref<Object> model = co_await Get<PoolManager>().Rent(PrefabKeys::GetPetVisual(data->PetId, data->PetRarity),
                                                               true, lifeTimeCancellationTokenSource.token());
    if (load != loads) {  // another pet was equipped meanwhile
        Get<PoolManager>().Return(model);
        co_return;
    }
    model->setParent(_petHolder.get(), false);
    TransformExtensions::SetUpVisual(*model, false);  // a window may have shown it last
    if (const Ref<PetVisual> visual = model->get<PetVisual>())
        _foodHolder->setLocalPosition(visual->FoodHolder()->localPosition());
    currentAnimators = model->findAllBelow<engine::Animator>();
    SetAnimation(currentAnim, currentAnim == Anim::IDLE ? 1 : moveSpeed, true);

    const PetConfigItem& row = Get<DataConfigManager>().GetData<PetConfig>()->GetData(data->PetId);
    canDeliverFoods = row.canDeliverFood;
    bonusProfitWhenDeliverFood = row.deliverFoodBonusProfit;
    // A cooldown of 0 or less marks a pet that collects no tips.
    canCollectTips = row.collectTipCooldown > 0;
    countTimeToCollectTip = row.collectTipCooldown;
}

void Pet::UpdateTime(float deltaTime) {
    stateManager->Update(deltaTime);
    CountTime(deltaTime);
}

void Pet::CountTime(float deltaTime) {
    if (shouldUpdateStateBasedOnMain) {
        // Acts on the tick after the delay has been passed: with ticks of 0.25 the sum is 0.5
        // after the second, and the third updates the state.
        if (currentTimeToCatchUpMain <= DELAY_TIME_TO_CATCH_UP_MAIN) {
            currentTimeToCatchUpMain += deltaTime;
        } else {
            shouldUpdateStateBasedOnMain = false;
            UpdateStateByMainState(false);
        }
    }
    // Once the cooldown has passed it tries again each tick; the count starts anew only when the
    // pet has really set out for a tip.
    if (currentTimeToCollectTip <= countTimeToCollectTip)
        currentTimeToCollectTip += deltaTime;
    else if (canCollectTips && PetStateTypeExtensions::IsAvailable(CurrentState()) && SearchAndGoToTipPoint())
        currentTimeToCollectTip = 0;
}

Task<> Pet::ChangeToState(PetStateType state) {
    return stateManager->TransitionToState(state, lifeTimeCancellationTokenSource.token());
}

void Pet::UpdateStateWhenMainChangeState(bool force) {
    // Force skips only the delay: a pet whose state isn't available still keeps it.
    if (force) return UpdateStateByMainState(false);
    // Each change starts the delay over, so several quick ones lead to a single update after the
    // last.
    shouldUpdateStateBasedOnMain = true;
    currentTimeToCatchUpMain = 0;
}

void Pet::UpdateStateByMainState(bool forceUpdate) {
    if (!forceUpdate && !PetStateTypeExtensions::IsAvailable(CurrentState())) return;
    using enum CharacterStateType;
    const CharacterStateType state = main->CurrentState();
    const bool stands = CharacterStateTypeExtensions::IsStandByState(state);
    // Both ranges rely on the order of CharacterStateType: a value added between their ends counts
    // as a walk or a ride.
    const bool walks = state >= WalkToProcessOrder && state <= WalkToIdle;
    const bool rides = state >= IdleGoProduceFoodOnTravel && state <= IdleGoProcessOrderOnTravel;
    // Travel paths come before the rest: as long as the two have passed different ones, the pet
    // heads for the start of a path and not for the main character.
    if ((stands || walks || rides) && GoByTravelPaths()) return;
    // Without a target to share, the pet goes to its own place beside the main character. During a
    // ride, or in any other state when forced, it waits.
    if (walks && main->Target())
        WalkToMainBy(main->Target());
    else if (stands || walks)
        WalkToMainBy(main->GetPetPositionTarget(petPositionType, object().position()));
    else if (rides || forceUpdate)
        run(ChangeToState(PetStateType::IdleWaitingForMain));
}

/// Every way to the main character leads out of the serving area first, also one that goes on with a ride.
void Pet::WalkToMainBy(Ref<ITarget> place) {
    // If the way out comes first, the place itself isn't stored.
    SetTarget(inServingArea && HaveThroughWallPath() ? Ref<ITarget>(backPath->StartPoint()) : place);
    run(ChangeToState(PetStateType::WalkToMain));
}

bool Pet::GoByTravelPaths() {
    // Paths that only the pet has passed are undone first, from the highest index down; then those
    // it lacks follow, from the lowest up. With the pet at {1, 2} and the main character at {1,
    // 3}, it takes the back path of 2 before the go path of 3.
    const std::vector<int> tooFar = Lacking(passedTravelPathIndeces, main->PassedTravelPathIndeces());
    const std::vector<int> missing = Lacking(main->PassedTravelPathIndeces(), passedTravelPathIndeces);
    if (tooFar.empty() && missing.empty()) return false;
    const GameplayManager& gameplay = Get<GameplayManager>();
    WalkToMainBy(
        (tooFar.empty() ? gameplay.GetTravelGoPath(missing.front()) : gameplay.GetTravelBackPath(tooFar.back()))
            ->StartPoint());
    return true;
}

void Pet::SetFinalTarget(Ref<ITarget> place) {
    // The end of the journey is kept here, while target gets just the next leg: back over passed
    // travel paths, then the way through the wall, then the place.
    holdingTarget = place;
    if (const Ref<ITarget> wayBack = StaffTravelPath::WayBack(passedTravelPathIndeces))
        SetTarget(wayBack);
    else if (inServingArea || !HaveThroughWallPath())
        SetTarget(place);
    else
        SetTarget(goPath->StartPoint());
}

bool Pet::SearchAndGoToTipPoint() {
    const GameplayManager& gameplay = Get<GameplayManager>();
    const Ref<TipPoint> tip = gameplay.TryGetTipPointHaveTip(object().position());
    if (!tip) return false;
    // On either false return neither target nor state has changed, so the next tick can search
    // again.
    const Ref<ProcessOrderPoint> place = gameplay.TryGetProcessPoint(tip->Id(), false);
    if (!place) return false;
    SetFinalTarget(place);
    run(ChangeToState(PetStateType::WalkToCollectTip));
    return true;
}

bool Pet::CanDeliverFood() const {
    if (!canDeliverFoods) return false;
    // A waiting pet can deliver from wherever it stands; one that is walking back must be within
    // 1.5 of the main character.
    if (CurrentState() == PetStateType::IdleWaitingForMain) return true;
    return CurrentState() == PetStateType::WalkToMain &&
           glm::distance(object().position(), main->object().position()) <= 1.5f;
}

Task<> Pet::PutFoodOnHand(engine::Token token) {
    const Ref<Object> food = co_await RentCarriedFood(token);
    Get<PoolManager>().ReturnChildren(*_foodHolder);  // it takes the food anew after each ride
    // Needs guestProducedOrder, which Clean drops, so the order must be set before the food is
    // placed.
    producedFood = Food::Place(*food, *_foodHolder, *guestProducedOrder);
}

void Pet::Clean() {
    // Ends a delivery but leaves holdingTarget as it was.
    if (producedFood) Get<PoolManager>().Return(&producedFood->object());
    producedFood = nullptr;
    target = nullptr;
    guestProducedOrder = nullptr;
}

}  // namespace Runtime
