/*
 * Turns large numbers, times and names into short texts and reads such amounts back. ParseToString
 * and ParseToBigInteger are counterparts built on one suffix scheme, so a change to the letters
 * AmountSuffix makes has to be matched in the parser. The time formatters choose the units and
 * leave the wording to localized patterns through InUnit. SeparateWords does the work of both case
 * conversions. Nothing here keeps state of its own between calls.
 */
#include "core/util/StringExtensions.h"

#include <charconv>
#include <cmath>
#include <stdexcept>

#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/MathHelper.h"
#include "engine/number/Random.h"
#include "engine/reflect/MathTypes.h"
#include "engine/text/Digest.h"
#include "engine/text/Format.h"

namespace Runtime {
namespace {

/// "K", "M", "B", "T", then "aa", "ab" … for the fifth division by 1000 and on.
std::string AmountSuffix(int divisions) {
    // Needs at least 1, which picks the 'K' at index 0; ParseToString returns earlier when there
    // was no division.
    if (divisions <= 4) return std::string(1, "KMBT"[divisions - 1]);
    std::string suffix;
    // Counts in base 26 from the last letter to the first: 31 divisions leave 26, which gives 'a',
    // then 1 gives 'b', so "ba".
    for (int left = divisions - 5;; left /= 26) {
        suffix.insert(suffix.begin(), char('a' + left % 26));
        if (left <= 25) break;
    }
    // Padding to two letters keeps "ab" apart from a lone "b", which the parser reads as a
    // billion.
    if (suffix.size() == 1) suffix.insert(suffix.begin(), 'a');
    return suffix;
}

float ReadNumber(std::string_view text) {
    float number = 0;
    // from_chars takes a minus sign but no plus.
    if (!text.empty() && text[0] == '+') text.remove_prefix(1);
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number has to use up the whole text: "1.2.3" stops at the second point and throws.
    if (problem != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument("not an amount: \"" + std::string(text) + "\"");
    return number;
}

bool IsLetter(char letter) { return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z'); }
bool IsUpper(char letter) { return letter >= 'A' && letter <= 'Z'; }

/// "3h"
std::string InUnit(const char* unit, int64_t number) {
    return engine::formatInvariant(LocalizationManager::GetLocalize(unit), number);
}

// Lowers capitals and puts one separator where a word begins: "myValue" becomes "my_value". Spaces
// only mark a new word, so a run of them gives one separator, and those at either end give none.
// Digits count as small letters: "Level2Boss" becomes "level2_boss".
std::string SeparateWords(std::string_view value, char separator) {
    enum { Start, Lower, Upper, NewWord } state = Start;
    std::string result;
    for (size_t i = 0; i < value.size(); ++i) {
        const char letter = value[i];
        if (letter == ' ') {
            if (state != Start) state = NewWord;
        } else if (IsUpper(letter)) {
            const bool hasNext = i + 1 < value.size();
            // The last capital of a run belongs to the next word: in "HTTPServer" the S is
            // followed by a small letter, which gives "http_server".
            const bool endsAbbreviation =
                state == Upper && hasNext && !IsUpper(value[i + 1]) && value[i + 1] != separator;
            if (state == Lower || state == NewWord || endsAbbreviation) result += separator;
            result += char(letter - 'A' + 'a');
            state = Upper;
        } else if (letter == separator) {
            result += separator;
            state = Start;
        } else {
            if (state == NewWord) result += separator;
            result += letter;
            state = Lower;
        }
    }
    return result;
}

}  // namespace

std::string StringExtensions::ParseToString(engine::BigInt value, bool invariant) {
    int divisions = 0;
    float mantissa = 0;
    while (value > 999) {
        // Only the last division starts below a million. The mantissa is taken there, before the
        // integer division drops the remainder: 1234567 becomes 1234, then the mantissa is 1.234
        // after two divisions, shown as "1.23M".
        if (value < 1000000) mantissa = value.toFloat() / 1000.f;
        value /= 1000;
        ++divisions;
    }
    // Values up to 999, negative ones included, come out unshortened.
    if (divisions == 0) return value.toString();
    // Keeps about three digits in all: 1.234 gives 1.23, 12.34 gives 12.3 and 123.4 gives 123.
    const double scale = mantissa > 99 ? 1 : mantissa > 9 ? 10 : 100;
    const double rounded = std::nearbyint(double(mantissa) * scale) / scale;
    const std::string number =
        invariant ? engine::formatInvariant("{0:0.##}", rounded) : engine::formatText("{0:0.##}", rounded);
    return number + AmountSuffix(divisions);
}

engine::BigInt StringExtensions::ParseToBigInteger(std::string_view value) {
    if (value.empty()) return 0;
    // Only letters at the end are split off, so "1e5" stays whole and is read as an exponent.
    size_t digits = value.size();
    while (digits > 0 && IsLetter(value[digits - 1])) --digits;
    const float number = ReadNumber(value.substr(0, digits));
    const std::string_view suffix = value.substr(digits);
    if (suffix.empty()) return engine::BigInt(number);
    // A single letter outside K, M, B and T gives 0, not an exception.
    if (suffix.size() == 1) {
        switch (suffix[0]) {
            case 'K':
            case 'k':
                return engine::BigInt(number * 1000.f);
            case 'M':
            case 'm':
                return engine::BigInt(number * 1000000.f);
            case 'B':
            case 'b':
                return engine::BigInt(number * 1000000000.f);
            case 'T':
            case 't':
                return engine::BigInt(number * 1000000000000.f);
            default:
                return 0;
        }
    }
    int thousands = 0;
    for (char letter : suffix) {
        // What else is a word, such as "5gems", would be a number too long to count with.
        constexpr int MOST_BEFORE_LAST_LETTER = 26 * 26 - 1;
        // Checked before each letter is added, which bounds the exponent: "gem" already makes
        // 4172, so the "s" of "gems" throws.
        if (IsUpper(letter) || thousands > MOST_BEFORE_LAST_LETTER)
            throw std::invalid_argument("not an amount: \"" + std::string(value) + "\"");
        thousands = thousands * 26 + (letter - 'a');
    }
    // Adding 5 undoes the offset in AmountSuffix: "2ab" has thousands 1, so it is 2 times 10 to
    // the power of 18.
    return MathHelper::Multiply(engine::BigInt::pow(10, 3 * (thousands + 5)), number);
}

std::string StringExtensions::SnakeCase(std::string_view value) { return SeparateWords(value, '_'); }
std::string StringExtensions::KebabCase(std::string_view value) { return SeparateWords(value, '-'); }

engine::Colour StringExtensions::GetColor(std::string_view text) {
    engine::Colour colour;
    engine::fromText(text, colour);
    return colour;
}

std::string StringExtensions::GetFormatedTime(engine::TimeSpan time) {
    if (time.days() >= 1) return InUnit("time_days", time.days()) + " " + InUnit("time_hours", time.hours());
    if (time.hours() >= 1) return InUnit("time_hours", time.hours()) + " " + InUnit("time_minutes", time.minutes());
    return InUnit("time_minutes", time.minutes()) + " " + InUnit("time_seconds", time.seconds());
}

std::string StringExtensions::GetFormartedTimeFull(engine::TimeSpan time) {
    std::string text;
    if (time.days() >= 1) text += InUnit("time_days", time.days()) + " ";
    // Asks for the total, so that a full day still shows its empty hours: 24 hours give one day, 0
    // hours, 0 minutes and 0 seconds.
    if (time.totalHours() >= 1) text += InUnit("time_hours", time.hours()) + " ";
    return text + InUnit("time_minutes", time.minutes()) + " " + InUnit("time_seconds", time.seconds());
}

std::string StringExtensions::GetFormatedDuration(engine::TimeSpan time) {
    const int64_t seconds = int64_t(time.totalSeconds());
    // Tested from the largest unit down, so 14 days become 2 weeks but 10 days stay days. Zero
    // divides evenly and comes out as 0 weeks. What is no whole hour falls to minutes, where spare
    // seconds are dropped.
    if (seconds % 604800 == 0) return InUnit("time_weeks", seconds / 604800);
    if (seconds % 86400 == 0) return InUnit("time_days", seconds / 86400);
    if (seconds % 3600 == 0) return InUnit("time_hours", seconds / 3600);
    return InUnit("time_minutes", seconds / 60);
}

std::string StringExtensions::GetUppercaseDurationInDays(int durationInDays) {
    std::string pattern = LocalizationManager::GetLocalize(LocalizeKeys::KEY_DAYS_WITH_NUMBER);
    // A pattern without the placeholder would lose the number, so an English one takes its place.
    if (pattern.find("{0}") == std::string::npos) pattern = "{0} Days";
    return engine::upper(engine::formatInvariant(pattern, durationInDays));
}

std::string StringExtensions::GenerateRandomString(int length) {
    if (length < 1) throw std::invalid_argument("Expected nonce to have positive length");
    // A random byte is used only when it is an index into these 64 characters, which makes each
    // equally likely. About three in four bytes are dropped, so a batch of 16 rarely fills more
    // than a few places and the loop draws again.
    constexpr std::string_view Alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
    std::string result;
    while (int(result.size()) < length)
        for (const uint8_t byte : engine::strongRandom(16))
            if (byte < Alphabet.size() && int(result.size()) < length) result += Alphabet[byte];
    return result;
}

std::string StringExtensions::GenerateSHA256NonceFromRawNonce(std::string_view rawNonce) {
    return engine::digest(rawNonce);
}

std::string StringExtensions::GenerateNameBreak(std::string_view name, int chunkSize) {
    std::string result;
    int letters = 0;
    for (char byte : name) {
        const bool startsLetter = (byte & 0xC0) != 0x80;  // of a letter of several bytes only the first counts
        // The break goes in before the letter that opens a new chunk, so none trails at the end:
        // "abcdefg" in chunks of 3 has breaks before d and g. The chunk size is a divisor and must
        // not be 0.
        if (startsLetter && letters > 0 && letters % chunkSize == 0) result += '\n';
        if (startsLetter) ++letters;
        result += byte;
    }
    return result;
}

}  // namespace Runtime
