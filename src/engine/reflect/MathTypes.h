#pragma once
// Text forms of vectors and colours, for templates and tables: "1 2 3", "#RRGGBB", "#RRGGBBAA".
#include "engine/base/Math.h"
#include "engine/reflect/Fields.h"

namespace engine {

/// Numbers separated by blanks or commas; false unless there are exactly `count`.
bool readNumbers(std::string_view text, float* numbers, int count);

std::string toText(const Colour& colour);
bool fromText(std::string_view text, Colour& colour);
/// From now on texts may name this colour.
void nameColour(const std::string& name, const Colour& colour);

template <int N>
struct VectorType {
    using Vector = glm::vec<N, float>;
    static const TypeInfo& info();
};

template <>
struct TypeOf<vec2> : VectorType<2> {};
template <>
struct TypeOf<vec3> : VectorType<3> {};
template <>
struct TypeOf<vec4> : VectorType<4> {};
/// "[3, 4]" in saves; "3 4" is read too.
template <>
struct TypeOf<ivec2> {
    static const TypeInfo& info();
};
template <>
struct TypeOf<Colour> : CustomType<Colour> {};

}  // namespace engine
