#include "framework/storage/CredentialStorage.h"

#include <filesystem>

#include "engine/platform/Files.h"
#include "framework/app/ProjectContext.h"

namespace Tarvik {

using Engine::FileSystem;

static std::string FolderPath() {
    return Engine::JoinPath(FileSystem::Current().PersistentData(), "credentials");
}
static std::string PathOf(const std::string& key) {
    return Engine::JoinPath(FolderPath(), key);
}

std::string CredentialStorage::GetString(const std::string& key) {
    const FileSystem& files = FileSystem::Current();
    // Earlier versions kept the secrets among the preferences.
    IDeviceStorage& plain = ProjectContextResolver::DeviceStorage();
    if (std::string old = plain.GetString(key); !old.empty()) {
        if (!files.Exists(PathOf(key))) SetString(key, old);
        plain.DeleteKey(key);
    }
    return files.Exists(PathOf(key)) ? files.Read(PathOf(key)) : "";
}

void CredentialStorage::SetString(const std::string& key, const std::string& value) {
    FileSystem::Current().MakeFolder(FolderPath());
    // The folder is made private before the file is written, so that other accounts can't read the file.
    std::filesystem::permissions(FolderPath(), std::filesystem::perms::owner_all);
    FileSystem::Current().Write(PathOf(key), value);
}

void CredentialStorage::DeleteKey(const std::string& key) {
    ProjectContextResolver::DeviceStorage().DeleteKey(key);
    FileSystem::Current().Delete(PathOf(key));
}

void CredentialStorage::DeleteAll() {
    FileSystem::Current().DeleteFolder(FolderPath());
}

}  // namespace Tarvik
