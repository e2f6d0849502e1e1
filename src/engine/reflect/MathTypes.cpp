/*
 * Gives vectors and colours their text forms and the TypeInfo through which other code reads and
 * writes them by address. The float vectors share one template built on readNumbers, while ivec2
 * has a bracketed form of its own. Colours go through toText and fromText, which also consults a
 * table of names filled by nameColour.
 */
#include "engine/reflect/MathTypes.h"

#include <charconv>
#include <map>

namespace engine {

namespace {

// Created on first use, so names can be added while other statics are still being set up. The
// transparent comparison lets fromText look up a string_view without building a string.
std::map<std::string, Colour, std::less<>>& namedColours() {
    static std::map<std::string, Colour, std::less<>> colours;
    return colours;
}

}  // namespace

// On failure the numbers read so far have already been written, so callers pass a temporary.
// Blanks are skipped but not demanded: "1-2" reads as 1 and -2.
bool readNumbers(std::string_view text, float* numbers, int count) {
    const auto skip = [&] {
        const size_t next = text.find_first_not_of(" ,\t\n");
        text.remove_prefix(next == std::string_view::npos ? text.size() : next);
    };
    for (int i = 0; i < count; ++i) {
        skip();
        const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), numbers[i]);
        if (problem != std::errc()) return false;
        text.remove_prefix(size_t(end - text.data()));
    }
    skip();
    return text.empty();
}

std::string toText(const Colour& colour) {
    // Room for the hash, eight digits and the closing zero; the clamp below keeps each part to two
    // digits. 0.5 becomes 127.5, rounds to 128 and is written as 80.
    char text[10];
    const auto byte = [](float value) { return int(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(colour.r), byte(colour.g), byte(colour.b),
                  byte(colour.a));
    return text;
}

void nameColour(const std::string& name, const Colour& colour) { namedColours()[name] = colour; }

bool fromText(std::string_view text, Colour& colour) {
    // Names come first, so a registered name wins even if it looks like digits.
    if (const auto named = namedColours().find(text); named != namedColours().end()) {
        colour = named->second;
        return true;
    }
    if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return false;
    uint32_t digits = 0;
    const auto [end, problem] = std::from_chars(text.data() + 1, text.data() + text.size(), digits, 16);
    if (problem != std::errc() || end != text.data() + text.size()) return false;
    // Six digits get a full alpha: "#FF8000" becomes FF8000FF, so the shifts below serve both
    // lengths.
    if (text.size() == 7) digits = digits << 8 | 0xff;
    const auto part = [&](int shift) { return float(digits >> shift & 0xff) / 255; };
    colour = {part(24), part(16), part(8), part(0)};
    return true;
}

const TypeInfo& TypeOf<ivec2>::info() {
    static const TypeInfo made = [] {
        TypeInfo info{.kind = Kind::Custom, .type = &typeid(ivec2), .isJson = true};
        info.isZero = [](const void* value) { return *static_cast<const ivec2*>(value) == ivec2(0); };
        info.text = [](const void* value) {
            const ivec2& vector = *static_cast<const ivec2*>(value);
            return '[' + std::to_string(vector.x) + ',' + std::to_string(vector.y) + ']';
        };
        info.setText = [](void* value, std::string_view text) {
            ivec2 read;
            // The starred part matches the opening bracket without being counted, so 2 means that
            // both numbers were read. Without a bracket the second pattern takes over.
            if (std::sscanf(std::string(text).c_str(), " %*1[[] %d , %d", &read.x, &read.y) != 2 &&
                std::sscanf(std::string(text).c_str(), "%d %d", &read.x, &read.y) != 2)
                return false;
            *static_cast<ivec2*>(value) = read;
            return true;
        };
        return info;
    }();
    return made;
}

template <int N>
const TypeInfo& VectorType<N>::info() {
    static const TypeInfo made = [] {
        TypeInfo info{.kind = Kind::Custom, .type = &typeid(Vector)};
        info.isZero = [](const void* value) { return *static_cast<const Vector*>(value) == Vector(0); };
        info.text = [](const void* value) {
            std::string text;
            for (int i = 0; i < N; ++i) {
                char digits[32];
                const float number = (*static_cast<const Vector*>(value))[i];
                // The shortest digits that read back as the same float, whatever the locale.
                const auto end = std::to_chars(digits, digits + sizeof digits, number).ptr;
                text.append(i ? " " : "").append(digits, end);
            }
            return text;
        };
        info.setText = [](void* value, std::string_view text) {
            // Read into a temporary first, because setText must leave the value untouched when it
            // fails.
            Vector read;
            if (!readNumbers(text, &read[0], N)) return false;
            *static_cast<Vector*>(value) = read;
            return true;
        };
        return info;
    }();
    return made;
}

// The definition of info() is visible only here, so another vector size needs its own line.
template struct VectorType<2>;
template struct VectorType<3>;
template struct VectorType<4>;

}  // namespace engine
