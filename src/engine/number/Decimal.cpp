/*
 * Reads and writes decimal fractions as a whole number and a count of places, so "12.50" is 1250
 * with 2 and keeps its last zero.
 */
#include "engine/number/Decimal.h"

#include <charconv>
#include <cmath>

namespace engine {

std::optional<Decimal> Decimal::parse(std::string_view text) {
    std::string digits(text);
    const size_t point = digits.find('.');
    if (point != std::string::npos) digits.erase(point, 1);
    // The point is already gone: "1250" has 4 digits, less its place 2. A second point would stop
    // from_chars early and refuse the text.
    const int decimals = point == std::string::npos ? 0 : int(digits.size() - point);
    int64_t number = 0;
    const auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (problem != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
    return Decimal(number, decimals);
}

double Decimal::toDouble() const { return double(digits_) / std::pow(10., decimals_); }

std::string Decimal::toString() const {
    std::string text = std::to_string(std::abs(digits_));
    if (decimals_ > 0) {
        // Leaves a digit before the point: 5 with 3 places becomes "0005", then "0.005".
        if (int(text.size()) <= decimals_) text.insert(0, size_t(decimals_) + 1 - text.size(), '0');
        text.insert(text.size() - size_t(decimals_), 1, '.');
    }
    return digits_ < 0 ? "-" + text : text;
}

}  // namespace engine
