/*
 * Defines what a worker does in each state and puts together the set that suits its skills.
 * Entering a state sets up the UI, the sleep effect and any carried food; updates then count time
 * or walk. States are made once per life and entered many times, so their counters are reset on
 * entry. Work reports to the process target when its time is over, and the next task is chosen
 * there or further out, not here.
 */
#include "gameplay/actors/CharacterStates.h"

#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "engine/number/Random.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/CharacterParts.h"
#include "gameplay/actors/CharacterUI.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;
using engine::Token;

/// A state that knows its actor as a worker.
template <class Base>
class WorkerState : public Base {
public:
    // Base and worker refer to the same actor. It is held by plain reference, so a state must not
    // outlive its worker.
    WorkerState(CharacterStateType state, Character& character) : Base(state, character), worker(character) {}

protected:
    // Needs a produced order with its guestOrder set; neither is checked.
    bool CarriesPet() const { return FoodTypeExtensions::IsPet(worker.ProducedOrder()->guestOrder->type); }

    Character& worker;
};

class CharacterIdleState : public WorkerState<BaseIdleState<CharacterStateType>> {
public:
    using WorkerState::WorkerState;

    Task<> EnterState(Token token) override {
        // Idle and walk states both clear the effect on entry, so a sleeper wakes by entering its
        // next state and needs no step on leaving.
        worker.SleepEffect()->object().setActive(false);
        return WorkerState::EnterState(token);
    }
};

/// Falls asleep when nobody needs it.
class CharacterIdleDefaultState final : public CharacterIdleState {
public:
    using CharacterIdleState::CharacterIdleState;

    Task<> EnterState(Token token) override {
        enableSleep = false;
        currentTime = Constants::DELAY_TIME_BEFORE_SLEEP;
        worker.UI()->HideUI();
        return CharacterIdleState::EnterState(token);
    }
    void UpdateState(float deltaTime) override {
        // Sleep starts on the update after the count runs out: with 0.1 left, a step of 0.2 gives
        // -0.1, and the next update puts the worker to sleep. The flag keeps that from being
        // repeated on later updates.
        if (currentTime > 0) {
            currentTime -= deltaTime;
        } else if (!enableSleep) {
            enableSleep = true;
            worker.SleepEffect()->object().setActive(true);
            worker.SetAnimation(Anim::SLEEP, 1);
        }
    }

private:
    float currentTime = 0;
    bool enableSleep = false;
};

/// Stands at the start of a travel path until that carries it on. The key says what it is on its way to do.
class CharacterIdleForTravelState final : public CharacterIdleState {
public:
    using CharacterIdleState::CharacterIdleState;

    Task<> EnterState(Token token) override {
        worker.UI()->HideUI();
        return CharacterIdleState::EnterState(token);
    }
    const char* IdleAnim() const override { return Anim::IDLE_FOR_TRAVEL; }
};

/// Works at a place until its time is over.
class CharacterProcessState : public CharacterIdleState {
public:
    using CharacterIdleState::CharacterIdleState;

    // The process target must be set before this state is entered, as its time is asked for here,
    // once; a later change of that time has no effect on the running work.
    Task<> EnterState(Token token) override {
        isProcessedFinished = false;
        worker.UI()->SetEnableProgress();
        currentTimeProcess = 0;
        limitProcessTime = worker.ProcessTarget()->GetProcessTime(worker);
        ShowProgress();
        return CharacterIdleState::EnterState(token);
    }
    // With a limit of 2 and steps of 0.5, four updates fill the bar and the fifth finishes. A
    // limit of 0 finishes on the first update.
    void UpdateState(float deltaTime) override {
        if (currentTimeProcess < limitProcessTime) {
            currentTimeProcess += deltaTime;
            ShowProgress();
            return;
        }
        // The bar goes once the time is over, even while CanFinish still holds back the end; that
        // is then asked again on each update.
        worker.UI()->HideUI();
        if (isProcessedFinished || !CanFinish()) return;
        // Set before the call, because the place may send the worker into a new state, or this one
        // again, from inside it.
        isProcessedFinished = true;
        // ProcessTarget returns the worker's own field, which Clean empties. The copy keeps the
        // place alive until its call returns.
        Ref<IShouldProcess>(worker.ProcessTarget())->ProccessWhenFinished(worker);
    }

protected:
    virtual bool CanFinish() const { return true; }

private:
    void ShowProgress() {
        // A limit of 0 counts as full and avoids a division by zero. The last step may pass 1: 1.9
        // plus 0.2 of 2 gives 1.05.
        worker.UI()->UpdateProgress(limitProcessTime > 0 ? currentTimeProcess / limitProcessTime : 1);
    }

    float currentTimeProcess = 0;
    float limitProcessTime = 0;
    bool isProcessedFinished = false;
};

/// Waits with a full bar until the guest has settled at its place.
class CharacterProcessOrderState final : public CharacterProcessState {
public:
    using CharacterProcessState::CharacterProcessState;

protected:
    bool CanFinish() const override {
        // The worker may be done before a guest is set or has settled, so both are checked; until
        // then the order is not reported as finished.
        return worker.Guest() && worker.Guest()->CurrentState() == GuestStateType::IdleForOrder;
    }
};

class CharacterWalkState : public WorkerState<BaseWalkState<CharacterStateType>> {
public:
    using WorkerState::WorkerState;

    Task<> EnterState(Token token) override {
        worker.SleepEffect()->object().setActive(false);
        // Hides what the last state left on show. Derived states that show a face must do so after
        // this entry.
        worker.UI()->HideUI();
        return WorkerState::EnterState(token);
    }
};

class CharacterWalkToIdleState final : public CharacterWalkState {
public:
    using CharacterWalkState::CharacterWalkState;

    Task<> EnterState(Token token) override {
        // Waited for first, as the walk's entry hides the UI and would take the face away again.
        co_await CharacterWalkState::EnterState(token);
        const engine::vec3 end = worker.Target()->Transform().position();
        const bool far = Walking::FlatDistance(worker.object().position(), end) >= 3;
        // About one walk in five shows the face, and only if the target is at least 3 away; on a
        // shorter way it is left out.
        if (far && engine::Random::value() < 0.2f) worker.UI()->SetEmotion(EmotionType::Happy);
    }

protected:
    // Accepts whatever angle it is given, so the way the worker faces does not hold up the end of
    // the walk.
    bool TestAngle(float, float) override { return true; }
};

class CharacterWalkToProduceState final : public CharacterWalkState {
public:
    using CharacterWalkState::CharacterWalkState;

    Task<> EnterState(Token token) override {
        co_await CharacterWalkState::EnterState(token);
        // About 15 walks in 100 show the face. In the others the timer keeps its old value, which
        // does no harm: the hide it may still cause meets a UI that entry has already hidden.
        if (engine::Random::value() >= 0.15f) co_return;
        _currentTime = 0;
        _isHide = false;
        worker.UI()->SetEmotion(EmotionType::Happy);
    }
    void UpdateState(float deltaTime) override {
        // The face stays until 2 units of time have been counted, then is hidden once. The walk
        // goes on in either case, since the base update below is outside both branches.
        if (_currentTime < 2) {
            _currentTime += deltaTime;
        } else if (!_isHide) {
            _isHide = true;
            worker.UI()->HideUI();
        }
        CharacterWalkState::UpdateState(deltaTime);
    }

private:
    float _currentTime = 0;  // since the happy face was shown
    bool _isHide = false;
};

class CharacterWalkToServeFoodState final : public CharacterWalkState {
public:
    using CharacterWalkState::CharacterWalkState;

    Task<> EnterState(Token token) override {
        // The walk is entered before the food is rented, so entry ends only when the food is in
        // the hands or following. A pet walks behind the worker; other food is carried.
        co_await CharacterWalkState::EnterState(token);
        if (CarriesPet())
            co_await worker.GeneratePetFollow(token);
        else
            co_await worker.PutFoodOnHand(token);
    }

protected:
    void SetAnim() override {
        // A pet walks by itself, so the worker's arms are free. The order has to be set before
        // entry for this choice to work.
        worker.SetAnimation(CarriesPet() ? Anim::WALK : Anim::WALK_BRING_FOOD, worker.moveSpeed);
    }
};

class CharacterWalkToReceiveFoodState final : public CharacterWalkState {
public:
    using CharacterWalkState::CharacterWalkState;

protected:
    bool TestDistance(float step, float distance) override {
        // Being within 1 is enough, whatever the step: 0.8 passes at once, while 1.5 is left to
        // the base test.
        return distance <= 1 || CharacterWalkState::TestDistance(step, distance);
    }
    bool TestAngle(float, float) override { return true; }
};

class CharacterWalkToPlaceFoodState final : public CharacterWalkState {
public:
    using CharacterWalkState::CharacterWalkState;

    Task<> EnterState(Token token) override {
        co_await CharacterWalkState::EnterState(token);
        // Food goes into the hands here without the pet check that serving makes, and the
        // animation below matches that.
        co_await worker.PutFoodOnHand(token);
    }

protected:
    void SetAnim() override { worker.SetAnimation(Anim::WALK_BRING_FOOD, worker.moveSpeed); }
    bool TestDistance(float step, float distance) override {
        // Stops up to 1 short of the place, as when receiving food.
        return distance <= 1 || CharacterWalkState::TestDistance(step, distance);
    }
    bool TestAngle(float, float) override { return true; }
};

}  // namespace

// Makes one state object for each key the worker can use. A server gets 13, a cook who does not
// serve 11, one who does both 15. Nothing is made for the rest, so a worker must not be sent to a
// key outside its skills, such as ProduceFood without cooks.
std::vector<Ref<BaseState<CharacterStateType>>> MakeCharacterStates(Character& character, bool serves, bool cooks) {
    std::vector<Ref<BaseState<CharacterStateType>>> states;
    // The empty type_identity argument carries the state class, so the lambda can deduce it. Keys
    // listed together share a class but not an object, so their counters stay apart.
    const auto add = [&]<class State>(std::initializer_list<CharacterStateType> keys, std::type_identity<State>) {
        for (CharacterStateType key : keys) states.push_back(engine::make<State>(key, character));
    };
    add({CharacterStateType::Idle}, std::type_identity<CharacterIdleDefaultState>());
    add({CharacterStateType::IdleGoServeFoodOnTravel, CharacterStateType::IdleGoReceiveFoodOnStallOnTravel,
         CharacterStateType::IdleGoProduceFoodOnTravel, CharacterStateType::IdleGoPlaceFoodOnTravel,
         CharacterStateType::IdleGoProcessOrderOnTravel},
        std::type_identity<CharacterIdleForTravelState>());
    add({CharacterStateType::WalkToIdle, CharacterStateType::WalkToCollectTip},
        std::type_identity<CharacterWalkToIdleState>());
    // One who serves takes food to the guest; one who does not gets a walk to put it down instead.
    // The two sets exclude each other.
    if (serves) {
        add({CharacterStateType::ProccessOrder}, std::type_identity<CharacterProcessOrderState>());
        add({CharacterStateType::WalkToProcessOrder, CharacterStateType::WalkToReceiveFoodAtStall},
            std::type_identity<CharacterWalkState>());
        add({CharacterStateType::WalkToReceiveFood}, std::type_identity<CharacterWalkToReceiveFoodState>());
        add({CharacterStateType::WalkToServeFood}, std::type_identity<CharacterWalkToServeFoodState>());
    } else {
        add({CharacterStateType::WalkToPlaceFood}, std::type_identity<CharacterWalkToPlaceFoodState>());
    }
    // Independent of serving, so a waiter who cooks some foods gets these as well.
    if (cooks) {
        add({CharacterStateType::ProduceFood}, std::type_identity<CharacterProcessState>());
        add({CharacterStateType::WalkToProduceFood}, std::type_identity<CharacterWalkToProduceState>());
    }
    return states;
}

}  // namespace Runtime
