/*
 * The slow side of the whole numbers: the header computes in 128 bits and hands over to compute
 * when that overflows, an operand is already large, or the divisor is 0 or -1. Both sides are then
 * widened to the library's type, and ofNumber brings the result back to 128 bits where it fits, so
 * that memory is owned only beyond them.
 */
#include "engine/number/BigInt.h"

#include <algorithm>
#include <boost/multiprecision/cpp_int.hpp>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace engine {
namespace {

using Number = boost::multiprecision::cpp_int;

// Reading takes time with the square of the length, and some texts come from other players. The longest amount that
// can be shown has some 2000 digits.
constexpr size_t MostDigits = 50000;

}  // namespace

struct BigInt::Large {
    Number value;
};

namespace {

// A template because BigInt::Large is private: the type is deduced here and never named.
template <class Large>
Number wide(__int128 small, const Large* large) {
    return large ? large->value : Number(small);
}

}  // namespace

BigInt::Large* BigInt::clone(const Large& large) { return new Large(large); }
void BigInt::destroy(Large* large) { delete large; }

template <class Number>
BigInt BigInt::ofNumber(Number value) {
    static const Number highest = (Number(1) << 127) - 1;
    if (value >= -highest && value <= highest) return ofSmall(value.template convert_to<Small>());
    BigInt made;
    made.large_ = new Large{std::move(value)};
    return made;
}

// Small operands also come here for the divisors 0, which throws, and -1, since -2^127 / -1 is
// 2^127 and too big for 128 bits.
BigInt BigInt::compute(char operation, const BigInt& a, const BigInt& b) {
    Number left = wide(a.small_, a.large_);
    const Number right = wide(b.small_, b.large_);
    if ((operation == '/' || operation == '%') && right == 0) throw std::domain_error("an amount was divided by 0");
    switch (operation) {
        case '+':
            left += right;
            break;
        case '-':
            left -= right;
            break;
        case '*':
            left *= right;
            break;
        case '/':
            left /= right;
            break;
        default:
            left %= right;
    }
    return ofNumber(std::move(left));
}

// Widening makes the form irrelevant: -2^127 can lie in small_ after a subtraction, but in large_
// when it comes from ofNumber.
std::strong_ordering BigInt::compare(const BigInt& a, const BigInt& b) {
    return wide(a.small_, a.large_).compare(wide(b.small_, b.large_)) <=> 0;
}

std::optional<BigInt> BigInt::parse(std::string_view digits) {
    const bool negative = digits.starts_with('-');
    std::string_view plain = digits.substr(negative);
    if (plain.empty() || plain.size() > MostDigits ||
        !std::all_of(plain.begin(), plain.end(), [](char c) { return c >= '0' && c <= '9'; }))
        return std::nullopt;
    int64_t small = 0;
    // The text is known to be digits, so only a value beyond 64 bits fails here. Zeros alone
    // succeed, so some digit is left below once the leading ones are gone.
    if (std::from_chars(digits.data(), digits.data() + digits.size(), small).ec == std::errc()) return BigInt(small);
    plain.remove_prefix(std::min(plain.find_first_not_of('0'), plain.size()));  // a leading 0 would mean octal
    Number large{std::string(plain)};
    return ofNumber(negative ? Number(-large) : std::move(large));
}

BigInt BigInt::fromDouble(double value) {
    if (!std::isfinite(value)) throw std::domain_error("no amount can be made of an infinite or undefined number");
    if (std::abs(value) < 9.2e18) return int64_t(value);
    // Every double of this size is whole: 64 bits and a power of two.
    int exponent = 0;
    // frexp gives a fraction from 0.5 up to 1, whose 53 bits are whole once shifted by 62. For
    // 2^64 it gives 0.5 and 65, so 2^61 * 2^3. From 9.2e18 on the exponent is at least 63, so pow
    // gets no negative one.
    const int64_t bits = int64_t(std::ldexp(std::frexp(value, &exponent), 62));
    return bits * pow(2, exponent - 62);
}

// Multiplies the squares that the exponent's bits ask for: 5 is 101 in binary, so base * base^4.
// The exponent 0 gives 1 for every base.
BigInt BigInt::pow(const BigInt& base, int exponent) {
    if (exponent < 0) throw std::domain_error("an amount was raised to a negative power");
    BigInt result = 1;
    for (BigInt square = base; exponent > 0; exponent >>= 1) {
        if (exponent & 1) result *= square;
        // Spares the square behind the last bit, which would be the largest and go unused.
        if (exponent > 1) square *= square;
    }
    return result;
}

std::string BigInt::toString() const {
    if (!large_ && small_ == int64_t(small_)) return std::to_string(int64_t(small_));
    return wide(small_, large_).str();
}

double BigInt::largeToDouble() const { return large_->value.convert_to<double>(); }

int64_t BigInt::toInt64() const {
    using Limits = std::numeric_limits<int64_t>;
    // The sign is enough, as large_ holds only values far outside 64 bits.
    if (large_) return large_->value < 0 ? Limits::min() : Limits::max();
    return int64_t(std::clamp<Small>(small_, Limits::min(), Limits::max()));
}

int32_t BigInt::toInt32() const {
    using Limits = std::numeric_limits<int32_t>;
    return int32_t(std::clamp<int64_t>(toInt64(), Limits::min(), Limits::max()));
}

std::string toText(const BigInt& number) { return number.toString(); }

// Leaves `number` untouched when the text is refused.
bool fromText(std::string_view text, BigInt& number) {
    auto read = BigInt::parse(text);
    if (read) number = std::move(*read);
    return read.has_value();
}

}  // namespace engine
