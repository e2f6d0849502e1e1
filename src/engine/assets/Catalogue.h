#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/The.h"
#include "engine/task/Scheduler.h"

namespace engine {

/// Which files the game has. An asset's address is its file's name without the extension, wherever below the folder
/// it lies; the extension tells its kind.
class Catalogue {
public:
    explicit Catalogue(std::filesystem::path folder);
    /// The "assets" folder beside or above the program or the current folder.
    static std::filesystem::path findFolder();

    const std::filesystem::path& folder() const { return folder_; }
    bool has(std::string_view address, std::string_view extension) const;
    /// The file's path below the folder, for messages.
    std::string file(std::string_view address, std::string_view extension) const;
    /// The file's content; an unknown address is an InputError.
    std::string read(std::string_view address, std::string_view extension) const;
    std::vector<std::string> addresses(std::string_view extension) const;

private:
    const std::filesystem::path& find(std::string_view address, std::string_view extension) const;

    std::filesystem::path folder_;
    std::map<std::string, std::filesystem::path, std::less<>> files_;  // by file name
};

/// How assets of a type are made. The module that owns the type specialises it with
/// `static Ref<T> read(const std::string& address)`, which throws an InputError naming the address.
template <class T>
struct AssetType;

/// Loads by address. Ends on a later frame at the earliest; a missing or damaged asset fails the task. Nothing is
/// kept here.
template <class T>
Task<Ref<T>> loadAsset(std::string address, Token token = {}) {
    co_await nextFrame(token);
    co_return AssetType<T>::read(address);
}

}  // namespace engine
