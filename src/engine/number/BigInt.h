#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

/// A whole number of any size, for amounts. Up to 128 bits, which hold an amount of 18 digits times any factor in fixed
/// point, it is a plain integer; only beyond that it owns memory.
class BigInt {
    using Small = __int128;

public:
    BigInt() = default;
    template <std::integral T>
    BigInt(T value) : small_(value) {}
    /// Drops the fraction. Infinity and not-a-number throw.
    template <std::floating_point T>
    explicit BigInt(T value) : BigInt(fromDouble(value)) {}
    BigInt(const BigInt& other) : small_(other.small_), large_(other.large_ ? clone(*other.large_) : nullptr) {}
    BigInt(BigInt&& other) noexcept
        : small_(std::exchange(other.small_, 0)), large_(std::exchange(other.large_, nullptr)) {}
    BigInt& operator=(BigInt other) noexcept {
        std::swap(small_, other.small_);
        std::swap(large_, other.large_);
        return *this;
    }
    ~BigInt() {
        if (large_) destroy(large_);
    }

    /// Decimal digits, "-" in front of a negative one; nothing else is accepted.
    static std::optional<BigInt> parse(std::string_view digits);
    static BigInt fromDouble(double value);
    static BigInt pow(const BigInt& base, int exponent);

    std::string toString() const;
    // Narrowing ends at the lowest and highest value of the target.
    double toDouble() const { return large_ ? largeToDouble() : double(small_); }
    float toFloat() const { return large_ ? float(largeToDouble()) : float(small_); }
    int64_t toInt64() const;
    int32_t toInt32() const;

    BigInt operator-() const { return BigInt() - *this; }
    friend BigInt operator+(const BigInt& a, const BigInt& b) {
        Small sum;
        if (a.large_ || b.large_ || __builtin_add_overflow(a.small_, b.small_, &sum)) return compute('+', a, b);
        return ofSmall(sum);
    }
    friend BigInt operator-(const BigInt& a, const BigInt& b) {
        Small difference;
        if (a.large_ || b.large_ || __builtin_sub_overflow(a.small_, b.small_, &difference)) return compute('-', a, b);
        return ofSmall(difference);
    }
    friend BigInt operator*(const BigInt& a, const BigInt& b) {
        Small product;
        if (a.large_ || b.large_ || __builtin_mul_overflow(a.small_, b.small_, &product)) return compute('*', a, b);
        return ofSmall(product);
    }
    /// Truncates toward zero. A zero divisor throws std::domain_error.
    friend BigInt operator/(const BigInt& a, const BigInt& b) {
        return plainDivision(a, b) ? ofSmall(a.small_ / b.small_) : compute('/', a, b);
    }
    /// Has the sign of the dividend.
    friend BigInt operator%(const BigInt& a, const BigInt& b) {
        return plainDivision(a, b) ? ofSmall(a.small_ % b.small_) : compute('%', a, b);
    }
    BigInt& operator+=(const BigInt& other) { return *this = *this + other; }
    BigInt& operator-=(const BigInt& other) { return *this = *this - other; }
    BigInt& operator*=(const BigInt& other) { return *this = *this * other; }
    BigInt& operator/=(const BigInt& other) { return *this = *this / other; }
    BigInt& operator%=(const BigInt& other) { return *this = *this % other; }
    BigInt& operator++() { return *this += 1; }
    BigInt& operator--() { return *this -= 1; }

    friend bool operator==(const BigInt& a, const BigInt& b) { return (a <=> b) == 0; }
    friend std::strong_ordering operator<=>(const BigInt& a, const BigInt& b) {
        return a.large_ || b.large_ ? compare(a, b) : a.small_ <=> b.small_;
    }

private:
    struct Large;  // the big-number library stays out of this header

    static Large* clone(const Large& large);
    static void destroy(Large* large);
    static BigInt ofSmall(Small value) {
        BigInt made;
        made.small_ = value;
        return made;
    }
    template <class Number>
    static BigInt ofNumber(Number value);  ///< of the library's type
    static BigInt compute(char operation, const BigInt& a, const BigInt& b);
    static std::strong_ordering compare(const BigInt& a, const BigInt& b);
    static bool plainDivision(const BigInt& a, const BigInt& b) {
        return !a.large_ && !b.large_ && b.small_ != 0 && b.small_ != -1;
    }
    double largeToDouble() const;

    Small small_ = 0;
    Large* large_ = nullptr;  ///< only for values that 128 bits can't hold
};

/// The text forms for saves, tables and templates.
std::string toText(const BigInt& number);
bool fromText(std::string_view text, BigInt& number);

}  // namespace engine

template <>
struct std::hash<engine::BigInt> {
    size_t operator()(const engine::BigInt& number) const { return std::hash<int64_t>()(number.toInt64()); }
};
