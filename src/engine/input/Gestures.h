#pragma once
#include "engine/base/Event.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"

namespace engine {

/// Tells taps from drags and reports every touch, over the interface too; whoever listens sorts them out. A touch is
/// one or the other, never both. Positions are pixels of the screen.
class Gestures : public Component {
public:
    Event<vec3, bool, bool> tap;         ///< position, is it a double tap, is it a long one
    Event<vec3, bool> dragStart;         ///< where the finger went down, did it rest there first
    Event<vec3, vec3, vec3> dragUpdate;  ///< start, current, offset: start and current + offset are equal at first
    Event<vec3, vec3> dragStop;          ///< position, momentum in pixels per second
    Event<float> wheel;                  ///< notches of a mouse's wheel that no list took; positive ones lead upwards

    /// All running ones, in the order they were switched on.
    static void touchAll(const Touch& touch);
    static void turnAll(float notches);

    FIELDS(Gestures, tap, dragStart, dragUpdate, dragStop, wheel)

    void onEnable() override;
    void onDisable() override;

private:
    void take(const Touch& touch);
    void drag(vec2 position);
    void finish(vec2 position);

    vec2 start_{0};
    vec2 last_{0};
    vec2 slack_{0};  // the way before the drag began
    vec2 momentum_{0};
    double startTime_ = 0;
    double lastTime_ = 0;
    double lastTapTime_ = -1;
    vec2 lastTap_{0};
    bool touched_ = false;
    bool dragging_ = false;
    bool rested_ = false;
};

}  // namespace engine
