#pragma once
#include <functional>
#include <source_location>
#include <vector>

#include "core/bus/WorldMessenger.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Something in a window that is cleaned up together with it, unasked.
class IClosesWithWindow {
public:
    virtual engine::Task<> CloseWithWindow() = 0;

protected:
    ~IClosesWithWindow() = default;
};

/// Owns all that one opening of a window, or one filling of a cell, starts. That ends at the clean-up, at the next
/// filling, and when the opening fails. The containers, lists, controls and widgets below it are cleaned up with it.
class WindowLife : public IClosesWithWindow {
public:
    /// Cancelled when this opening ends. Hand it to all that you start.
    engine::Token Life() const { return lifeCycleCts.token(); }
    bool IsAlive() const { return _state == State::Alive; }

    /// Subscribes until this opening ends. The handler takes the message or nothing, and may be a routine.
    template <class Record, class Scope, class Handler>
    void Listen(Scope scope, Handler handler) {
        Keep(WorldMessenger::Subscribe<Record>(scope, std::move(handler)));
    }
    void Keep(engine::Subscription subscription);  ///< likewise

    /// Runs once when this opening ends, in the order given; at once if it has ended.
    template <class Action>
    void WhenClosed(Action action) {
        AddCloseAction([action] { Call(action); });
    }

    /// Wraps a callback that may come late, so that it does nothing once this opening has ended.
    template <class Action>
    auto IfStillOpen(Action action) const {
        return [action, life = Life()](const auto&... arguments) {
            if (life.isCancelled()) return;
            if constexpr (std::is_invocable_v<const Action&, decltype(arguments)...>)
                Call([=] { return action(arguments...); });
            else
                Call(action);
        };
    }

protected:
    ~WindowLife();

    /// `co_await StopOnClose();` as a routine's first line: it stops after any wait once this opening has ended.
    engine::StopWith StopOnClose() const { return engine::StopWith(Life()); }
    /// `co_await Newest();` does the same, and stops the earlier runs of this routine too; whoever awaits one of those
    /// goes on. Answers a token for what the run starts.
    engine::StopWith Newest(std::source_location routine = std::source_location::current());

    void BeginLife();          ///< ends the one before
    engine::Task<> EndLife();  ///< all is told at once; the task waits for those below that take their time
    void AbandonLife();        ///< for what was destroyed: stops everything, but runs no action
    /// Makes a member routine that fills this stop after any wait, quietly, once the filling has ended.
    engine::Task<> AsFilling(engine::Task<> task);

    engine::CancelSource lifeCycleCts;  ///< the source of Life()

private:
    enum class State : uint8_t { Unborn, Alive, Ended };
    struct Routine {
        std::source_location place;
        engine::Runs runs;
    };

    template <class Action>
    static void Call(const Action& action) {
        if constexpr (engine::detail::isTask<std::invoke_result_t<const Action&>>)
            engine::run(action);
        else
            action();
    }
    virtual engine::Component& Self() = 0;
    void AddCloseAction(std::function<void()> action);
    void RequireBegun();

    State _state = State::Unborn;
    engine::Subscriptions _heard;
    std::vector<std::function<void()>> _closeActions;
    std::vector<Routine> _routines;
};

/// A kind of component that has such a life.
template <class Kind>
class WithLife : public Kind, public WindowLife {
public:
    engine::Task<> CloseWithWindow() override { return EndLife(); }

private:
    engine::Component& Self() final { return *this; }
    void onBuried() final { AbandonLife(); }
};

/// The same for a view. Its life ends at the latest when its container lets it go, whatever its own clean-up did.
template <class Kind>
class ViewWithLife : public WithLife<Kind> {
    void onReleased() final { engine::run(this->EndLife()); }
};

/// Base of a part of a window that is no view: call BeginLife() first in whatever fills it. It ends with its window.
class BaseWidget : public WithLife<engine::Component> {
public:
    FIELDS(BaseWidget)
};

}  // namespace Runtime
