/*
 * Moves objects straight towards a point by speed times frame time, and turns them at a steady
 * rate.
 */
#include "looting/fighters/Steps.h"

#include "engine/frame/FrameLoop.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime::Looting {

using engine::Object;
using engine::vec3;

bool Steps::IsWithinOne(const Object& walker, const vec3& point, float speed) {
    return glm::distance(walker.position(), point) <= speed * engine::frameTime().delta;
}

bool Steps::Take(Object& walker, const vec3& point, float speed) {
    // Also keeps normalize from a zero vector, as a distance of 0 counts as arrived.
    if (IsWithinOne(walker, point, speed)) return false;
    const vec3 from = walker.position();
    walker.setPosition(from + glm::normalize(point - from) * (speed * engine::frameTime().delta));
    return true;
}

engine::Task<> Steps::RunTo(engine::Ref<Object> runner, vec3 point, float speed, const float& speedUp,
                            engine::Token token) {
    while (Take(*runner, point, speed * speedUp)) co_await engine::nextFrame(token);
    // Covers the last stretch, which Take leaves because it is no longer than a step.
    runner->setPosition(point);
}

engine::Tween Steps::Turn(const engine::Ref<Object>& holder, float yaw, float degreesASecond) {
    // From yaw 0, a turn to -90 at 180 degrees a second lasts 0.5 s.
    return engine::tweenLocalRotation(holder, engine::fromDegrees({0, yaw, 0}), std::abs(yaw) / degreesASecond)
        .easing(engine::Easing::Linear);
}

}  // namespace Runtime::Looting
