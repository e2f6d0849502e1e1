#pragma once
#include <optional>

#include "engine/camera/VirtualCamera.h"
#include "engine/reflect/MathTypes.h"
#include "engine/scene/LayerMask.h"

namespace engine {

struct Ray;

/// A box that taps hit, that keeps the camera in, or that blocks the way of those who walk. Nothing bounces off it.
class BoxCollider : public Component, public Confiner {
public:
    vec3 centre{0};  ///< in the object's own space
    vec3 size{1};

    Bounds worldBounds() const override;  ///< grown to the axes of the world
    bool confines() const override { return isRunning(); }
    /// How far along the ray it is hit; none when it isn't.
    std::optional<float> hit(const Ray& ray, float length) const;
    float distanceTo(const vec3& point) const;  ///< 0 inside

    FIELDS(BoxCollider, centre, size)

    void onEnable() override;
    void onDisable() override;

private:
    vec3 nearest(const vec3& point) const;
};

/// The object that a ray meets first, among those on these layers.
Ref<Object> rayCast(const Ray& ray, float length, const LayerMask& layers = {});
/// Whether any box of these layers reaches into a sphere.
bool overlapsSphere(const vec3& centre, float radius, const LayerMask& layers = {});

}  // namespace engine
