/*
 * Hands addresses to the desktop through a program started without a shell, and text to the
 * clipboard through SDL. Failures to open or copy are logged, not thrown. An address with free
 * text in it needs urlPart for that text first, since openUrl refuses spaces and control
 * characters.
 */
#include "engine/services/Links.h"

#include <SDL_clipboard.h>
#include <SDL_error.h>
#include <spawn.h>
#include <sys/wait.h>

#include <thread>

#include "engine/base/Log.h"

namespace engine {

// `command` is taken by value because posix_spawnp wants writable strings; the pointers lead into
// it and end with a null. True means only that the program was started, as its exit status is
// dropped.
bool startProgram(std::vector<std::string> command) {
    std::vector<char*> arguments;
    for (std::string& argument : command) arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    pid_t program = 0;
    if (posix_spawnp(&program, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
    // Someone has to wait for the child, or it stays behind as a zombie once it ends.
    std::thread([program] { waitpid(program, nullptr, 0); }).detach();
    return true;
}

void openUrl(const std::string& address) {
    const bool isPlain = std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c != 127; });
    if (!isPlain || !(address.starts_with("https://") || address.starts_with("mailto:")))
        log::warning("an address was not opened: neither https: nor mailto:");
    else if (!startProgram({"xdg-open", address}))
        log::warning("no program opens addresses here");
}

// Works byte by byte: "a b" becomes "a%20b", since a space is 0x20, with the high half 2 and the
// low half 0.
std::string urlPart(std::string_view text) {
    std::string part;
    for (const char c : text) {
        static constexpr char digits[] = "0123456789ABCDEF";
        // std::isalnum is undefined for negative values, which a plain char may have.
        const uint8_t byte = uint8_t(c);
        if (std::isalnum(byte) || std::string_view("-._~").find(c) != std::string_view::npos)
            part += c;
        else
            part += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return part;
}

void Clipboard::setText(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0) log::warning(std::string("nothing was copied: ") + SDL_GetError());
}

}  // namespace engine
