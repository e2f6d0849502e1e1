#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"

namespace engine {

/// The game's texts in the chosen language: "English.json" and, by theme, "English-foods.json" and the like in
/// "assets/texts", and so for every locale; keys and texts. They may hold places such as {0} for formatText, line
/// breaks and colour tags.
class Strings {
public:
    Strings();  ///< English until another one is selected

    /// Every locale that can be chosen, in the order in which players see them.
    static const std::vector<std::string>& locales();
    const std::string& selected() const { return selected_; }
    void select(std::string_view locale);
    Event<> selectedChanged;

    /// The text of a key: the selected locale's, else the English one, else the key itself.
    std::string get(std::string_view key) const;

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    using Texts = std::unordered_map<std::string, std::string, Hash, std::equal_to<>>;
    static Texts read(const std::string& locale);

    std::string selected_;
    Texts english_, texts_;
};

}  // namespace engine
