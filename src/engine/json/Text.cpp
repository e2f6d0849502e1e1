/*
 * Writes JSON texts and numbers into strings, and reads JSON through a Cursor that moves one
 * pointer over a borrowed text. The readers skip blanks with peek(), check what stands there and
 * step past it, or leave through fail(), which works out the place from at_. Arrays and objects
 * hold a Nesting on the stack while they are read, so the depth also falls when an exception
 * unwinds. Texts come back as views, either into the source or into the shared buffer unescaped_,
 * so a caller copies what it wants to keep.
 */
#include "engine/json/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/json/Json.h"

namespace engine::json {
namespace {

// Some texts come from other players.
constexpr size_t LongestText = 8 << 20;
// Each level costs stack in the recursive readers. With 64 brackets open, the next one fails.
constexpr int DeepestNesting = 64;

bool isDigit(char c) { return c >= '0' && c <= '9'; }

// The first byte tells the length and every further one carries six bits: 0x20ac becomes e2 82 ac.
void appendUtf8(std::string& out, uint32_t code) {
    if (code < 0x80) {
        out += char(code);
    } else if (code < 0x800) {
        out += {char(0xc0 | code >> 6), char(0x80 | (code & 0x3f))};
    } else if (code < 0x10000) {
        out += {char(0xe0 | code >> 12), char(0x80 | (code >> 6 & 0x3f)), char(0x80 | (code & 0x3f))};
    } else {
        out += {char(0xf0 | code >> 18), char(0x80 | (code >> 12 & 0x3f)), char(0x80 | (code >> 6 & 0x3f)),
                char(0x80 | (code & 0x3f))};
    }
}

template <class Number>
void appendShortest(std::string& out, Number number) {
    // to_chars would write "inf" or "nan" here, which no JSON reader has to accept.
    if (!std::isfinite(number)) {
        out += "null";  // JSON has no other word; reading keeps the constructor's value
        return;
    }
    // The longest shortest form of a double has 24 characters, so to_chars cannot run out of room.
    char digits[32];
    out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

}  // namespace

void appendQuoted(std::string& out, std::string_view text) {
    out += '"';
    size_t start = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        // Unsigned, because a signed char would make the bytes of UTF-8 letters negative and
        // escape them as control characters.
        const uint8_t c = uint8_t(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        // Plain characters are copied as whole runs; start marks where the next run begins, just
        // after the escaped one.
        out.append(text, start, i - start);
        start = i + 1;
        // The two strings run in parallel: a line break is at place 4 of the first, and place 4 of
        // the second holds its letter n.
        static constexpr std::string_view named = "\"\\\b\f\n\r\t", names = "\"\\bfnrt";
        const size_t name = named.find(char(c));
        if (name != std::string_view::npos) {
            out += {'\\', names[name]};
        } else {
            static constexpr char hex[] = "0123456789abcdef";
            out.append("\\u00").append({hex[c >> 4], hex[c & 15]});
        }
    }
    out.append(text, start).append("\"");
}

void appendNumber(std::string& out, float number) { appendShortest(out, number); }
void appendNumber(std::string& out, double number) { appendShortest(out, number); }

Cursor::Cursor(std::string_view text) : text_(text), at_(text.data()), end_(text.data() + text.size()) {
    if (text.size() > LongestText) fail("the text is too long");
}

Cursor::Nesting::Nesting(Cursor& cursor) : owner(cursor) {
    // Checked before counting, since a constructor that throws gets no destructor call to take the
    // count back.
    if (cursor.depth_ == DeepestNesting) cursor.fail("nested too deeply");
    ++cursor.depth_;
}

void Cursor::fail(const std::string& problem) const {
    const std::string_view before(text_.data(), size_t(at_ - text_.data()));
    const auto line = 1 + std::count(before.begin(), before.end(), '\n');
    const size_t column = before.size() - (before.rfind('\n') + 1) + 1;  // npos + 1 is 0
    throw JsonError("line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + problem);
}

void Cursor::takeWord(std::string_view word) {
    peek();
    // The length is compared first so that the view cannot reach past the end.
    if (size_t(end_ - at_) < word.size() || std::string_view(at_, word.size()) != word) fail("expected a value");
    at_ += word.size();
}

bool Cursor::takeNull() {
    if (peek() != 'n') return false;
    takeWord("null");
    return true;
}

bool Cursor::flag() {
    const char first = peek();
    if (first != 't' && first != 'f') fail("expected true or false");
    takeWord(first == 't' ? "true" : "false");
    return first == 't';
}

std::string_view Cursor::number() {
    peek();
    const char* start = at_;
    // Takes at least one digit, so "-", "1." and "1e" all fail, at the place where the digit was
    // due.
    const auto digits = [&] {
        if (at_ == end_ || !isDigit(*at_)) fail("expected a number");
        while (at_ != end_ && isDigit(*at_)) ++at_;
    };
    if (at_ != end_ && *at_ == '-') ++at_;
    digits();
    if (at_ != end_ && *at_ == '.') {
        ++at_;
        digits();
    }
    if (at_ != end_ && (*at_ == 'e' || *at_ == 'E')) {
        ++at_;
        if (at_ != end_ && (*at_ == '+' || *at_ == '-')) ++at_;
        digits();
    }
    return {start, size_t(at_ - start)};
}

std::string_view Cursor::text() {
    if (peek() != '"') fail("expected a text");
    const char* start = ++at_;
    while (at_ != end_ && *at_ != '"' && *at_ != '\\') ++at_;
    // Without escapes the view points into the source and nothing is copied. The increment steps
    // over the closing quote but leaves it out of the length.
    if (at_ != end_ && *at_ == '"') return {start, size_t(at_++ - start)};
    // The first backslash moves the text into the buffer, which overwrites whatever an earlier
    // view into it showed.
    unescaped_.assign(start, at_);
    while (at_ != end_ && *at_ != '"') {
        if (*at_ == '\\')
            unescape();
        else
            unescaped_ += *at_++;
    }
    if (at_ == end_) fail("a text has no end");
    ++at_;
    return unescaped_;
}

void Cursor::unescape() {
    const auto unit = [this]() -> uint32_t {  // what follows "\u"
        uint32_t code = 0;
        const char* from = at_ + 2;
        // from_chars stops at the first character that is no hex digit, so reaching from + 4
        // proves that all four were.
        if (end_ - at_ < 6 || std::from_chars(from, from + 4, code, 16).ptr != from + 4) fail("bad \\u escape");
        at_ += 6;
        return code;
    };
    if (end_ - at_ < 2) fail("a text has no end");
    if (at_[1] == 'u') {
        uint32_t code = unit();
        if (code >= 0xd800 && code < 0xdc00 && end_ - at_ >= 2 && at_[0] == '\\' && at_[1] == 'u') {
            // Kept so that a second escape that is no lower half can be read again as a character
            // of its own.
            const char* second = at_;
            const uint32_t low = unit();
            if (low >= 0xdc00 && low < 0xe000)
                code = 0x10000 + ((code - 0xd800) << 10) + (low - 0xdc00);
            else
                at_ = second;
        }
        if (code >= 0xd800 && code < 0xe000) code = 0xfffd;  // half a character
        appendUtf8(unescaped_, code);
        return;
    }
    static constexpr std::string_view names = "\"\\/bfnrt", named = "\"\\/\b\f\n\r\t";
    const size_t name = names.find(at_[1]);
    if (name == std::string_view::npos) fail("unknown escape in a text");
    unescaped_ += named[name];
    at_ += 2;
}

std::string_view Cursor::raw() {
    const char first = peek();
    // Taken after peek(), so leading blanks stay out of the view. The usual readers then find the
    // end, which means a skipped value is checked as strictly as one that is used.
    const char* start = at_;
    if (first == '{')
        object([this](std::string_view) { skip(); });
    else if (first == '[')
        array([this] { skip(); });
    else if (first == '"')
        text();
    else if (first == 't' || first == 'f')
        flag();
    else if (!takeNull())
        number();
    return {start, size_t(at_ - start)};
}

void Cursor::expectEnd() {
    // peek() also gives 0 for a zero byte inside the text, so the place is compared as well.
    if (peek() || at_ != end_) fail("something follows the value");
}

}  // namespace engine::json
