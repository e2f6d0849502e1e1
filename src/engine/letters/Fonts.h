#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/draw/Atlas.h"
#include "engine/draw/DistanceField.h"
#include "engine/theme/Theme.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

/// A letter in the atlas. Lengths are parts of the text's size.
struct Letter {
    AtlasCell cell;  ///< texture 0 and an empty place for blanks
    vec2 low{0};     ///< the rectangle to draw, seen from the pen
    vec2 high{0};
    bool coloured = false;  ///< a picture with colours of its own
    bool empty() const { return low == high; }
};

/// One face of one font file.
class Font {
public:
    /// Letters are drawn into the atlas with this many pixels for the text's size.
    static constexpr int AtlasSize = 56;
    /// Room around each letter that its outline and shadow may use, as a part of the text's size.
    static constexpr float Margin = float(DistanceField::Spread) / AtlasSize;

    explicit Font(const FontFile& file);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    bool has(char32_t character) const;
    bool coloured() const { return coloured_; }
    const FontFile& file() const { return file_; }
    /// By the font's own number of the letter; drawn when first asked for.
    const Letter& letter(uint32_t glyph) const;
    void forgetLetters() { letters_.clear(); }

    hb_font_t* shaper() const { return shaper_; }
    float unit() const { return unit_; }  ///< from the shaper's lengths to parts of the text's size

private:
    Letter drawOutline(uint32_t glyph) const;
    Letter drawPicture(uint32_t glyph) const;

    FontFile file_;
    FT_FaceRec_* face_ = nullptr;
    hb_font_t* shaper_ = nullptr;
    float unit_ = 0;
    bool coloured_ = false;
    mutable std::unordered_map<uint32_t, Letter> letters_;
};

/// The theme's fonts.
class Fonts {
public:
    Fonts();

    /// The first font that has the character; the first of all when none has it. `asPicture` asks for the coloured
    /// one where there are both.
    const Font& fontFor(char32_t character, bool asPicture = false);
    /// Chooses between fonts for single languages: "ja", "ko", "zh-CN", "zh-TW". Texts laid out before keep theirs.
    void setLanguage(std::string_view language);
    void forgetLetters();  ///< for a new atlas

private:
    const Font* search(char32_t character, bool asPicture) const;

    std::vector<std::unique_ptr<Font>> fonts_;
    std::string language_;
    std::unordered_map<uint32_t, const Font*> known_;
};

}  // namespace engine
