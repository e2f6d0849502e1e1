/*
 * Fills a theme from one text file and then answers questions about it by name. The constructor
 * sends the lines through read, which goes by the first word and leaves texts and fonts to a
 * reader of their own. Those take properties in any order until the line is done. Any mistake ends
 * the whole loading with an exception.
 */
#include "engine/theme/Theme.h"

#include "engine/base/Error.h"
#include "engine/reflect/MathTypes.h"
#include "engine/theme/LineReader.h"

namespace engine {

// Being current lasts only for the reading; afterwards the former theme is back, so building one
// doesn't put it to use.
Theme::Theme(const std::filesystem::path& file) {
    // Lines use what stands above them.
    Theme* before = std::exchange(Single<Theme>::current, this);
    try {
        LineReader::eachLine(file, [this](LineReader& line) { read(line); });
    } catch (...) {
        // A constructor that throws leaves no object behind, so the pointer to it has to go before
        // the exception travels on.
        Single<Theme>::current = before;
        throw;
    }
    Single<Theme>::current = before;
}

const TextStyle& Theme::text(std::string_view name) const {
    const auto found = texts_.find(name);
    if (found == texts_.end()) throw InputError("the theme has no text style \"" + std::string(name) + "\"");
    return found->second;
}

const float* Theme::findSize(std::string_view name) const {
    const auto found = sizes_.find(name);
    return found == sizes_.end() ? nullptr : &found->second;
}

void Theme::read(LineReader& line) {
    if (line.take("colour")) {
        const std::string name(line.word());
        nameColour(name, line.colour());
    } else if (line.take("size")) {
        const std::string name(line.word());
        // The number is read before the entry is made, so "size gap gap" can't find its own fresh
        // zero.
        sizes_[name] = line.number();
    } else if (line.take("text")) {
        readText(line);
    } else if (line.take("font")) {
        readFont(line);
    } else {
        line.fail("expected colour, size, text or font");
    }
    if (!line.done()) line.fail("unexpected \"" + std::string(line.rest()) + "\"");
}

void Theme::readText(LineReader& line) {
    const std::string name(line.word());
    TextStyle style;
    // Copies a style that is already stored, so the base must stand further up; an unknown one
    // throws.
    if (line.take("from")) style = text(line.word());
    while (!line.done()) {
        if (line.take("size")) {
            style.size = line.number();
        } else if (line.take("smallest")) {
            style.smallest = line.number();
        } else if (line.take("line")) {
            style.lineHeight = line.number();
        } else if (line.take("colour")) {
            style.colour = line.colour();
        } else if (line.take("bolder")) {
            style.bolder = line.number();
        } else if (line.take("outline")) {
            style.outline = line.number();
            style.outlineColour = line.colour();
        } else if (line.take("shadow")) {
            style.shadow.x = line.number();
            style.shadow.y = line.number();
            style.shadowSoftness = line.number();
            style.shadowColour = line.colour();
        } else {
            line.fail("unknown property of a text: \"" + std::string(line.peek()) + "\"");
        }
    }
    // Stored only once the whole line is read. A repeated name replaces the earlier style
    // completely, unless the line began with "from" that name.
    texts_[name] = style;
}

void Theme::readFont(LineReader& line) {
    FontFile font{.file = std::string(line.word()), .language = {}};
    while (!line.done()) {
        if (line.take("face"))
            font.face = int(line.number());
        else if (line.take("bolder"))
            font.bolder = line.number();
        else if (line.take("scale"))
            font.scale = line.number();
        else if (line.take("language"))
            font.language = line.word();
        else
            line.fail("unknown property of a font: \"" + std::string(line.peek()) + "\"");
    }
    fonts_.push_back(font);
}

}  // namespace engine
