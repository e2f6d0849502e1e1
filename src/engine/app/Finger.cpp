/*
 * Plays a finger on the running game through coroutines that advance with its frames. A named
 * place is looked up in the scene and turned into a Spot, which holds a point and, if need be, the
 * reason why it can't be touched. reach looks again in each frame until that reason is gone or its
 * patience ends, and then input is pressed, moved and released at the point. The overloads that
 * take points skip the search and the waiting.
 */
#include "engine/app/Finger.h"

#include <charconv>

#include "engine/camera/Camera.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/task/Scheduler.h"
#include "engine/ui/Canvases.h"

namespace engine::finger {
namespace {

constexpr double Patience = 10;

/// Where a place is on the screen, or why it can't be touched.
struct Spot {
    vec2 point{0};
    std::string problem;
};

// Follows a path one name at a time. For "cell#3/icon" the counter falls to 2, then 1, and the
// third cell is taken.
Ref<Object> findBelow(const Object& top, std::string_view path) {
    const size_t slash = std::min(path.find('/'), path.size());
    std::string_view name = path.substr(0, slash);
    const std::string_view rest = path.substr(std::min(slash + 1, path.size()));
    int number = 1;
    if (const size_t mark = name.find('#'); mark != name.npos) {
        std::from_chars(name.data() + mark + 1, name.data() + name.size(), number);
        name = name.substr(0, mark);
    }
    Ref<Object> found;
    top.visitBelow(false, [&](const Object& object) {
        if (&object == &top || object.name() != name || --number > 0) return false;
        // If the rest of the path isn't below this object, the next one of the same name is tried
        // as well, without counting again from the start.
        number = 1;
        found = rest.empty() ? const_cast<Object*>(&object) : findBelow(object, rest).raw();
        return bool(found);
    });
    return found;
}

// A touch may land on a label inside the control or on a button around it, so either may stand
// above the other.
bool related(const Object& one, const Object& other) {
    for (const Object* above = &one; above; above = above->parent())
        if (above == &other) return true;
    for (const Object* above = &other; above; above = above->parent())
        if (above == &one) return true;
    return false;
}

// Tries the middle of the control, and reports the first obstacle it meets there. The order
// matters: the later checks rely on a hit that belongs to this control.
Spot spotOfWidget(const Rect& rect) {
    const auto corners = rect.worldCorners();
    const vec3 centre = (corners[0] + corners[2]) * 0.5f;
    const Canvas* canvas = rect.canvas();
    if (!canvas) return {{}, "stands on no canvas"};
    // With no camera aimed at the canvas, its world coordinates are used as screen points
    // directly.
    const Ref<Camera> camera = canvas->root().aimedAt();
    const vec2 point(camera ? camera->worldToScreen(centre) : centre);
    const auto hits = the<Canvases>().raycastAll(point);
    if (hits.empty()) return {point, "takes no touches"};
    if (!related(*hits[0], rect.object())) return {point, "is covered by " + hits[0]->name()};
    if (!groupsAllowInput(*hits[0])) return {point, "is switched off: its window may be opening or closing"};
    for (const Object* above = hits[0].get(); above; above = above->parent())
        if (const Ref<ScrollView> list = above->get<ScrollView>(); list && list->isGliding())
            return {point, "lies on a list that glides"};
    if (the<EventSystem>().isStray(point)) return {point, "came under the finger: this would be half a double tap"};
    return {point, ""};
}

// Any control at the point hides an object of the world, since canvases are drawn over it. The
// point is the middle of its box if it has one, otherwise its position.
Spot spotInWorld(const Object& object) {
    const Ref<Camera> camera = mainCamera();
    if (!camera) return {{}, "can't be seen: there is no camera"};
    const Ref<BoxCollider> box = object.findBelow<BoxCollider>();
    const vec2 point(camera->worldToScreen(box ? box->worldBounds().centre() : object.position()));
    const auto hits = the<Canvases>().raycastAll(point);
    return {point, hits.empty() ? "" : "is covered by " + hits[0]->name()};
}

Spot spotOf(const std::string& place) {
    const char* end = place.data() + place.size();
    vec2 pixel;
    // Two numbers with a single character between them are a pixel. On a screen 1920 high, "540
    // 300" becomes 540, 1620, counted from below. Anything else is searched for as a name.
    if (const auto [first, problem] = std::from_chars(place.data(), end, pixel.x);
        problem == std::errc() && first != end)
        if (std::from_chars(first + 1, end, pixel.y).ec == std::errc())
            return {{pixel.x, float(screen().height()) - pixel.y}, ""};

    const Ref<Object> object = find(place);
    if (!object) return {{}, "isn't there"};
    const Rect* rect = Rect::of(*object);
    Spot spot = rect ? spotOfWidget(*rect) : spotInWorld(*object);
    const vec2 size(screen().width(), screen().height());
    // Replaces any other problem, as what was hit out there explains nothing.
    if (glm::any(glm::lessThan(spot.point, vec2(0))) || glm::any(glm::greaterThan(spot.point, size)))
        spot.problem = "lies outside the screen";
    return spot;
}

Task<vec2> reach(std::string place) {
    const double end = frameTime().time + Patience;
    Spot spot = spotOf(place);
    // A place that is free at the first look is used at once. After a problem, two free looks in
    // successive frames are needed: the first only ends isNew, the second ends the loop.
    bool isReady = spot.problem.empty();
    while (!isReady) {
        if (frameTime().time > end) throw InputError(place + " " + spot.problem);
        const bool isNew = !spot.problem.empty();  // what has just appeared is laid out in the frame after
        co_await nextFrame();
        spot = spotOf(place);
        isReady = !isNew && spot.problem.empty();
    }
    co_return spot.point;
}

Task<> touch(vec2 point, float seconds) {
    input().press(point);
    // Press and release fall into different frames, even for a tap of no length.
    co_await nextFrame();
    if (seconds > 0) co_await delay(seconds);
    input().release(point);
    co_await nextFrame();
}

}  // namespace

Ref<Object> find(std::string_view control) { return findBelow(scene().root(), control); }

Task<> tap(std::string place) { return hold(std::move(place), 0); }

Task<> doubleTap(std::string place) {
    const vec2 point = co_await reach(place);
    co_await tap(point);
    // Goes to the same point without reach, which would refuse it as half a double tap.
    co_await tap(point);
}

Task<> hold(std::string place, float seconds) {
    const vec2 point = co_await reach(place);
    co_await touch(point, seconds);
}

Task<> drag(std::string from, std::string to, float seconds) {
    const vec2 start = co_await reach(from);
    // Only the start is waited for. The end is looked up once the start is free, and what may
    // cover it doesn't matter.
    co_await drag(start, spotOf(to).point, seconds);
}

Task<> tap(vec2 point) { return touch(point, 0); }

Task<> drag(vec2 from, vec2 to, float seconds) {
    input().press(from);
    // The first move stays at the start, and later ones follow the time passed. If seconds is 0,
    // the loop and its division are skipped, and the move below still arrives exactly at the end.
    for (float passed = 0; passed < seconds; passed += frameTime().delta) {
        co_await nextFrame();
        input().move(glm::mix(from, to, std::min(passed / seconds, 1.f)));
    }
    input().move(to);
    co_await nextFrame();
    input().release(to);
    co_await nextFrame();
}

Task<> pressBack() {
    input().keyDown(Key::Escape);
    co_await nextFrame();
}

}  // namespace engine::finger
