/*
 * Fills the places of a pattern with values written in a culture's style. formatText() finds the
 * places and hands each form to FormatArgument::text(), which chooses by the type of the value:
 * strings are copied, dates go to dateText(), numbers to a numberText(). Numbers are first written
 * with "." and without grouping; localized() then puts in the culture's marks, so the helpers
 * before it need to know only one notation.
 */
#include "engine/text/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

/// Only digits, "-" and "." go in; the culture's marks come out.
std::string localized(std::string digits, const Culture& culture, bool grouped = false) {
    const size_t point = std::min(digits.find('.'), digits.size());
    std::string fraction = digits.substr(point);
    if (!fraction.empty()) fraction.replace(0, 1, culture.decimalPoint);
    digits.resize(point);
    if (grouped)
        for (int at = int(point) - 3; at > (digits[0] == '-'); at -= 3) digits.insert(at, culture.groupMark);
    return digits + fraction;
}

template <class Number>
std::string fixed(Number number, int decimals) {
    // The largest double has 309 digits before the point; with sign, point and the 100 decimals
    // that parsed() allows, that makes 411 characters. A "0.#" form has no such limit, and one too
    // long for the buffer gives an empty text.
    char text[512];
    const auto [end, problem] = std::to_chars(text, text + sizeof text, number, std::chars_format::fixed, decimals);
    return problem == std::errc() ? std::string(text, end) : std::string();
}

std::string withoutTrailingZeros(std::string digits) {
    // Zeros of a whole number count: "100" must stay as it is.
    if (digits.find('.') == std::string::npos) return digits;
    digits.resize(digits.find_last_not_of('0') + 1);
    if (digits.ends_with('.')) digits.pop_back();
    // "3.00" has become "3" here, and a tiny negative number such as "-0.00" has become "-0",
    // which loses its sign.
    return digits == "-0" ? "0" : digits;
}

// A template, so that a float gets the fewest digits that identify a float: 0.1f gives "0.1",
// while as a double it would show its rounding error.
template <class Number>
std::string shortest(Number number) {
    const double size = std::abs(double(number));
    // Very large and very small numbers get an exponent instead of long rows of zeros: 250000.0
    // stays "250000", 1e15 becomes "1e+15".
    const auto form =
        size == 0 || (size >= 1e-5 && size < 1e15) ? std::chars_format::fixed : std::chars_format::scientific;
    char text[64];
    return std::string(text, std::to_chars(text, text + sizeof text, number, form).ptr);
}

/// "F2", "N0", "P1": a letter and a number of decimals.
struct Form {
    char letter = 0;  ///< 0: another form
    int decimals = 0;
};

Form parsed(std::string_view form) {
    if (form.size() < 2 || std::string_view("FNP").find(form[0]) == std::string_view::npos) return {};
    int decimals = -1;
    const auto [end, problem] = std::from_chars(form.data() + 1, form.data() + form.size(), decimals);
    // The number must fill the rest of the form, so "F2x" and "F-1" are both refused.
    if (problem != std::errc() || end != form.data() + form.size() || decimals < 0 || decimals > 100) return {};
    return {form[0], decimals};
}

template <class Number>
std::string numberText(Number number, std::string_view form, const Culture& culture) {
    // Has to come first, as std::to_chars would write "inf" or "nan".
    if (!std::isfinite(number)) return std::isnan(number) ? "NaN" : number < 0 ? "-∞" : "∞";
    // What follows "0." counts as decimals: "0.##" allows two, so 2.5 is written as "2.50" and cut
    // to "2.5".
    if (form.starts_with("0.#")) return localized(withoutTrailingZeros(fixed(number, int(form.size()) - 2)), culture);
    const auto [letter, decimals] = parsed(form);
    if (!letter) return localized(shortest(number), culture);
    const std::string digits =
        localized(fixed(letter == 'P' ? number * 100 : number, decimals), culture, letter != 'F');
    return letter == 'P' ? digits + "%" : digits;
}

std::string numberText(const BigInt& number, std::string_view form, const Culture& culture) {
    const auto [letter, decimals] = parsed(form);
    if (!letter) return number.toString();
    std::string digits = (letter == 'P' ? number * 100 : number).toString();
    // A whole number has no fraction, so its decimals are added as zeros and no digit is lost to
    // rounding: 1234 with "N2" gives "1,234.00".
    if (decimals > 0) digits += "." + std::string(decimals, '0');
    return localized(digits, culture, letter != 'F') + (letter == 'P' ? "%" : "");
}

std::string dateText(DateTime time, std::string_view form) {
    const std::pair<std::string_view, int> parts[] = {{"yyyy", time.year()}, {"MM", time.month()},
                                                      {"dd", time.day()},    {"HH", time.hour()},
                                                      {"mm", time.minute()}, {"ss", time.second()}};
    std::string text;
    while (!form.empty()) {
        const auto* part = std::find_if(std::begin(parts), std::end(parts),
                                        [&](const auto& each) { return form.starts_with(each.first); });
        // Characters that start no part are copied singly. Case matters: "MM" is the month, "mm"
        // the minute.
        if (part == std::end(parts)) {
            text += form[0];
            form.remove_prefix(1);
            continue;
        }
        const std::string digits = std::to_string(part->second);
        // Pads to the width of the part, so month 3 gives "03"; the minimum keeps the subtraction
        // from wrapping when there are more digits than letters.
        text.append(part->first.size() - std::min(part->first.size(), digits.size()), '0').append(digits);
        form.remove_prefix(part->first.size());
    }
    return text;
}

}  // namespace

std::string FormatArgument::text(std::string_view form, const Culture& culture) const {
    if (const auto* plain = std::get_if<std::string_view>(&value_)) return std::string(*plain);
    if (const auto* time = std::get_if<DateTime>(&value_))
        return dateText(*time, form.empty() ? std::string_view(culture.shortDate) : form);
    if (const auto* whole = std::get_if<BigInt>(&value_)) return numberText(*whole, form, culture);
    if (const auto* single = std::get_if<float>(&value_)) return numberText(*single, form, culture);
    return numberText(std::get<double>(value_), form, culture);
}

std::string formatText(const Culture& culture, std::string_view pattern, std::initializer_list<FormatArgument> values) {
    std::string result;
    while (!pattern.empty()) {
        const size_t open = std::min(pattern.find('{'), pattern.size());
        result += pattern.substr(0, open);
        pattern.remove_prefix(open);
        const size_t close = pattern.find('}');
        // Also the normal way out when no "{" is left, since the pattern is empty then.
        if (close == std::string_view::npos) return result.append(pattern);
        const std::string_view place = pattern.substr(1, close - 1);
        size_t index = values.size();
        const auto [end, problem] = std::from_chars(place.data(), place.data() + place.size(), index);
        const std::string_view form = place.substr(size_t(end - place.data()));
        // Only the one brace is copied before the search goes on, so "{{0}" with the value 5 gives
        // "{5".
        if (problem != std::errc() || index >= values.size() || !(form.empty() || form[0] == ':')) {
            result += '{';  // no place of ours; there may be one further on
            pattern.remove_prefix(1);
            continue;
        }
        // Drops the colon, if there is one. The inserted text is not searched for places.
        result += values.begin()[index].text(form.substr(!form.empty()), culture);
        pattern.remove_prefix(close + 1);
    }
    return result;
}

}  // namespace engine
