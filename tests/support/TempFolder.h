#pragma once
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

/// An empty folder that goes with the test; in memory where the system has such a place, since saves wait for the disk.
class TempFolder {
public:
    TempFolder() {
        const std::filesystem::path memory = "/dev/shm";
        const bool hasMemory = access(memory.c_str(), W_OK) == 0;
        std::string name = ((hasMemory ? memory : std::filesystem::temp_directory_path()) / "gravelot-XXXXXX").string();
        path_ = mkdtemp(name.data());
    }
    ~TempFolder() { std::filesystem::remove_all(path_); }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    std::filesystem::path operator/(const char* name) const { return path_ / name; }
    const std::filesystem::path& path() const { return path_; }

private:
    std::filesystem::path path_;
};
