#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

#include "engine/number/BigInt.h"
#include "engine/text/Culture.h"
#include "engine/time/DateTime.h"

namespace engine {

/// One value for formatText.
class FormatArgument {
public:
    template <std::integral T>
    FormatArgument(T value) : value_(BigInt(value)) {}
    FormatArgument(float value) : value_(value) {}
    FormatArgument(double value) : value_(value) {}
    FormatArgument(const BigInt& value) : value_(value) {}
    FormatArgument(DateTime value) : value_(value) {}
    FormatArgument(std::string_view value) : value_(value) {}
    FormatArgument(const std::string& value) : value_(std::string_view(value)) {}
    FormatArgument(const char* value) : value_(std::string_view(value)) {}

    std::string text(std::string_view form, const Culture& culture) const;

private:
    std::variant<BigInt, float, double, DateTime, std::string_view> value_;
};

std::string formatText(const Culture& culture, std::string_view pattern, std::initializer_list<FormatArgument> values);

/// Puts values into a pattern: formatText("{0} of {1:F2}", 5, 2.5). Forms after the colon: F0, F2 … fixed decimals;
/// 0.#, 0.## … at most so many; N0 … grouped; P2 … percent; yyyy MM dd HH mm ss for dates. Patterns come from
/// translators: a place without a value stays as it stands, and nothing throws.
template <class... Values>
std::string formatText(std::string_view pattern, const Values&... values) {
    return formatText(Culture::current(), pattern, {FormatArgument(values)...});
}
template <class... Values>
std::string formatInvariant(std::string_view pattern, const Values&... values) {
    return formatText(Culture::invariant(), pattern, {FormatArgument(values)...});
}

}  // namespace engine
