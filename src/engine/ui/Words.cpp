/*
 * Turns the short place and distance words of template files into fractions and pixels, and back.
 * Both readers write to their target only when the whole text was understood, so an answer of
 * false leaves it as it was.
 */
#include "engine/ui/Words.h"

namespace engine {
namespace {

constexpr std::string_view sideNames[2][2] = {{"left", "right"}, {"bottom", "top"}};

// Sets only the axis that the word belongs to: "left" makes x 0, "top" makes y 1. "center" is
// accepted but changes nothing, so the caller has to start from the middle.
bool readSide(std::string_view word, vec2& corner) {
    for (int axis = 0; axis < 2; ++axis)
        for (int side = 0; side < 2; ++side)
            if (word == sideNames[axis][side]) {
                corner[axis] = float(side);
                return true;
            }
    return word == "center";
}

}  // namespace

std::string toText(const Corner& corner) {
    std::string text;
    // The vertical word goes first: (1, 1) gives "top right". An axis at 0.5 adds no word, so
    // (0.5, 0) gives "bottom".
    for (int axis = 1; axis >= 0; --axis)
        if (corner.at[axis] == 0 || corner.at[axis] == 1)
            text.append(text.empty() ? "" : " ").append(sideNames[axis][int(corner.at[axis])]);
    return text.empty() && corner.given() ? "center" : text;
}

bool fromText(std::string_view text, Corner& corner) {
    vec2 at(0.5f);
    bool any = false;
    while (!text.empty()) {
        // The last word has no space behind it; min then cuts at the end of the text. Empty pieces
        // between two spaces are skipped.
        const size_t end = std::min(text.find(' '), text.size());
        if (end > 0 && !readSide(text.substr(0, end), at)) return false;
        any |= end > 0;
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    if (any) corner.at = at;
    return any;
}

std::string toText(const Edges& edges) {
    return std::to_string(edges.left) + " " + std::to_string(edges.top) + " " + std::to_string(edges.right) + " " +
           std::to_string(edges.bottom);
}

bool fromText(std::string_view text, Edges& edges) {
    float n[4];
    // "20 10" gives left 20 and top 10, which are copied to right and bottom.
    if (readNumbers(text, n, 1))
        n[1] = n[2] = n[3] = n[0];
    else if (readNumbers(text, n, 2))
        n[2] = n[0], n[3] = n[1];
    else if (!readNumbers(text, n, 4))
        return false;
    edges = {int32_t(n[0]), int32_t(n[1]), int32_t(n[2]), int32_t(n[3])};
    return true;
}

}  // namespace engine
