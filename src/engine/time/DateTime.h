#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time/TimeSpan.h"

namespace engine {

/// A date with its time of day, from the year 1 to 9999, and what its clock face means. The zero value,
/// 0001-01-01 00:00:00, is the "never" of all saved documents, and so is the rest of that day: no time zone makes a
/// date of it. Sums beyond either end stay at that end.
class DateTime {
public:
    enum class Mark : uint8_t {
        None,  ///< compares by its face; counts as local time when it is converted
        Utc,
        Local
    };

    constexpr DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Mark mark = Mark::None);
    /// None for a day that doesn't exist.
    static std::optional<DateTime> tryMake(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                                           Mark mark = Mark::None);
    static DateTime fromMicroseconds(int64_t sinceYearOne, Mark mark);
    static DateTime fromUnixSeconds(int64_t seconds);

    static DateTime utcNow();
    static DateTime localNow();
    /// Replaces the device's clock, for hours of play in seconds; an empty one brings the real clock back. The source
    /// answers a UTC time.
    static void setClock(std::function<DateTime()> clock);

    DateTime toUtc() const;
    DateTime toLocal() const;
    DateTime marked(Mark mark) const { return fromMicroseconds(microseconds_, mark); }  ///< the same face
    int64_t unixSeconds() const;                                                        ///< rounded down
    int64_t unixMilliseconds() const;

    int year() const;
    int month() const;
    int day() const;
    int hour() const { return timeOfDay().hours(); }
    int minute() const { return timeOfDay().minutes(); }
    int second() const { return timeOfDay().seconds(); }
    int dayOfYear() const;  ///< from 1
    int dayOfWeek() const;  ///< from Sunday, 0
    DateTime date() const;  ///< midnight
    TimeSpan timeOfDay() const;

    Mark mark() const { return mark_; }
    int64_t microseconds() const { return microseconds_; }

    friend DateTime operator+(DateTime time, TimeSpan span);
    friend DateTime operator-(DateTime time, TimeSpan span) { return time + -span; }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    // Utc against Local goes by the instant, everything else by the face.
    friend TimeSpan operator-(DateTime a, DateTime b);
    friend bool operator==(DateTime a, DateTime b) { return (a <=> b) == 0; }
    friend std::strong_ordering operator<=>(DateTime a, DateTime b);

private:
    constexpr DateTime(int64_t microseconds, Mark mark) : microseconds_(microseconds), mark_(mark) {}

    int64_t microseconds_ = 0;  ///< of the face, since the year 1
    Mark mark_ = Mark::None;
};

/// "2026-01-31T08:05:00Z", with the offset for local time and nothing for unmarked; fractions only when there are any.
std::string toText(DateTime time);
bool fromText(std::string_view text, DateTime& time);

}  // namespace engine
