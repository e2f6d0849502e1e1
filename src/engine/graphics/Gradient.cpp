/*
 * Finds the colour of a gradient at a time by mixing the two keys around it. Colours and opacities
 * have separate keys and are looked up apart.
 */
#include "engine/graphics/Gradient.h"

namespace engine {

namespace {

Colour mix(const Colour& a, const Colour& b, float t) {
    return {glm::mix(a.r, b.r, t), glm::mix(a.g, b.g, t), glm::mix(a.b, b.b, t), glm::mix(a.a, b.a, t)};
}

/// Between the keys around a time; keys stand in order.
template <class Key, class T, class Mix>
T valueAt(const std::vector<Key>& keys, T Key::* value, float time, T nothing, const Mix& mixed) {
    if (keys.empty()) return nothing;
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    const Key& before = *(next - 1);
    // `before` is at or before the time and `next` after it, so the divisor is above 0 even if
    // keys share a time. Between keys at 0.2 and 0.6, time 0.3 gives 0.25.
    return mixed(before.*value, (*next).*value, (time - before.time) / (next->time - before.time));
}

}  // namespace

Colour Gradient::at(float time) const {
    Colour colour = valueAt(colourKeys, &ColourKey::colour, time, Colour(), mix);
    // Replaces the opacity of the colour keys, which thus has no effect.
    colour.a =
        valueAt(alphaKeys, &AlphaKey::alpha, time, 1.f, [](float a, float b, float t) { return a + (b - a) * t; });
    return colour;
}

}  // namespace engine
