#include "services/cloud/local/CloudFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"

namespace Services {

using Engine::FileSystem;
using Engine::Json;

static std::string Chosen;

void CloudFolder::Use(std::string path) {
    Chosen = std::move(path);
}

std::string CloudFolder::Path() {
    return Chosen.empty() ? FileSystem::Current().PersistentData() + "-cloud" : Chosen;
}

// ---- Names. Ids come from players, so one may be anything, "../../save" for example.

static constexpr std::string_view Ending = ".json";

static std::string SafeName(const std::string& id) {
    std::string name;
    for (const unsigned char c : id)
        if (std::isalnum(c) || c == '_' || c == '-' || c == '^')
            name += static_cast<char>(c);
        else
            name += Engine::Format("%{0:X2}", static_cast<int>(c));
    return name;
}

static std::string IdOf(std::string_view name) {
    std::string id;
    for (size_t i = 0; i < name.size(); ++i)
        if (name[i] == '%') {
            id += static_cast<char>(std::stoi(std::string(name.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else {
            id += name[i];
        }
    return id;
}

static std::string FolderOf(const std::string& kind) {
    return Engine::JoinPath(CloudFolder::Path(), SafeName(kind));
}
static std::string PathOf(const std::string& kind, const std::string& id) {
    return Engine::JoinPath(FolderOf(kind), SafeName(id) + std::string(Ending));
}

// ---- Records

Json CloudFolder::Read(const std::string& kind, const std::string& id) {
    const std::string path = PathOf(kind, id);
    if (!FileSystem::Current().Exists(path)) return Json::NewObject();
    try {
        Json record = Json::Parse(FileSystem::Current().Read(path), path);
        if (record.IsObject()) return record;
    } catch (const Engine::ParseError&) {  // the error isn't logged, because its message may quote secrets
    }
    Engine::Console::Warning(path + " is damaged and begins anew");
    FileSystem::Current().Move(path, path + ".damaged");
    return Json::NewObject();
}

void CloudFolder::Write(const std::string& kind, const std::string& id, const Json& record) {
    FileSystem::Current().MakeFolder(FolderOf(kind));
    FileSystem::Current().Write(PathOf(kind, id), record.ToText());
}

void CloudFolder::Delete(const std::string& kind, const std::string& id) {
    FileSystem::Current().Delete(PathOf(kind, id));
}

std::vector<std::string> CloudFolder::Ids(const std::string& kind) {
    std::vector<std::string> ids;
    if (!FileSystem::Current().FolderExists(FolderOf(kind))) return ids;
    for (std::string_view name : FileSystem::Current().Files(FolderOf(kind)))
        if (name.ends_with(Ending)) ids.push_back(IdOf(name.substr(0, name.size() - Ending.size())));
    return ids;
}

const Json& Need(const Json& record, std::string_view part) {
    if (const Json* found = record.Find(part)) return *found;
    throw Engine::Error("A record lacks its " + std::string(part));
}

// ---- One at a time

CloudFolder::Lock::Lock() {
    static constexpr int Patience = 500;  // milliseconds
    std::error_code ignored;              // if the folder can't be made, its lock can't be opened either
    // Only the owner may open the new folder, because keys to profiles will lie there.
    if (std::filesystem::create_directories(Path(), ignored))
        std::filesystem::permissions(Path(), std::filesystem::perms::owner_all, ignored);
    _file = open(Engine::JoinPath(Path(), "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (_file < 0) throw Engine::Error("The lock of " + Path() + " can't be opened");
    for (int waited = 0; flock(_file, LOCK_EX | LOCK_NB) != 0; ++waited) {
        if (waited == Patience) {
            close(_file);
            throw Engine::Error("Another game keeps " + Path() + " to itself");
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

CloudFolder::Lock::~Lock() {
    close(_file);
}

}  // namespace Services
