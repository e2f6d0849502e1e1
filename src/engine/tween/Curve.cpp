/*
 * Draws a smooth curve through sorted keys. The constructor works out one slope per key, and
 * evaluate blends the two keys around a time with their slopes. The text form holds only the keys,
 * so reading it builds a new curve and its slopes again.
 */
#include "engine/tween/Curve.h"

#include <algorithm>

#include "engine/reflect/MathTypes.h"

namespace engine {

Curve::Curve(std::vector<vec2> keys) : keys_(std::move(keys)), slopes_(keys_.size(), 0.f) {
    // Keys at the same time keep their given order and make a jump; the steepness between them
    // counts as 0.
    std::stable_sort(keys_.begin(), keys_.end(), [](vec2 a, vec2 b) { return a.x < b.x; });
    const auto steepness = [this](size_t i) {
        const vec2 way = keys_[i + 1] - keys_[i];
        return way.x > 0 ? way.y / way.x : 0;
    };
    if (keys_.size() < 2) return;
    slopes_.front() = steepness(0);
    slopes_.back() = steepness(keys_.size() - 2);
    for (size_t i = 1; i + 1 < keys_.size(); ++i) {
        // Steepnesses 1 and 3 give 2 * 3 / 4 = 1.5, nearer to the flatter side.
        const float before = steepness(i - 1), after = steepness(i);
        // The harmonic mean keeps the curve between its keys; a peak is level.
        slopes_[i] = before * after > 0 ? 2 * before * after / (before + after) : 0;
    }
}

float Curve::evaluate(float time) const {
    if (keys_.empty()) return 0;
    if (time <= keys_.front().x) return keys_.front().y;
    if (time >= keys_.back().x) return keys_.back().y;
    // The returns above leave a time strictly inside, so there is a key on both sides and the span
    // is above zero.
    const auto next = std::upper_bound(keys_.begin(), keys_.end(), time, [](float t, vec2 key) { return t < key.x; });
    const size_t i = size_t(next - keys_.begin()) - 1;
    const float span = keys_[i + 1].x - keys_[i].x;
    const float t = (time - keys_[i].x) / span, rest = 1 - t;
    return keys_[i].y * rest * rest * (1 + 2 * t) + keys_[i + 1].y * t * t * (3 - 2 * t) +
           span * t * rest * (slopes_[i] * rest - slopes_[i + 1] * t);
}

std::string toText(const Curve& curve) {
    std::string text;
    for (const vec2& key : curve.keys()) text += (text.empty() ? "" : ", ") + typeInfo<vec2>().text(&key);
    return text;
}

bool fromText(std::string_view text, Curve& curve) {
    std::vector<vec2> keys;
    while (!text.empty()) {
        const size_t comma = std::min(text.find(','), text.size());
        vec2 key;
        if (!readNumbers(text.substr(0, comma), &key[0], 2)) return false;
        keys.push_back(key);
        // A comma at the very end is accepted, as nothing is left after it.
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    curve = Curve(std::move(keys));
    return true;
}

}  // namespace engine
