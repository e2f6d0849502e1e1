#pragma once
#include <string>

namespace engine {

/// Shows a page or starts a mail in the user's own programs: "https:" and "mailto:" addresses only.
void openUrl(const std::string& address);
/// One part of an address, such as a mail's subject, with everything but letters, digits and "-._~" escaped.
std::string urlPart(std::string_view text);

namespace Clipboard {
void setText(const std::string& text);
}

/// Starts a program by its name and lets it go; no shell sees the arguments. False when there is no such program.
bool startProgram(std::vector<std::string> command);

}  // namespace engine
