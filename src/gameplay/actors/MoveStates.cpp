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
    const float likeness = std::min(std::abs(glm::dot(from, to)), 1.f);
    if (likeness > 0.999999f) {
        model.setRotation(to);
        return;
    }
    const float left = glm::degrees(2 * std::acos(likeness));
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

void Walking::StepAlongWay(BaseCharacter& character, float deltaTime, float turnSpeed) {
    const float step = character.moveSpeed * deltaTime;
    engine::Object& body = character.object();
    const vec3 from = body.position();
    const vec3 way(character.CurrentMoveToTarget().x - from.x, 0, character.CurrentMoveToTarget().z - from.z);
    const float left = glm::length(way);
    const vec3 moved = left == 0 || step >= left ? from + way : from + way * (step / left);
    body.setPosition({moved.x, character.highOffset, moved.z});
    if (left >= 1e-5f) TurnTowards(character.Visual(), way, turnSpeed * deltaTime);
    if (step >= left) character.GetNextMoveTarget();
}

void Walking::FindWay(BaseCharacter& character) {
    const vec3 end = character.Target()->Transform().position();
    Get<MapManager>().FindPathToPosition(character.object().position(), end, [&](const engine::FoundPath& path) {
        if (path.state != engine::PathState::Complete) return;
        std::vector<vec3> points = path.points;
        points.push_back(end);
        character.SetMoveTargets(points);
    });
}

engine::Ref<engine::CurvePath> StageCurve() { return Get<MapManager>().TryGetSuitablePathCreator(); }

}  // namespace Runtime
