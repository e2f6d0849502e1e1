/*
 * Answers what the game asks about its machine, with a fallback where the system says nothing. The
 * identifier is read from a file in the player's folder, or made and written there when that file
 * holds no valid one.
 */
#include "engine/services/Device.h"

#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "engine/base/Error.h"
#include "engine/localize/Languages.h"
#include "engine/number/StrongRandom.h"

namespace engine {
namespace {

// A missing or unreadable file gives an empty text, so callers need no test of their own.
std::string firstLine(const std::filesystem::path& file) {
    std::ifstream stream(file);
    std::string line;
    std::getline(stream, line);
    return line;
}

bool isId(const std::string& text) {
    return text.size() == 32 && std::all_of(text.begin(), text.end(),
                                            [](char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); });
}

}  // namespace

Device::Device(const std::filesystem::path& folder) {
    const auto file = folder / "device";
    uniqueId_ = firstLine(file);
    // A text cut short, say to 10 characters, is replaced like a missing one.
    if (isId(uniqueId_)) return;
    uniqueId_ = randomId(32);
    std::error_code failed;  // told by the file that can't be written then
    std::filesystem::create_directories(folder, failed);
    std::ofstream stream(file);
    if (!stream) throw InputError("can't write " + file.string());
    stream << uniqueId_ << std::endl;  // a full disk keeps nobody from playing; the next start makes another one
    std::filesystem::permissions(file, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

std::string Device::modelName() const {
    const std::string model = firstLine("/sys/devices/virtual/dmi/id/product_name");
    return model.empty() ? "Linux" : model;
}

std::string Device::name() const {
    char name[256] = "";
    // The last byte stays zero, so even a name that was cut off is terminated.
    gethostname(name, sizeof name - 1);
    return *name ? name : "Linux";
}

std::string Device::systemLanguage() const {
    std::string set;
    // The first variable that isn't empty wins: an empty LC_ALL with LANG=de_DE.UTF-8 gives the
    // latter.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && set.empty()) set = value;
    return std::string(Language::ofDevice(set).name);
}

}  // namespace engine
