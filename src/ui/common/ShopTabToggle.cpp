/*
 * Couples a toggle to the width of its tab. Init sets state and width at once; later changes
 * click, animate the width and reach the action.
 */
#include "ui/common/ShopTabToggle.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "engine/controls/Toggle.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/LayoutGroups.h"

namespace Runtime {

COMPONENT(ShopTabToggle);

void ShopTabToggle::describe(engine::Fields<ShopTabToggle>& f) { FIELD_LIST(ShopTabToggle, _toggle, _layoutElement) }

void ShopTabToggle::Init(bool isOn, std::function<void(bool)> action) {
    // Old listeners go before setIsOn, so the previous action does not hear the reset and repeated
    // calls do not pile up.
    Clean();
    _toggle->setIsOn(isOn);
    // A tween still running would overwrite the width set next.
    _widening.kill();
    _layoutElement->setPreferredWidth(isOn ? MAX_WIDTH : MIN_WIDTH);
    _toggle->onValueChanged.add([this, action](bool value) {
        // The tab being switched off stays silent, so one choice gives one click.
        if (value) Get<AudioManager>().PlayClick();
        Toggle(value);
        action(value);
    });
}

void ShopTabToggle::Choose() { _toggle->setIsOn(true); }

void ShopTabToggle::Toggle(bool value) {
    using engine::LayoutElement;
    _widening.kill();
    _widening = engine::tween(_layoutElement, &LayoutElement::preferredWidth, &LayoutElement::setPreferredWidth,
                              value ? MAX_WIDTH : MIN_WIDTH, 0.15f)
                    .easing(engine::Easing::InOutSine);
}

void ShopTabToggle::Clean() { _toggle->onValueChanged.removeAll(); }

}  // namespace Runtime
