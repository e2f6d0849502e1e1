#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/The.h"

namespace engine {

/// One font file. A letter comes from the first font in the theme that has it.
struct FontFile {
    std::string file;
    int face = 0;          ///< of a file with several
    float bolder = 0;      ///< grows every letter's outline, as a part of the text's size; rounds the corners too
    float scale = 1;       ///< beside the first font
    std::string language;  ///< goes first while this language is shown
};

/// The look of a text. Lengths are parts of its size.
struct TextStyle {
    float size = 36;
    float smallest = 0.5f;  ///< texts that don't fit shrink down to this part of their size
    float lineHeight = 1.2f;
    Colour colour;
    float bolder = 0;
    float outline = 0;
    Colour outlineColour;
    vec2 shadow{0};
    float shadowSoftness = 0;
    Colour shadowColour{0, 0, 0, 0};
};

/// The game's face: colours, text styles, lengths and fonts, all from one file. Colours and lengths can
/// be named wherever a template takes one.
class Theme {
public:
    explicit Theme(const std::filesystem::path& file);

    const TextStyle& text(std::string_view name) const;
    const std::vector<FontFile>& fonts() const { return fonts_; }

    const float* findSize(std::string_view name) const;  ///< none when there is no such name

private:
    void read(class LineReader& line);
    void readText(LineReader& line);
    void readFont(LineReader& line);

    std::map<std::string, float, std::less<>> sizes_;
    std::map<std::string, TextStyle, std::less<>> texts_;
    std::vector<FontFile> fonts_;
};

}  // namespace engine
