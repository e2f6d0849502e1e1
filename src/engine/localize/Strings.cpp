/*
 * Keeps the English texts for good and those of the selected locale beside them, and looks keys up
 * in both. Texts that begin with '@' lead back into the same search, so a chain of references has
 * to end in a real text.
 */
#include "engine/localize/Strings.h"

#include "engine/assets/Catalogue.h"
#include "engine/json/Json.h"
#include "engine/json/Text.h"
#include "engine/localize/Languages.h"
#include "engine/text/Format.h"

namespace engine {

const std::vector<std::string>& Strings::locales() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const Language& language : Language::all()) all.emplace_back(language.name);
        return all;
    }();
    return names;
}

// english_ is read with selected_, which works because selected_ is declared first.
Strings::Strings() : selected_(locales().front()), english_(read(selected_)) {}

void Strings::select(std::string_view locale) {
    if (selected_ == locale) return;
    // Reading comes first: if it throws, the old locale stays whole. English leaves texts_ empty,
    // as english_ answers anyway.
    texts_ = locale == locales().front() ? Texts() : read(std::string(locale));
    selected_ = locale;
    readsFromRight_ = Language::named(locale).readsFromRight;
    selectedChanged();
}

// An empty text counts as lacking, so the English one shows instead.
std::string Strings::get(std::string_view key) const {
    for (const Texts* texts : {&texts_, &english_})
        if (const auto found = texts->find(key); found != texts->end() && !found->second.empty())
            return found->second.front() == '@' ? follow(std::string_view(found->second).substr(1)) : found->second;
    return std::string(key);
}

// For "coins 2" it gets the text of "coins" and puts in "2"; all behind the first blank goes to
// formatText.
std::string Strings::follow(std::string_view reference) const {
    const size_t gap = reference.find(' ');
    const std::string words = get(reference.substr(0, gap));
    return gap == reference.npos ? words : formatText(words, reference.substr(gap + 1));
}

Strings::Texts Strings::read(const std::string& locale) {
    const Catalogue& catalogue = the<Catalogue>();
    Texts texts;
    for (const std::string& address : catalogue.addresses(".json")) {
        // The dash keeps out locales whose names merely begin alike.
        if (address != locale && !address.starts_with(locale + "-")) continue;
        const std::string text = catalogue.read(address, ".json");
        try {
            json::Cursor cursor(text);
            cursor.object([&](std::string_view name) {
                const std::string key(name);
                // All files of a locale share one table, so a key may not return in another theme
                // either.
                if (!texts.emplace(key, cursor.text()).second) cursor.fail("\"" + key + "\" stands here twice");
            });
            cursor.expectEnd();
        } catch (const json::JsonError& problem) {
            throw InputError(catalogue.file(address, ".json") + ": " + problem.what());
        }
    }
    return texts;
}

}  // namespace engine
