#pragma once
// Components that take touches derive from these. A touch goes to the nearest object, from the topmost hit one
// upwards, that has a running handler of its kind; all such handlers of that object are called.
#include <string_view>

#include "engine/input/Input.h"
#include "engine/ui/Rect.h"

namespace engine {

struct PointerEvent {
    vec2 position;     ///< in pixels of the screen
    Ref<Object> over;  ///< the topmost object hit there, or none
};

class PointerDownHandler {
public:
    using SceneInterface = void;
    virtual ~PointerDownHandler() = default;
    virtual void onPointerDown(const PointerEvent& event) = 0;
};

/// Told wherever the finger is released after it went down on the object, also when the object was hidden meanwhile.
class PointerUpHandler {
public:
    using SceneInterface = void;
    virtual ~PointerUpHandler() = default;
    virtual void onPointerUp(const PointerEvent& event) = 0;
};

/// A click: released over the object where the press began, without scrolling in between.
class PointerClickHandler {
public:
    using SceneInterface = void;
    virtual ~PointerClickHandler() = default;
    virtual void onPointerClick(const PointerEvent& event) = 0;
    virtual void showPressed(bool) {}  ///< only for the look of it
};

/// Scroll views.
class DragScroller {
public:
    virtual ~DragScroller() = default;
    virtual bool scrollsAlong(Axis axis) const = 0;
    virtual void onGrab() = 0;  ///< a finger went down on it
    virtual void onDragStart(vec2 position) = 0;
    virtual void onDrag(vec2 position) = 0;
    virtual void onDragEnd() = 0;
};

/// Takes what is typed while it was clicked last.
class TextTaker {
public:
    virtual ~TextTaker() = default;
    virtual void onTyped(std::string_view text) = 0;
    virtual void onKey(Key key) = 0;
    virtual void onTakesText(bool takes) = 0;
};

}  // namespace engine
