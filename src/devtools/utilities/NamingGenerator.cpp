/*
 * Makes up names by joining random entries of word lists, which are read from the asset catalogue
 * on first use and then kept. A kind of name picks its lists, and each part is drawn in a fixed
 * order so that a seed repeats its results. GetNameByType may repeat itself; GetNameRandomly
 * remembers what it gave out in a shared set and draws again on a repeat, until ClearCachedNames
 * empties that set.
 */
#include "devtools/utilities/NamingGenerator.h"

#include <unicode/unistr.h>

#include <map>
#include <set>
#include <sstream>

#include "engine/assets/Catalogue.h"
#include "engine/number/Random.h"

namespace Runtime {
namespace {

// Only GetNameRandomly adds to it; names made through GetNameByType are not recorded.
std::set<std::string> s_generatedNames;

// The list must hold at least one entry. The result refers into the vector, so a temporary vector
// has to last until the entry is used.
template <class T>
const T& AnyEntry(const std::vector<T>& entries) {
    return entries[size_t(engine::Random::range(0, int(entries.size())))];
}

std::string DrawFrom(const char* list) { return AnyEntry(NamingGenerator::List(list)); }

// One draw to a statement: a seed must give the same names with every compiler.

std::string CommonName(const char* givenNames) {
    const std::string given = DrawFrom(givenNames);
    return given + " " + DrawFrom("surnames");
}

std::string FantasyName(const char* givenNames) {
    // The family name is drawn before the given name although it stands after it. Swapping the
    // draws would change the names a seed gives.
    std::string family = DrawFrom("fantasy-beginnings");
    family += DrawFrom("fantasy-endings");
    return DrawFrom(givenNames) + " " + family;
}

std::string InventedWord() {
    const std::string onset = DrawFrom("scifi-onsets");
    const std::string firstVowel = DrawFrom("scifi-first-vowels");
    std::string middle = DrawFrom("scifi-middles");
    std::string secondVowel = DrawFrom("scifi-second-vowels");
    const std::string ending = DrawFrom("scifi-endings");
    while (middle == onset || middle == ending) middle = DrawFrom("scifi-middles");
    // An empty middle replaces the drawn second vowel by the first in its list, and the loop below
    // draws on while the vowel is empty. With "k", "a", "", "i", "n" and a list that starts with
    // "o", the word is "kaon".
    if (middle.empty()) secondVowel = NamingGenerator::List("scifi-second-vowels").front();
    while (secondVowel.empty()) secondVowel = DrawFrom("scifi-second-vowels");
    return onset + firstVowel + middle + secondVowel + ending;
}

}  // namespace

const std::vector<std::string>& NamingGenerator::List(const std::string& name) {
    static std::map<std::string, std::vector<std::string>> lists;
    // A map never moves its entries, so the returned reference stays good while other lists are
    // added.
    std::vector<std::string>& list = lists[name];
    if (list.empty()) {
        std::istringstream lines(engine::the<engine::Catalogue>().read("names-" + name, ".txt"));
        // Reading by >> splits at any white space and never yields an empty entry, which is why
        // "-" has to stand for one. An entry can't contain a space.
        for (std::string entry; lines >> entry;) list.push_back(entry == "-" ? "" : entry);
    }
    return list;
}

std::string NamingGenerator::GetNameByType(NameType nameType) {
    switch (nameType) {
        case NameType::FemaleOldName:
            return CommonName("female-old");
        case NameType::FemaleNewName:
            return CommonName("female-new");
        case NameType::MaleOldName:
            return CommonName("male-old");
        case NameType::MaleNewName:
            return CommonName("male-new");
        case NameType::FemaleFantasyName:
            return FantasyName("female-fantasy");
        case NameType::MaleFantasyName:
            return FantasyName("male-fantasy");
        case NameType::SciFiName:
            return InventedWord();
    }
    // Reached only by a number cast to NameType that is none of its members.
    return "No Name";
}

std::string NamingGenerator::GetNameRandomly() {
    for (;;) {
        const std::string name = GetNameByType(AnyEntry(engine::enumValues<NameType>()));
        // insert reports whether the name was new. A repeat goes round again, with a fresh draw of
        // the kind as well.
        if (s_generatedNames.insert(name).second) return name;
    }
}

void NamingGenerator::ClearCachedNames() { s_generatedNames.clear(); }

std::string NamingGenerator::UppercaseName(std::string name) {
    icu::UnicodeString letters = icu::UnicodeString::fromUTF8(name);
    // Steps over one whole code point, which may take two UTF-16 units; for an empty name it stays
    // 0 and nothing is replaced. The capital may be longer than the letter: "ß" turns into "SS".
    const int32_t first = letters.moveIndex32(0, 1);
    letters.replace(0, first, icu::UnicodeString(letters, 0, first).toUpper());
    // toUTF8String appends to its argument, so the old text has to go first.
    name.clear();
    return letters.toUTF8String(name);
}

}  // namespace Runtime
