#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

/// Reads the words of one line of a plain text file: theme, sprites. Mistakes name the file and the line.
class LineReader {
public:
    LineReader(std::string_view line, std::string place) : rest_(line), place_(std::move(place)) { skip(); }

    bool done() const { return rest_.empty(); }
    std::string_view peek() const;
    std::string_view word();
    bool take(std::string_view word);  ///< skips the word when it comes next
    float number();                    ///< a number or the name of a size in the theme
    bool hasNumber() const;
    Colour colour();  ///< "#RRGGBB" or the name of a colour in the theme
    bool hasColour() const;
    std::string_view rest() const { return rest_; }
    [[noreturn]] void fail(std::string_view problem) const;

    /// Calls for every line that says something; "#" alone or before a blank begins a remark.
    static void eachLine(const std::filesystem::path& file, const std::function<void(LineReader&)>& read);

private:
    void skip();

    std::string_view rest_;
    std::string place_;
};

}  // namespace engine
