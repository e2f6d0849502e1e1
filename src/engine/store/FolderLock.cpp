#include "engine/store/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "engine/base/Error.h"

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code failed;  // told by the folder that can't be opened then
    if (std::filesystem::create_directories(folder, failed))
        std::filesystem::permissions(folder, std::filesystem::perms::owner_all, failed);
    handle_ = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle_ < 0) throw InputError("can't use the folder " + folder.string() + ": " + std::strerror(errno));
    // A file system that knows no locks keeps nobody from playing.
    if (flock(handle_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(handle_);
    throw InputError("the game is already running with the data in " + folder.string() + "; close that one first");
}

FolderLock::~FolderLock() { close(handle_); }

}  // namespace engine
