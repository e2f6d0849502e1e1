/*
 * Keeps a list of the enabled box colliders and answers ray and sphere queries by walking it.
 * Colliders enter the list in onEnable and leave it in onDisable, so a disabled box is never
 * found. Each test moves the query into the box's own space, where the sides lie along the axes.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/camera/Camera.h"
#include "engine/scene/Scene.h"

namespace engine {

COMPONENT(BoxCollider);

namespace {

// Walkers ask often: searching the whole scene each time would take a good part of a frame.
std::vector<BoxCollider*>& running() {
    static std::vector<BoxCollider*> colliders;
    return colliders;
}

}  // namespace

void BoxCollider::onEnable() { running().push_back(this); }

void BoxCollider::onDisable() { std::erase(running(), this); }

Bounds BoxCollider::worldBounds() const {
    const mat4& world = object().worldMatrix();
    const vec3 middle = object().toWorld(centre);
    const vec3 half = size * 0.5f;
    // Adds up how far each half edge reaches along the world axes. A 2 by 2 by 2 box turned 45
    // degrees about z reaches 0.707 + 0.707 = 1.414 along x.
    const vec3 reach =
        glm::abs(vec3(world[0])) * half.x + glm::abs(vec3(world[1])) * half.y + glm::abs(vec3(world[2])) * half.z;
    return {middle - reach, middle + reach};
}

std::optional<float> BoxCollider::hit(const Ray& ray, float length) const {
    const vec3 from = object().toLocal(ray.origin) - centre;
    // Left at its transformed length, not normalised, so that distances along it still count in
    // units of ray.direction.
    const vec3 way = object().toLocal(ray.origin + ray.direction) - centre - from;
    // Starting at 0 makes a ray from inside answer 0, and a box behind the origin a miss.
    float enter = 0, leave = length;
    for (int axis = 0; axis < 3; ++axis) {
        const float half = size[axis] * 0.5f;
        if (std::abs(way[axis]) < 1e-12f) {
            if (std::abs(from[axis]) > half) return std::nullopt;
            continue;
        }
        const float a = (-half - from[axis]) / way[axis], b = (half - from[axis]) / way[axis];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    if (enter > leave) return std::nullopt;
    return enter;
}

vec3 BoxCollider::nearest(const vec3& point) const {
    const vec3 half = size * 0.5f;
    return object().toWorld(centre + glm::clamp(object().toLocal(point) - centre, -half, half));
}

float BoxCollider::distanceTo(const vec3& point) const { return glm::distance(point, nearest(point)); }

namespace {

template <class Visit>
void eachCollider(const LayerMask& layers, Visit visit) {
    for (const BoxCollider* collider : running())
        if (layers.has(collider->object().layer())) visit(*collider);
}

}  // namespace

Ref<Object> rayCast(const Ray& ray, float length, const LayerMask& layers) {
    Ref<Object> nearest;
    eachCollider(layers, [&](const BoxCollider& collider) {
        const auto distance = collider.hit(ray, length);
        // length shrinks with each hit, so later boxes must be strictly nearer; on a tie the
        // earlier one stays.
        if (!distance || (nearest && *distance >= length)) return;
        length = *distance;
        nearest = &collider.object();
    });
    return nearest;
}

bool overlapsSphere(const vec3& centre, float radius, const LayerMask& layers) {
    bool found = false;
    eachCollider(layers, [&](const BoxCollider& collider) { found |= collider.distanceTo(centre) <= radius; });
    return found;
}

}  // namespace engine
