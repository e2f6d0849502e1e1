#pragma once
#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/number/BigInt.h"
#include "engine/time/TimeSpan.h"

namespace Runtime {

/// Numbers and times as short display texts and back, and the common conversions of texts.
struct StringExtensions {
    /// "1.5K", "2.3M", "4aa". Machines ask for the invariant form, players get their own decimal point.
    static std::string ParseToString(engine::BigInt value, bool invariant = false);
    /// Reads such a text; throws when its number part is no number.
    static engine::BigInt ParseToBigInteger(std::string_view value);

    static std::string SnakeCase(std::string_view value);
    static std::string KebabCase(std::string_view value);
    static engine::Colour GetColor(std::string_view colour);  ///< white when unreadable

    // "2d 3h", "3h 4m" or "4m 5s".
    static std::string GetFormatedTime(engine::TimeSpan time);
    static std::string GetFormatedTime(double seconds) {
        return GetFormatedTime(engine::TimeSpan::fromSeconds(seconds));
    }
    // The same with every part.
    static std::string GetFormartedTimeFull(engine::TimeSpan time);
    static std::string GetFormatedTimeFull(double seconds) {
        return GetFormartedTimeFull(engine::TimeSpan::fromSeconds(seconds));
    }
    /// In the largest unit that fits exactly: "2week", "3day", "90min".
    static std::string GetFormatedDuration(engine::TimeSpan time);
    static std::string GetUppercaseDurationInDays(int durationInDays);

    /// Lines of at most `chunkSize` letters.
    static std::string GenerateNameBreak(std::string_view name, int chunkSize);
    static std::string GenerateRandomString(int length);
    static std::string GenerateSHA256NonceFromRawNonce(std::string_view rawNonce);
};

struct NumberExtensions {
    static std::string GetFormatNumber(const engine::BigInt& number) { return StringExtensions::ParseToString(number); }
};

}  // namespace Runtime
