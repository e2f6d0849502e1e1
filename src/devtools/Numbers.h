#pragma once
#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

namespace Runtime {

/// A number as somebody typed it: blanks around it and a sign are fine. None for anything else, or beyond its range.
template <class T>
std::optional<T> TypedNumber(std::string_view text) {
    constexpr const char* Blanks = " \t\r\n";
    const size_t first = text.find_first_not_of(Blanks);
    if (first == text.npos) return {};
    text = text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (failure != std::errc() || end != text.data() + text.size() || !std::isfinite(double(value))) return {};
    return value;
}

}  // namespace Runtime
