#include "engine/controls/InputField.h"

#include "engine/input/EventSystem.h"

namespace engine {
COMPONENT(InputField);

void InputField::describe(Fields<InputField>& f) {
    f.field<&InputField::label>("label");
    f.optional<&InputField::placeholder>("placeholder");
    f.field<&InputField::text_>("text");
}

void InputField::setText(std::string text) {
    text_ = std::move(text);
    show();
}

void InputField::onPointerClick(const PointerEvent&) { the<EventSystem>().setTextTaker(this); }

void InputField::onDisable() {
    if (focused_ && has<EventSystem>()) the<EventSystem>().setTextTaker(nullptr);
}

void InputField::onTyped(std::string_view text) { setText(text_ + std::string(text)); }

void InputField::onKey(Key key) {
    if (key == Key::Enter) the<EventSystem>().setTextTaker(nullptr);
    if (key != Key::Backspace || text_.empty()) return;
    size_t end = text_.size() - 1;
    while (end > 0 && (text_[end] & 0xc0) == 0x80) --end;  // a letter may take several bytes
    setText(text_.substr(0, end));
}

void InputField::onTakesText(bool takes) {
    focused_ = takes;
    show();
}

void InputField::show() {
    if (label) label->setText(focused_ ? text_ + "|" : text_);
    if (placeholder) placeholder->setActive(text_.empty() && !focused_);
}

}  // namespace engine
