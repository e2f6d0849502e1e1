/*
 * Builds meshes from shapes, shares them between models and draws all copies of one in a single
 * call. Mesh::of first moves the colours into the instance, then looks for a living mesh with
 * equal shapes and detail, and builds one only if there is none. The table of known meshes holds
 * plain pointers, so a mesh takes its own entry out when it dies.
 */
#include "engine/render/Mesh.h"

#include <cstring>

#include "engine/draw/DrawList.h"
#include "engine/render/Shape.h"

namespace engine {
namespace {

struct Known {
    std::vector<Shape> shapes;
    Detail detail;
    Mesh* mesh;
};

// Only knows them; the models that show one keep it alive.
std::unordered_multimap<size_t, Known>& known() {
    static std::unordered_multimap<size_t, Known> meshes;
    return meshes;
}

// Leaves out some parts of a shape, such as its second colour. Equal hashes therefore only suggest
// a match, and Mesh::of compares the shapes themselves.
size_t hashOf(const std::vector<Shape>& shapes) {
    size_t hash = shapes.size();
    const auto mix = [&](float number) { hash = hash * 1000003 ^ std::hash<float>()(number); };
    for (const Shape& shape : shapes) {
        mix(float(shape.kind));
        for (const vec3& part : {shape.at, shape.size}) mix(part.x + part.y * 31 + part.z * 977);
        mix(shape.colour.r + shape.colour.g * 31 + shape.colour.b * 977);
    }
    return hash;
}

/// Replaces up to three colours by pure inks, which lets people in different clothes share their meshes.
void separateInks(std::vector<Shape>& shapes, MeshInstance& instance) {
    std::vector<Colour> colours;
    const auto each = [&](const auto& use) {
        for (Shape& shape : shapes)
            for (Colour* colour : {&shape.colour, &shape.top, &shape.second})
                if (colour->a > 0) use(*colour);
    };
    // Counts the distinct colours before changing any, since with more than three the shapes must
    // stay as they are. Colours with no alpha are unused and skipped.
    each([&](const Colour& colour) {
        if (std::find(colours.begin(), colours.end(), colour) == colours.end()) colours.push_back(colour);
    });
    if (colours.size() > 3) return;
    each([&](Colour& colour) {
        // The position in the list picks the ink: with red and white found in that order, red
        // parts become (1, 0, 0) and white ones (0, 1, 0), while the instance carries the real red
        // and white.
        const size_t ink = size_t(std::find(colours.begin(), colours.end(), colour) - colours.begin());
        colour = {ink == 0 ? 1.f : 0.f, ink == 1 ? 1.f : 0.f, ink == 2 ? 1.f : 0.f, 1};
    });
    for (size_t ink = 0; ink < colours.size(); ++ink) {
        const uint32_t bytes = packColour(colours[ink]);
        std::memcpy(instance.inks[ink], &bytes, sizeof bytes);
    }
}

}  // namespace

MeshInstance plainInstance() {
    // The world matrix without its last row, which would always be 0, 0, 0, 1.
    return {.rows = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}},
            .cover = {},
            .inks = {{255, 0, 0, 0}, {0, 255, 0, 0}, {0, 0, 255, 0}},
            .look = {}};
}

void MeshData::add(const MeshData& other, const mat4& place) {
    const uint32_t first = uint32_t(vertices.size());
    // Normals need the inverse transpose, or uneven scaling would tilt them off their surface. The
    // matrix must therefore be invertible.
    const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
    const bool mirrored = glm::determinant(glm::mat3(place)) < 0;
    // Appending while reading means that other must not be this same mesh.
    for (MeshVertex vertex : other.vertices) {
        vertex.position = vec3(place * vec4(vertex.position, 1));
        const vec3 normal = glm::normalize(turn * vec3(vertex.normal[0], vertex.normal[1], vertex.normal[2]));
        for (int axis = 0; axis < 3; ++axis) vertex.normal[axis] = int8_t(std::lround(normal[axis] * 127));
        vertices.push_back(vertex);
    }
    for (size_t i = 0; i < other.corners.size(); i += 3) {
        corners.push_back(first + other.corners[i]);
        // Mirroring reverses the order of a triangle's corners, and with it the side that counts
        // as front for dropBacks. Swapping two corners turns it back.
        corners.push_back(first + other.corners[i + (mirrored ? 2 : 1)]);
        corners.push_back(first + other.corners[i + (mirrored ? 1 : 2)]);
    }
}

void MeshData::dropBacks(const vec3& way) {
    // Maps old vertex numbers to new ones, with -1 for those not kept yet. If only the triangle 3,
    // 4, 5 stays, it becomes 0, 1, 2 and the other vertices go.
    std::vector<uint32_t> places(vertices.size(), uint32_t(-1)), seen;
    std::vector<MeshVertex> kept;
    for (size_t i = 0; i < corners.size(); i += 3) {
        const vec3& a = vertices[corners[i]].position;
        const vec3 face = glm::cross(vertices[corners[i + 1]].position - a, vertices[corners[i + 2]].position - a);
        // A front face points against the view, which makes the product negative. Edge-on and
        // empty triangles give 0 and are dropped too.
        if (glm::dot(face, way) >= 0) continue;
        for (size_t corner = i; corner < i + 3; ++corner) {
            uint32_t& place = places[corners[corner]];
            if (place == uint32_t(-1)) {
                place = uint32_t(kept.size());
                kept.push_back(vertices[corners[corner]]);
            }
            seen.push_back(place);
        }
    }
    vertices = std::move(kept);
    corners = std::move(seen);
}

Mesh::Mesh(const MeshData& data) : corners_(data.corners.size()) {
    vec3 low(1e9f), high(-1e9f);
    for (const MeshVertex& vertex : data.vertices) {
        low = glm::min(low, vertex.position);
        high = glm::max(high, vertex.position);
    }
    if (!data.vertices.empty()) centre_ = (low + high) * 0.5f;
    // The sphere lies around the middle of the bounding box: a cube from 0 to 2 gets the centre
    // (1, 1, 1) and a radius of about 1.73.
    for (const MeshVertex& vertex : data.vertices) radius_ = std::max(radius_, glm::distance(vertex.position, centre_));

    vertices_.fill(std::span(data.vertices));
    indices_.fill(std::span(data.corners));
    array_.setIndices(indices_);
    using Type = Attribute::Type;
    array_.add(vertices_, sizeof(MeshVertex),
               {{0, 3, offsetof(MeshVertex, position)},
                {1, 3, offsetof(MeshVertex, normal), Type::Signed8},
                {2, 4, offsetof(MeshVertex, colour), Type::Fraction8}});
    array_.add(copies_, sizeof(MeshInstance),
               {{3, 4, 0},
                {4, 4, sizeof(vec4)},
                {5, 4, 2 * sizeof(vec4)},
                {6, 4, offsetof(MeshInstance, cover), Type::Fraction8},
                {7, 4, offsetof(MeshInstance, look), Type::Fraction8},
                {8, 3, offsetof(MeshInstance, inks[0]), Type::Fraction8},
                {9, 3, offsetof(MeshInstance, inks[1]), Type::Fraction8},
                {10, 3, offsetof(MeshInstance, inks[2]), Type::Fraction8}},
               true);
}

Ref<Mesh> Mesh::of(std::vector<Shape> shapes, Detail detail, MeshInstance& instance) {
    // Has to come before hashing and comparing, or bodies that differ only in colour would never
    // find each other.
    separateInks(shapes, instance);
    const size_t key = hashOf(shapes);
    for (auto [entry, end] = known().equal_range(key); entry != end; ++entry)
        if (entry->second.detail == detail && entry->second.shapes == shapes) return entry->second.mesh;
    const Ref<Mesh> mesh = make<Mesh>(buildMesh(shapes, detailFactor(detail)));
    mesh->key_ = key;
    known().emplace(key, Known{shapes, detail, mesh.raw()});
    return mesh;
}

// Living meshes stay with their holders; they just aren't found any more, and their destructors
// cope with the missing entry.
void Mesh::forgetAll() { known().clear(); }

Mesh::~Mesh() {
    for (auto [entry, end] = known().equal_range(key_); entry != end; ++entry) {
        // Other meshes may have the same key, so only the entry that points here may go.
        if (entry->second.mesh != this) continue;
        known().erase(entry);
        return;
    }
}

void Mesh::drawInstances() {
    // Uploads the copies of the current camera. The list isn't emptied here; that has to happen
    // before the next camera, because Drawing::add registers a mesh only when its list is empty.
    copies_.fill(std::span<const MeshInstance>(instances), true);
    array_.drawIndexed(0, corners_, instances.size());
}

}  // namespace engine
