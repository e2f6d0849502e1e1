#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/reflect/Fields.h"
#include "engine/tween/Easing.h"

namespace engine {

/// A value at chosen moments and the way from one to the next, constant outside them. In templates:
/// "0: 0 0 0; 0.3: 0 1 0 OutBack; 0.5: 0 0 0" (seconds, value, the easing that leads to it). One number stands for
/// all three.
struct Keys {
    struct Key {
        float time = 0;
        vec3 value{0};
        Easing easing = Easing::InOutSine;
        friend bool operator==(const Key&, const Key&) = default;
    };
    std::vector<Key> keys;

    bool empty() const { return keys.empty(); }
    vec3 evaluate(float time) const;
    friend bool operator==(const Keys&, const Keys&) = default;
};

std::string toText(const Keys& keys);
bool fromText(std::string_view text, Keys& keys);

template <>
struct TypeOf<Keys> : CustomType<Keys> {};

}  // namespace engine
