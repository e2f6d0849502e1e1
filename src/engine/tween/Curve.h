#pragma once
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/reflect/Fields.h"

namespace engine {

/// A drawn curve through keys (time, value): smooth, never beyond two neighbouring keys between them, and constant
/// outside. In templates: "0 0, 0.3 0.8, 1 1".
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<vec2> keys);

    float evaluate(float time) const;
    bool empty() const { return keys_.empty(); }
    const std::vector<vec2>& keys() const { return keys_; }

    friend bool operator==(const Curve& a, const Curve& b) { return a.keys_ == b.keys_; }

private:
    std::vector<vec2> keys_;
    std::vector<float> slopes_;
};

std::string toText(const Curve& curve);
bool fromText(std::string_view text, Curve& curve);

template <>
struct TypeOf<Curve> : CustomType<Curve> {};

}  // namespace engine
