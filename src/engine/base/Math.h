#pragma once
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

using glm::ivec2;
using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

/// Red, green, blue and opacity, each 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(const Colour&, const Colour&) = default;
};

constexpr vec3 Up{0, 1, 0};
constexpr quat NoRotation{1, 0, 0, 0};

/// A rotation by degrees: about z, then x, then y.
inline quat fromDegrees(const vec3& degrees) {
    const vec3 angles = glm::radians(degrees);
    return glm::angleAxis(angles.y, vec3(0, 1, 0)) * glm::angleAxis(angles.x, vec3(1, 0, 0)) *
           glm::angleAxis(angles.z, vec3(0, 0, 1));
}

}  // namespace engine
