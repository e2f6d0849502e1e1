#pragma once
#include <compare>
#include <cstdint>

namespace engine {

/// A length of time, down to the microsecond. Sums that are too long end at the longest span.
class TimeSpan {
public:
    constexpr TimeSpan() = default;
    static constexpr TimeSpan fromMicroseconds(int64_t count) { return TimeSpan(count); }
    /// Rounds to the nearest millisecond.
    static TimeSpan fromSeconds(double seconds);
    static TimeSpan fromMinutes(double minutes) { return fromSeconds(minutes * 60); }
    static TimeSpan fromHours(double hours) { return fromSeconds(hours * 3600); }
    static TimeSpan fromDays(double days) { return fromSeconds(days * 86400); }

    // The parts of "1 day 2 hours 3 minutes 4 seconds"; all are negative in a negative span.
    int days() const { return int(microseconds_ / 86'400'000'000); }
    int hours() const { return int(microseconds_ / 3'600'000'000 % 24); }
    int minutes() const { return int(microseconds_ / 60'000'000 % 60); }
    int seconds() const { return int(microseconds_ / 1'000'000 % 60); }
    int milliseconds() const { return int(microseconds_ / 1000 % 1000); }

    constexpr int64_t microseconds() const { return microseconds_; }
    double totalMilliseconds() const { return double(microseconds_) / 1e3; }
    double totalSeconds() const { return double(microseconds_) / 1e6; }
    double totalMinutes() const { return totalSeconds() / 60; }
    double totalHours() const { return totalSeconds() / 3600; }
    double totalDays() const { return totalSeconds() / 86400; }

    TimeSpan operator-() const { return TimeSpan() - *this; }
    friend TimeSpan operator+(TimeSpan a, TimeSpan b);
    friend TimeSpan operator-(TimeSpan a, TimeSpan b);
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;

private:
    explicit constexpr TimeSpan(int64_t count) : microseconds_(count) {}
    int64_t microseconds_ = 0;
};

}  // namespace engine
