/*
 * Switches between two looks and keeps the toggles of a group exclusive. Toggles enter their
 * group's list on creation and leave it on destruction; taps pass through `clicked`, which guards
 * the last one, before reaching `setIsOn`.
 */
#include "engine/controls/Toggle.h"

namespace engine {
COMPONENT(Toggle);
COMPONENT(ToggleGroup);

void Toggle::describe(Fields<Toggle>& f) {
    f.base<Clickable>();
    f.field<&Toggle::isOn_>("isOn");
    f.field<&Toggle::onValueChanged>("onValueChanged");
    f.optional<&Toggle::group>("group");
    f.optional<&Toggle::onLook>("onLook");
    f.optional<&Toggle::offLook>("offLook");
}

void Toggle::onCreate() {
    if (!group && object().parent()) group = object().parent()->get<ToggleGroup>();
    if (group) group->toggles_.push_back(this);
    showLook();
}

void Toggle::onDestroy() {
    if (group) std::erase_if(group->toggles_, [this](const Ref<Toggle>& toggle) { return toggle.raw() == this; });
}

void Toggle::setIsOn(bool on) {
    if (on == isOn_) return;
    isOn_ = on;
    showLook();
    // The others go off before this one's listeners run. The loop uses a copy, as listeners of the
    // others may create or destroy toggles.
    if (on && group)
        for (const Ref<Toggle>& other : std::vector(group->toggles_))
            if (other && other.get() != this) other->setIsOn(false);
    onValueChanged(on);
}

void Toggle::showLook() {
    if (onLook) onLook->setActive(isOn_);
    if (offLook) offLook->setActive(!isOn_);
}

void Toggle::clicked() {
    if (isOn_ && group && !group->allowsNone) return;
    setIsOn(!isOn_);
}

}  // namespace engine
