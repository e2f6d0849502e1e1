#pragma once
#include "engine/render/Mesh.h"

namespace engine {

class Camera;
class DrawList;

/// How fine the world is drawn, for slow machines.
struct GraphicsQuality {
    static constexpr int Cheapest = 4;
    static inline int level = 0;   ///< 0 is the finest; higher ones want things nearer before they get all corners
    static inline int chosen = 0;  ///< by the player; where the game runs slowly, `level` may be higher for a while

    static void choose(int wanted) { level = chosen = wanted; }
    static bool savesPower() { return level == Cheapest; }  ///< no shadows, and half as many frames
};

/// A blurred spot on the ground: its middle and where its two half axes reach, in x and z.
struct ShadowSpot {
    vec3 centre;
    vec2 right;
    vec2 ahead;
    float round;
    float strength;
};

/// A corner of a trail or line.
struct RibbonVertex {
    vec3 position;
    uint32_t colour;  ///< RGBA bytes
};

/// A flat picture standing in the world.
struct StandingPicture {
    const DrawList* list;
    uint64_t version;
    mat4 toWorld;
};

/// Collects what one camera sees, in an order that the graphics card likes.
class Drawing {
public:
    /// `height`: of the picture in pixels.
    void begin(const Camera& camera, int height);
    /// Empties the meshes' lists of copies, drawn or not.
    void forget();

    const Camera& camera() const { return *camera_; }
    Detail detail() const { return detail_; }
    bool sees(const vec3& centre, float radius) const {
        const vec3 way = centre - eye_;
        return std::abs(glm::dot(way, right_)) < width_ + radius && std::abs(glm::dot(way, up_)) < height_ + radius;
    }
    void add(Mesh& mesh, const MeshInstance& instance) {
        if (mesh.instances.empty()) meshes_.push_back(&mesh);
        mesh.instances.push_back(instance);
    }
    void add(const ShadowSpot& spot) { shadows_.push_back(spot); }
    void add(const StandingPicture& picture) { pictures_.push_back(picture); }
    /// How much of its usual light the sun gives, and how much there is in the shade.
    void setLight(const Colour& sun, const Colour& shade) {
        sun_ = {sun.r, sun.g, sun.b};
        shade_ = {shade.r, shade.g, shade.b};
    }
    /// Triangles of soft light or colour, drawn last.
    std::vector<RibbonVertex>& ribbons() { return ribbons_; }

private:
    friend class WorldRenderer;

    const Camera* camera_ = nullptr;
    vec3 eye_{0}, right_{0}, up_{0};
    float width_ = 0, height_ = 0;
    vec3 sun_{1}, shade_{1};
    Detail detail_ = Detail::Fine;
    std::vector<Mesh*> meshes_;
    std::vector<ShadowSpot> shadows_;
    std::vector<RibbonVertex> ribbons_;
    std::vector<StandingPicture> pictures_;
};

}  // namespace engine
