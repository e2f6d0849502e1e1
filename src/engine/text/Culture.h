#pragma once
#include <string>
#include <string_view>

namespace engine {

/// How numbers and dates are written for people. Files, addresses and other machines always get the invariant form.
struct Culture {
    std::string decimalPoint = ".";
    std::string groupMark = ",";
    std::string shortDate = "MM/dd/yyyy HH:mm";

    static const Culture& invariant();
    /// Of the system's language until one is chosen.
    static const Culture& current();
    /// By language and country, such as "de_DE"; an empty name chooses the system's.
    static void select(const std::string& locale);
};

std::string upper(std::string_view text);  ///< for all alphabets, whatever the language
std::string lower(std::string_view text);

}  // namespace engine
