/*
 * Turns UTF-8 text with colour tags into glyphs in the order of reading, shaped by HarfBuzz, and
 * cuts them into lines with the help of ICU. set runs its steps in a fixed order: readTags leaves
 * the bare UTF-16 text and its colour spans, findLevels the direction of each unit, shape the
 * glyphs, and findBreaks marks where a line may end. From then on lines, width and order work from
 * the glyphs alone. The shaping buffer, the bidi object and the break iterator are shared by all
 * paragraphs, so set must not run on two threads at once.
 */
#include "engine/letters/Paragraph.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include "engine/draw/DrawList.h"
#include "engine/letters/Fonts.h"
#include "engine/localize/Strings.h"
#include "engine/reflect/MathTypes.h"

namespace engine {

namespace {

/// What the dictionary of line breaks would take apart: mostly words from other languages.
constexpr std::u16string_view ThaiWords[] = {u"ของขวัญ",    u"คอสตูม",     u"ซีซัน",    u"เอพิก",     u"โทเคน",    u"รีโนเวต",
                                             u"อัปเกรด",    u"ออโต้",      u"อีลิต",    u"เพอร์เฟกต์", u"โคลเวอร์",  u"คลาวด์",
                                             u"ทัวร์นาเมนต์", u"อินเทอร์เน็ต", u"เช็กอิน",  u"เมก้า",     u"เบอร์เกอร์", u"โจรสลัด",
                                             u"คืบหน้า",     u"คู่ต่อสู้",      u"เข็มกลัด", u"เปลือกหอย"};

constexpr char32_t PictureMark = 0xFE0F;  // asks for the coloured form of the character before it

// Tells whether a character belongs to the one before it: zero-width joiner, variation selectors,
// skin tones, tag characters and combining marks. shape keeps it in the font of its predecessor,
// since HarfBuzz can't join what lies in two runs.
bool joinsBefore(char32_t character) {
    return character == 0x200D || (character >= 0xFE00 && character <= PictureMark) ||
           (character >= 0x1F3FB && character <= 0x1F3FF) || (character >= 0xE0020 && character <= 0xE007F) ||
           (U_GET_GC_MASK(UChar32(character)) & U_GC_M_MASK);
}

// A line end is blank too, so it adds nothing to a line's width. A no-break space isn't, so it
// counts even at the end.
bool isBlank(char16_t character) { return character == ' ' || character == '\n' || character == 0x3000; }

// Latin letters and the digits 0 to 9 have other directions, so they alone never make findLevels
// turn a line.
bool isFromRight(char16_t character) {
    const auto direction = u_charDirection(character);
    return direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
}

// The one buffer is emptied and handed out again, so glyph pointers from an earlier run are stale.
// Clearing also drops that run's script, which would otherwise keep the new one from being
// guessed.
hb_buffer_t* shapingBuffer() {
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    return buffer;
}

}  // namespace

void Paragraph::set(std::string_view text) {
    glyphs_.clear();
    readTags(text);
    plain_ = std::all_of(text_.begin(), text_.end(), [](char16_t c) { return c < 0x80; });
    findLevels();
    shape();
    findBreaks();
}

// A span holds from its start to the next one's, and `outer` keeps the colours to return to.
// "<color=#FF0000>Hi</color>!" leaves "Hi!" with spans at 0 (plain), 0 (red) and 2 (plain); of two
// at the same place the later one counts.
void Paragraph::readTags(std::string_view text) {
    text_.clear();
    spans_.assign(1, {0, 0, false});
    std::vector<Span> outer;
    for (size_t at = 0; at < text.size();) {
        if (text[at] == '<') {
            const std::string_view tag = text.substr(at, text.find('>', at) - at);
            Colour colour;
            if (tag == "</color" && !outer.empty()) {
                spans_.push_back({uint32_t(text_.size()), outer.back().tint, outer.back().tinted});
                outer.pop_back();
                at += tag.size() + 1;
                continue;
            }
            // The tag is cut before its '>'. Without one it reaches to the end of the text, which
            // the comparison of sizes refuses, so the '<' stays as a letter.
            if (tag.starts_with("<color=") && tag.size() < text.size() - at && fromText(tag.substr(7), colour)) {
                outer.push_back(spans_.back());
                spans_.push_back({uint32_t(text_.size()), packColour(colour), true});
                at += tag.size() + 1;
                continue;
            }
        }
        UChar32 character = 0;
        auto next = int32_t(at);
        U8_NEXT_OR_FFFD(reinterpret_cast<const uint8_t*>(text.data()), next, int32_t(text.size()), character);
        at = size_t(next);
        if (character == '\r') continue;
        if (character >= 0x10000) text_.push_back(char16_t(U16_LEAD(character)));
        text_.push_back(character >= 0x10000 ? char16_t(U16_TRAIL(character)) : char16_t(character));
    }
}

// Leaves levels_ empty unless something runs from right to left, and the later steps then take
// level 0. Below U+0590 no letter runs that way, which spares most texts the work; surrogates pass
// this test and are left to ICU.
void Paragraph::findLevels() {
    levels_.clear();
    rightToLeft_ = false;
    if (plain_ || std::none_of(text_.begin(), text_.end(), [](char16_t c) { return c >= 0x590 && c < 0xFFFE; })) return;
    static UBiDi* const bidi = ubidi_open();
    UErrorCode problem = U_ZERO_ERROR;
    // Among words from right to left an amount or a foreign name at the start doesn't turn the line.
    const bool isTurned = readsFromRight() && std::ranges::any_of(text_, isFromRight);
    ubidi_setPara(bidi, text_.data(), int32_t(text_.size()), isTurned ? UBIDI_RTL : UBIDI_DEFAULT_LTR, nullptr,
                  &problem);
    if (U_FAILURE(problem) || ubidi_getDirection(bidi) == UBIDI_LTR) return;
    const UBiDiLevel* levels = ubidi_getLevels(bidi, &problem);
    if (U_FAILURE(problem)) return;
    levels_.assign(levels, levels + text_.size());
    // Behind Arabic letters "+5" gets the levels 1 and 2, which order would show as "5+". With 2
    // for both they stay together as "+5".
    for (size_t i = 0; i + 1 < text_.size(); ++i) {  // a number keeps its sign on the left and its percent on the right
        if ((text_[i] == '+' || text_[i] == '-' || text_[i] == '#') && u_isdigit(text_[i + 1]))
            levels_[i] = levels_[i + 1];
        if (text_[i + 1] == '%' && u_isdigit(text_[i])) levels_[i + 1] = levels_[i];
    }
    rightToLeft_ = ubidi_getParaLevel(bidi) & 1;
}

// Cuts the text into runs of one font, colour, level and line. A run is shaped once the first
// character that doesn't fit it turns up, the last one after the loop.
void Paragraph::shape() {
    const auto size = uint32_t(text_.size());
    size_t span = 0;
    const Font* font = nullptr;
    uint32_t runStart = 0;
    for (uint32_t at = 0; at < size;) {
        uint32_t next = at;
        UChar32 character = 0;
        U16_NEXT(text_.data(), next, size, character);
        const Font* wanted = font;
        // Marks and blanks stay in the current font, so they don't cut a run. A blank behind a
        // picture is asked for anew instead of taking the picture font's.
        if (!font || !(joinsBefore(char32_t(character)) || (isBlank(text_[at]) && !font->coloured()))) {
            // U+2764, a heart, is a picture only with the mark behind it. ASCII is left out, so a
            // digit before the mark isn't asked for as one.
            const bool asPicture = character >= 0x80 && (u_hasBinaryProperty(character, UCHAR_EMOJI_PRESENTATION) ||
                                                         (next < size && text_[next] == PictureMark));
            wanted = &the<Fonts>().fontFor(char32_t(character), asPicture);
        }
        const bool newSpan = span + 1 < spans_.size() && spans_[span + 1].from <= at;
        const bool newLevel = at > 0 && !levels_.empty() && levels_[at] != levels_[at - 1];
        const bool newLine = at > 0 && text_[at - 1] == '\n';
        if (font && at > runStart && (wanted != font || newSpan || newLevel || newLine)) {
            // Must come before `span` moves on, as the finished run still has the old colour: in
            // the "Hi!" of readTags, the run from 0 to 2 is shaped at 2 with the red span.
            shapeRun(runStart, at, *font, levels_.empty() ? 0 : levels_[runStart], spans_[span]);
            runStart = at;
        }
        while (span + 1 < spans_.size() && spans_[span + 1].from <= at) ++span;
        font = wanted;
        at = next;
    }
    if (font) shapeRun(runStart, size, *font, levels_.empty() ? 0 : levels_[runStart], spans_[span]);
}

void Paragraph::shapeRun(uint32_t from, uint32_t to, const Font& font, uint8_t level, const Span& span) {
    hb_buffer_t* buffer = shapingBuffer();
    // HarfBuzz gets the whole text and the run's place in it. So Arabic letters take their joined
    // forms even where a colour changes between them, and clusters are indices into text_.
    hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(text_.data()), int(text_.size()), from,
                        int(to - from));
    // Set before guessing, which only fills in what is still open.
    hb_buffer_set_direction(buffer, level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(font.shaper(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
        // HarfBuzz gives a run from right to left in the order of the screen, so three glyphs are
        // taken as 2, 1, 0. findBreaks needs `at` to rise.
        const unsigned index = level & 1 ? count - 1 - i : i;  // kept in the order of reading
        const hb_glyph_position_t& place = places[index];
        const char16_t character = text_[infos[index].cluster];
        glyphs_.push_back({.font = &font,
                           .number = infos[index].codepoint,
                           .at = infos[index].cluster,
                           .advance = character == '\n' ? 0 : float(place.x_advance) * font.unit(),
                           .shift = vec2(place.x_offset, place.y_offset) * font.unit(),
                           .tint = span.tint,
                           .tinted = span.tinted,
                           .level = level,
                           .blank = isBlank(character),
                           .lineEnd = character == '\n'});
    }
}

void Paragraph::findBreaks() {
    if (plain_) {
        for (Glyph& glyph : glyphs_) glyph.breakAfter = glyph.blank;
        return;
    }
    // Keeps words whole, also where no blanks stand between them, and Japanese ones with their endings.
    static UBreakIterator* const breaks = [] {
        UErrorCode problem = U_ZERO_ERROR;
        return ubrk_open(UBRK_LINE, "ja@lw=phrase", nullptr, 0, &problem);
    }();
    UErrorCode problem = U_ZERO_ERROR;
    ubrk_setText(breaks, text_.data(), int32_t(text_.size()), &problem);
    if (U_FAILURE(problem)) return;
    int32_t end = ubrk_next(breaks);
    // `end` is the first boundary behind the start of glyph i, and a line may break there if the
    // next glyph starts at or beyond it. Glyphs of one cluster share their `at`, so no break falls
    // between them.
    for (size_t i = 0; i + 1 < glyphs_.size() && end != UBRK_DONE; ++i) {
        while (end != UBRK_DONE && uint32_t(end) <= glyphs_[i].at) end = ubrk_next(breaks);
        const uint32_t next = glyphs_[i + 1].at;
        glyphs_[i].breakAfter = end != UBRK_DONE && next >= uint32_t(end);
    }
    // Only glyphs that start inside the word lose the break before them. For a word of 7 units at
    // 10 these start at 11 to 16; the breaks before and behind the word stay.
    for (const std::u16string_view word : ThaiWords)
        for (size_t at = text_.find(word); at != std::u16string::npos; at = text_.find(word, at + 1))
            for (size_t i = 1; i < glyphs_.size(); ++i)
                if (glyphs_[i].at > at && glyphs_[i].at < at + word.size()) glyphs_[i - 1].breakAfter = false;
}

// Fills each line until a letter no longer fits, then goes back to the last break. With advances
// of 1 and a width of 3.5, "aa bb" stops at the first b, since 3 + 1 is too much, and gives the
// glyphs 0 to 2 with width 2, then 3 to 5.
const std::vector<Paragraph::Line>& Paragraph::lines(float width) const {
    lines_.clear();
    const auto count = uint32_t(glyphs_.size());
    uint32_t first = 0, end = 0, lastBreak = 0;  // `end`: behind the last letter that is no blank
    float pen = 0, inked = 0, inkedAtBreak = 0;
    uint32_t endAtBreak = 0;
    const auto finish = [&](uint32_t last, float lineWidth, uint32_t next) {
        lines_.push_back({first, std::max(first, last), lineWidth});
        first = end = lastBreak = next;
        pen = inked = 0;
    };
    for (uint32_t i = 0; i < count;) {
        const Glyph& glyph = glyphs_[i];
        // Blanks may hang over the edge, and the first glyph of a line is always taken, so every
        // line moves on. The slack absorbs rounding in a width that just fits.
        const bool full = !glyph.blank && i > first && pen + glyph.advance > width + 1e-4f;
        if (full && lastBreak > first) {
            i = lastBreak;
            finish(endAtBreak, inkedAtBreak, lastBreak);
            continue;
        }
        // Glyphs of one character are not torn apart, even if the line gets too wide.
        if (full && glyph.at != glyphs_[i - 1].at) {  // a single word that is too long
            finish(i, pen, i);
            continue;
        }
        pen += glyph.advance;
        ++i;
        if (!glyph.blank) {
            end = i;
            inked = pen;
        }
        if (glyph.lineEnd) {
            finish(end, inked, i);
        } else if (glyph.breakAfter) {
            lastBreak = i;
            endAtBreak = end;
            inkedAtBreak = inked;
        }
    }
    // An empty text still has one empty line, and "a\n" has a second one behind its line end.
    if (first < count || count == 0 || glyphs_.back().lineEnd) finish(end, inked, count);
    return lines_;
}

float Paragraph::width() const {
    float widest = 0, pen = 0;
    for (const Glyph& glyph : glyphs_) {
        pen = glyph.lineEnd ? 0 : pen + glyph.advance;
        if (!glyph.blank) widest = std::max(widest, pen);
    }
    return widest;
}

// Starts in the order of reading and, from the highest level down to 1, reverses every stretch of
// at least that level. The levels 0 1 1 2 2 1 turn 0 1 2 3 4 5 into 0 1 2 4 3 5 and then 0 5 3 4 2
// 1, so the number at 3 and 4 reads forwards again.
void Paragraph::order(const Line& line, std::vector<uint32_t>& glyphs) const {
    glyphs.clear();
    uint8_t highest = 0;
    for (uint32_t i = line.first; i < line.last; ++i) {
        glyphs.push_back(i);
        highest = std::max(highest, glyphs_[i].level);
    }
    for (uint8_t level = highest; level > 0; --level) {
        const auto inside = [&](uint32_t i) { return glyphs_[i].level >= level; };
        for (auto from = glyphs.begin(); from != glyphs.end();) {
            from = std::find_if(from, glyphs.end(), inside);
            const auto to = std::find_if_not(from, glyphs.end(), inside);
            std::reverse(from, to);
            from = to;
        }
    }
}

}  // namespace engine
