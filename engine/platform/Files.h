// Files and folders of the device, among them the player's folder and the one that ships with the game.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Service.h"

namespace Engine {

class FileError : public Error {
public:
    FileError(const std::string& what, std::string path, bool diskFull = false)
        : Error(what), _path(std::move(path)), _diskFull(diskFull) {}

    const std::string& Path() const { return _path; }
    bool DiskFull() const { return _diskFull; }

private:
    std::string _path;
    bool _diskFull;
};

// All bytes of a file. They stay valid as long as a copy of `Owner` exists.
struct FileView {
    std::shared_ptr<const void> Owner;
    std::string_view Bytes;
};

// The functions for files and folders may be called from any thread. They throw a FileError when they fail.
class FileSystem : public Service<FileSystem> {
public:
    virtual ~FileSystem() = default;

    virtual std::string PersistentData() const = 0;   // the player's own folder, writable
    virtual std::string StreamingAssets() const = 0;  // what was shipped with the game

    virtual bool Exists(const std::string& path) const = 0;  // false for a folder
    virtual uint64_t Size(const std::string& path) const = 0;
    virtual std::string Read(const std::string& path) const = 0;
    // Good for large files: DiskFiles maps the file into memory instead of reading it all at once.
    virtual FileView View(const std::string& path) const;

    // Replaces the text as a whole: other readers see the old text or the new one, never half of it.
    virtual void Write(const std::string& path, std::string_view text) = 0;
    virtual void Append(const std::string& path, std::string_view text) = 0;
    virtual void Copy(const std::string& from, const std::string& to) = 0;  // replaces a file that is at `to`
    virtual void Move(const std::string& from, const std::string& to) = 0;  // replaces a file that is at `to`
    virtual void Delete(const std::string& path) = 0;                       // a missing file is fine

    // Replaces the file `path` by `fresh`. With a `backup` name the old file is kept under that name, in the
    // place of an older backup. Until the new file is at `path`, the old one is at `path` or at `backup`,
    // even if the game is killed.
    virtual void Replace(const std::string& path, const std::string& fresh,
                         const std::string& backup = {}) = 0;

    virtual bool FolderExists(const std::string& path) const = 0;
    virtual void MakeFolder(const std::string& path) = 0;  // with missing parent folders
    // Deletes everything in the folder, too; a missing folder is fine.
    virtual void DeleteFolder(const std::string& path) = 0;
    virtual std::vector<std::string> Files(const std::string& folder) const = 0;    // names, sorted
    virtual std::vector<std::string> Folders(const std::string& folder) const = 0;  // names, sorted
};

// The constructor makes the player's folder if it is missing.
class DiskFiles : public FileSystem {
public:
    DiskFiles(std::string persistentData, std::string streamingAssets);

    std::string PersistentData() const override { return _persistentData; }
    std::string StreamingAssets() const override { return _streamingAssets; }
    bool Exists(const std::string& path) const override;
    uint64_t Size(const std::string& path) const override;
    std::string Read(const std::string& path) const override;
    FileView View(const std::string& path) const override;
    void Write(const std::string& path, std::string_view text) override;
    void Append(const std::string& path, std::string_view text) override;
    void Copy(const std::string& from, const std::string& to) override;
    void Move(const std::string& from, const std::string& to) override;
    void Delete(const std::string& path) override;
    void Replace(const std::string& path, const std::string& fresh, const std::string& backup = {}) override;
    bool FolderExists(const std::string& path) const override;
    void MakeFolder(const std::string& path) override;
    void DeleteFolder(const std::string& path) override;
    std::vector<std::string> Files(const std::string& folder) const override;
    std::vector<std::string> Folders(const std::string& folder) const override;

private:
    std::string _persistentData, _streamingAssets;
};

std::string ReadFile(const std::string& path);

std::string JoinPath(std::string_view folder, std::string_view name);
std::string_view FileName(std::string_view path);
std::string_view FolderOf(std::string_view path);
std::string_view WithoutExtension(std::string_view path);

}  // namespace Engine
