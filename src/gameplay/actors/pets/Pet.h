#pragma once
#include <set>

#include "core/types/ActorStates.h"
#include "core/types/Actors.h"
#include "gameplay/actors/StateManager.h"
#include "gameplay/actors/Walker.h"

namespace Runtime {

class CharacterMain;
class Food;
struct PlayerPetData;
class ThroughWallPath;

using PetStateManager = StateManager<PetStateType, PetBaseState<PetStateType>>;

/// Follows the main character, brings its food to guests and collects tips. There is one for each side, which shows
/// the pet equipped there, or nothing.
class Pet : public Walker {
public:
    engine::Task<> Initialize(engine::Ref<CharacterMain> main, PetPositionType positionType,
                              engine::Ref<ThroughWallPath> goPath, engine::Ref<ThroughWallPath> backPath);
    void DeInitialize();
    engine::Task<> LoadData();  ///< shows the pet that is equipped now

    /// Takes the main character's speed; it walks a little slower.
    void UpdatePetSpeed(float mainMoveSpeed) { moveSpeed = mainMoveSpeed - 0.5f; }
    void UpdateStateWhenMainChangeState(bool force);
    void UpdateStateByMainState(bool forceUpdate);
    engine::Task<> ChangeToState(PetStateType state);
    bool GoByTravelPaths();
    bool HaveThroughWallPath() const { return goPath && backPath; }
    bool SearchAndGoToTipPoint();

    /// A pet takes no place from others: its targets don't learn of it.
    void SetTarget(engine::Ref<ITarget> newTarget) { target = std::move(newTarget); }
    /// Sets out for a place, by the ways that lie between.
    void SetFinalTarget(engine::Ref<ITarget> place);
    void SetHoldingTarget(engine::Ref<ITarget> target) { holdingTarget = std::move(target); }
    void SetInServingArea(bool value) { inServingArea = value; }
    engine::Task<> PutFoodOnHand(engine::Token token);
    void Clean();

    const engine::Ref<CharacterMain>& Main() const { return main; }
    const engine::Ref<ITarget>& HoldingTarget() const { return holdingTarget; }
    const engine::Ref<ThroughWallPath>& GoPath() const { return goPath; }
    const engine::Ref<ThroughWallPath>& BackPath() const { return backPath; }
    const engine::Ref<PlayerPetData>& PetData() const { return playerPetData; }
    std::set<int>& PassedTravelPathIndeces() { return passedTravelPathIndeces; }
    float BonusProfitWhenDeliverFood() const { return bonusProfitWhenDeliverFood; }
    PetStateType CurrentState() const { return stateManager->CurrentStateKey(); }
    bool CanDeliverFood() const;  ///< would bring food now
    bool InServingArea() const { return inServingArea; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<Pet>& f);

private:
    void CountTime(float deltaTime);
    void WalkToMainBy(engine::Ref<ITarget> place);

    engine::Ref<engine::Object> _petHolder, _foodHolder;
    engine::Ref<CharacterMain> main;
    PetPositionType petPositionType{};
    engine::Ref<PlayerPetData> playerPetData;
    int loads = 0;  ///< counts them, to know which was the last
    engine::Ref<ITarget> holdingTarget;
    engine::Ref<ThroughWallPath> goPath, backPath;
    engine::Ref<PetStateManager> stateManager;
    engine::Ref<Food> producedFood;
    bool inServingArea = false;
    bool shouldUpdateStateBasedOnMain = false;
    bool canDeliverFoods = false;
    float bonusProfitWhenDeliverFood = 0;
    bool canCollectTips = false;
    float countTimeToCollectTip = 0;
    double currentTimeToCollectTip = 0, currentTimeToCatchUpMain = 0;
    std::set<int> passedTravelPathIndeces;
};

/// On each pet's model: where the food sits that it carries.
class PetVisual : public engine::Component {
public:
    const engine::Ref<engine::Object>& FoodHolder() const { return _foodHolder; }
    FIELDS(PetVisual, _foodHolder)

private:
    engine::Ref<engine::Object> _foodHolder;
};

}  // namespace Runtime
