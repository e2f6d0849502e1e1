/*
 * Reads text files line by line and word by word. eachLine() cuts off remarks and passes a reader
 * for each line that has something left; the callback then takes words, numbers and colours from
 * the front. word() also skips the blanks behind a word, so that peek() finds the next one at the
 * start. Errors carry the file and line number.
 */
#include "engine/theme/LineReader.h"

#include <charconv>
#include <fstream>

#include "engine/base/Error.h"
#include "engine/reflect/MathTypes.h"
#include "engine/theme/Theme.h"

namespace engine {

namespace {

// With "\r", files with Windows line ends read the same.
const char* const Blanks = " \t\r";

bool readNumber(std::string_view word, float& number) {
    const auto [end, problem] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The number must be the whole word; anything else, such as "12px", is looked up as the name
    // of a size in the theme, if there is one.
    if (problem == std::errc() && end == word.data() + word.size()) return true;
    const float* size = has<Theme>() ? the<Theme>().findSize(word) : nullptr;
    if (size) number = *size;
    return size;
}

}  // namespace

void LineReader::skip() {
    const size_t next = rest_.find_first_not_of(Blanks);
    rest_.remove_prefix(next == std::string_view::npos ? rest_.size() : next);
}

std::string_view LineReader::peek() const { return rest_.substr(0, rest_.find_first_of(Blanks)); }

std::string_view LineReader::word() {
    if (done()) fail("something is missing at the end");
    const std::string_view word = peek();
    rest_.remove_prefix(word.size());
    skip();
    return word;
}

bool LineReader::take(std::string_view word) {
    // Compares whole words, so "in" does not match "inner".
    if (peek() != word) return false;
    this->word();
    return true;
}

bool LineReader::hasNumber() const {
    float number;
    return readNumber(peek(), number);
}

float LineReader::number() {
    float number = 0;
    const std::string_view text = word();
    if (!readNumber(text, number)) fail("\"" + std::string(text) + "\" is no number");
    return number;
}

bool LineReader::hasColour() const {
    Colour colour;
    return fromText(peek(), colour);
}

Colour LineReader::colour() {
    Colour colour;
    const std::string_view text = word();
    if (!fromText(text, colour)) fail("\"" + std::string(text) + "\" is no colour");
    return colour;
}

void LineReader::fail(std::string_view problem) const { throw InputError(place_ + ": " + std::string(problem)); }

void LineReader::eachLine(const std::filesystem::path& file, const std::function<void(LineReader&)>& read) {
    std::ifstream stream(file);
    if (!stream) throw InputError("cannot read " + file.string());
    std::string text;
    for (int number = 1; std::getline(stream, text); ++number) {
        // Inside a line a remark needs a blank on both sides of its "#", which leaves a word like
        // "#ff0000" intact. At the very start of a line "#" alone is enough.
        const size_t remark = text.starts_with('#') ? 0 : text.find(" # ");
        // The reader looks into text, which the next line overwrites, so a callback must copy
        // words that it wants to keep.
        LineReader line(std::string_view(text).substr(0, remark), file.string() + ":" + std::to_string(number));
        if (!line.done()) read(line);
    }
}

}  // namespace engine
