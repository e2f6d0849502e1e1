#pragma once
#include "engine/base/Event.h"
#include "engine/input/Handlers.h"

namespace engine {

/// What is clicked. It gives way a little under the finger; that is only drawn and moves nothing.
class Button : public Component, public PointerClickHandler {
public:
    bool interactable = true;  ///< off: no clicks, though it still takes the touch
    Event<> onClick;

    bool canClick() const { return interactable && takesInput(); }

    FIELDS(Button, interactable, onClick)

    void onPointerClick(const PointerEvent& event) override;
    void showPressed(bool pressed) override { pressed_ = pressed && canClick(); }
    void onUpdate() override;
    void onDisable() override;

private:
    bool takesInput() const;

    bool pressed_ = false;
};

}  // namespace engine
