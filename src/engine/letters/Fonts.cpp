/*
 * Opens the theme's fonts, picks one for each character and draws glyphs into the atlas when they
 * are first needed. Each file is opened twice, by FreeType for the shapes and by HarfBuzz for the
 * shaper. Font::letter() sends outlines through a Tracer into a DistanceField, copies coloured
 * glyphs as pixels, and remembers the result. Fonts remembers its choices as well, and the two
 * memories are emptied apart: letters by forgetLetters(), choices when the language changes.
 */
#include "engine/letters/Fonts.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <filesystem>

#include "engine/base/Error.h"

namespace engine {

namespace {

// File names are appended directly, so the slash at the end is needed.
constexpr const char* FontFolder = "/usr/share/fonts/";

FT_Library library() {
    // Made once, at the first call. If that throws, the static stays unset and the next call tries
    // again.
    static const FT_Library made = [] {
        FT_Library library = nullptr;
        if (FT_Init_FreeType(&library)) throw InputError("FreeType does not start");
        return library;
    }();
    return made;
}

/// Cuts an outline's curves into short lines.
struct Tracer {
    DistanceField& field;
    // Moves points so that the field's lower left corner is at 0.
    vec2 shift;
    // Where the last piece ended; the next line or curve starts here.
    vec2 pen{0};

    // FreeType gives outlines in 64ths of a pixel: 96 is 1.5 pixels.
    vec2 point(const FT_Vector* p) const { return vec2(p->x, p->y) / 64.f + shift; }
    void to(vec2 next) {
        field.addLine(pen, next);
        pen = next;
    }
    template <class Curve>
    void curve(float length, const Curve& at) {
        // The length runs along the control points, so it is never shorter than the curve. 16
        // pixels give 6 pieces, and from 64 pixels on it stays at 12.
        const int pieces = std::clamp(int(std::sqrt(length) * 1.5f), 2, 12);
        // Starts at 1 because the pen already stands at 0; the last step is exactly 1, so the
        // curve meets its end point.
        for (int i = 1; i <= pieces; ++i) to(at(float(i) / float(pieces)));
    }

    static int move(const FT_Vector* end, void* self) {
        auto& tracer = *static_cast<Tracer*>(self);
        tracer.pen = tracer.point(end);
        // Zero tells FreeType to go on; any other answer would end the walk.
        return 0;
    }
    static int line(const FT_Vector* end, void* self) {
        auto& tracer = *static_cast<Tracer*>(self);
        tracer.to(tracer.point(end));
        return 0;
    }
    static int conic(const FT_Vector* control, const FT_Vector* end, void* self) {
        auto& tracer = *static_cast<Tracer*>(self);
        // Copied before the walk, since to() moves the pen while the curve is still being
        // computed.
        const vec2 a = tracer.pen, b = tracer.point(control), c = tracer.point(end);
        tracer.curve(glm::distance(a, b) + glm::distance(b, c),
                     [=](float t) { return glm::mix(glm::mix(a, b, t), glm::mix(b, c, t), t); });
        return 0;
    }
    static int cubic(const FT_Vector* first, const FT_Vector* second, const FT_Vector* end, void* self) {
        auto& tracer = *static_cast<Tracer*>(self);
        const vec2 a = tracer.pen, b = tracer.point(first), c = tracer.point(second), d = tracer.point(end);
        tracer.curve(glm::distance(a, b) + glm::distance(b, c) + glm::distance(c, d), [=](float t) {
            const vec2 ab = glm::mix(a, b, t), bc = glm::mix(b, c, t), cd = glm::mix(c, d, t);
            return glm::mix(glm::mix(ab, bc, t), glm::mix(bc, cd, t), t);
        });
        return 0;
    }
};

}  // namespace

Font::Font(const FontFile& file) : file_(file) {
    const std::string path = FontFolder + file.file;
    if (FT_New_Face(library(), path.c_str(), file.face, &face_)) throw InputError("cannot read the font " + path);
    coloured_ = FT_HAS_COLOR(face_);
    // A coloured font is used at its first fixed size, which drawPicture() converts. Outlines are
    // set to AtlasSize pixels.
    if (coloured_)
        FT_Select_Size(face_, 0);
    else
        FT_Set_Pixel_Sizes(face_, 0, AtlasSize);

    hb_blob_t* data = hb_blob_create_from_file(path.c_str());
    hb_face_t* face = hb_face_create(data, unsigned(file.face));
    shaper_ = hb_font_create(face);
    // HarfBuzz measures in the font's own units unless told otherwise. With 1000 units and a scale
    // of 1, an advance of 500 becomes 0.5.
    unit_ = file.scale / float(hb_face_get_upem(face));
    // HarfBuzz counts references: the shaper holds the face and the face holds the data, so both
    // live on until the destructor.
    hb_face_destroy(face);
    hb_blob_destroy(data);
}

Font::~Font() {
    hb_font_destroy(shaper_);
    FT_Done_Face(face_);
}

bool Font::has(char32_t character) const { return FT_Get_Char_Index(face_, character) != 0; }

const Letter& Font::letter(uint32_t glyph) const {
    // The map does not move its entries when it grows, so references given out hold until
    // forgetLetters(). A glyph that cannot be drawn is remembered as an empty letter and not tried
    // again.
    const auto [entry, isNew] = letters_.try_emplace(glyph);
    if (isNew) entry->second = coloured_ ? drawPicture(glyph) : drawOutline(glyph);
    return entry->second;
}

Letter Font::drawOutline(uint32_t glyph) const {
    // Embedded bitmaps are refused because they have no outline to trace.
    if (FT_Load_Glyph(face_, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
    FT_Outline& outline = face_->glyph->outline;
    if (outline.n_points == 0) return {};
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // The shift rounds down for negative numbers too, and adding 63 rounds up: from -70 to 70
    // becomes -2 to 2 pixels. Spread then adds room for distances outside the shape.
    const ivec2 low(int(box.xMin >> 6) - DistanceField::Spread, int(box.yMin >> 6) - DistanceField::Spread);
    const ivec2 high(int((box.xMax + 63) >> 6) + DistanceField::Spread,
                     int((box.yMax + 63) >> 6) + DistanceField::Spread);

    DistanceField field(high - low);
    Tracer tracer{field, -vec2(low)};
    const FT_Outline_Funcs steps{&Tracer::move, &Tracer::line, &Tracer::conic, &Tracer::cubic, 0, 0};
    FT_Outline_Decompose(&outline, &steps, &tracer);
    const float scale = file_.scale / AtlasSize;
    return {the<Atlas>().addLetter(high - low, field.bytes().data()), vec2(low) * scale, vec2(high) * scale};
}

Letter Font::drawPicture(uint32_t glyph) const {
    // The order matters: the bitmap may be looked at only after the glyph has loaded.
    if (FT_Load_Glyph(face_, glyph, FT_LOAD_COLOR) || face_->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    const FT_Bitmap& bitmap = face_->glyph->bitmap;
    const ivec2 size(int(bitmap.width), int(bitmap.rows));
    std::vector<uint8_t> pixels;
    pixels.reserve(size_t(size.x * size.y) * 4);
    // The bottom row goes first, so pictures have y upwards as outlines do.
    for (int y = size.y - 1; y >= 0; --y)
        for (int x = 0; x < size.x; ++x) {
            // Rows may be padded, so the step between them is pitch and not width * 4.
            const uint8_t* from = bitmap.buffer + y * bitmap.pitch + x * 4;
            // FreeType delivers blue, green, red, alpha; the first and third change places.
            pixels.insert(pixels.end(), {from[2], from[1], from[0], from[3]});
        }
    const float scale = file_.scale / float(face_->size->metrics.x_ppem);
    // bitmap_top counts from the baseline up to the top row, so the height comes off: 40 with 50
    // rows starts at -10.
    const vec2 low = vec2(face_->glyph->bitmap_left, face_->glyph->bitmap_top - size.y) * scale;
    return {the<Atlas>().addPicture(size, pixels.data()), low, low + vec2(size) * scale, true};
}

Fonts::Fonts() {
    for (const FontFile& file : the<Theme>().fonts()) fonts_.push_back(std::make_unique<Font>(file));
    // search() falls back on the first font and needs at least one.
    if (fonts_.empty()) throw InputError("the theme names no font");
}

const Font& Fonts::fontFor(char32_t character, bool asPicture) {
    // The lowest bit holds the wish for a picture, so 'A' has the keys 130 and 131. Characters use
    // 21 bits, so the shift loses none.
    const auto [entry, isNew] = known_.try_emplace(uint32_t(character) << 1 | uint32_t(asPicture));
    if (isNew) entry->second = search(character, asPicture);
    return *entry->second;
}

const Font* Fonts::search(char32_t character, bool asPicture) const {
    // The best font so far. It gives way once, to the first font of the wanted kind, so among
    // equals the theme's order decides.
    const Font* second = nullptr;
    for (const auto& font : fonts_) {
        if (!font->has(character)) continue;
        const bool preferred = font->coloured() == asPicture;
        // A font for the chosen language wins while no font without a language has the character.
        // With fonts "", "ja", "ko" and language "ko", a character that the first one lacks goes
        // to "ko", and one that it has stays with it.
        const bool isRival = !second || !second->file().language.empty();  // Latin letters stay the same everywhere
        if (preferred && isRival && font->file().language == language_ && !language_.empty()) return font.get();
        if (!second || (preferred && second->coloured() != asPicture)) second = font.get();
    }
    return second ? second : fonts_.front().get();
}

void Fonts::forgetLetters() {
    for (const auto& font : fonts_) font->forgetLetters();
}

void Fonts::setLanguage(std::string_view language) {
    language_ = language;
    // The remembered choices depend on the language; the drawn letters do not and are kept.
    known_.clear();
}

}  // namespace engine
