/*
 * Turns a string into quads for the draw list: it picks a size that suits the rectangle, breaks
 * the lines, places each one and draws its glyphs. Paragraph measures for a size of 1, so rooms
 * are divided by the size before they reach it and widths multiplied afterwards. The shaped words
 * and the style are kept between calls; words() shapes again only when the text differs from what
 * was shaped last, and cutToFit() marks its shortened words as outdated.
 */
#include "engine/graphics/Text.h"

#include "engine/draw/Silhouette.h"
#include "engine/localize/Strings.h"
#include "engine/ui/LayoutGroups.h"

namespace engine {

COMPONENT(Text);

namespace {

constexpr float CapitalHeight = 0.7f;
// Negative parts stand for "not given"; onCreate() replaces them.
constexpr Colour OfStyle{-1, -1, -1, -1};

// The bool exists only so that the assignment runs during static initialisation.
const bool toldRows = (Row::isWords = [](const Object& object) { return bool(object.get<Text>()); });

}  // namespace

Text::Text() : Graphic(OfStyle) {}

void Text::describe(Fields<Text>& f) {
    f.base<Graphic>();
    f.field<&Text::text_>("text");
    f.field<&Text::style>("style");
    f.field<&Text::size>("size");
    f.field<&Text::align>("align");
    f.field<&Text::wrap>("wrap");
    f.field<&Text::shrink>("shrink");
    f.field<&Text::ellipsis>("ellipsis");
}

// Red decides for all three colours, while alpha is looked at separately: {-1, -1, -1, 0.5} gets
// the style's colours and keeps its alpha of 0.5.
void Text::onCreate() {
    Colour own = colour();
    if (own.r < 0) own = {look().colour.r, look().colour.g, look().colour.b, own.a};
    if (own.a < 0) own.a = look().colour.a;
    setColour(own);
}

void Text::setText(std::string_view value) {
    if (text_ == value) return;
    text_ = value;
    repaint(true);
}

// The style is looked up once and its address kept, so the name must be set before the first call
// and the theme's entry must stay in place.
const TextStyle& Text::look() const {
    if (!look_) look_ = &the<Theme>().text(style);
    return *look_;
}

const Paragraph& Text::words() const {
    if (shaped_ != text_) {
        shaped_ = text_;
        words_.set(text_);
    }
    return words_;
}

// The width is that of the unwrapped text. The height depends on the given width: three lines at a
// line height of 1.25 and a size of 30 make 112.5, so 113.
float Text::preferredSize(Axis axis, float width) const {
    const float size = wantedSize();
    if (axis == Axis::Horizontal) return std::ceil(words().width() * size + 0.5f);
    const float room = wrap && width > 0 ? width / size : 1e9f;
    return std::ceil(float(words().lines(room).size()) * look().lineHeight * size);
}

bool Text::fits(float size, vec2 room) const {
    const auto& lines = words().lines(wrap ? room.x / size : 1e9f);
    // A single line may be as high as its letters.
    const float height = lines.size() == 1 ? CapitalHeight : float(lines.size()) * look().lineHeight;
    if (height * size > room.y + 0.5f) return false;
    // A word broken apart because it is too long doesn't count as fitting.
    for (size_t i = 0; i < lines.size(); ++i) {
        if (lines[i].width * size > room.x + 0.5f) return false;
        // Lines that meet without a glyph left out between them were parted right after the glyph
        // before `last`. If that one allows no break, a word was split.
        if (i + 1 < lines.size() && lines[i].last == lines[i + 1].first &&
            !words().glyphs()[lines[i].last - 1].breakAfter)
            return false;
    }
    return true;
}

float Text::fittingSize(vec2 room) const {
    const float wanted = wantedSize();
    if (!shrink || room.x <= 0 || room.y <= 0 || fits(wanted, room)) return wanted;
    // Five halvings between the smallest size and the wanted one: from 20 to 40 the rest is 0.625.
    // The lower end itself is never tried, so the result may still not fit, which is why fit()
    // tests it again.
    float low = wanted * look().smallest, high = wanted;
    for (int step = 0; step < 5; ++step) {
        const float middle = (low + high) / 2;
        (fits(middle, room) ? low : high) = middle;
    }
    return low;
}

Text::Fit Text::fit() const {
    const vec2 room = rect().size();
    const float size = fittingSize(room);
    const bool hasRoom = glm::all(glm::greaterThan(room, vec2(0)));
    return {.size = size, .shrunk = size < wantedSize(), .overflows = hasRoom && !fits(size, room)};
}

// The room is in units of the size. The words() call also makes sure that words_ holds the whole
// text before it is measured.
void Text::cutToFit(float room) {
    if (words().lines(1e9f).empty() || words().width() <= room) return;
    size_t end = text_.size();
    do {
        // Steps back over UTF-8 continuation bytes, so that no character is cut in half: for a
        // two-byte "é" it goes back two bytes.
        do --end;
        while (end > 0 && (uint8_t(text_[end]) & 0xC0) == 0x80);
        words_.set(text_.substr(0, end) + "…");
    } while (end > 0 && words_.width() > room);
    // words_ no longer matches text_, so the next words() has to shape the whole text again.
    shaped_.clear();
}

void Text::paint(DrawList& list) {
    auto& quads = list.quads();
    if (text_.empty()) return;
    const vec2 low = rect().low(), high = rect().high(), room = high - low;
    const float size = fittingSize(room);
    if (ellipsis && !wrap) cutToFit(room.x / size);
    // After a cut words_ must be used directly, since words() would bring the whole text back.
    const Paragraph& paragraph = ellipsis && !wrap ? words_ : words();
    const auto& lines = paragraph.lines(wrap ? room.x / size : 1e9f);

    const float step = look().lineHeight * size, cap = CapitalHeight * size;
    const float total = float(lines.size() - 1) * step;
    vec2 at = align.given() ? align.at : vec2(0.5f);
    if (readsFromRight()) at.x = 1 - at.x;
    // In the middle it is the letters that count, at the edges the lines.
    const float margin = (step - cap) / 2 * std::abs(at.y * 2 - 1);
    // This is the baseline of the first line; the others follow below. With a rectangle from 0 to
    // 100, a step of 50 and capitals 28 high, a single line in the middle gets 36 and its letters
    // reach to 64. At the top the margin is 11 and the baseline 61.
    float baseline = glm::mix(low.y + margin + total, high.y - margin - cap, at.y);

    // The list may already hold other quads; outline and shadow are to start from this text's own.
    const size_t first = quads.size();
    for (const auto& line : lines) {
        drawLine(quads, line, {low.x + (room.x - line.width * size) * at.x, baseline}, size);
        baseline -= step;
    }
    const TextStyle& style = look();
    if (style.outline > 0) Silhouette{style.outlineColour, style.outline * size}.putBeneath(quads, first);
    if (style.shadowColour.a > 0)
        Silhouette{style.shadowColour, 0, style.shadowSoftness * size, style.shadow * size}.putBeneath(quads, first);
}

void Text::drawLine(std::vector<Quad>& quads, const Paragraph::Line& line, vec2 pen, float size) {
    // Shared by all calls to save allocations, so two threads must not draw texts at once.
    static std::vector<uint32_t> order;
    words_.order(line, order);
    Quad quad;
    const uint32_t own = packColour(colour());
    for (const uint32_t index : order) {
        const Paragraph::Glyph& glyph = words_.glyphs()[index];
        const Letter& letter = glyph.font->letter(glyph.number);
        const vec2 start = pen + glyph.shift * size;
        // The pen moves on before anything is skipped, so that blanks and invisible glyphs keep
        // their room.
        pen.x += glyph.advance * size;
        const bool unseen = glyph.tinted && glyph.tint >> 24 == 0;
        if (letter.empty() || unseen) continue;
        quad.kind = letter.coloured ? Quad::Picture : Quad::Letter;
        quad.texture = letter.cell.texture;
        quad.picture = letter.cell.picture;
        quad.low = start + letter.low * size;
        quad.high = start + letter.high * size;
        quad.radius = letter.coloured ? 0 : (look().bolder + glyph.font->file().bolder) * size;
        // A tint changes only the colour. Alpha stays the text's own, so tinted words fade along
        // with the rest.
        quad.top = glyph.tinted ? (glyph.tint & 0xffffff) | (own & 0xff000000) : own;
        // Coloured pictures are drawn with white, which leaves their colours as they are, and only
        // take the alpha.
        if (letter.coloured) quad.top |= 0xffffff;
        quad.bottom = quad.top;
        quads.push_back(quad);
    }
}

}  // namespace engine
