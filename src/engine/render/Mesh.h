#pragma once
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/gl/Buffer.h"

namespace engine {

struct Shape;

struct MeshVertex {
    vec3 position;
    int8_t normal[4];
    uint8_t colour[4];  ///< how much of each of the instance's three inks; the last one: how much light changes it
};

/// Triangles in memory.
struct MeshData {
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> corners;

    void add(const MeshData& other, const mat4& place);
    /// Leaves out what isn't seen by who looks that way.
    void dropBacks(const vec3& way);
};

/// Where and how one copy of a mesh is drawn.
struct MeshInstance {
    vec4 rows[3];        ///< of the matrix into the world
    uint8_t cover[4];    ///< a colour, and how much of it covers the mesh's own
    uint8_t inks[3][4];  ///< plain red, green and blue unless the mesh was made for any colours
    uint8_t look[4];     ///< brightness and rim as parts of their highest values; two spare
};

/// Small pictures need fewer triangles.
enum class Detail : uint8_t { Fine, Coarse };
constexpr float detailFactor(Detail detail) { return detail == Detail::Fine ? 1.f : 0.6f; }

/// An instance in the middle of the world, with plain inks.
MeshInstance plainInstance();

/// Triangles in graphics memory, drawn any number of times in one call.
class Mesh : public Shared {
public:
    explicit Mesh(const MeshData& data);
    /// The same shapes answer the same mesh while anybody holds it, also when their (at most three) colours differ:
    /// these go into the instance.
    static Ref<Mesh> of(std::vector<Shape> shapes, Detail detail, MeshInstance& instance);
    /// For a new window, whose graphics memory is its own.
    static void forgetAll();
    ~Mesh() override;

    const vec3& centre() const { return centre_; }
    float radius() const { return radius_; }
    size_t triangles() const { return corners_ / 3; }

    std::vector<MeshInstance> instances;  ///< filled by the renderer, anew for each camera
    void drawInstances();

private:
    vec3 centre_{0};
    float radius_ = 0;
    size_t corners_ = 0;
    size_t key_ = 0;
    Buffer vertices_;
    Buffer indices_{Buffer::Use::Indices};
    Buffer copies_;
    VertexArray array_;
};

}  // namespace engine
