/*
 * Checks calendar arithmetic, time zones, reading and writing of times, and number formats. Most
 * tests start from one fixed moment in UTC, and Zone sets the time zone where local time matters.
 * Formatting goes through an explicit culture or the one selected for the program.
 */
#include <gtest/gtest.h>

#include "engine/text/Format.h"
#include "support/Zone.h"

using namespace engine;

namespace {

const DateTime Evening(2026, 1, 31, 20, 5, 9, DateTime::Mark::Utc);

TEST(DateTime, KnowsItsCalendar) {
    // Packs the date into one number: 2026 * 10000 + 1 * 100 + 31 = 20260131.
    EXPECT_EQ(Evening.year() * 10000 + Evening.month() * 100 + Evening.day(), 20260131);
    EXPECT_EQ(Evening.dayOfYear(), 31);
    // The day is a Saturday.
    EXPECT_EQ(Evening.dayOfWeek(), 6);
    EXPECT_EQ(Evening.unixSeconds(), 1769889909);
    EXPECT_EQ(DateTime::fromUnixSeconds(1769889909), Evening);
    EXPECT_EQ(DateTime().unixSeconds(), -62135596800);
    EXPECT_EQ(DateTime().year(), 1);
    EXPECT_EQ((Evening + TimeSpan::fromHours(5)).day(), 1);
    EXPECT_FALSE(DateTime::tryMake(2025, 2, 29));
    // Results outside the calendar stop at its ends, here the first day of year 1 and below it the
    // year 9999.
    EXPECT_EQ(DateTime() - TimeSpan::fromDays(9), DateTime());
    EXPECT_EQ((DateTime() + TimeSpan::fromDays(1e12)).year(), 9999);
}

TEST(DateTime, LocalAndUtcCompareByTheInstant) {
    Zone zone("EST5EDT");
    EXPECT_EQ(Evening.toLocal().hour(), 15);
    EXPECT_EQ(Evening.toLocal(), Evening);
    EXPECT_EQ(Evening.toLocal().toUtc().hour(), 20);
    EXPECT_EQ(Evening.marked(DateTime::Mark::None), Evening);
    // A time without a mark is read as local. 20:05 in this zone is 01:05 UTC on the next day,
    // five hours after Evening, although the comparison above calls the two equal.
    EXPECT_EQ(Evening.marked(DateTime::Mark::None).unixSeconds(), Evening.unixSeconds() + 5 * 3600);
}

TEST(DateTime, NeverIsSoInEveryZone) {
    // Signs in these zone names run against the usual way: the first lies 5 hours behind UTC, the
    // second 5:30 ahead. A shift in either direction must leave the empty time alone.
    for (const char* name : {"EST5EDT", "IST-5:30"}) {
        Zone zone(name);
        EXPECT_EQ(DateTime().toUtc(), DateTime()) << name;
        EXPECT_EQ(DateTime().toUtc().toLocal(), DateTime()) << name;
    }
    DateTime ofOlderGames(2026, 1, 1);
    // A time within the first day of year 1 counts as the empty one, whatever its hour. The
    // variable starts with another date, so an unchanged value would show.
    EXPECT_TRUE(fromText("0001-01-01T07:52:58Z", ofOlderGames));
    EXPECT_EQ(ofOlderGames, DateTime());
}

TEST(DateTime, TextsReadBackUnchanged) {
    Zone zone("EST5EDT");
    const DateTime exact = Evening + TimeSpan::fromMicroseconds(120300);
    for (const DateTime time : {Evening, exact, exact.toLocal(), Evening.marked(DateTime::Mark::None), DateTime()}) {
        DateTime read;
        ASSERT_TRUE(fromText(toText(time), read)) << toText(time);
        // Comparing texts also catches a lost mark, which == would let pass for local and UTC.
        EXPECT_EQ(toText(read), toText(time));
        EXPECT_EQ(read.microseconds(), time.microseconds());
    }
    // The 120300 microseconds are written as .1203, without the zeros at the end.
    EXPECT_EQ(toText(exact.toLocal()), "2026-01-31T15:05:09.1203-05:00");
    DateTime read;
    for (const char* bad : {"", "2026", "2026-13-01", "2026-01-01T25:00:00", "2026-01-01T00:00:00X", "2026-01-01 00"})
        EXPECT_FALSE(fromText(bad, read)) << bad;
}

TEST(Format, FillsPlacesAndLeavesTheRest) {
    struct Case {
        std::string text, expected;
    };
    const Culture german{.decimalPoint = ",", .groupMark = ".", .shortDate = "dd.MM.yyyy HH:mm"};
    // Fixes the culture, so the expected texts don't depend on which one is selected.
    const auto with = [&](std::string_view pattern, std::initializer_list<FormatArgument> values) {
        return formatText(german, pattern, values);
    };
    // A place without a value, an unclosed brace or a name instead of a number stays as it is:
    // "{1} {0" comes back unchanged. 0.1f must give 0,1 and not the longer digits it has as a
    // double.
    const Case cases[] = {
        {with("{0} of {1}", {5, "ten"}), "5 of ten"},
        {with("{1} {0", {5}), "{1} {0"},
        {with("{x} {{0}", {5}), "{x} {5"},
        {with("{0}", {1.5f}), "1,5"},
        {with("{0}", {0.1f}), "0,1"},
        {with("{0}", {1e12}), "1000000000000"},
        {with("{0:F2} {0:F0}", {2.346}), "2,35 2"},
        {with("{0:0.##} {1:0.#}", {2.5, 3.0}), "2,5 3"},
        {with("{0:N0} {1:N0} {1:N2}", {BigInt::pow(10, 21), -1234567.0}),
         "1.000.000.000.000.000.000.000 -1.234.567 -1.234.567,00"},
        {with("{0:P2}", {0.1234}), "12,34%"},
        {with("{0:yyyy-MM-dd HH:mm:ss}", {Evening}), "2026-01-31 20:05:09"},
        {with("{0}", {Evening}), "31.01.2026 20:05"},
        {formatInvariant("{0}", 1.5), "1.5"},
    };
    for (const Case& each : cases) EXPECT_EQ(each.text, each.expected);
}

TEST(Format, KnowsCulturesAndAlphabets) {
    Culture::select("de_DE");
    EXPECT_EQ(formatText("{0:N2} {1}", 1234.5, Evening), "1.234,50 31.01.2026 20:05");
    // The selection holds for the whole program, so German must not be left on for later tests.
    Culture::select("");
    // One letter can become two: ß turns into SS, so the result may be longer than the input.
    EXPECT_EQ(upper("straße é"), "STRASSE É");
}

}  // namespace
