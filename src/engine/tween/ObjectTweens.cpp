/*
 * Builds the usual tweens of objects on top of the general tween, mostly by naming a getter, a
 * setter and a goal. Two kinds need more. Punches run their own TweenRun, which adds an offset to
 * the current value and takes it out again. Moving along points first turns them into a line of
 * short pieces with measured lengths, and then tweens the part of the way that is done.
 */
#include "engine/tween/ObjectTweens.h"

#include <algorithm>

namespace engine {
namespace {

/// Out quickly, back in twice the time.
float punchShape(float progress) {
    // Both halves meet at 1 when a third of the time is over: there progress * 1.5 - 0.5 is 0, and
    // at the end it is 1, which brings the shape back to 0.
    return progress < 1 / 3.f ? ease(Easing::OutQuad, progress * 3) : 1 - ease(Easing::OutQuad, progress * 1.5f - 0.5f);
}

/// Adds a changing offset to whatever the value is meanwhile, so that overlapping punches don't disturb each other.
template <class Get, class Set>
Tween punch(const Ref<Object>& object, Get get, Set set, vec3 by, float seconds) {
    struct Punch final : TweenRun {
        Get get;
        Set set;
        // Each run remembers its own share in added, so of two punches at once each takes out only
        // what it put in.
        vec3 by, added{0}, before{0};
        Punch(Get g, Set s, vec3 vector) : get(g), set(s), by(vector) {}
        void begin() override { before = get(); }
        void show(float progress) override {
            const vec3 offset = progress == 1 ? vec3(0) : by * punchShape(progress);
            // With 5.2 now, 0.2 added last time and an offset of 0.1, the new value is 5.1.
            vec3 value = get() - added + offset;
            // The sums leave a trace in the last digit, which would grow over thousands of punches.
            if (progress == 1 && glm::all(glm::lessThan(glm::abs(value - before), vec3(1e-4f)))) value = before;
            set(value);
            added = offset;
        }
    };
    auto run = make<Punch>(get, set, by);
    run->target = object.owner();
    // Linear, because punchShape does the easing itself and expects plain progress.
    return the<Tweens>().start(run, seconds).easing(Easing::Linear);
}

/// The smooth line through the points as short straight pieces.
std::vector<vec3> smoothLine(const std::vector<vec3>& points, int samplesPerPart) {
    std::vector<vec3> line{points.front()};
    const int last = int(points.size()) - 1;
    for (int i = 0; i < last; ++i) {
        const vec3 a = points[size_t(i)], b = points[size_t(i + 1)];
        // The ends have no outer neighbour, so one is mirrored: for points 0 and 10 they are -10
        // and 20, which makes the line between them straight and even.
        const vec3 before = i > 0 ? points[size_t(i - 1)] : a * 2.f - b;
        const vec3 after = i + 1 < last ? points[size_t(i + 2)] : b * 2.f - a;
        // Starts at 1 because the start of this part is already in the line, as the end of the
        // part before.
        for (int sample = 1; sample <= samplesPerPart; ++sample) {
            const float t = float(sample) / float(samplesPerPart), t2 = t * t, t3 = t2 * t;
            line.push_back(0.5f * (2.f * a + (b - before) * t + (2.f * before - 5.f * a + 4.f * b - after) * t2 +
                                   (3.f * (a - b) + after - before) * t3));
        }
    }
    line.back() = points.back();
    return line;
}

}  // namespace

Tween tweenPosition(const Ref<Object>& object, vec3 to, float seconds) {
    return tween(object, &Object::position, &Object::setPosition, to, seconds);
}

Tween tweenLocalPosition(const Ref<Object>& object, vec3 to, float seconds) {
    return tween(object, &Object::localPosition, &Object::setLocalPosition, to, seconds);
}

Tween tweenLocalAxis(const Ref<Object>& object, int axis, float to, float seconds) {
    // The whole position is read anew at every step and only one axis replaced, so tweens of
    // different axes can run side by side.
    return tween(
        object, [axis](Object& o) { return o.localPosition()[axis]; },
        [axis](Object& o, float value) {
            vec3 position = o.localPosition();
            position[axis] = value;
            o.setLocalPosition(position);
        },
        to, seconds);
}

Tween tweenScale(const Ref<Object>& object, vec3 to, float seconds) {
    return tween(
        object, &Object::localScale, [](Object& o, const vec3& scale) { o.setLocalScale(scale); }, to, seconds);
}

Tween tweenScale(const Ref<Object>& object, float to, float seconds) { return tweenScale(object, vec3(to), seconds); }

Tween tweenRotation(const Ref<Object>& object, quat to, float seconds) {
    return tween(object, &Object::rotation, &Object::setRotation, to, seconds);
}

Tween tweenLocalRotation(const Ref<Object>& object, quat to, float seconds) {
    return tween(object, &Object::localRotation, &Object::setLocalRotation, to, seconds);
}

Tween tweenLookAlong(const Ref<Object>& object, vec3 direction, float seconds) {
    // The object itself works out the goal: it is turned there, asked for its rotation and turned
    // back, all before the tween is made.
    const quat before = object->rotation();
    object->lookAt(object->position() + direction);
    const quat to = object->rotation();
    object->setRotation(before);
    return tweenRotation(object, to, seconds);
}

Tween tweenAlong(const Ref<Object>& object, std::vector<vec3> points, float seconds, int samplesPerPart) {
    if (points.empty()) throw std::invalid_argument("a path to move along has no points");
    const std::vector<vec3> line = smoothLine(points, samplesPerPart);
    // The length of the line from its start up to each of its points. Going by length instead of
    // by point keeps the speed even where the points lie unevenly.
    std::vector<float> way{0};
    for (size_t i = 1; i < line.size(); ++i) way.push_back(way.back() + glm::distance(line[i - 1], line[i]));
    const auto progress = [way](Object&) { return 0.f; };
    const auto place = [line, way](Object& o, float part) {
        const float distance = part * way.back();
        // The first point farther than the distance. With lengths 0, 3, 7 and half the way, 3.5,
        // that is index 2, and the object stands (3.5 - 3) / 4 = 0.125 between the last two
        // points. Points of equal length are passed over, so the span is never zero.
        const size_t next = size_t(std::upper_bound(way.begin(), way.end(), distance) - way.begin());
        // An easing that overshoots leads outside the line; the object then waits at the nearer
        // end.
        if (next >= way.size() || next == 0) return o.setPosition(next == 0 ? line.front() : line.back());
        const float span = way[next] - way[next - 1];
        o.setPosition(glm::mix(line[next - 1], line[next], (distance - way[next - 1]) / span));
    };
    return tween(object, progress, place, 1.f, seconds);
}

Tween tweenAlpha(const Ref<Fadeable>& thing, float to, float seconds) {
    return tween(thing, &Fadeable::opacity, &Fadeable::setAlpha, to, seconds);
}

Tween punchScale(const Ref<Object>& object, vec3 by, float seconds) {
    // The lambdas hold a plain pointer, which doesn't keep the object alive, so they may run only
    // while it exists.
    Object* o = &*object;
    return punch(
        object, [o] { return o->localScale(); }, [o](const vec3& scale) { o->setLocalScale(scale); }, by, seconds);
}

Tween punchLocalPosition(const Ref<Object>& object, vec3 by, float seconds) {
    // A punch by (0, 30, 0) over 0.9 seconds is 30 off after 0.3 seconds and back after 0.9.
    Object* o = &*object;
    return punch(
        object, [o] { return o->localPosition(); }, [o](const vec3& place) { o->setLocalPosition(place); }, by,
        seconds);
}

}  // namespace engine
