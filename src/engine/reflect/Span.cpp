/*
 * Turns a span into text and back; nine significant digits are enough to restore a float exactly.
 */
#include "engine/reflect/Span.h"

#include <cstdio>

#include "engine/reflect/MathTypes.h"

namespace engine {

std::string toText(const Span& span) {
    char text[64];
    std::snprintf(text, sizeof text, "%.9g to %.9g", double(span.low), double(span.high));
    return text;
}

bool fromText(std::string_view text, Span& span) {
    const size_t middle = text.find(" to ");
    Span read;
    if (!readNumbers(text.substr(0, middle), &read.low, 1)) return false;
    // A lone number serves as both ends: "0.6" gives 0.6 for low and high.
    read.high = read.low;
    if (middle != text.npos && !readNumbers(text.substr(middle + 4), &read.high, 1)) return false;
    span = read;
    return true;
}

}  // namespace engine
