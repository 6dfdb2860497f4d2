/*
 * Carries out file operations with POSIX calls and std::filesystem and turns their failures into a
 * FileError through Fail. An OpenFile owns a descriptor for the length of one operation. Write and
 * Copy go through WriteBeside, which fills and flushes a second file and renames it over the
 * target; Replace does the same with a file that the caller has written. The functions at the end
 * only cut and join path texts.
 */
#include "engine/platform/Files.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "engine/core/Text.h"

namespace Engine {

namespace {

// The default argument reads errno at the call, so nothing that changes errno may come between the
// failure and Fail. Errors from std::filesystem come in an error_code, whose value is passed
// instead.
[[noreturn]] void Fail(const char* doing, const std::string& path, int error = errno) {
    bool full = error == ENOSPC || error == EDQUOT;
    std::string why = full ? "Disk full" : std::strerror(error);
    throw FileError("Can't " + std::string(doing) + " \"" + path + "\": " + why, path, full);
}

class OpenFile {
public:
    OpenFile(const std::string& path, int flags, const char* doing) : _path(path) {
        _file = open(path.c_str(), flags | O_CLOEXEC, 0644);
        if (_file < 0) Fail(doing, path);
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        // Ignores a failure to close, so code that writes must call Close first.
        if (_file >= 0) close(_file);
    }

    void Write(std::string_view text) {
        while (!text.empty()) {
            ssize_t written = write(_file, text.data(), text.size());
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) Fail("write", _path);
            text.remove_prefix(size_t(written));
        }
    }

    // Some disks report only on closing that they are full.
    void Close() {
        // The number is given up before any throw, so the destructor can't close it again after
        // another thread has got the same one.
        if (close(std::exchange(_file, -1)) != 0 && errno != EINTR) Fail("write", _path);
    }

    std::string ReadAll() {
        struct stat info;
        if (fstat(_file, &info) != 0) Fail("read", _path);
        // One byte more, so that the end is noticed without growing the text.
        std::string text(size_t(info.st_size) + 1, '\0');
        size_t filled = 0;
        while (true) {
            // A file of 100 bytes gets a buffer of 101: the first read brings 100, the second has
            // room for one more and returns 0. If the file has grown and fills the buffer, it
            // doubles, because a read with no room would also return 0 and look like the end.
            ssize_t got = read(_file, text.data() + filled, text.size() - filled);
            if (got < 0 && errno == EINTR) continue;
            if (got < 0) Fail("read", _path);
            if (got == 0) break;
            filled += size_t(got);
            if (filled == text.size()) text.resize(2 * filled);
        }
        text.resize(filled);
        return text;
    }

    FileView View() {
        struct stat info;
        if (fstat(_file, &info) != 0) Fail("read", _path);
        size_t size = size_t(info.st_size);
        // mmap() refuses a length of 0.
        if (size == 0) return {};
        void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, _file, 0);
        if (bytes == MAP_FAILED) Fail("read", _path);
        // The mapping outlives the descriptor, so the file may be closed while views still use the
        // bytes.
        std::shared_ptr<const void> owner(bytes, [size](void* at) { munmap(at, size); });
        return {owner, {static_cast<const char*>(bytes), size}};
    }

    void FlushToDisk() {
        // EINVAL means that this kind of file can't be flushed, which isn't a failure to write.
        if (fsync(_file) != 0 && errno != EINVAL) Fail("write", _path);
    }

private:
    std::string _path;
    int _file;
};

// Writes a new file beside the old one and then renames it, so that the old text stays whole until the new
// one is complete.
void WriteBeside(const std::string& path, std::string_view text) {
    std::string beside = path + "~";
    try {
        OpenFile file(beside, O_WRONLY | O_CREAT | O_TRUNC, "write");
        file.Write(text);
        file.FlushToDisk();  // otherwise a power cut may leave the name without the text
        file.Close();
        if (rename(beside.c_str(), path.c_str()) != 0) Fail("write", path);
    } catch (const FileError& e) {
        unlink(beside.c_str());
        // A failed rename names `path` already. Other errors name the "~" file, which the caller
        // doesn't know, so the real name is put in.
        if (e.Path() == path) throw;
        throw FileError(Replace(e.what(), beside, path), path, e.DiskFull());
    }
}

std::vector<std::string> List(const std::string& folder, bool folders) {
    std::vector<std::string> names;
    std::error_code error;
    for (std::filesystem::directory_iterator at(folder, error), end; !error && at != end;
         at.increment(error)) {
        std::error_code unreadable;
        // An entry whose type can't be read counts as a file.
        if (at->is_directory(unreadable) == folders) names.push_back(at->path().filename().string());
    }
    if (error) Fail("list", folder, error.value());
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace

DiskFiles::DiskFiles(std::string persistentData, std::string streamingAssets)
    : _persistentData(std::move(persistentData)), _streamingAssets(std::move(streamingAssets)) {
    if (!_persistentData.empty()) DiskFiles::MakeFolder(_persistentData);
}

bool DiskFiles::Exists(const std::string& path) const {
    struct stat info;
    return stat(path.c_str(), &info) == 0 && !S_ISDIR(info.st_mode);
}

uint64_t DiskFiles::Size(const std::string& path) const {
    struct stat info;
    if (stat(path.c_str(), &info) != 0) Fail("measure", path);
    return uint64_t(info.st_size);
}

FileView FileSystem::View(const std::string& path) const {
    // The bytes lie in the shared string itself, which stays in place while Owner is copied.
    auto text = std::make_shared<const std::string>(Read(path));
    return {text, *text};
}

FileView DiskFiles::View(const std::string& path) const {
    return OpenFile(path, O_RDONLY, "read").View();
}

std::string ReadFile(const std::string& path) {
    return OpenFile(path, O_RDONLY, "read").ReadAll();
}

std::string DiskFiles::Read(const std::string& path) const {
    return ReadFile(path);
}

void DiskFiles::Write(const std::string& path, std::string_view text) {
    WriteBeside(path, text);
}

void DiskFiles::Append(const std::string& path, std::string_view text) {
    // Works in place, unlike Write: a failure halfway may leave part of the text at the end.
    OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND, "write");
    file.Write(text);
    file.Close();
}

void DiskFiles::Copy(const std::string& from, const std::string& to) {
    WriteBeside(to, Read(from));
}

void DiskFiles::Move(const std::string& from, const std::string& to) {
    if (rename(from.c_str(), to.c_str()) == 0) return;
    // EXDEV means that `to` is on another file system, where rename() can't reach. The copy must
    // be complete before the original goes.
    if (errno != EXDEV) Fail("move", from);
    Copy(from, to);
    Delete(from);
}

void DiskFiles::Delete(const std::string& path) {
    if (unlink(path.c_str()) != 0 && errno != ENOENT) Fail("delete", path);
}

// Flushes `fresh`, gives the old file its backup name, then puts the new file in place with one
// rename. A missing `fresh` fails at the first step, before anything has moved.
void DiskFiles::Replace(const std::string& path, const std::string& fresh, const std::string& backup) {
    // Flushes the new text before the renaming, or a power cut may leave an empty file.
    OpenFile(fresh, O_RDONLY, "replace").FlushToDisk();

    if (!backup.empty() && Exists(path)) {
        // With a hard link, `path` stays in place while the backup is made.
        std::string second = backup + "~";
        unlink(second.c_str());  // may be left from an earlier Replace
        if (link(path.c_str(), second.c_str()) == 0) {
            if (rename(second.c_str(), backup.c_str()) != 0) Fail("back up", path);
            unlink(second.c_str());  // rename() leaves it if `backup` is a link to the same file
        } else if (rename(path.c_str(), backup.c_str()) != 0) {  // some disks have no hard links
            Fail("back up", path);
        }
    }
    if (rename(fresh.c_str(), path.c_str()) != 0) {
        // Exists may change errno, so the error is kept first. If the old file was moved away for
        // lack of hard links, the backup goes back to `path`.
        int error = errno;
        if (!Exists(path)) rename(backup.c_str(), path.c_str());
        Fail("replace", path, error);
    }
}

bool DiskFiles::FolderExists(const std::string& path) const {
    struct stat info;
    return stat(path.c_str(), &info) == 0 && S_ISDIR(info.st_mode);
}

void DiskFiles::MakeFolder(const std::string& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error) Fail("make folder", path, error.value());
}

void DiskFiles::DeleteFolder(const std::string& path) {
    std::error_code error;
    std::filesystem::remove_all(path, error);
    if (error) Fail("delete folder", path, error.value());
}

std::vector<std::string> DiskFiles::Files(const std::string& folder) const {
    return List(folder, false);
}
std::vector<std::string> DiskFiles::Folders(const std::string& folder) const {
    return List(folder, true);
}

std::string JoinPath(std::string_view folder, std::string_view name) {
    std::string path(folder);
    // An empty folder gets no slash, which would make the path absolute.
    if (!path.empty() && !path.ends_with('/')) path += '/';
    return path += name;
}

std::string_view FileName(std::string_view path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name. "a/b/" gives an empty
    // name.
    return path.substr(path.rfind('/') + 1);
}

std::string_view FolderOf(std::string_view path) {
    size_t slash = path.rfind('/');
    // "a/b" gives "a", and "/b" gives "/" because at least one character is kept.
    return slash == path.npos ? "" : path.substr(0, std::max<size_t>(slash, 1));
}

std::string_view WithoutExtension(std::string_view path) {
    size_t dot = path.rfind('.');
    size_t name = path.rfind('/') + 1;
    // Only a dot after the first character of the name counts. "a.b/c" has its dot at 1 and its
    // name at 4, so it stays whole, as does ".cfg" with both at 0.
    return dot == path.npos || dot <= name ? path : path.substr(0, dot);
}

}  // namespace Engine
