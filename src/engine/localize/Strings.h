#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/The.h"

namespace engine {

/// The game's texts in the chosen language: keys and texts, by theme, in "assets/texts/English/English-shop.json" and
/// the like, and so for every locale. They may hold places such as {0} for formatText, line breaks and colour tags.
/// "@key" stands for the text of another key, and "@key 2" for that text with 2 in its place.
class Strings {
public:
    Strings();  ///< English until another one is selected

    /// Every locale that can be chosen, in the order in which players see them.
    static const std::vector<std::string>& locales();
    const std::string& selected() const { return selected_; }
    void select(std::string_view locale);
    bool readsFromRight() const { return readsFromRight_; }
    Event<> selectedChanged;

    /// The text of a key: the selected locale's, else the English one, else the key itself.
    std::string get(std::string_view key) const;

private:
    std::string follow(std::string_view reference) const;

    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    using Texts = std::unordered_map<std::string, std::string, Hash, std::equal_to<>>;
    static Texts read(const std::string& locale);

    std::string selected_;
    bool readsFromRight_ = false;
    Texts english_, texts_;
};

/// Whether rows and texts of the interface begin at the right.
inline bool readsFromRight() { return has<Strings>() && the<Strings>().readsFromRight(); }

}  // namespace engine
