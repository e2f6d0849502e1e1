/*
 * Drives a switch: Initialize and onCreate put the knob and the images in place at once through
 * Stand, while later changes of the toggle slide and fade them through OnSwitch. onCreate has to
 * run before Initialize, since both ways of placing the knob rely on the position it records.
 */
#include "ui/settings/SwitchToggle.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(SwitchToggle);

void SwitchToggle::describe(engine::Fields<SwitchToggle>& f) {
    f.field<&SwitchToggle::toggle>("toggle");
    f.field<&SwitchToggle::uiHandleRect>("uiHandleRect");
    f.field<&SwitchToggle::activeGo>("activeGo");
    f.field<&SwitchToggle::inactiveGo>("inactiveGo");
    f.optional<&SwitchToggle::activeObjects>("activeObjects");
    f.optional<&SwitchToggle::inactiveObjects>("inactiveObjects");
}

void SwitchToggle::onCreate() {
    // Taken before Stand moves the knob, as the off side. If it is (-30, 0), on places the knob at
    // (30, 0).
    handlePosition = uiHandleRect->anchoredPos;
    Stand();
}

void SwitchToggle::Stand() {
    const bool on = IsOn();
    for (engine::Tween& move : _moves) move.kill();
    uiHandleRect->setAnchoredPos(on ? -handlePosition : handlePosition);
    activeGo->setAlpha(on ? 1 : 0);
    inactiveGo->setAlpha(on ? 0 : 1);
    ShowObjects(on);
}

void SwitchToggle::Initialize(bool isOn, std::function<void(bool)> action) {
    toggle->onValueChanged.removeAll();
    // No listener is attached at this point, so setting the value starts neither a slide nor the
    // action.
    SetOn(isOn);
    Stand();
    toggle->onValueChanged.add([this](bool on) { OnSwitch(on); });
    if (action) toggle->onValueChanged.add(std::move(action));
    // Last, so that switching the sounds on is heard, and switching them off is not.
    toggle->onValueChanged.add([](bool) { Get<AudioManager>().PlayClick(); });
}

void SwitchToggle::OnSwitch(bool on) {
    // Slides still under way are stopped first, or old and new would move the knob at the same
    // time.
    for (engine::Tween& move : _moves) move.kill();
    const auto place = [this] { return uiHandleRect->anchoredPos; };
    const auto move = [knob = uiHandleRect](engine::vec2 position) { knob->setAnchoredPos(position); };
    _moves = {engine::tween(place, move, on ? -handlePosition : handlePosition, 0.4f)
                  .easing(engine::Easing::InOutBack)
                  .token(destroyToken()),
              engine::tweenAlpha(activeGo, on ? 1 : 0, 0.6f), engine::tweenAlpha(inactiveGo, on ? 0 : 1, 0.6f)};
    ShowObjects(on);
}

void SwitchToggle::ShowObjects(bool on) {
    for (const auto& object : activeObjects) object->setActive(on);
    for (const auto& object : inactiveObjects) object->setActive(!on);
}

}  // namespace Runtime
