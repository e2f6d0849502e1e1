#pragma once
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A place in a template file, for messages.
struct FilePlace {
    const std::string* file = nullptr;  // the Markup's own
    int line = 0;

    std::string text() const { return file ? *file + ":" + std::to_string(line) : std::string(); }
};

/// One template file as written.
class Markup {
public:
    Markup(std::string file, const std::string& text);

    pugi::xml_node root() const { return root_; }
    FilePlace place(pugi::xml_node element) const;
    /// An attribute of the root that the file uses as $name.
    bool isParameter(std::string_view attribute) const { return used_.contains(attribute); }

private:
    void noteUsed(pugi::xml_node element);

    std::string file_;
    pugi::xml_document document_;
    pugi::xml_node root_;
    std::vector<std::ptrdiff_t> lineEnds_;
    std::set<std::string, std::less<>> used_;
};

/// Calls for each $name or ${name} in a text: with what stands before it and with the name, at the end with the rest
/// and "".
template <class Visit>
void eachParameter(std::string_view text, Visit visit) {
    const auto isNamePart = [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; };
    size_t from = 0;
    for (size_t at = text.find('$'); at != text.npos; at = text.find('$', at + 1)) {
        const size_t begin = at + (text.substr(at).starts_with("${") ? 2 : 1);
        size_t end = begin;
        if (end >= text.size() || !std::isalpha(uint8_t(text[end]))) continue;
        while (end < text.size() && isNamePart(text[end])) ++end;
        visit(text.substr(from, at - from), text.substr(begin, end - begin));
        from = begin == at + 2 ? end + 1 : end;
    }
    visit(text.substr(std::min(from, text.size())), std::string_view());
}

}  // namespace engine
