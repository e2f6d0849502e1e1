#pragma once
#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/The.h"

namespace engine {

/// Where a letter or a small picture lies: what Quad::texture and Quad::picture take.
struct AtlasCell {
    uint32_t texture = 0;
    vec4 picture{0};
};

/// Letters and small pictures, together in a few large pages so that a whole window is drawn in one go. A letter needs
/// only one of a page's four colour channels. The pages live in graphics memory; here stays only what is needed again.
class Atlas {
public:
    static constexpr int PageSize = 1024;
    static constexpr int Levels = 4;  ///< the page itself, then each half the size of the one before

    /// A rectangle of a page that was drawn anew.
    struct Change {
        uint32_t page;
        ivec2 low, size;
        std::vector<uint8_t> pixels;  ///< all levels, one after the other
    };

    /// Red, green, blue and opacity, colours multiplied by the opacity, the lowest row first.
    AtlasCell addPicture(ivec2 size, const uint8_t* pixels);
    /// Room for a picture that is still being made: nothing is seen there before fill().
    AtlasCell reservePicture(ivec2 size);
    void fill(const AtlasCell& picture, const uint8_t* pixels);
    /// How far each pixel lies inside the outline; 128 is on it.
    AtlasCell addLetter(ivec2 size, const uint8_t* distances);

    /// The outline of a picture as a letter, made when first asked for: shadows and borders of icons are drawn with
    /// it. It reaches further than the picture by `margin`, as a part of the picture's size.
    struct Outline {
        AtlasCell cell;
        vec2 margin{0};
    };
    const Outline& outlineOf(const AtlasCell& picture);

    int pageCount() const { return int(kept_.size()); }
    /// Hands over what has changed since the last time.
    void takeChanges(const std::function<void(const Change&)>& take);

    static uint32_t pageOf(uint32_t texture) { return texture & 0xff; }
    /// 0 to 3 for letters, -1 for pictures.
    static int channelOf(uint32_t texture) { return int(texture >> 8 & 7) - 1; }

private:
    struct Shelf {
        int y, height, used;
    };
    /// One page, or one of its channels, filled in rows.
    struct Sheet {
        uint32_t texture;
        int top = 0;
        std::vector<Shelf> shelves;
    };

    static ivec2 lowOf(const AtlasCell& cell);
    static ivec2 sizeOf(const AtlasCell& cell);
    static uint64_t keyOf(const AtlasCell& picture);

    AtlasCell reserve(std::vector<Sheet>& sheets, ivec2 size, int channels);
    void write(const AtlasCell& cell, const uint8_t* pixels);
    std::vector<uint8_t> drawOutline(const AtlasCell& picture) const;
    static bool place(Sheet& sheet, ivec2 size, ivec2& low);
    void addPage(std::vector<Sheet>& sheets, int channels);

    std::vector<Change> changes_;             // as yet of one level; letters are taken from their page
    std::vector<std::vector<uint8_t>> kept_;  // of each page: all letters, or how opaque the pictures are at half size
    std::vector<Sheet> pictures_;
    std::vector<Sheet> letters_;
    std::unordered_map<uint64_t, Outline> outlines_;  // by page and place of the picture
};

}  // namespace engine
