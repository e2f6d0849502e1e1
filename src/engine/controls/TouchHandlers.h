#pragma once
#include "engine/base/Event.h"
#include "engine/input/Handlers.h"

namespace engine {

/// What code wants to happen when a finger goes down on a control, before any click.
class TouchHandlers : public Component, public PointerDownHandler {
public:
    void clear() { down_.removeAll(); }
    void addDown(std::function<void()> action) { down_.add(std::move(action)); }

    FIELDS(TouchHandlers)
    void onPointerDown(const PointerEvent&) override { down_(); }

private:
    Event<> down_;
};

}  // namespace engine
