/*
 * Advances a distance along the path each frame, places the object there and turns it, or the
 * objects in turned, towards the path's direction. Until the delay has passed it only counts time.
 */
#include "engine/paths/PathFollower.h"

#include "engine/frame/FrameLoop.h"

namespace engine {

COMPONENT(PathFollower);

void PathFollower::describe(Fields<PathFollower>& f) {
    f.optional<&PathFollower::path>("path");
    f.field<&PathFollower::speed>("speed");
    f.field<&PathFollower::delay>("delay");
    f.field<&PathFollower::turnSpeed>("turnSpeed");
    f.field<&PathFollower::end>("end");
    f.field<&PathFollower::turned>("turned");
}

void PathFollower::UpdateCurrentState(float rotateSpeed) {
    turnSpeed = rotateSpeed;
    waited_ = 0;
    // Without a path the travelled distance stays as it was.
    if (path) travelled_ = path->nearestDistance(object().position());
}

void PathFollower::onUpdate() {
    if (!path) return;
    const float delta = frameTime().delta;
    if (waited_ < delay) {
        waited_ += delta;
        return;
    }
    travelled_ = path->withoutRounds(travelled_ + speed * delta, end);
    object().setPosition(path->pointAt(travelled_, end));
    if (turned.empty()) return turn(object());
    for (const Ref<Object>& one : turned)
        if (one) turn(*one);
}

void PathFollower::turn(Object& object) const {
    const quat goal = path->rotationAt(travelled_, end);
    // Closes a share of the remaining turn: 0.1 at speed 5 and 0.02 seconds. The cap at 1 keeps a
    // long frame from turning too far.
    object.setRotation(glm::slerp(object.rotation(), goal, std::min(1.f, turnSpeed * frameTime().delta)));
}

}  // namespace engine
