/*
 * Plays a tween described by a template's fields. restart() shows the start value, then a tween
 * feeds show(), which writes to the target or the component's own object. Disabling or pausing
 * kills the tween but keeps offset_, so the next restart replaces the old offset instead of adding
 * to it.
 */
#include "engine/tween/TweenAnimation.h"

#include "engine/scene/Fadeable.h"

namespace engine {

COMPONENT(TweenAnimation);

void TweenAnimation::describe(Fields<TweenAnimation>& f) {
    f.optional<&TweenAnimation::target>("target");
    f.field<&TweenAnimation::kind>("kind");
    f.field<&TweenAnimation::from>("from");
    f.field<&TweenAnimation::to>("to");
    f.field<&TweenAnimation::duration>("duration");
    f.field<&TweenAnimation::delay>("delay");
    f.field<&TweenAnimation::easing>("easing");
    f.field<&TweenAnimation::loops>("loops");
    f.field<&TweenAnimation::backAndForth>("backAndForth");
    f.field<&TweenAnimation::playOnEnable>("playOnEnable");
    f.field<&TweenAnimation::onComplete>("onComplete");
}

void TweenAnimation::onEnable() {
    if (playOnEnable) restart();
}

void TweenAnimation::onDisable() { tween_.kill(); }

void TweenAnimation::restart() {
    tween_.kill();
    show(from);
    // The end value is fixed here, while from is read once the delay is over. The destroy token
    // ends the run with the component, whose bare pointer the lambdas use.
    tween_ = tween([this] { return from; }, [this](const vec3& value) { show(value); }, to, duration)
                 .easing(easing)
                 .delay(delay)
                 .loops(loops, backAndForth)
                 .token(destroyToken())
                 .onComplete([self = Ref(this)] { self->onComplete(); });
}

void TweenAnimation::pause() { tween_.kill(); }

void TweenAnimation::show(const vec3& value) {
    Object& object = target ? *target : this->object();
    switch (kind) {
        case TweenKind::Scale:
            object.setLocalScale(value);
            break;
        case TweenKind::Position:
            // Moves made by others survive: at x 100 an offset of -20 gives 80, then -5 gives 80 +
            // 20 - 5 = 95.
            object.setLocalPosition(object.localPosition() - offset_ + value);
            offset_ = value;
            break;
        case TweenKind::Rotation:
            // The inverse takes off the last turn before the new one goes on; normalizing keeps
            // rounding errors from adding up.
            object.setLocalRotation(
                glm::normalize(object.localRotation() * glm::inverse(fromDegrees(offset_)) * fromDegrees(value)));
            offset_ = value;
            break;
        case TweenKind::Opacity:
            if (const auto faded = object.get<Fadeable>()) faded->setAlpha(value.x);
            break;
    }
}

}  // namespace engine
