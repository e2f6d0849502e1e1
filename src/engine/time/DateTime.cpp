/*
 * Keeps dates as microseconds since the year 1 and turns them into calendar parts, local time and
 * text. Nearly all results pass through fromMicroseconds, which holds them between zero and the
 * end of 9999, so later arithmetic can rely on small, non-negative numbers. Conversions between
 * local time and UTC ask the system for the offset at the instant in question. Reading text goes
 * through small helpers that each cut their part off the front, then through tryMake for the
 * calendar check.
 */
#include "engine/time/DateTime.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <limits>
#include <stdexcept>

namespace engine {
namespace {

// Empty means the system clock. Since localNow builds on utcNow, one replacement moves both.
std::function<DateTime()> replacedClock;

constexpr int64_t Second = 1'000'000;
constexpr int64_t Day = 86400 * Second;
constexpr int64_t UnixStart = 719162 * Day;  // 1970-01-01
constexpr int64_t End = 3652059 * Day - 1;   // the last microsecond of 9999

// A sum that overflows stops at the nearest limit. That takes two numbers of the same sign, so the
// sign of b alone tells which limit.
int64_t add(int64_t a, int64_t b) {
    int64_t sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min();
}

// Division cuts towards zero, but a moment before 1970 belongs to the earlier day, hence the one
// taken off. One hour before 1970 gives 0 - 1 = -1, which is 1969-12-31; an exact midnight needs
// no correction.
std::chrono::year_month_day calendar(int64_t microseconds) {
    return std::chrono::sys_days(
        std::chrono::days((microseconds - UnixStart) / Day - (microseconds < UnixStart && microseconds % Day != 0)));
}

/// What local clocks show more than UTC at an instant.
int64_t localOffset(int64_t utc) {
    const time_t seconds = (utc - UnixStart) / Second;
    tm parts{};
    localtime_r(&seconds, &parts);
    return parts.tm_gmtoff * Second;
}

// Gives less than count when the text is shorter, so callers check the length of what they get.
std::string_view take(std::string_view& text, size_t count) {
    const std::string_view part = text.substr(0, count);
    text.remove_prefix(part.size());
    return part;
}

// Wants exactly this many digits, after the character before unless that is 0. from_chars would
// take "-5" as a number of two characters, hence the look at the first one. The text is cut even
// on failure, so callers give up at the first false.
bool takeNumber(std::string_view& text, size_t digits, char before, int& number) {
    if (before && take(text, 1) != std::string_view(&before, 1)) return false;
    const std::string_view part = take(text, digits);
    const auto [end, problem] = std::from_chars(part.data(), part.data() + part.size(), number);
    return part.size() == digits && problem == std::errc() && end == part.data() + digits && part[0] != '-';
}

/// ".5", ".123456"; digits beyond the microsecond are dropped.
bool takeFraction(std::string_view& text, int& microseconds) {
    if (!text.starts_with('.')) return true;
    text.remove_prefix(1);
    const size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
    if (digits == 0) return false;
    std::string part(take(text, digits));
    // Padding and cutting in one: "5" becomes "500000", half a second, and "1234567" becomes
    // "123456".
    part.resize(6, '0');
    std::from_chars(part.data(), part.data() + 6, microseconds);
    return true;
}

/// "Z", "+02:00" or nothing.
bool takeMark(std::string_view text, DateTime::Mark& mark, int64_t& offset) {
    if (text.empty()) return true;
    mark = DateTime::Mark::Utc;
    if (text == "Z") return true;
    int hours = 0, minutes = 0;
    const char sign = text[0];
    mark = DateTime::Mark::Local;
    // The sign is still at the front of the text, so it serves as the character before the hours.
    // "-02:30" gives 150 minutes, or 9000 seconds, and then the minus.
    if ((sign != '+' && sign != '-') || !takeNumber(text, 2, sign, hours) || !takeNumber(text, 2, ':', minutes) ||
        !text.empty())
        return false;
    offset = (hours * 60 + minutes) * 60 * Second * (sign == '-' ? -1 : 1);
    return true;
}

}  // namespace

TimeSpan TimeSpan::fromSeconds(double seconds) {
    const double milliseconds = std::round(seconds * 1000);
    // The limit leaves room for the multiplication: 9.2e15 * 1000 is just below the largest
    // int64_t, about 9.22e18. Anything longer becomes the longest span of its sign.
    if (std::abs(milliseconds) < 9.2e15) return TimeSpan(int64_t(milliseconds) * 1000);
    return TimeSpan(milliseconds > 0 ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min());
}

TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(add(a.microseconds_, b.microseconds_)); }

TimeSpan operator-(TimeSpan a, TimeSpan b) {
    // The smallest int64_t has no positive counterpart, so the largest value stands in for its
    // negation.
    const int64_t negative =
        b.microseconds_ == std::numeric_limits<int64_t>::min() ? std::numeric_limits<int64_t>::max() : -b.microseconds_;
    return TimeSpan(add(a.microseconds_, negative));
}

std::optional<DateTime> DateTime::tryMake(int year, int month, int day, int hour, int minute, int second, Mark mark) {
    using namespace std::chrono;
    const year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                              std::chrono::day(unsigned(day))};
    const auto within = [](int value, int below) { return value >= 0 && value < below; };
    // The plain ints are checked too, because the chrono types keep only a small part of a number
    // and a month of 257 could pass as 1. Month 0, day 0 and days like 2023-02-29 get through the
    // ranges and fail in ok().
    if (year < 1 || year > 9999 || !within(month, 13) || !within(day, 32) || !date.ok() || !within(hour, 24) ||
        !within(minute, 60) || !within(second, 60))
        return std::nullopt;
    const int64_t midnight = UnixStart + sys_days(date).time_since_epoch().count() * Day;
    return fromMicroseconds(midnight + ((hour * 60 + minute) * 60 + second) * Second, mark);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Mark mark) {
    const auto made = tryMake(year, month, day, hour, minute, second, mark);
    if (!made) throw std::out_of_range("there is no such date");
    *this = *made;
}

DateTime DateTime::fromMicroseconds(int64_t sinceYearOne, Mark mark) {
    // All of the first day becomes zero. That keeps "never" the same under every offset: two hours
    // added to it or taken from it give zero again.
    return DateTime(sinceYearOne < Day ? 0 : std::min(sinceYearOne, End), mark);
}

DateTime DateTime::fromUnixSeconds(int64_t seconds) {
    // Clamped before the multiplication, which could overflow otherwise; fromMicroseconds then
    // cuts to the real range.
    const int64_t limit = End / Second;
    return fromMicroseconds(UnixStart + std::clamp(seconds, -limit, limit) * Second, Mark::Utc);
}

void DateTime::setClock(std::function<DateTime()> clock) { replacedClock = std::move(clock); }

DateTime DateTime::utcNow() {
    if (replacedClock) return replacedClock();
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return fromMicroseconds(UnixStart + std::chrono::duration_cast<std::chrono::microseconds>(now).count(), Mark::Utc);
}

DateTime DateTime::localNow() { return utcNow().toLocal(); }

DateTime DateTime::toUtc() const {
    // Say local time changes from +1 to +2 hours at 01:00 UTC. For a face of 01:30 the first
    // lookup reads it as UTC and finds +2, so the guess is 23:30 the day before; there the offset
    // is +1, and the answer is 00:30 UTC.
    if (mark_ == Mark::Utc) return *this;
    // The offset belongs to the instant that is looked for; the second guess is right but in the skipped hour.
    const int64_t guess = microseconds_ - localOffset(microseconds_);
    return fromMicroseconds(microseconds_ - localOffset(guess), Mark::Utc);
}

DateTime DateTime::toLocal() const {
    if (mark_ != Mark::Utc) return marked(Mark::Local);
    return fromMicroseconds(microseconds_ + localOffset(microseconds_), Mark::Local);
}

int64_t DateTime::unixMilliseconds() const {
    const int64_t sinceYearOne = toUtc().microseconds_ / 1000;  // never negative, so this rounds down
    return sinceYearOne - UnixStart / 1000;
}

// Both sides are divided before subtracting, so half a second before 1970 gives -1; dividing the
// difference would give 0.
int64_t DateTime::unixSeconds() const { return toUtc().microseconds_ / Second - UnixStart / Second; }

int DateTime::year() const { return int(calendar(microseconds_).year()); }
int DateTime::month() const { return int(unsigned(calendar(microseconds_).month())); }
int DateTime::day() const { return int(unsigned(calendar(microseconds_).day())); }
int DateTime::dayOfYear() const { return int((microseconds_ - DateTime(year(), 1, 1).microseconds_) / Day) + 1; }
// Day 0, 0001-01-01, is a Monday, hence the 1.
int DateTime::dayOfWeek() const { return int((microseconds_ / Day + 1) % 7); }
DateTime DateTime::date() const { return DateTime(microseconds_ - microseconds_ % Day, mark_); }
TimeSpan DateTime::timeOfDay() const { return TimeSpan::fromMicroseconds(microseconds_ % Day); }

DateTime operator+(DateTime time, TimeSpan span) {
    return DateTime::fromMicroseconds(add(time.microseconds_, span.microseconds()), time.mark_);
}

TimeSpan operator-(DateTime a, DateTime b) {
    // With the same mark, or with an unmarked side, the faces are subtracted as they are. Both lie
    // between zero and End, so the difference can't overflow.
    if (a.mark_ != b.mark_ && a.mark_ != DateTime::Mark::None && b.mark_ != DateTime::Mark::None) {
        a = a.toUtc();
        b = b.toUtc();
    }
    return TimeSpan::fromMicroseconds(a.microseconds_ - b.microseconds_);
}

std::strong_ordering operator<=>(DateTime a, DateTime b) { return (a - b) <=> TimeSpan(); }

std::string toText(DateTime time) {
    char text[48];
    int length = std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d", time.year(), time.month(),
                               time.day(), time.hour(), time.minute(), time.second());
    // Half a second prints as ".500000" and is trimmed to ".5". The fraction isn't zero here, so
    // trimming stops before the dot.
    if (const int fraction = int(time.microseconds() % Second)) {
        length += std::snprintf(text + length, sizeof text - length, ".%06d", fraction);
        while (text[length - 1] == '0') --length;
    }
    if (time.mark() == DateTime::Mark::Utc) text[length++] = 'Z';
    if (time.mark() == DateTime::Mark::Local) {
        // The offset isn't stored but found again from the face and its UTC time: two hours apart
        // gives 120 minutes, "+02:00".
        const int minutes = int((time.microseconds() - time.toUtc().microseconds()) / Second / 60);
        length += std::snprintf(text + length, sizeof text - length, "%c%02d:%02d", minutes < 0 ? '-' : '+',
                                std::abs(minutes) / 60, std::abs(minutes) % 60);
    }
    return std::string(text, length);
}

bool fromText(std::string_view text, DateTime& time) {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, fraction = 0;
    if (!takeNumber(text, 4, 0, year) || !takeNumber(text, 2, '-', month) || !takeNumber(text, 2, '-', day))
        return false;
    if (!text.empty() && (!takeNumber(text, 2, 'T', hour) || !takeNumber(text, 2, ':', minute) ||
                          !takeNumber(text, 2, ':', second) || !takeFraction(text, fraction)))
        return false;
    auto mark = DateTime::Mark::None;
    int64_t offset = 0;
    if (!takeMark(text, mark, offset)) return false;
    const auto read = DateTime::tryMake(year, month, day, hour, minute, second, mark);
    if (!read) return false;
    const int64_t face = read->microseconds() + fraction;
    // The text's own offset leads to the instant, which is then shown in this device's zone, so
    // the face may differ from the text: "08:05:00+02:00" is 06:05 UTC first. The caller's time
    // stays untouched if anything before this fails.
    time = mark == DateTime::Mark::Local ? DateTime::fromMicroseconds(face - offset, DateTime::Mark::Utc).toLocal()
                                         : DateTime::fromMicroseconds(face, mark);
    return true;
}

}  // namespace engine
