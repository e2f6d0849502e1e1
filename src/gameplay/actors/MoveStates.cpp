/*
 * Computes the steps shared by the walking states: turning a model, measuring flat distances and
 * angles, and moving a walker along its queued way-points. FindWay fills that queue through the
 * MapManager, and StepAlongWay then works through it frame by frame.
 */
#include "gameplay/actors/MoveStates.h"

#include "core/Get.h"
#include "engine/base/Log.h"
#include "gameplay/stage/MapManager.h"

namespace Runtime {

using engine::quat;
using engine::vec3;

void Walking::TurnTowards(engine::Object& model, const vec3& direction, float degrees) {
    const quat from = model.rotation();
    const quat to = engine::lookAlong(direction);
    // A quaternion and its negative are the same rotation, hence the absolute value; the minimum
    // keeps rounding from pushing acos out of its range.
    const float likeness = std::min(std::abs(glm::dot(from, to)), 1.f);
    if (likeness > 0.999999f) {
        model.setRotation(to);
        return;
    }
    const float left = glm::degrees(2 * std::acos(likeness));
    // With 90 degrees left and 9 allowed, slerp goes a tenth of the way; the cap at 1 stops it
    // from overshooting.
    model.setRotation(glm::slerp(from, to, std::min(1.f, degrees / left)));
}

float Walking::AngleBetween(const vec3& a, const vec3& b) {
    const float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
    if (lengths < 1e-15f) return 0;
    return glm::degrees(std::acos(std::clamp(glm::dot(a, b) / lengths, -1.f, 1.f)));
}

float Walking::FlatDistance(const vec3& a, const vec3& b) {
    return std::sqrt((a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z));
}

void Walking::StepAlongWay(Walker& walker, float deltaTime, float turnSpeed, std::optional<float> height) {
    const auto atHeight = [&](const vec3& point) { return vec3(point.x, height.value_or(point.y), point.z); };
    const vec3 from = atHeight(walker.object().position());
    vec3 place = from;
    // What is left of the step at a way-point goes towards the next one: round corners consist of many, and would
    // brake those who walk, the more the fewer frames there are.
    for (float step = walker.moveSpeed * deltaTime; step > 0;) {
        const vec3 way = atHeight(walker.CurrentMoveToTarget()) - place;
        const float left = glm::length(way);
        place += step < left ? way * (step / left) : way;
        // With a step of 0.5 and a way-point 0.2 away, 0.3 is left for the next; a step of 0.2
        // towards one 0.5 away ends at -0.3 and keeps its way-point.
        step -= left;
        if (step < 0 || !walker.HasNextMoveTarget()) break;
        walker.ChangeToNextMoveTarget();
    }
    walker.object().setPosition(place);
    // A walker that hardly moved gives no usable direction, so its model keeps its rotation.
    if (FlatDistance(from, place) >= 1e-5f)
        TurnTowards(walker.Visual(), {place.x - from.x, 0, place.z - from.z}, turnSpeed * deltaTime);
}

void Walking::FindWay(Walker& walker) {
    const vec3 start = walker.object().position(), end = walker.Target()->Transform().position();
    Get<MapManager>().FindPathToPosition(start, end, [&](const engine::FoundPath& path) {
        if (path.state != engine::PathState::Complete) return;
        std::vector<vec3> points = path.points;
        for (vec3& point : points) point.y = start.y;  // raised ground: the grid knows no heights
        // Added after the levelling above, so the last point keeps the target's own height.
        points.push_back(end);
        walker.SetMoveTargets(points);
    });
}

engine::Ref<engine::CurvePath> StageCurve() { return Get<MapManager>().TryGetSuitablePathCreator(); }

}  // namespace Runtime
