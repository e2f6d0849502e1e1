#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace Runtime::Looting {

/// How fighters and their pets get about. A step is the way of one frame; speeds are units a second.
struct Steps {
    static bool IsWithinOne(const engine::Object& walker, const engine::vec3& point, float speed);
    /// One step towards the point. False when it is that near already, and stays where it is.
    static bool Take(engine::Object& walker, const engine::vec3& point, float speed);
    /// Ends right on the point: at high speeds a step is longer than the gap between two fighters. `speedUp` is read
    /// anew each frame.
    static engine::Task<> RunTo(engine::Ref<engine::Object> runner, engine::vec3 point, float speed,
                                const float& speedUp, engine::Token token);
    static engine::Tween Turn(const engine::Ref<engine::Object>& holder, float yaw, float degreesASecond);
};

}  // namespace Runtime::Looting
