// Lists files that are for all players. They lie in "files" in the cloud's folder. The game downloads them
// from `Runtime::Server()`, which has to offer the same files.
#include "engine/app/Runtime.h"
#include "engine/platform/Files.h"
#include "framework/utils/HashUtils.h"
#include "services/cloud/local/CloudCall.h"

namespace Services {

using Engine::FileSystem;
using Engine::Json;

static Json GetGlobalFileList(const CloudCall& call) {
    const std::string& name = call.Text("folderPath");
    const std::string folder = Engine::JoinPath(Engine::JoinPath(CloudFolder::Path(), "files"), name);
    const FileSystem& disk = FileSystem::Current();
    if (name.find("..") != name.npos || !disk.FolderExists(folder))
        throw CloudRefusal(CloudReason::Refused, "There is no folder " + name);
    Json files = Json::NewObject(), data;
    int64_t size = 0;
    for (const std::string& fileName : disk.Files(folder)) {
        const std::string content = disk.Read(Engine::JoinPath(folder, fileName));
        const std::string path = Engine::JoinPath(name, fileName);
        Json file;
        file["fileName"] = fileName;
        file["fileSize"] = std::ssize(content);
        file["version"] = static_cast<int32_t>(Tarvik::HashUtils::Crc32String(content) >> 1);
        file["url"] = Engine::JoinPath(Engine::Runtime::Current().Server(), path);
        file["fileId"] = path;
        files[fileName] = file;
        size += std::ssize(content);
    }
    data["treeVersion"] = 1;
    data["fileList"]["folderPath"] = name;
    data["fileList"]["totalFileSize"] = size;
    data["fileList"]["totalFileCount"] = std::ssize(files.GetMembers());
    data["fileList"]["files"] = files;
    return data;
}

const CloudHandlers& FileHandlers() {
    static const CloudHandlers handlers = {{"GetGlobalFileList", &GetGlobalFileList}};
    return handlers;
}

}  // namespace Services
