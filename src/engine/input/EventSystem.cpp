/*
 * Leads each touch to the objects under it as presses, releases, clicks and drags. Going down and
 * up cast a ray and pass the topmost hit on; moving casts none and works with the scrollers
 * gathered at the press. The press also notes who gets the release and who the click. Once a
 * scroller takes the touch over the click is lost, but the release is still told. The place, time
 * and object of the last tap outlive the touch, to recognise a second tap that meets something
 * new.
 */
#include "engine/input/EventSystem.h"

#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"
#include "engine/ui/Canvases.h"

namespace engine {
namespace {

constexpr float ScrollSlack = 24;  // pixels that a finger may tremble before a list moves: 1.5 mm on a phone
constexpr double TapPause = 0.4;   // seconds between the halves of a double tap
constexpr float TapSlack = 80;     // pixels between them

// Gives back a list of its own, so that a handler may change the object's components while the
// others are being called.
template <class Handler>
std::vector<Ref<Handler>> handlersOn(const Object& object, bool evenStopped = false) {
    std::vector<Ref<Handler>> handlers;
    for (const Ref<Component>& component : object.components())
        if (evenStopped || component->isRunning())
            if (auto* handler = dynamic_cast<Handler*>(component.raw())) handlers.emplace_back(handler);
    return handlers;
}

/// The nearest object from `start` upwards that handles this kind.
template <class Handler>
Ref<Object> handlerAbove(const Ref<Object>& start) {
    // An object whose handlers of this kind are all stopped is passed over, and its parents get
    // their chance.
    for (Object* object = start.get(); object; object = object->parent())
        if (!handlersOn<Handler>(*object).empty()) return object;
    return nullptr;
}

template <class Handler, class Call>
void callAll(const Ref<Object>& object, Call call, bool evenStopped = false) {
    if (!object) return;
    for (const Ref<Handler>& handler : handlersOn<Handler>(*object, evenStopped)) {
        // Caught for each handler, so that one that throws doesn't keep the touch from the others.
        try {
            call(*handler);
        } catch (const std::exception&) {
            log::exception("a touch of " + object->name());
        }
    }
}

}  // namespace

std::vector<Ref<Object>> EventSystem::raycastAll(vec2 screenPoint) const {
    return has<Canvases>() ? the<Canvases>().raycastAll(screenPoint) : std::vector<Ref<Object>>();
}

void EventSystem::touch(const Touch& touch) {
    if (touch.kind == Touch::Move) return move(touch.position);
    const std::vector<Ref<Object>> hits = raycastAll(touch.position);
    const PointerEvent event{touch.position, hits.empty() ? nullptr : hits[0]};
    // Set before any handler runs, so they can already ask for target(). Moves leave it alone.
    target_ = event.over;
    touch.kind == Touch::Down ? press(event) : release(event);
}

void EventSystem::press(const PointerEvent& event) {
    start_ = event.position;
    const Ref<Object> taker = handlerAbove<TextTaker>(event.over);
    // A press anywhere but on the present taker ends its typing, even if the press turns out to be
    // stray.
    if (textTaker_ && (!taker || taker->get<TextTaker>() != textTaker_)) setTextTaker(nullptr);

    const bool goesOn =
        frameTime().unscaledTime - releaseTime_ < TapPause && glm::distance(event.position, tapPlace_) < TapSlack;
    quickTaps_ = goesOn ? quickTaps_ + 1 : 1;
    // This and the count above compare with the previous tap, so they must come before tapped_ and
    // tapPlace_ are overwritten below.
    isStray_ = isStray(event.position);
    scrollers_.clear();
    for (Object* object = event.over.get(); object; object = object->parent())
        for (const Ref<DragScroller>& scroller : handlersOn<DragScroller>(*object)) scrollers_.push_back(scroller);
    // Stray touches grab as well and may go on to scroll. isStray_ is read only after this, so an
    // ignoreTouch() made in onGrab() still prevents the press.
    for (const Ref<DragScroller>& scroller : scrollers_) scroller->onGrab();

    // Cleared before the return, so that releasing a refused touch reaches nobody from an earlier
    // one.
    down_ = clickable_ = nullptr;
    if (isStray_ || (event.over && !groupsAllowInput(*event.over))) return;
    down_ = handlerAbove<PointerDownHandler>(event.over);
    // What only wants to know of the release belongs to the press as well.
    if (!down_) down_ = handlerAbove<PointerUpHandler>(event.over);
    clickable_ = tapped_ = handlerAbove<PointerClickHandler>(event.over);
    tapPlace_ = event.position;
    callAll<PointerClickHandler>(clickable_, [](PointerClickHandler& handler) { handler.showPressed(true); });
    callAll<PointerDownHandler>(down_, [&](PointerDownHandler& handler) { handler.onPointerDown(event); });
}

void EventSystem::move(vec2 position) {
    if (scrolling_) return scrolling_->onDrag(position);
    const vec2 way = glm::abs(position - start_);
    if (scrollers_.empty() || std::max(way.x, way.y) < ScrollSlack) return;
    // The longer way decides: 30 to the side and 10 up is horizontal. The innermost scroller for
    // that axis wins, so a vertical list gets the drags that a horizontal one inside it doesn't
    // take.
    const Axis axis = way.x > way.y ? Axis::Horizontal : Axis::Vertical;
    for (const Ref<DragScroller>& scroller : scrollers_) {
        if (!scroller || !scroller->scrollsAlong(axis)) continue;
        scrolling_ = scroller;
        // Forgets the click before the drag begins. down_ stays and gets its release later.
        endPress();
        scroller->onDragStart(position);
        return;
    }
}

// Stopped handlers are told too, or a button switched off under the finger would go on looking
// pressed. A second call finds nothing left to do.
void EventSystem::endPress() {
    callAll<PointerClickHandler>(
        std::exchange(clickable_, nullptr), [](PointerClickHandler& handler) { handler.showPressed(false); }, true);
}

void EventSystem::release(const PointerEvent& event) {
    const Ref<DragScroller> scroller = std::exchange(scrolling_, nullptr);
    if (scroller) scroller->onDragEnd();
    scrollers_.clear();
    // After scrolling -1 lies too far back for the next press to count as a quick tap.
    releaseTime_ = scroller ? -1 : frameTime().unscaledTime;
    const bool isTap = !scroller && glm::distance(event.position, tapPlace_) < TapSlack;
    // One that is ignored since it pressed something, such as the button that closed its panel, was a tap all the same.
    if (!isStray_ || clickable_) tapTime_ = isTap ? releaseTime_ : -1;
    // Kept here because endPress() empties clickable_.
    const Ref<Object> clicked = clickable_;
    endPress();
    callAll<PointerUpHandler>(
        std::exchange(down_, nullptr), [&](PointerUpHandler& handler) { handler.onPointerUp(event); }, true);
    // Tested after the release was told: if its handlers stopped the clickable or locked its
    // group, no click follows.
    if (!clicked || clicked != handlerAbove<PointerClickHandler>(event.over) || !groupsAllowInput(*clicked)) return;
    callAll<PointerClickHandler>(clicked, [&](PointerClickHandler& handler) { handler.onPointerClick(event); });
}

Ref<Object> EventSystem::clickableAt(vec2 screenPoint) const {
    const std::vector<Ref<Object>> hits = raycastAll(screenPoint);
    return hits.empty() ? nullptr : handlerAbove<PointerClickHandler>(hits[0]);
}

bool EventSystem::isStray(vec2 screenPoint) const {
    const FrameTime& time = frameTime();
    // With a tap at 10.0 and a touch at 10.9 in a frame that took 0.6, the pause counts as 0.3 and
    // the touch is still a second one.
    const double pause = time.unscaledTime - time.unscaledDelta - tapTime_;  // a slow frame is no rest
    const bool isSecond = pause < TapPause && glm::distance(screenPoint, tapPlace_) < TapSlack;
    const auto hasChanged = [this](vec2 point) { return clickableAt(point).raw() != tapped_.raw(); };
    // Both places must have changed. If the tapped object still lies under either of them, the
    // touch is meant for it.
    return isSecond && hasChanged(tapPlace_) && hasChanged(screenPoint);
}

void EventSystem::setTextTaker(Ref<TextTaker> taker) {
    if (taker == textTaker_) return;
    // Stored before anyone is told, so that textTaker() already gives the new one inside both
    // calls.
    const Ref<TextTaker> before = std::exchange(textTaker_, taker);
    if (before) before->onTakesText(false);
    if (taker) taker->onTakesText(true);
}

}  // namespace engine
