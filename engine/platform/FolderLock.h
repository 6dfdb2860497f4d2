// Keeps a folder for one running game: two that write the same files would undo each other's work.
#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Engine {

class AlreadyRunning : public Error {
public:
    using Error::Error;
};

class FolderLock {
public:
    // Makes the folder when it is missing. Throws AlreadyRunning when another process holds it.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _file;
};

}  // namespace Engine
