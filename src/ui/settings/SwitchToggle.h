#pragma once
#include "engine/controls/Toggle.h"
#include "engine/graphics/Image.h"
#include "engine/tween/Tween.h"

namespace Runtime {

/// A switch whose knob slides from side to side.
class SwitchToggle : public engine::Component {
public:
    /// Puts it there at once. From now on the action is told of every change, and nobody else is.
    void Initialize(bool isOn, std::function<void(bool)> action);
    bool IsOn() const { return toggle->isOn(); }
    void SetOn(bool on) { toggle->setIsOn(on); }

    void onCreate() override;
    static void describe(engine::Fields<SwitchToggle>& f);

private:
    void Stand();  ///< without sliding there
    void OnSwitch(bool on);
    void ShowObjects(bool on);

    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::Rect> uiHandleRect;
    engine::Ref<engine::Image> activeGo, inactiveGo;
    std::vector<engine::Ref<engine::Object>> activeObjects, inactiveObjects;
    engine::vec2 handlePosition{0};  ///< where the knob stands when it is off; on is the other side of its anchor
    std::vector<engine::Tween> _moves;
};

}  // namespace Runtime
