#pragma once
#include <set>

#include "core/types/ActorStates.h"
#include "gameplay/actors/BaseCharacter.h"
#include "gameplay/actors/StateManager.h"

namespace Runtime {

class CharacterUI;
class Food;
class Guest;
class SleepEffect;

using CharacterStateManager = StateManager<CharacterStateType, BaseState<CharacterStateType>>;

/// A worker: takes orders, cooks, serves. It never chooses its next task; places and the order loop do.
class Character : public BaseCharacter {
public:
    virtual bool IsAvailable() const;  ///< free for a new task
    virtual CharacterStateType CurrentState() const;
    virtual Runtime::StaffType StaffType() const { return staffType; }
    /// Ends once the state is entered; few wait for it.
    virtual engine::Task<> ChangeToState(CharacterStateType state);

    Runtime::CharacterType CharacterType() const override { return Runtime::CharacterType::Character; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    void DeInitialize() override;
    void UpdateTime(float deltaTime) override;

    /// Forgets the task: what it carries, whom it serves, where it goes.
    void Clean();
    void SetGuest(engine::Ref<Runtime::Guest> guest);
    void SetGuestOrder(engine::Ref<Runtime::GuestOrder> guestOrder);
    void SetHoldingTarget(engine::Ref<ITarget> target) { holdingTarget = std::move(target); }
    engine::Task<> PutFoodOnHand(engine::Token token);
    engine::Task<> GeneratePetFollow(engine::Token token);  ///< food that walks behind
    engine::Task<> StandOnRider(std::string riderPrefabName);

    const engine::Ref<CharacterUI>& UI() const { return ui; }
    const engine::Ref<Runtime::SleepEffect>& SleepEffect() const { return sleepEffect; }
    const engine::Ref<Runtime::Guest>& Guest() const { return guest; }
    const engine::Ref<Runtime::GuestOrder>& GuestOrder() const { return guestOrder; }
    const engine::Ref<ITarget>& HoldingTarget() const { return holdingTarget; }  ///< behind a travel path
    engine::Object& PetFollowTarget() const;
    /// Travel paths that it has gone out along and not come back.
    std::set<int>& PassedTravelPathIndeces() { return passedTravelPathIndeces; }

    static void describe(engine::Fields<Character>& f);

protected:
    Runtime::StaffType GetStaffType() const;
    engine::Task<> SpawnDisappearEffect(engine::vec3 spawnPosition);
    void PutFoodAway();  ///< what it has in its hands or what follows it

    engine::Ref<engine::Object> characterVisual;
    engine::Ref<engine::Object> riderContainer;
    engine::Ref<engine::Object> foodVisualContainer;
    engine::Ref<engine::Object> petFollowTarget;
    engine::Ref<CharacterUI> ui;
    engine::Ref<engine::Object> foodHolder;
    engine::Ref<Runtime::SleepEffect> sleepEffect;
    engine::Ref<Food> producedFood;
    Runtime::StaffType staffType{};
    engine::Ref<Runtime::Guest> guest;
    engine::Ref<Runtime::GuestOrder> guestOrder;
    engine::Ref<ITarget> holdingTarget;
    bool standOnRider = false;
    std::set<int> passedTravelPathIndeces;
    engine::Ref<CharacterStateManager> stateManager;
};

}  // namespace Runtime
