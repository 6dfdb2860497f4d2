#include "framework/configs/CdnConfigPackLoader.h"

#include "framework/logger/Log.h"

namespace Tarvik {

Engine::Promise<> CdnConfigPackLoader::DownloadConfigPacks(std::shared_ptr<ConfigsPackProcessTask> task,
                                                           bool isCurrent) {
    std::string link = _settings.PackToLink(task->Pack);
    // Unless the last download was saved, the server must send even an unchanged pack, so its ETag is
    // forgotten.
    if (!isCurrent) _availableETags.erase(link);
    auto addTag = [etag = _availableETags[link]](WebRequestSettings& settings) {
        if (!etag.empty()) settings.AddIfNoneMatch(etag);
    };
    Engine::Ref<CdnConfigPackLoader> self = this;
    return _cdnRequest.Get(link, true, addTag).Then([=](const WebResponse& response) {
        if (self) self->OnDownloadFinished(*task, link, isCurrent, response);
    });
}

void CdnConfigPackLoader::OnDownloadFinished(ConfigsPackProcessTask& task, const std::string& relativeUrl,
                                             bool isCurrent, const WebResponse& response) {
    if (response.IsNotModified() && isCurrent) return task.PrepareForFinish(true, response.Url());
    if (response.IsNotFound() || response.IsForbidden()) return task.PrepareForFinish(false, response.Url());
    if (!response.IsSuccess() || response.IsNotModified()) {
        Log::TraceErrorFormat(LogTag::Configs, "ConfigsLoader: Downloading configs pack error: {0} ({1})",
                              response.StatusCode(), response.ToString());
        return task.DownloadFailed(response.Url());
    }
    if (_settings.EnableETagChangedCheck) _availableETags[relativeUrl] = response.ETag();
    Log::Trace(LogTag::Configs, "resp::" + response.Url());
    task.ArchiveReady(response.SharedData(), response.Url());
}

}  // namespace Tarvik
