#include "engine/input/Input.h"

#include "engine/input/EventSystem.h"
#include "engine/input/Gestures.h"

namespace engine {

void Input::move(vec2 position) {
    if (!touches_.empty() && touches_.back().kind == Touch::Move)
        touches_.back().position = position;
    else
        touches_.push_back({Touch::Move, position});
}

void Input::step() {
    std::fill(std::begin(down_), std::end(down_), false);
    for (const Key key : keys_) down_[size_t(key)] = true;
    deliverText();
    for (const Touch& touch : std::exchange(touches_, {})) deliver(touch);
}

void Input::deliver(const Touch& touch) {
    if (touch.kind == Touch::Up && touched_ && touch.position != pointer_) deliver({Touch::Move, touch.position});
    pointer_ = touch.position;
    if (touch.kind != Touch::Move) {
        if (touched_ == (touch.kind == Touch::Down)) return;  // a second finger
        touched_ = touch.kind == Touch::Down;
    }
    // A click comes before the tap of the same touch: the game tells them apart by that.
    if (has<EventSystem>()) the<EventSystem>().touch(touch);
    Gestures::touchAll(touch);
}

void Input::deliverText() {
    const std::string text = std::exchange(text_, {});
    const std::vector<Key> keys = std::exchange(keys_, {});
    const Ref<TextTaker> taker = has<EventSystem>() ? the<EventSystem>().textTaker() : nullptr;
    if (!taker) return;
    for (const Key key : keys)
        if (key != Key::Enter) taker->onKey(key);
    if (!text.empty()) taker->onTyped(text);
    if (wentDown(Key::Enter)) taker->onKey(Key::Enter);  // last, so that it submits all that came with it
}

}  // namespace engine
