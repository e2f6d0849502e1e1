#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// An exact amount of money: 4.99 is 499 with two decimals.
class Decimal {
public:
    Decimal() = default;
    Decimal(int64_t digits, int decimals) : digits_(digits), decimals_(decimals) {}
    static std::optional<Decimal> parse(std::string_view text);  ///< "4.99"

    double toDouble() const;
    float toFloat() const { return float(toDouble()); }
    std::string toString() const;

private:
    int64_t digits_ = 0;
    int decimals_ = 0;
};

}  // namespace engine
