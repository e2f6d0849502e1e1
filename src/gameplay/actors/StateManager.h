#pragma once
#include <map>
#include <vector>

#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime {

class BaseCharacter;
class Pet;

/// One state of an actor. A new set is made for each life of the actor; a routine of an old one that still waits keeps
/// its state, but must not touch the actor once its token is cancelled.
template <class Key, class Actor>
class ActorState : public engine::Shared {
public:
    ActorState(Key state, Actor& actor) : character(actor), StateKey(state) {}

    /// Other states may begin while this still waits.
    virtual engine::Task<> EnterState(engine::Token token) = 0;
    virtual void ExitState() {}
    virtual void UpdateState(float /*deltaTime*/) {}

    Actor& character;
    const Key StateKey;
};

template <class Key>
using BaseState = ActorState<Key, BaseCharacter>;
template <class Key>
using PetBaseState = ActorState<Key, Pet>;

/// The states of an actor, of which one is current.
template <class Key, class State>
class StateManager : public engine::Shared {
public:
    /// Registers the states, the first of each key, and enters the default one.
    engine::Task<> Initialize(std::vector<engine::Ref<State>> states, Key defaultState, engine::Token token) {
        _stateMap.clear();
        for (const engine::Ref<State>& state : states) _stateMap.emplace(state->StateKey, state);
        _currentState = _stateMap.at(defaultState);
        co_await _currentState->EnterState(token);
    }

    /// Also into the current one, which is then left and entered again. Transitions aren't queued: while one still
    /// enters its state, the next may replace it. One that fails leaves the actor standing until the next.
    engine::Task<> TransitionToState(Key newState, engine::Token token) {
        _isTransitioningState = true;
        const engine::Ref<State> previous = _currentState;
        _currentState = _stateMap.at(newState);
        previous->ExitState();
        co_await _currentState->EnterState(token);
        _isTransitioningState = false;
    }

    /// The current state gets no time while it is being entered.
    void Update(float deltaTime) {
        if (!_isTransitioningState && _currentState) engine::Ref<State>(_currentState)->UpdateState(deltaTime);
    }

    Key CurrentStateKey() const { return _currentState->StateKey; }
    const engine::Ref<State>& CurrentState() const { return _currentState; }

private:
    std::map<Key, engine::Ref<State>> _stateMap;
    engine::Ref<State> _currentState;
    bool _isTransitioningState = false;
};

}  // namespace Runtime
