#include "engine/platform/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

namespace Engine {

FolderLock::FolderLock(const std::string& folder) {
    std::error_code ignored;  // DiskFiles makes the folder, too, and reports a failure
    std::filesystem::create_directories(folder, ignored);
    _file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_file < 0 || flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(_file);
    throw AlreadyRunning(folder);
}

FolderLock::~FolderLock() {
    if (_file >= 0) close(_file);  // closing releases the lock, and so does the end of the process
}

}  // namespace Engine
