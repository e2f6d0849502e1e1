/*
 * Edits one line of text while the EventSystem decides who receives the typing. `focus` asks for
 * it and `onTakesText` notes the answer; typing and Backspace change the text through `setText`,
 * which ends in `show`.
 */
#include "engine/controls/InputField.h"

#include "engine/input/EventSystem.h"

namespace engine {
COMPONENT(InputField);

namespace {

constexpr size_t LongestInput = 256;  // bytes; anything may have been copied

bool continuesLetter(char byte) { return (byte & 0xc0) == 0x80; }  // a letter may take several bytes

}  // namespace

void InputField::describe(Fields<InputField>& f) {
    f.field<&InputField::label>("label");
    f.optional<&InputField::placeholder>("placeholder");
    f.field<&InputField::text_>("text");
}

void InputField::setText(std::string text) {
    text_ = std::move(text);
    show();
}

void InputField::focus() { the<EventSystem>().setTextTaker(this); }

void InputField::onPointerClick(const PointerEvent&) { focus(); }

void InputField::onDisable() {
    // Only if focused, or hiding this field would take the typing from another one.
    if (focused_ && has<EventSystem>()) the<EventSystem>().setTextTaker(nullptr);
}

void InputField::onTyped(std::string_view text) {
    std::string line = text_;
    for (const char byte : text) {
        // Stops only where a letter starts, so the last one may pass the limit by a few bytes but
        // is never cut.
        if (line.size() >= LongestInput && !continuesLetter(byte)) break;
        // Drops line breaks and tabs. Without the cast, bytes of longer letters could be negative
        // and be dropped too.
        if (uint8_t(byte) >= ' ') line += byte;
    }
    setText(std::move(line));
}

void InputField::onKey(Key key) {
    if (key == Key::Enter) {
        the<EventSystem>().setTextTaker(nullptr);
        submitted();
    }
    if (key != Key::Backspace || text_.empty()) return;
    size_t end = text_.size() - 1;
    while (end > 0 && continuesLetter(text_[end])) --end;
    setText(text_.substr(0, end));
}

void InputField::onTakesText(bool takes) {
    focused_ = takes;
    show();
}

void InputField::show() {
    if (placeholder) placeholder->setActive(text_.empty() && !focused_);
    if (!label) return;
    label->setText(focused_ ? text_ + "|" : text_);
    // Leaves out whole letters from the front until the rest fits.
    for (size_t start = 0; focused_ && start < text_.size() && label->fit().overflows;) {
        do ++start;
        while (continuesLetter(text_[start]));
        label->setText("…" + text_.substr(start) + "|");
    }
}

}  // namespace engine
