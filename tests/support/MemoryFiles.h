// A file system in memory, for tests, that can be full or broken.
#pragma once

#include <map>
#include <mutex>
#include <set>

#include "engine/platform/Files.h"

class MemoryFiles : public Engine::FileSystem {
public:
    uint64_t Space = UINT64_MAX;           // the largest total size of all files, in bytes
    std::set<std::string> Broken;          // paths that can't be read or changed
    mutable std::set<std::string> Closed;  // paths whose next reading fails
    int Writes = 0;

    std::string PersistentData() const override { return "/data"; }
    std::string StreamingAssets() const override { return "/shipped"; }

    bool Exists(const std::string& path) const override {
        std::lock_guard guard(_lock);
        return _files.contains(path);
    }
    uint64_t Size(const std::string& path) const override { return Read(path).size(); }
    std::string Read(const std::string& path) const override {
        std::lock_guard guard(_lock);
        if (Closed.erase(path)) throw Engine::FileError("\"" + path + "\" can't be read", path);
        return Get(path);
    }
    void Write(const std::string& path, std::string_view text) override {
        std::lock_guard guard(_lock);
        Put(path, std::string(text));
    }
    void Append(const std::string& path, std::string_view text) override {
        std::lock_guard guard(_lock);
        Put(path, (_files.contains(path) ? Get(path) : "") + std::string(text));
    }
    void Copy(const std::string& from, const std::string& to) override {
        std::lock_guard guard(_lock);
        Put(to, Get(from));
    }
    void Move(const std::string& from, const std::string& to) override {
        std::lock_guard guard(_lock);
        Rename(from, to);
    }
    void Delete(const std::string& path) override {
        std::lock_guard guard(_lock);
        Check(path);
        _files.erase(path);
    }
    void Replace(const std::string& path, const std::string& fresh, const std::string& backup = {}) override {
        std::lock_guard guard(_lock);
        Get(fresh);
        Check(path);
        if (!backup.empty() && _files.contains(path)) Rename(path, backup);
        Rename(fresh, path);
        Writes++;
    }

    bool FolderExists(const std::string& path) const override {
        std::lock_guard guard(_lock);
        return _folders.contains(path) || !Below(path, true).empty() || !Below(path, false).empty();
    }
    void MakeFolder(const std::string& path) override {
        std::lock_guard guard(_lock);
        Check(path);
        _folders.insert(path);
    }
    void DeleteFolder(const std::string& path) override {
        std::lock_guard guard(_lock);
        Check(path);
        std::erase_if(_files, [&](auto& file) { return file.first.starts_with(path + "/"); });
        std::erase_if(_folders, [&](auto& folder) { return (folder + "/").starts_with(path + "/"); });
    }
    std::vector<std::string> Files(const std::string& folder) const override {
        std::lock_guard guard(_lock);
        return Below(folder, false);
    }
    std::vector<std::string> Folders(const std::string& folder) const override {
        std::lock_guard guard(_lock);
        return Below(folder, true);
    }

private:
    void Check(const std::string& path) const {
        if (Broken.contains(path)) throw Engine::FileError("\"" + path + "\" is broken", path);
    }
    const std::string& Get(const std::string& path) const {
        Check(path);
        auto found = _files.find(path);
        if (found == _files.end()) throw Engine::FileError("There is no \"" + path + "\"", path);
        return found->second;
    }
    void Put(const std::string& path, std::string text) {
        Check(path);
        uint64_t used = text.size();
        for (auto& [other, content] : _files) used += other == path ? 0 : content.size();
        if (used > Space) throw Engine::FileError("Disk full: \"" + path + "\"", path, true);
        _files[path] = std::move(text);
        Writes++;
    }
    void Rename(const std::string& from, const std::string& to) {
        std::string text = Get(from);
        Check(to);
        _files.erase(from);
        _files[to] = std::move(text);
    }
    std::vector<std::string> Below(const std::string& folder, bool folders) const {
        std::set<std::string> names;
        auto look = [&](const std::string& path, bool isFolder) {
            if (!path.starts_with(folder + "/")) return;
            std::string name = path.substr(folder.size() + 1);
            size_t slash = name.find('/');
            if ((isFolder || slash != name.npos) == folders) names.insert(name.substr(0, slash));
        };
        for (auto& [path, text] : _files) look(path, false);
        for (auto& path : _folders) look(path, true);
        return {names.begin(), names.end()};
    }

    mutable std::mutex _lock;
    std::map<std::string, std::string> _files;
    std::set<std::string> _folders;
};
