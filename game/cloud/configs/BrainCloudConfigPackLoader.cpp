/*
 * Finds a config pack in the cloud's list of files and gives the task its archive, or word that no
 * download was needed. A call goes through the login, the shared list of files and a version
 * check, in that order. The version recorded after a successful download is what the check of a
 * later call compares with.
 */
#include "game/cloud/configs/BrainCloudConfigPackLoader.h"

#include "engine/core/Text.h"
#include "engine/time/Clock.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/logger/Log.h"

namespace Zadodir {

using Engine::Promise;
using Tarvik::Log;
using Tarvik::LogTag;

// The dots of the version become underscores and the whole name becomes lower case, so version
// text "1.2.6" and prefix "Android" give "configs_1_2_6_android".
BrainCloudConfigPackLoader::BrainCloudConfigPackLoader(const Tarvik::IJsonSerializer& serializer,
                                                       Tarvik::WebRequestManager& requestManager,
                                                       const std::string& platformPrefix,
                                                       const Tarvik::VersionInfo& version,
                                                       LoginHandler loginHandler,
                                                       double metadataRequestInterval)
    : _api(serializer),
      _requestManager(requestManager),
      _folder(Engine::ToLower(Engine::Format(
          "configs_{0}_{1}", Engine::Replace(version.ClientShortVerString(), ".", "_"), platformPrefix))),
      _loginHandler(std::move(loginHandler)),
      _metadataRequestInterval(metadataRequestInterval) {}

Promise<> BrainCloudConfigPackLoader::DownloadConfigPacks(Task task, bool isCurrent) {
    const Engine::Ref<BrainCloudConfigPackLoader> self = this;
    const auto askForFiles = [self] { return self->TryRequestMetadata(); };
    const auto fetch = [self, task, isCurrent](const DirectoryData& metadata) {
        return self->ProcessConfigPackDownload(task, isCurrent, metadata);
    };
    return _loginHandler().Then(askForFiles).Then(fetch);
}

Promise<DirectoryData> BrainCloudConfigPackLoader::TryRequestMetadata() {
    const auto now = [] { return Engine::Clock::Current().RealTime(); };
    // A pending request is shared whatever its age. An answered one is reused until the interval
    // has passed: answered at 1000 with an interval of 300, it serves calls up to 1300.
    if (_metadataRequest &&
        (_metadataRequest->IsPending() || _lastMetadataRequestTime + _metadataRequestInterval >= now()))
        return *_metadataRequest;
    const Engine::Ref<BrainCloudConfigPackLoader> self = this;
    const auto remember = [self, now](const DirectoryData&) {
        if (self) self->_lastMetadataRequestTime = now();
    };
    // A failed request must not be kept. The answer time starts at 0, so while the clock reads no
    // more than the interval, the failure would be handed to later callers too.
    const auto forget = [self](const std::exception&) {
        if (self) self->_metadataRequest.reset();
    };
    const auto request = _api.CallForData<DirectoryData>("BrainCloudGlobalFile", "GetGlobalFileList",
                                                         {{"folderPath", _folder}, {"recurse", false}});
    // Stored before the handlers are attached, so that `forget` clears this very request even if
    // it has already failed.
    _metadataRequest = request;
    request.Then(remember).Catch(forget);
    return request;
}

Promise<> BrainCloudConfigPackLoader::ProcessConfigPackDownload(const Task& task, bool isCurrent,
                                                                const DirectoryData& metadata) {
    const FileData* file = metadata.fileList.files.Find(Engine::ToLower(task->Pack) + ".zip");
    // With `isCurrent`, recorded version 7 and listed version 7 skip the download, while listed
    // version 8 starts it. Without `isCurrent`, a listed file is downloaded again.
    if (file && !(isCurrent && _downloadedVersions[task->Pack] == file->version))
        return DownloadConfigPack(task, *file);
    // A pack missing from the list gives false and an empty address; an unchanged one gives true
    // and its address.
    task->PrepareForFinish(file != nullptr, file ? file->url : "");
    return Promise<>::Resolved();
}

Promise<> BrainCloudConfigPackLoader::DownloadConfigPack(const Task& task, const FileData& file) {
    Promise<> done;
    // `file` is captured by value, because the list that it refers to may be gone when the
    // response arrives.
    const auto finish = [this, task, file, done](const Tarvik::WebResponse& response) {
        OnDownloadFinished(*task, file, response);
        done.Resolve();
    };
    _requestManager.Get(file.url, {this, finish}, [](Tarvik::WebRequestSettings& settings) {
        settings.LargestAnswer = Tarvik::CdnRequest::LargestFile;
    });
    return done;
}

void BrainCloudConfigPackLoader::OnDownloadFinished(Tarvik::ConfigsPackProcessTask& task,
                                                    const FileData& file,
                                                    const Tarvik::WebResponse& response) {
    if (!response.IsSuccess()) {
        Log::TraceErrorFormat(LogTag::BrainCloud, "{0}.{1}: '{2}' failure: {3}", "BrainCloudConfigPackLoader",
                              "DownloadConfigPack", file.url, response.ToString());
        return task.DownloadFailed(file.url);
    }
    task.ArchiveReady(response.SharedData(), file.url);
    // Recorded on success alone, so a failed download doesn't count as the version that the player
    // has.
    _downloadedVersions[task.Pack] = file.version;
}

}  // namespace Zadodir
