/*
 * Takes number marks and date order from ICU's locale data and keeps them in one Culture for the
 * whole program. select() replaces the contents of that object, so references from current() stay
 * valid but show the new choice. Upper and lower case do not depend on it.
 */
#include "engine/text/Culture.h"

#include <unicode/datefmt.h>
#include <unicode/dcfmtsym.h>
#include <unicode/smpdtfmt.h>
#include <unicode/unistr.h>

#include <memory>
#include <optional>

namespace engine {
namespace {

std::string utf8(const icu::UnicodeString& text) {
    std::string result;
    return text.toUTF8String(result);
}

/// The locale's order and separators, always with four digits for the year and 24 hours.
std::string shortDateOf(const icu::Locale& locale) {
    std::unique_ptr<icu::DateFormat> format(icu::DateFormat::createDateInstance(icu::DateFormat::kShort, locale));
    const auto* simple = dynamic_cast<icu::SimpleDateFormat*>(format.get());
    // Without a pattern to read, the date form falls back to the invariant one.
    if (!simple) return Culture().shortDate;
    icu::UnicodeString pattern;
    simple->toPattern(pattern);
    std::string result;
    char last = 0;
    // A run of y, M or d becomes one part of fixed width, whatever its length: "M/d/yy" gives
    // "MM/dd/yyyy HH:mm". Era letters and quotes are dropped, other characters are kept.
    for (const char c : utf8(pattern)) {
        if (c == 'y' && last != 'y') result += "yyyy";
        if ((c == 'M' || c == 'd') && last != c) result.append(2, c);
        if (c != 'y' && c != 'M' && c != 'd' && c != 'G' && c != '\'') result += c;
        last = c;
    }
    return result + " HH:mm";
}

Culture made(const std::string& name) {
    const icu::Locale locale = name.empty() ? icu::Locale::getDefault() : icu::Locale(name.c_str());
    UErrorCode problem = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols symbols(locale, problem);
    // Falls back to the defaults of the struct, the same as the invariant culture.
    if (U_FAILURE(problem)) return {};
    using Symbols = icu::DecimalFormatSymbols;
    return {.decimalPoint = utf8(symbols.getConstSymbol(Symbols::kDecimalSeparatorSymbol)),
            .groupMark = utf8(symbols.getConstSymbol(Symbols::kGroupingSeparatorSymbol)),
            .shortDate = shortDateOf(locale)};
}

Culture& chosen() {
    // Made at the first use, from the system's locale.
    static Culture culture = made("");
    return culture;
}

}  // namespace

const Culture& Culture::invariant() {
    static const Culture culture;
    return culture;
}

const Culture& Culture::current() { return chosen(); }
void Culture::select(const std::string& locale) { chosen() = made(locale); }

std::string upper(std::string_view text) {
    // The root locale keeps the result the same on every system; Turkish rules would turn "i" into
    // a dotted capital.
    return utf8(icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())}).toUpper(icu::Locale::getRoot()));
}

std::string lower(std::string_view text) {
    return utf8(icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())}).toLower(icu::Locale::getRoot()));
}

}  // namespace engine
