/*
 * Parses a template's text once and prepares two lookups: the line an element stands on, found
 * from the sorted offsets of the line breaks, and the names that attributes use as parameters.
 */
#include "engine/templates/Markup.h"

#include "engine/base/Error.h"

namespace engine {

Markup::Markup(std::string file, const std::string& text) : file_(std::move(file)) {
    for (size_t end = text.find('\n'); end != text.npos; end = text.find('\n', end + 1))
        lineEnds_.push_back(std::ptrdiff_t(end));
    const auto fail = [&](std::ptrdiff_t offset, const std::string& what) {
        const auto line = std::lower_bound(lineEnds_.begin(), lineEnds_.end(), offset) - lineEnds_.begin() + 1;
        throw InputError(file_ + ":" + std::to_string(line) + ": " + what);
    };
    const pugi::xml_parse_result result = document_.load_buffer(text.data(), text.size());
    if (!result) fail(result.offset, result.description());
    root_ = document_.document_element();
    if (std::string_view(root_.name()) != "template") fail(0, "the file must hold one <template>");
    noteUsed(root_);
}

FilePlace Markup::place(pugi::xml_node element) const {
    const auto before = std::lower_bound(lineEnds_.begin(), lineEnds_.end(), element.offset_debug());
    return {&file_, int(before - lineEnds_.begin()) + 1};
}

void Markup::noteUsed(pugi::xml_node element) {
    for (pugi::xml_attribute attribute : element.attributes())
        eachParameter(attribute.value(), [&](std::string_view, std::string_view name) {
            if (!name.empty()) used_.emplace(name);
        });
    for (pugi::xml_node child : element.children()) noteUsed(child);
}

}  // namespace engine
