#pragma once
// The grammar of JSON, for everything that reads or writes it.
#include <string>
#include <string_view>

namespace engine::json {

void appendQuoted(std::string& out, std::string_view text);
/// The shortest digits that read back to the same number.
void appendNumber(std::string& out, float number);
void appendNumber(std::string& out, double number);

/// Steps through a JSON text. Every mismatch throws a JsonError that names the line and column.
class Cursor {
public:
    explicit Cursor(std::string_view text);

    /// The first character of the next value, member or bracket; 0 at the end.
    char peek() {
        while (at_ != end_ && (*at_ == ' ' || *at_ == '\n' || *at_ == '\r' || *at_ == '\t')) ++at_;
        return at_ == end_ ? '\0' : *at_;
    }
    /// Steps over a character if it comes next.
    bool take(char expected) {
        if (peek() != expected) return false;
        ++at_;
        return true;
    }
    void expect(char expected) {
        if (!take(expected)) fail(std::string("expected \"") + expected + "\"");
    }
    bool takeNull();

    bool flag();
    std::string_view number();  ///< the digits as written
    /// A quoted text. The view holds until the next one is read.
    std::string_view text();
    std::string_view raw();  ///< any value as written
    void skip() { raw(); }
    void expectEnd();

    const char* place() const { return at_; }
    void returnTo(const char* place) { at_ = place; }

    /// Calls `item()` for each item of the array that comes next.
    template <class Item>
    void array(Item item) {
        const Nesting nesting(*this);
        expect('[');
        if (take(']')) return;
        do item();
        while (take(','));
        expect(']');
    }
    /// Calls `member(name)` for each member of the object that comes next; it must read the value.
    template <class Member>
    void object(Member member) {
        const Nesting nesting(*this);
        expect('{');
        if (take('}')) return;
        do {
            const std::string_view name = text();
            expect(':');
            member(name);
        } while (take(','));
        expect('}');
    }

    [[noreturn]] void fail(const std::string& problem) const;

private:
    struct Nesting {
        explicit Nesting(Cursor& cursor);
        ~Nesting() { --owner.depth_; }
        Cursor& owner;
    };
    void takeWord(std::string_view word);
    void unescape();

    std::string_view text_;
    const char* at_;
    const char* end_;
    int depth_ = 0;
    std::string unescaped_;
};

}  // namespace engine::json
