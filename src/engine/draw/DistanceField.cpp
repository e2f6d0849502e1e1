/*
 * Turns closed outlines into bytes of distance. Each line lowers the squared distance of the
 * pixels near it and notes where it crosses the rows; bytes() then adds up the crossings from the
 * left to learn which pixels lie inside, and signs the distances with that. Lines may come in any
 * order, but together they must close, or the rest of a row gets the wrong side. addPicture()
 * finds such lines in a picture's opacity.
 */
#include "engine/draw/DistanceField.h"

namespace engine {

DistanceField::DistanceField(ivec2 size)
    : size_(size), squares_(size_t(size.x * size.y), float(Spread * Spread)), turns_(size_t(size.x * size.y)) {}

void DistanceField::addLine(vec2 from, vec2 to) {
    addCrossings(from, to);
    const ivec2 low = glm::max(ivec2(glm::floor(glm::min(from, to))) - Spread, ivec2(0));
    const ivec2 high = glm::min(ivec2(glm::ceil(glm::max(from, to))) + Spread, size_);
    const vec2 along = to - from;
    // The lower limit keeps a line without length from dividing by zero; it counts as a point.
    const float scale = 1 / std::max(glm::dot(along, along), 1e-12f);
    for (int y = low.y; y < high.y; ++y)
        for (int x = low.x; x < high.x; ++x) {
            const vec2 reach = vec2(x + 0.5f, y + 0.5f) - from;
            const vec2 gap = reach - along * std::clamp(glm::dot(reach, along) * scale, 0.f, 1.f);
            float& square = squares_[size_t(y * size_.x + x)];
            square = std::min(square, glm::dot(gap, gap));
        }
}

void DistanceField::addCrossings(vec2 from, vec2 to) {
    if (from.y == to.y) return;
    const int direction = from.y < to.y ? 1 : -1;
    if (direction < 0) std::swap(from, to);
    // A row counts when its centre lies from the lower end up to, but not at, the upper one. A
    // line from 0.5 to 2.5 crosses rows 0 and 1, and one going on from 2.5 starts with row 2, so a
    // shared corner counts once.
    const int first = std::max(0, int(std::ceil(from.y - 0.5f)));
    const int last = std::min(size_.y, int(std::ceil(to.y - 0.5f)));
    for (int y = first; y < last; ++y) {
        const float x = from.x + (to.x - from.x) * (float(y) + 0.5f - from.y) / (to.y - from.y);
        // A crossing left of the picture still turns the whole row, so it goes to column 0; one to
        // the right changes nothing.
        const int column = std::max(0, int(std::ceil(x - 0.5f)));
        if (column < size_.x) turns_[size_t(y * size_.x + column)] += int8_t(direction);
    }
}

std::vector<uint8_t> DistanceField::bytes() const {
    std::vector<uint8_t> result(squares_.size());
    for (int y = 0, i = 0; y < size_.y; ++y)
        for (int x = 0, turns = 0; x < size_.x; ++x, ++i) {
            turns += turns_[size_t(i)];
            // Three pixels inside give 128 + 42 = 170, three outside 86. The limits are 1 and 255,
            // so 0 is never written.
            const float distance = std::sqrt(squares_[size_t(i)]) * (turns ? 127.f : -127.f) / Spread;
            result[size_t(i)] = uint8_t(std::lround(128 + distance));
        }
    return result;
}

void DistanceField::addPicture(ivec2 size, const uint8_t* opacity, size_t rowBytes, float scale, vec2 shift) {
    const auto at = [&](ivec2 p) {
        const bool outside = p.x < 0 || p.y < 0 || p.x >= size.x || p.y >= size.y;
        return outside ? 0.f : float(opacity[size_t(p.y) * rowBytes + size_t(p.x)]);
    };
    // Around each square between four pixels, the outline runs from where the picture ends to where it begins again.
    constexpr ivec2 Corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    // Lies between two byte values, so no pixel equals it and the division below never meets zero.
    constexpr float Edge = 127.5f;
    // Starting one pixel outside, where opacity counts as 0, closes outlines that touch the
    // picture's border.
    for (int y = -1; y < size.y; ++y)
        for (int x = -1; x < size.x; ++x) {
            vec2 ends[2], begins[2];
            int endCount = 0, beginCount = 0;
            bool beginsFirst = false;
            for (int i = 0; i < 4; ++i) {
                const ivec2 from = ivec2(x, y) + Corners[i], to = ivec2(x, y) + Corners[(i + 1) % 4];
                const float a = at(from), b = at(to);
                if ((a > Edge) == (b > Edge)) continue;
                const vec2 point = (glm::mix(vec2(from), vec2(to), (Edge - a) / (b - a)) + 0.5f) * scale + shift;
                if (a > Edge) {
                    ends[endCount++] = point;
                } else {
                    beginsFirst |= endCount == 0;
                    begins[beginCount++] = point;
                }
            }
            for (int i = 0; i < endCount; ++i) addLine(ends[i], begins[(i + int(beginsFirst)) % endCount]);
        }
}

}  // namespace engine
