#pragma once
#include <filesystem>

namespace engine {

/// Keeps a folder to one running program. The system lets go of it however that ends, so nothing is left behind.
class FolderLock {
public:
    /// Makes the folder. Throws an InputError when another program holds it.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int handle_ = -1;
};

}  // namespace engine
