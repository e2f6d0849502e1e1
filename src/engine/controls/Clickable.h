#pragma once
#include "engine/input/Handlers.h"

namespace engine {

/// What buttons and toggles have in common. They give way a little under the finger; that is only drawn and moves
/// nothing.
class Clickable : public Component, public PointerClickHandler {
public:
    bool interactable = true;  ///< off: no clicks, though it still takes the touch

    /// Its own switch together with those of the canvas groups above.
    bool canClick() const;

    FIELDS(Clickable, interactable)

    void onPointerClick(const PointerEvent& event) override;
    void showPressed(bool pressed) override { pressed_ = pressed && canClick(); }
    void onUpdate() override;
    void onDisable() override;

protected:
    virtual void clicked() = 0;

private:
    float speed_ = 0;
    bool pressed_ = false;
};

}  // namespace engine
