/*
 * Builds triangle meshes from lists of shapes. buildMesh() walks shapes and rows, addRow() places
 * each copy, and a Builder makes the copy itself around the origin. Most kinds turn an outline
 * about the y axis in lathe(); the others set out their corners themselves. All go through
 * vertex(), which applies taper, colours and shading, and triangle(), which settles the winding.
 * joinVertices() has to come last, as it renumbers the vertices.
 */
#include "engine/render/Shape.h"

#include <array>
#include <bit>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <map>

#include "engine/render/Mesh.h"

namespace engine {
namespace {

constexpr float Pi = 3.14159265f;

/// Builds one copy of a shape around the origin, then puts it in place.
class Builder {
public:
    // Keeps a reference, so the shape must live as long as the builder.
    Builder(const Shape& shape, float detail) : shape_(shape), half_(shape.size * 0.5f), detail_(detail) {}

    MeshData build() {
        switch (shape_.kind) {
            case ShapeKind::Box:
                box();
                break;
            case ShapeKind::Sphere:
                lathe(arc(90, -90, vec2(half_)));
                break;
            case ShapeKind::Hill:
                // The ellipse's centre lies at the foot and its upright radius is the full height,
                // so the dome fills the box from bottom to top. It has no underside.
                lathe(arc(90, 0, vec2(shape_.size) * vec2(0.5f, 1), -half_.y));
                break;
            case ShapeKind::Capsule:
                capsule();
                break;
            case ShapeKind::Cylinder:
            case ShapeKind::Cone:
                cylinder();
                break;
            case ShapeKind::Ring:
                ring();
                break;
            case ShapeKind::Wedge:
                wedge();
                break;
            case ShapeKind::Heart:
            case ShapeKind::Star:
                plate();
                break;
            case ShapeKind::Tile:
                flat({{-half_.x, 0, -half_.z}, {half_.x, 0, -half_.z}, {half_.x, 0, half_.z}, {-half_.x, 0, half_.z}},
                     {0, 1, 0});
                break;
            case ShapeKind::Patch:
                lathe({{{0, 0}, {0, 1}}, {{half_.x, 0}, {0, 1}}});
                break;
        }
        joinVertices();
        return std::move(mesh_);
    }

private:
    struct Point {  // of an outline that is turned about the y axis
        vec2 place;
        vec2 normal;
    };
    using Outline = std::vector<Point>;

    // With several copies the second colour alternates between them in addRow() instead.
    bool isStriped() const { return shape_.second.a > 0 && shape_.times == 1 && shape_.rows == 1; }
    bool isFlat() const { return shape_.kind == ShapeKind::Tile || shape_.kind == ShapeKind::Patch; }

    int sides() const {
        const float wanted = shape_.sides > 0 ? float(shape_.sides)
                                              : std::clamp(7 + std::max(shape_.size.x, shape_.size.z) * 8, 8.f, 20.f);
        // Stripes follow the number of sides, so their count must not change with detail.
        if (isStriped() || isFlat()) return std::max(int(std::lround(wanted)), 4);
        // Hands and buttons are a few pixels wide when detail is low; the outline of heads is always seen.
        const float width = std::max(shape_.size.x, shape_.size.z);
        // At detail 0.5 a width of 0.2 keeps a quarter of its sides, 0.4 a half and 1 two thirds,
        // before the least applies: the last wants 15 and gets 10.
        const float detail = width < 0.3f ? detail_ * detail_ : width < 0.55f ? detail_ : (1 + 2 * detail_) / 3;
        const int least = shape_.kind == ShapeKind::Ring ? 8 : shape_.kind == ShapeKind::Cylinder ? 6 : 4;
        return std::max(int(std::lround(wanted * detail)), least);
    }

    /// An edge that is round by a pixel or so is sharp when detail is low, which halves its triangles.
    float rounding(float radius) const { return detail_ < 1 && radius < 0.02f ? 0 : radius; }

    // Takes the place and normal of the untapered shape and returns the index for triangle().
    // `height` runs from 0 at the foot to 1 at the top, for flat shapes along z instead, and
    // drives the taper, the `top` colour and the shade: with size.y 2, a y of 0.5 gives 0.75.
    uint32_t vertex(vec3 place, vec3 normal, bool isSecond = false) {
        const int up = isFlat() ? 2 : 1;
        const float height = half_[up] > 0 ? std::clamp(place[up] / shape_.size[up] + 0.5f, 0.f, 1.f) : 1;
        if (!isFlat() && (shape_.taper != 1 || shape_.kind == ShapeKind::Cone)) {
            const float tip = shape_.kind == ShapeKind::Cone && shape_.taper == 1 ? 0.04f : shape_.taper;
            const float width = 1 + (tip - 1) * height;
            // A wall that leans inwards faces up a little: with half_.x 0.5, size.y 1 and tip 0, a
            // level normal of length 1 rises by 0.5, which is at right angles to the slope.
            normal.y += (1 - tip) * half_.x / shape_.size.y * glm::length(vec2(normal.x, normal.z));
            place.x *= width;
            place.z *= width;
        }
        Colour colour = isSecond ? shape_.second : shape_.colour;
        if (shape_.top.a > 0) {
            colour.r += (shape_.top.r - colour.r) * height;
            colour.g += (shape_.top.g - colour.g) * height;
            colour.b += (shape_.top.b - colour.b) * height;
        }
        // A little darker towards the foot, as if the ground took some light.
        const float shade = shape_.glow > 0 || isFlat() ? 1 : 0.9f + 0.1f * height;
        normal = glm::normalize(normal);
        MeshVertex made{.position = place, .normal = {}, .colour = {}};
        for (int axis = 0; axis < 3; ++axis) made.normal[axis] = int8_t(std::lround(normal[axis] * 127));
        // The fourth part is not opacity but how much light the surface takes; full glow makes it
        // 0.
        const float parts[] = {colour.r * shade, colour.g * shade, colour.b * shade, 1 - shape_.glow};
        for (int i = 0; i < 4; ++i) made.colour[i] = uint8_t(std::lround(std::clamp(parts[i], 0.f, 1.f) * 255));
        mesh_.vertices.push_back(made);
        return uint32_t(mesh_.vertices.size() - 1);
    }

    /// Makes one of those that are alike, as at the poles of a ball: each is work in every frame.
    void joinVertices() {
        std::vector<bool> isUsed(mesh_.vertices.size());
        for (const uint32_t corner : mesh_.corners) isUsed[corner] = true;
        std::map<std::array<int32_t, 5>, uint32_t> known;
        std::vector<uint32_t> joined(mesh_.vertices.size());
        std::vector<MeshVertex> kept;
        for (size_t i = 0; i < joined.size(); ++i) {
            // Drops vertices without a triangle, such as the very first column of a striped lathe.
            if (!isUsed[i]) continue;
            const MeshVertex& vertex = mesh_.vertices[i];
            // Positions that round alike count as one, but another normal or colour keeps vertices
            // apart, so sharp edges and stripes survive.
            const glm::ivec3 place = glm::round(vertex.position * 1e5f);
            const auto [entry, isNew] =
                known.try_emplace({place.x, place.y, place.z, std::bit_cast<int32_t>(vertex.normal),
                                   std::bit_cast<int32_t>(vertex.colour)},
                                  uint32_t(kept.size()));
            if (isNew) kept.push_back(vertex);
            joined[i] = entry->second;
        }
        for (uint32_t& corner : mesh_.corners) corner = joined[corner];
        mesh_.vertices = std::move(kept);
    }

    /// Turns it outwards by its normals, and leaves out triangles without an area.
    void triangle(uint32_t a, uint32_t b, uint32_t c) {
        const auto& v = mesh_.vertices;
        const auto normal = [&](uint32_t i) { return vec3(v[i].normal[0], v[i].normal[1], v[i].normal[2]); };
        const vec3 face = glm::cross(v[b].position - v[a].position, v[c].position - v[a].position);
        // The callers rely on this: at poles and unrounded edges their quads collapse, wholly or
        // by half.
        if (glm::dot(face, face) < 1e-14f) return;
        if (glm::dot(face, normal(a) + normal(b) + normal(c)) < 0) std::swap(b, c);
        mesh_.corners.insert(mesh_.corners.end(), {a, b, c});
    }
    void quad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
        triangle(a, b, c);
        triangle(a, c, d);
    }

    /// A piece of an ellipse around a point of the axis, from one latitude to another.
    Outline arc(float from, float to, vec2 radius, float middle = 0) const {
        // Takes its share of the full circle's sides: 12 sides and 180 degrees give 6 steps. The
        // 0.1 keeps a result just under a whole number from being cut down.
        const int steps = std::max(1, int(float(sides()) * std::abs(from - to) / 360 + 0.1f));
        Outline outline;
        for (int i = 0; i <= steps; ++i) {
            const float angle = glm::radians(from + (to - from) * float(i) / float(steps));
            const vec2 way(std::cos(angle), std::sin(angle));
            // An ellipse's normal is divided by the radii, not multiplied; vertex() brings it to
            // length 1.
            outline.push_back({{way.x * radius.x, middle + way.y * radius.y}, way / radius});
        }
        return outline;
    }

    void lathe(const Outline& outline) {
        const int count = sides();
        const bool striped = isStriped();
        // Stretches the circle to size.z. The normal's z is divided by it, to stay at right angles
        // to the stretched surface.
        const float depth = shape_.size.x > 0 ? shape_.size.z / shape_.size.x : 1;
        const auto column = [&](int side, bool isSecond) {
            const float angle = 2 * Pi * float(side) / float(count);
            const vec2 way(std::cos(angle), std::sin(angle));
            const uint32_t first = uint32_t(mesh_.vertices.size());
            for (const Point& point : outline)
                vertex({point.place.x * way.x, point.place.y, point.place.x * way.y * depth},
                       {point.normal.x * way.x, point.normal.y, point.normal.x * way.y / depth}, isSecond);
            return first;
        };
        const uint32_t begin = column(0, false);
        uint32_t left = begin;
        for (int side = 1; side <= count; ++side) {
            const bool isSecond = striped && side % 2 == 0;
            // Each stripe gets two columns of its own, as a shared one would blend the colours.
            // Without stripes, columns are shared and the last strip closes on the first.
            if (striped) left = column(side - 1, isSecond);
            const uint32_t right = side == count && !striped ? begin : column(side, isSecond);
            for (uint32_t row = 0; row + 1 < outline.size(); ++row)
                quad(left + row, left + row + 1, right + row + 1, right + row);
            left = right;
        }
    }

    void capsule() {
        // Two quarter arcs, with the straight wall as the step between them: size 0.4 by 1 gives
        // radius 0.2 and arcs around y = 0.3 and -0.3. When it is wider than high the arcs meet,
        // and the wall without height is left out.
        const float radius = std::min(half_.x, half_.y);
        Outline outline = arc(90, 0, {half_.x, radius}, half_.y - radius);
        const Outline lower = arc(0, -90, {half_.x, radius}, radius - half_.y);
        outline.insert(outline.end(), lower.begin(), lower.end());
        lathe(outline);
    }

    void cylinder() {
        const float edge = rounding(std::min(half_.x, half_.y) * std::min(shape_.round, 1.f) * 0.5f);
        const float r = half_.x, h = half_.y;
        // Cap points face up or down and wall points outwards, so the bevel between them shades as
        // if it were round. With half sizes of 0.5 and round 0.4 it is 0.1 wide; at 0 it has no
        // area and the edge is sharp.
        lathe({{{0, h}, {0, 1}},
               {{r - edge, h}, {0, 1}},
               {{r, h - edge}, {1, 0}},
               {{r, edge - h}, {1, 0}},
               {{r - edge, -h}, {0, -1}},
               {{0, -h}, {0, -1}}});
    }

    void ring() {
        const float tube = half_.y;
        Outline outline;
        for (int i = 0; i <= 6; ++i) {
            const vec2 way(std::cos(Pi * float(i) / 3), std::sin(Pi * float(i) / 3));
            // The tube's middle runs at half_.x - tube, so that the outer rim keeps to size.x. The
            // seventh point falls on the first and is joined with it later.
            outline.push_back({{half_.x - tube + way.x * tube, way.y * tube}, way});
        }
        lathe(outline);
    }

    /// An eighth of a sphere in each corner, stretched apart.
    void box() {
        const float least = std::min({half_.x, half_.y, half_.z});
        const float radius = rounding(least * std::clamp(shape_.round, 0.02f, 1.f));
        const int finest = radius > 0.16f ? 3 : radius > 0.05f ? 2 : 1;
        const int steps = std::max(int(std::lround(float(finest) * detail_)), 1);
        const vec3 core = half_ - radius;
        const int columns = 4 * (steps + 1);
        const int rows = 2 * (steps + 1);
        for (int row = 0; row < rows; ++row) {
            const bool upper = row <= steps;
            // Rows go from 90 degrees to 0 and, with 0 repeated, on to -90. The repeated row sits
            // on the lower corners, as the repeated longitude sits on the next quarter's corner,
            // and the quads across these gaps are the flat sides.
            const float latitude =
                Pi / 2 * (upper ? 1 - float(row) / float(steps) : float(steps + 1 - row) / float(steps));
            for (int column = 0; column < columns; ++column) {
                const int quarter = column / (steps + 1);
                const float longitude = Pi / 2 * (float(quarter) + float(column % (steps + 1)) / float(steps));
                const vec3 way(std::cos(latitude) * std::cos(longitude), std::sin(latitude),
                               std::cos(latitude) * std::sin(longitude));
                const vec3 corner(quarter == 0 || quarter == 3 ? core.x : -core.x, upper ? core.y : -core.y,
                                  quarter < 2 ? core.z : -core.z);
                vertex(corner + way * radius, way);
            }
        }
        const auto index = [&](int row, int column) { return uint32_t(row * columns + column % columns); };
        for (int row = 0; row + 1 < rows; ++row)
            for (int column = 0; column < columns; ++column)
                quad(index(row, column), index(row + 1, column), index(row + 1, column + 1), index(row, column + 1));
        // The outermost rows shrink to one point in each corner, which leaves the top and bottom
        // open. The first column of each quarter stands for its corner.
        for (const int row : {0, rows - 1})
            quad(index(row, 0), index(row, steps + 1), index(row, 2 * steps + 2), index(row, 3 * steps + 3));
    }

    void flat(std::initializer_list<vec3> corners, const vec3& normal) {
        // Makes a fan from the first corner, so the corners must go round a convex outline. They
        // are new vertices at each call, which keeps the edges of a wedge sharp.
        std::vector<uint32_t> indices;
        for (const vec3& corner : corners) indices.push_back(vertex(corner, normal));
        for (size_t i = 2; i < indices.size(); ++i) triangle(indices[0], indices[i - 1], indices[i]);
    }

    void wedge() {
        const auto [x, y, z] = std::array{half_.x, half_.y, half_.z};
        // The slope rises by 2y over a width of x, so (-2y, x) points straight out of it.
        flat({{-x, -y, -z}, {-x, -y, z}, {0, y, z}, {0, y, -z}}, {-y * 2, x, 0});
        flat({{x, -y, -z}, {x, -y, z}, {0, y, z}, {0, y, -z}}, {y * 2, x, 0});
        flat({{-x, -y, -z}, {x, -y, -z}, {0, y, -z}}, {0, 0, -1});
        flat({{-x, -y, z}, {x, -y, z}, {0, y, z}}, {0, 0, 1});
        flat({{-x, -y, -z}, {x, -y, -z}, {x, -y, z}, {-x, -y, z}}, {0, -1, 0});
    }

    std::vector<vec2> edgeOfPlate() const {
        std::vector<vec2> edge;
        const bool heart = shape_.kind == ShapeKind::Heart;
        const int count = heart ? 24 : 10;
        for (int i = 0; i < count; ++i) {
            const float angle = 2 * Pi * float(i) / float(count);
            if (heart) {
                const float s = std::sin(angle);
                const float y =
                    13 * std::cos(angle) - 5 * std::cos(2 * angle) - 2 * std::cos(3 * angle) - std::cos(4 * angle);
                // The shift by 2.5 and the division by 14.5 bring the lowest point, where y is
                // -17, to exactly -1.
                edge.push_back(vec2(s * s * s, (y + 2.5f) / 14.5f) * vec2(half_));
            } else {
                // Every second point lies halfway in, which makes five tips, the first pointing
                // up.
                edge.push_back(vec2(std::sin(angle), std::cos(angle)) * (i % 2 ? 0.5f : 1.f) * vec2(half_));
            }
        }
        return edge;
    }

    /// A pillow: thin at its edge, thick in the middle.
    void plate() {
        const std::vector<vec2> edge = edgeOfPlate();
        for (const float side : {-1.f, 1.f}) {
            const uint32_t middle = vertex({0, 0, half_.z * side}, {0, 0, side});
            for (const vec2& point : edge) vertex(vec3(point, half_.z * side * 0.35f), vec3(point / half_.x, side));
            for (uint32_t i = 0; i < edge.size(); ++i)
                triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % uint32_t(edge.size()));
        }
        // Relies on the mesh having been empty: middle 0, back edge from 1 to n, middle n + 1,
        // front edge from n + 2. A star with 10 points has its front at 12.
        const uint32_t back = 1, front = uint32_t(edge.size()) + 2;
        for (uint32_t i = 0; i < edge.size(); ++i) {
            const uint32_t next = (i + 1) % uint32_t(edge.size());
            quad(back + i, front + i, front + next, back + next);
        }
    }

    const Shape& shape_;
    const vec3 half_;
    const float detail_;
    MeshData mesh_;
};

/// Points of a unit box around the origin that neither clump nor line up.
vec3 strewn(int number) { return glm::fract(vec3(0.7549f, 0.3820f, 0.5698f) * float(number + 1)) - 0.5f; }

void addRow(MeshData& mesh, const Shape& shape, int row, float detail) {
    const bool standing = shape.on.x != Shape::Unset;
    for (int copy = 0; copy < std::max(shape.times, 1); ++copy) {
        Shape one = shape;
        // Colours alternate as on a chessboard. A copy that is alone is even and keeps its colour;
        // Builder stripes it instead.
        if ((copy + row) % 2 == 1 && shape.second.a > 0) one.colour = shape.second;
        const MeshData built = Builder(one, detail).build();
        // Matrices act from right to left: lift, turn, shift, and last this turn about the origin,
        // which can set copies in a circle, as 4 copies with a stepTurn of 90 about y. `on` says
        // where the foot stands, `at` where the middle is.
        mat4 place = glm::mat4_cast(fromDegrees(shape.stepTurn * float(copy)));
        const vec3 offset =
            shape.step * float(copy) + shape.rowStep * float(row) + shape.scatter * strewn(row * shape.times + copy);
        place = glm::translate(place, (standing ? shape.on : shape.at) + offset);
        place = place * glm::mat4_cast(fromDegrees(shape.turn));
        if (standing) place = glm::translate(place, {0, shape.size.y * 0.5f, 0});
        mesh.add(built, place);
        // Mirrors the finished placement across the plane x = 0, not the copy within itself.
        if (shape.mirror) mesh.add(built, glm::scale(mat4(1), {-1, 1, 1}) * place);
    }
}

}  // namespace

MeshData buildMesh(const std::vector<Shape>& shapes, float detail) {
    MeshData mesh;
    for (const Shape& shape : shapes)
        for (int row = 0; row < std::max(shape.rows, 1); ++row) addRow(mesh, shape, row, detail);
    return mesh;
}

}  // namespace engine
