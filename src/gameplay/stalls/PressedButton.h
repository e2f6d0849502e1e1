#pragma once
#include "engine/input/Handlers.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Repeats its action while it is held, faster and faster. A tap does its other action once.
class PressedButton : public engine::Component,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::PointerClickHandler {
public:
    using Action = std::function<bool()>;  ///< true: it did something

    void Initialize(Action pressAction, Action clickAction);
    /// A hold goes on, and repeats again once there is something to do.
    void ClearFunction() { Initialize(nullptr, nullptr); }
    void ForceCancel() { _cts.cancel(); }
    void DeIntialize();

    void onPointerDown(const engine::PointerEvent&) override;
    void onPointerUp(const engine::PointerEvent&) override { ForceCancel(); }
    void onPointerClick(const engine::PointerEvent&) override;
    void onDisable() override { ForceCancel(); }

    FIELDS(PressedButton)

private:
    engine::Task<> PressedInterval(engine::Token token);

    engine::CancelSource _cts;
    Action _pressAction, _clickAction;
};

}  // namespace Runtime
