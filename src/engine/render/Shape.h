#pragma once
#include <limits>

#include "engine/reflect/MathTypes.h"

namespace engine {

ENUM(ShapeKind, uint8_t,
     Box,       // with round edges
     Sphere,    //
     Capsule,   // upright
     Cylinder,  // upright; with taper a cup or a cone
     Cone,      //
     Hill,      // the upper half of a sphere
     Ring,      // lying; the height is the tube's thickness
     Wedge,     // a roof, its ridge running along z
     Heart,     // standing upright, facing z
     Star,      //
     Tile,      // flat, of two triangles, for what is painted on the ground; `top` is its far edge
     Patch)     // the same as an ellipse

/// A simple body of a model, or a row of them. Lengths are world units, angles degrees.
struct Shape {
    ShapeKind kind = ShapeKind::Box;
    vec3 at{0};      ///< where its middle is ...
    vec3 on{Unset};  ///< ... or, instead, what the middle of its foot stands on
    vec3 size{1};
    vec3 turn{0};  ///< about x, y and z, around the point above
    Colour colour{};
    Colour top{0, 0, 0, 0};     ///< the colour runs towards this one
    Colour second{0, 0, 0, 0};  ///< of every other copy, or of every other side of a single round shape
    float round = 0.3f;         ///< of a box: how much of its thinnest side is rounding
    float taper = 1;            ///< width at the top by width at the foot
    float glow = 0;             ///< 1 shines by itself
    int32_t sides = 0;          ///< of round shapes; 0 chooses by size
    bool mirror = false;        ///< once more on the other side of x
    int32_t times = 1;          ///< so many copies ...
    vec3 step{0};               ///< ... each this much further ...
    vec3 stepTurn{0};           ///< ... and turned about the model's origin
    int32_t rows = 1;           ///< all of that so many times ...
    vec3 rowStep{0};            ///< ... each this much further
    vec3 scatter{0};            ///< strews the copies about a box of this size, the same way each time

    static constexpr float Unset = std::numeric_limits<float>::max();

    FIELDS(Shape, kind, at, on, size, turn, colour, top, second, round, taper, glow, sides, mirror, times, step,
           stepTurn, rows, rowStep, scatter)

    friend bool operator==(const Shape&, const Shape&) = default;
};

struct MeshData;
/// The triangles of a body. Less detail leaves out corners of what is round.
MeshData buildMesh(const std::vector<Shape>& shapes, float detail = 1);

}  // namespace engine
