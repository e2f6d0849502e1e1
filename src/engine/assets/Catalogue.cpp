/*
 * Indexes the files below a folder once, at construction, by bare file name, so that later lookups
 * need no search of the disk. Folders are not part of the key, which is why two files of one name
 * are refused. Reading and naming a file go through find(), which turns an unknown name into an
 * InputError, while has() and addresses() just look at the index. Files added later stay unknown.
 */
#include "engine/assets/Catalogue.h"

#include <fstream>
#include <sstream>

namespace engine {

namespace fs = std::filesystem;

Catalogue::Catalogue(fs::path folder) : folder_(std::move(folder)) {
    std::error_code problem;
    fs::recursive_directory_iterator entry(folder_, problem);
    if (problem) throw InputError("no folder " + folder_.string());
    for (const fs::directory_entry& file : entry) {
        // Skipped before the test for equal names, so several folders may each have a README.md.
        if (!file.is_regular_file() || file.path().extension() == ".md") continue;
        // emplace() keeps the first entry and hands it back, so the message can name both files.
        const auto [known, isNew] = files_.emplace(file.path().filename().string(), file.path());
        if (isNew) continue;
        const auto below = [&](const fs::path& path) { return path.lexically_relative(folder_).string(); };
        throw InputError("two files of one name: " + below(known->second) + " and " + below(file.path()));
    }
}

fs::path Catalogue::findFolder() {
    std::error_code ignored;
    const fs::path program = fs::read_symlink("/proc/self/exe", ignored);
    // The program's folder and its parents come before the current ones. If the link can't be
    // read, the first path is empty, and its only try is "assets" in the current folder.
    for (fs::path start : {program.parent_path(), fs::current_path(ignored)}) {
        for (;; start = start.parent_path()) {
            if (fs::is_directory(start / "assets", ignored)) return start / "assets";
            // The root and the empty path are their own parents; without this test the climb would
            // not end.
            if (start == start.parent_path()) break;
        }
    }
    throw InputError("the game's folder \"assets\" is missing");
}

bool Catalogue::has(std::string_view address, std::string_view extension) const {
    // Plain joining, so the extension brings its own dot: "click" and ".sound" look up
    // "click.sound".
    return files_.contains(std::string(address).append(extension));
}

const fs::path& Catalogue::find(std::string_view address, std::string_view extension) const {
    const std::string name = std::string(address).append(extension);
    const auto found = files_.find(name);
    if (found == files_.end()) throw InputError("no file " + name + " in " + folder_.filename().string());
    return found->second;
}

std::string Catalogue::file(std::string_view address, std::string_view extension) const {
    return find(address, extension).lexically_relative(folder_).string();
}

std::string Catalogue::read(std::string_view address, std::string_view extension) const {
    std::ifstream file(find(address, extension), std::ios::binary);
    std::ostringstream text;
    text << file.rdbuf();
    // An empty file sets the fail bit of text, not of file, so it gives an empty string and no
    // error.
    if (!file) throw InputError("can't read " + find(address, extension).string());
    return std::move(text).str();
}

std::vector<std::string> Catalogue::addresses(std::string_view extension) const {
    std::vector<std::string> found;
    for (const auto& [name, path] : files_)
        if (name.ends_with(extension)) found.push_back(name.substr(0, name.size() - extension.size()));
    return found;
}

}  // namespace engine
