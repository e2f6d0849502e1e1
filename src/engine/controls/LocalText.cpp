/*
 * Shows the string for `key` in the Text of its own object and renews it when the selection in
 * Strings changes, but only while the text is still the key or what was last set here.
 */
#include "engine/controls/LocalText.h"

#include "engine/graphics/Text.h"
#include "engine/localize/Strings.h"

namespace engine {

COMPONENT(LocalText);

void LocalText::onEnable() {
    if (!has<Strings>()) return;
    listener_ = the<Strings>().selectedChanged.add([this] { show(); });
    show();
}

void LocalText::onDisable() {
    if (has<Strings>()) the<Strings>().selectedChanged.remove(listener_);
}

void LocalText::show() {
    const Ref<Text> text = get<Text>();
    if (!text || (text->text() != key && text->text() != shown_)) return;
    shown_ = the<Strings>().get(key);
    text->setText(shown_);
}

}  // namespace engine
