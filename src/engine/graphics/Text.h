#pragma once
#include "engine/letters/Paragraph.h"
#include "engine/theme/Theme.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Words.h"

namespace engine {

/// Words and numbers in one of the theme's text styles. Texts that don't fit their rectangle shrink.
class Text : public Graphic {
public:
    Text();

    std::string style = "text";
    float size = 0;  ///< 0: the style's
    Corner align;    ///< the middle unless given; left and right change places in languages read from the right
    bool wrap = true;
    bool shrink = true;
    bool ellipsis = false;  ///< ends with three dots where it is too long

    const std::string& text() const { return text_; }
    void setText(std::string_view value);
    void paint(DrawList& list) override;
    float preferredSize(Axis axis, float width) const override;

    /// How the words come out in the present rectangle.
    struct Fit {
        float size;
        bool shrunk;
        bool overflows;  ///< at their smallest they still reach beyond it, or a word is broken apart
    };
    Fit fit() const;

    static void describe(Fields<Text>& f);

    void onCreate() override;

private:
    const TextStyle& look() const;
    const Paragraph& words() const;
    float wantedSize() const { return size > 0 ? size : look().size; }
    bool fits(float size, vec2 room) const;
    float fittingSize(vec2 room) const;
    void drawLine(std::vector<Quad>& quads, const Paragraph::Line& line, vec2 pen, float size);
    void cutToFit(float room);

    std::string text_;
    mutable Paragraph words_;
    mutable std::string shaped_;  // what words_ holds
    mutable const TextStyle* look_ = nullptr;
};

}  // namespace engine
