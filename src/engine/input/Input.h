#pragma once
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/The.h"
#include "engine/reflect/Enum.h"

namespace engine {

/// Escape is also the phone's back key.
ENUM(Key, uint8_t, Escape, Enter, Backspace, V, G, F1, A, Left, Right, Up, Down, Count)

/// One step of a touch, in pixels of the screen from the lower left.
struct Touch {
    enum Kind : uint8_t { Down, Move, Up } kind;
    vec2 position;
};

/// What the device reports. The window (or a test) calls the upper half at any time; the game sees all of it at the
/// beginning of the next frame.
class Input {
public:
    void press(vec2 position) { touches_.push_back({Touch::Down, position}); }
    void move(vec2 position);
    void release(vec2 position) { touches_.push_back({Touch::Up, position}); }
    void keyDown(Key key) { keys_.push_back(key); }
    void holdKey(Key key, bool isHeld) { held_[size_t(key)] = isHeld; }  ///< only the arrows are reported so
    void type(std::string_view text) { text_ += text; }

    vec2 pointer() const { return pointer_; }  ///< where the finger is or was last
    bool touched() const { return touched_; }
    bool wentDown(Key key) const { return focus_.empty() && down_[size_t(key)]; }  ///< in this frame
    /// The arrows that are held: -1, 0 or 1 to the right, and upwards.
    vec2 axes() const { return {held(Key::Right) - held(Key::Left), held(Key::Up) - held(Key::Down)}; }

    /// Hands everything reported since the last frame to the interface and to the gestures.
    void step();

private:
    friend class KeyFocus;
    void deliver(const Touch& touch);
    void deliverText();
    float held(Key key) const { return held_[size_t(key)] ? 1 : 0; }

    std::vector<Touch> touches_;
    std::vector<Key> keys_;
    std::string text_;
    bool down_[size_t(Key::Count)] = {};
    bool held_[size_t(Key::Count)] = {};
    vec2 pointer_{0};
    bool touched_ = false;
    std::vector<const class KeyFocus*> focus_;
};

inline Input& input() { return the<Input>(); }

/// Held by a panel in front of the game: until it goes, nobody else hears that a key went down.
class KeyFocus {
public:
    KeyFocus() { input().focus_.push_back(this); }
    ~KeyFocus() {
        if (has<Input>()) std::erase(input().focus_, this);
    }
    KeyFocus(const KeyFocus&) = delete;
    KeyFocus& operator=(const KeyFocus&) = delete;

    /// Of several only the newest hears it.
    bool wentDown(Key key) const { return input().focus_.back() == this && input().down_[size_t(key)]; }
};

}  // namespace engine
