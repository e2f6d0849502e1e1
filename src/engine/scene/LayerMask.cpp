/*
 * Converts layer masks to text and back, as layer names separated by commas.
 */
#include "engine/scene/LayerMask.h"

#include "engine/scene/Scene.h"

namespace engine {

std::string toText(const LayerMask& mask) {
    // Checked first, or a full mask would be spelled out as 32 names.
    if (mask.bits == ~0u) return "all";
    std::string text;
    for (int layer = 0; layer < 32; ++layer)
        if (mask.has(layer)) text += (text.empty() ? "" : ", ") + std::string(layerName(layer));
    return text.empty() ? "none" : text;
}

bool fromText(std::string_view text, LayerMask& mask) {
    mask.bits = text == "all" ? ~0u : 0;
    if (text == "all" || text == "none") return true;
    while (!text.empty()) {
        const size_t end = std::min(text.find(','), text.size());
        const std::string_view name = text.substr(0, end);
        // An empty name, as in "a,,b", fails and leaves the bits read so far in the mask; a comma
        // at the very end is accepted.
        if (name.empty()) return false;
        mask.bits |= 1u << layerNamed(name);
        text.remove_prefix(std::min(end + 1, text.size()));
        while (text.starts_with(' ')) text.remove_prefix(1);
    }
    return true;
}

}  // namespace engine
