#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Font;

/// A text turned into letters. Line breaks are found for any width and size without shaping again: all lengths are
/// parts of the text's size.
class Paragraph {
public:
    struct Glyph {
        const Font* font;
        uint32_t number;  ///< the font's
        uint32_t at;      ///< where its character begins
        float advance;
        vec2 shift;
        uint32_t tint;  ///< colour of the tag around it
        bool tinted;
        uint8_t level;  ///< odd: runs from right to left
        bool blank = false;
        bool breakAfter = false;
        bool lineEnd = false;
    };
    struct Line {
        uint32_t first, last;  ///< glyphs, without the blanks at its end
        float width;
    };

    /// Understands <color=#RRGGBB>, <color=name> and </color>, which nest; other tags stay as written.
    void set(std::string_view text);

    const std::vector<Glyph>& glyphs() const { return glyphs_; }
    bool rightToLeft() const { return rightToLeft_; }
    /// Breaks into lines no wider than `width`; the result lives until the next call.
    const std::vector<Line>& lines(float width) const;
    float width() const;  ///< of the longest line without further breaks
    /// Glyphs of a line from left to right.
    void order(const Line& line, std::vector<uint32_t>& glyphs) const;

private:
    struct Span {
        uint32_t from, tint;
        bool tinted;
    };

    void readTags(std::string_view text);
    void findLevels();
    void shape();
    void shapeRun(uint32_t from, uint32_t to, const Font& font, uint8_t level, const Span& span);
    void findBreaks();

    std::u16string text_;
    std::vector<Span> spans_;
    std::vector<uint8_t> levels_;  // empty when everything runs from left to right
    std::vector<Glyph> glyphs_;
    bool rightToLeft_ = false;
    bool plain_ = true;  // ASCII only
    mutable std::vector<Line> lines_;
};

}  // namespace engine
