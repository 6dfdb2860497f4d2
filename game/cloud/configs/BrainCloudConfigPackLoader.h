// Downloads config packs, which are zip archives among the cloud's global files, such as
// "configs_1_2_6_android/main.zip".
#pragma once

#include "framework/app/VersionInfo.h"
#include "framework/configs/IConfigPackLoader.h"
#include "framework/web/WebRequestManager.h"
#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

// An entry in the list of files. The loader uses just `url` and `version`; it finds the entry by
// its key in `FileList::files`, not by `fileName`.
struct FileData {
    std::string fileName, url, fileId;
    int32_t fileSize = 0;
    int32_t version = 0;       // changes with the file
    int64_t dateUploaded = 0;  // milliseconds since 1970

    // The quoted names are those in the cloud's JSON, so a member can be renamed but its text must
    // stay.
    static void Describe(Engine::Fields<FileData>& f) {
        f.Value("fileName", &FileData::fileName);
        f.Value("fileSize", &FileData::fileSize);
        f.Value("dateUploaded", &FileData::dateUploaded);
        f.Value("version", &FileData::version);
        f.Value("url", &FileData::url);
        f.Value("fileId", &FileData::fileId);
    }
};
struct FileList {
    std::string folderPath, treeId, name, desc;
    int32_t totalFileSize = 0, totalFileCount = 0;
    // The loader looks here for the pack's name in lower case with ".zip" added, so pack "Main"
    // needs the key "main.zip".
    Engine::OrderedMap<std::string, FileData> files;

    static void Describe(Engine::Fields<FileList>& f) {
        f.Value("folderPath", &FileList::folderPath);
        f.Value("treeId", &FileList::treeId);
        f.Value("name", &FileList::name);
        f.Value("totalFileSize", &FileList::totalFileSize);
        f.Value("totalFileCount", &FileList::totalFileCount);
        f.Value("desc", &FileList::desc);
        f.Value("files", &FileList::files);
    }
};
// The answer to "GetGlobalFileList" for one folder, requested without its subfolders.
struct DirectoryData {
    int32_t treeVersion = 0;
    FileList fileList;

    static void Describe(Engine::Fields<DirectoryData>& f) {
        f.Value("treeVersion", &DirectoryData::treeVersion);
        f.Value("fileList", &DirectoryData::fileList);
    }
};

class BrainCloudConfigPackLoader final : public Tarvik::IConfigPackLoader, public Engine::Referable {
public:
    using LoginHandler = std::function<Engine::Promise<>()>;
    // That is 300 seconds, so a file that changes in the cloud may go unnoticed for that long
    // after an answer.
    static constexpr double DefaultMetadataRequestInterval = 5 * 60;  // seconds

    // Keeps references to `serializer` and `requestManager`. The promise of `loginHandler` must resolve when
    // there is a session.
    BrainCloudConfigPackLoader(const Tarvik::IJsonSerializer& serializer,
                               Tarvik::WebRequestManager& requestManager, const std::string& platformPrefix,
                               const Tarvik::VersionInfo& version, LoginHandler loginHandler,
                               double metadataRequestInterval = DefaultMetadataRequestInterval);

    // `isCurrent` allows the download to be skipped if this loader has already fetched the listed
    // version. The promise also resolves after a failed download; the task is told of the failure
    // through `DownloadFailed`.
    Engine::Promise<> DownloadConfigPacks(std::shared_ptr<Tarvik::ConfigsPackProcessTask> task,
                                          bool isCurrent) override;

private:
    using Task = std::shared_ptr<Tarvik::ConfigsPackProcessTask>;

    // Returns the stored request while it is pending or recent enough, and otherwise sends a new
    // one and stores it.
    Engine::Promise<DirectoryData> TryRequestMetadata();
    Engine::Promise<> ProcessConfigPackDownload(const Task& task, bool isCurrent,
                                                const DirectoryData& metadata);
    // The promise resolves after the task has been told the outcome.
    Engine::Promise<> DownloadConfigPack(const Task& task, const FileData& file);
    void OnDownloadFinished(Tarvik::ConfigsPackProcessTask& task, const FileData& file,
                            const Tarvik::WebResponse& response);

    ApiCallRunner _api;
    Tarvik::WebRequestManager& _requestManager;
    // Fixed at construction from the version and the platform prefix.
    std::string _folder;
    LoginHandler _loginHandler;
    double _metadataRequestInterval;
    // The last request for the list of files. All packs share its answer for `_metadataRequestInterval`.
    std::optional<Engine::Promise<DirectoryData>> _metadataRequest;
    // Keeps its old value while a new request is pending, which is why a pending request is
    // recognized before this time is looked at.
    double _lastMetadataRequestTime = 0;  // when the last `_metadataRequest` was answered
    // The version of the last archive handed over, by the pack's name as the task spells it. It
    // lives in memory, so a new loader starts with none.
    std::map<std::string, int32_t> _downloadedVersions;
};

}  // namespace Zadodir
