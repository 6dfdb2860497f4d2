// Keeps a folder for one running game: two games that write the same files would undo each other's work.
#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Engine {

class AlreadyRunning : public Error {
public:
    // The running game stores a translated message in the preferences under this key. A player who starts the
    // game a second time gets to read it.
    static constexpr const char* Preference = "AlreadyRunning";

    explicit AlreadyRunning(std::string folder)
        : Error("The game is running already."), _folder(std::move(folder)) {}
    const std::string& Folder() const { return _folder; }

private:
    std::string _folder;
};

class FolderLock {
public:
    // Makes the folder when it is missing. Throws AlreadyRunning when another FolderLock holds it.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _file;
};

}  // namespace Engine
