/*
 * Fetches the advert config and the files it names, keeps the files in a cache folder, and loads
 * them for a show. Timers and flags in the shared runtime state decide when something is due: the
 * update methods count the timers down, and the TryLoad methods start requests. An answer to the
 * config request applies the new config, aborts the old downloads, clears the cache of files no
 * longer named and schedules the rest. Files are then obtained one by one, from the cache, from
 * the embedded assets or from the web. For a show, a cached file is preferred to an embedded one.
 */
#include "framework/adsystem/AdSystemResourceManager.h"

#include <set>

#include "engine/assets/TextAsset.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "framework/adsystem/AdSystemStateManagers.h"

namespace Tarvik {

using Engine::FileSystem;
using Engine::HttpAnswer;

namespace {

constexpr std::string_view TempExtension = ".tmp", ClipExtension = ".ogv";
constexpr float ConfigTimeout = 120, StallLimit = 30;  // seconds
// 64 << 20 is 67,108,864 bytes, or 64 MiB. It limits a single file, not the whole cache.
constexpr uint64_t LargestResource = 64 << 20;

std::string CacheFolderPath() {
    return Engine::JoinPath(FileSystem::Current().PersistentData(), "AdSystem/Cache");
}
std::string CachePath(const std::string& fileName) {
    return Engine::JoinPath(CacheFolderPath(), fileName);
}

// The extension from the config is replaced, because embedded clips are stored as .ogv:
// "intro.mp4" leads to "AdSystem/intro.ogv" in the streaming assets.
std::string EmbeddedClipPath(const std::string& fileName) {
    return Engine::JoinPath(FileSystem::Current().StreamingAssets(),
                            AdSystemResourceManager::GetEmbeddedAssetPath(fileName)) +
           std::string(ClipExtension);
}

// `name` may come from the web, and must not lead out of the cache folder.
bool IsPlainFileName(std::string_view name) {
    // An empty name passes, which matters because an advert may leave out its image, video or
    // icon. "a.png" passes, while "../a.png" and "C:a.png" don't. The parameter is unsigned so
    // that the bytes of non-ASCII letters aren't negative and taken for control characters.
    return !name.starts_with('.') && std::none_of(name.begin(), name.end(), [](unsigned char c) {
        return c < ' ' || c == '/' || c == '\\' || c == ':';
    });
}

bool HasFailed(const HttpAnswer& answer) {
    // The limit lets 304 through, which TryApplyRemoteConfig handles as a usable answer.
    return answer.ConnectionError || answer.HttpError || answer.Status > 399;
}

// Whether the answer belongs to `request`. Requests that were aborted or replaced are answered, too.
bool IsAnswerTo(const std::shared_ptr<Engine::HttpCall>& request, const HttpAnswer& answer) {
    // The answer is a member of its call, so comparing addresses identifies the request. Once the
    // stored pointer is null or points to a newer call, a late answer is ignored.
    return request && &request->Answer == &answer;
}

// Refers to the name inside the advert, so a list from FilesOf must not outlive the config it was
// made from.
struct AdFile {
    const std::string& Name;
    FileKind Kind;
};
// Names that the advert leaves empty are listed as well, and callers that need real files must
// skip them.
std::vector<AdFile> FilesOf(const InterstitialConfig& ad) {
    return {{ad.Image, FileKind::Image}, {ad.Video, FileKind::Video}, {ad.AppIcon, FileKind::Image}};
}
std::vector<AdFile> FilesOf(const RewardedConfig& ad) {
    return {{ad.Video, FileKind::Video}, {ad.AppIcon, FileKind::Image}};
}

// A file that several adverts share is visited once for each of them. for_each takes its own copy
// of `visit` for every advert, so a visitor that collects something must hold its result by
// reference.
template <class Visit>
void ForEachFile(const AdConfig& config, Visit visit) {
    for (const auto& ad : config.Interstitials) std::ranges::for_each(FilesOf(ad), visit);
    for (const auto& ad : config.RewardedVideos) std::ranges::for_each(FilesOf(ad), visit);
}

}  // namespace

// ---- Config -------------------------------------------------------------------------------------------

void AdSystemResourceManager::LoadEmbeddedConfig(const ConfigCallback& callback) {
    const auto config = Engine::Assets::Current().Find<Engine::TextAsset>(EmbeddedConfigPath);
    if (!config)
        return _settings.LogFormat(LogType::Error,
                                   "Tarvik.AdSystemResourceManager.LoadEmbeddedConfig: no embedded config "
                                   "found at 'Resources/{0}'",
                                   EmbeddedConfigPath);
    // The result isn't needed: a failure is logged in TryApplyConfig, and the callback is then not
    // known to have taken a config.
    TryApplyConfig(std::string(config->Text()), callback);
}

void AdSystemResourceManager::TryLoadRemoteConfig(const ConfigCallback& callback) {
    const AdSystemRuntimeState& state = _runtimeStateHolder.State;
    // The second test keeps a running request from being started again, since the flag stays set
    // until its answer has been handled.
    if (state.ShouldLoadRemoteConfig && !state.RemoteConfigRequest) LoadRemoteConfig(callback);
}

void AdSystemResourceManager::LoadRemoteConfig(const ConfigCallback& callback) {
    const std::string folder = _settings.RemoteFolder();
    // ShouldLoadRemoteConfig stays set, so the next call of TryLoadRemoteConfig asks for the
    // folder again without waiting for a retry interval.
    if (folder.empty()) return;
    Engine::HttpRequest request{
        .Url = folder + "/adconfig.json", .Timeout = ConfigTimeout, .StallLimit = StallLimit};
    _settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemResourceManager.LoadRemoteConfig: start loading remote config from '{0}'",
        request.Url);
    // With this header the server may answer 304 without a body if the config hasn't changed.
    // Without a stored hash the header is left out and the full text is requested.
    if (_settings.UseETagCaching)
        if (std::string etag = _deviceStateManager.TryGetCachedConfigEtagHash(); !etag.empty())
            request.Headers.push_back({"If-None-Match", std::move(etag)});
    // The callback is copied into the handler because the answer arrives after this method has
    // returned.
    auto handle = [this, callback](const HttpAnswer& answer) {
        if (IsAnswerTo(_runtimeStateHolder.State.RemoteConfigRequest, answer))
            HandleRemoteConfig(answer, callback);
    };
    _runtimeStateHolder.State.RemoteConfigRequest =
        Engine::HttpClient::Current().Send(std::move(request), {this, handle});
}

void AdSystemResourceManager::TryAbortRemoteConfigRequest() {
    // The stored pointer is cleared before the abort, so even an answer given during Abort finds
    // no matching request and is dropped.
    if (const auto request = std::exchange(_runtimeStateHolder.State.RemoteConfigRequest, nullptr))
        request->Abort();
}

void AdSystemResourceManager::HandleRemoteConfig(const HttpAnswer& answer, const ConfigCallback& callback) {
    ConfigOutcome outcome;
    // Nothing thrown here may skip the lines after the catch, or the request would stay set and
    // TryLoadRemoteConfig would never start another. If the file steps throw after the config was
    // applied, `outcome` already says that it was loaded.
    try {
        outcome = TryApplyRemoteConfig(answer, callback);
        if (outcome.Loaded) {
            // The order counts. The callback has to have installed the new config by now, because
            // the next two calls read file names from it. Old states must go first, since
            // scheduling skips names that are already known.
            ResetRemoteResources();
            TryCleanupUnusedRemoteResources();
            LoadAllRemoteResources();
        }
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.LoadRemoteConfigCoroutine: failed to handle "
                            "config request: {0}",
                            failure.what());
    }
    AdSystemRuntimeState& state = _runtimeStateHolder.State;
    state.ShouldLoadRemoteConfig = false;
    // `answer` is part of this request, so releasing the pointer may destroy it. This has to come
    // after the last use of the answer.
    state.RemoteConfigRequest = nullptr;
    state.IsRemoteConfigLoaded = outcome.Loaded;
    AdvanceConfigRetryTimer(outcome.Success);
}

AdSystemResourceManager::ConfigOutcome AdSystemResourceManager::TryApplyRemoteConfig(
    const HttpAnswer& answer, const ConfigCallback& callback) {
    if (HasFailed(answer)) {
        // A missing config counts as a success that loaded nothing, so the next try waits for the
        // longer success interval: with the builder's defaults one hour instead of 15 minutes.
        if (answer.Status == 403 || answer.Status == 404) {
            _settings.LogFormat(
                LogType::Warning,
                "Tarvik.AdSystemResourceManager.TryApplyRemoteConfig: remote config not found at '{0}'",
                answer.Url);
            return {.Success = true, .Loaded = false};
        }
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteConfig: failed to download remote "
                            "config from '{0}': isNetworkError: {1}, isHttpError: {2}, response code: {3}",
                            answer.Url, answer.ConnectionError, answer.HttpError, answer.Status);
        return {};
    }

    // A 304 carries no config, so the stored text is applied instead. If that fails, the stored
    // copy is dropped, because the server would go on answering 304 to its hash and the full text
    // would never arrive.
    if (_settings.UseETagCaching && answer.Status == 304) {
        _settings.LogFormat(LogType::Log,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteConfig: remote config from '{0}' "
                            "is already cached with ETag hash '{1}'",
                            answer.Url, _deviceStateManager.State.ConfigETagHash);
        const bool isApplied = TryApplyConfig(_deviceStateManager.TryGetCachedConfigText(), callback);
        if (!isApplied) _deviceStateManager.ResetCachedConfig();
        return {isApplied, isApplied};
    }

    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemResourceManager.TryApplyRemoteConfig: remote config text downloaded "
                        "from '{0}': '{1}'",
                        answer.Url, answer.Body);
    const bool isApplied = TryApplyConfig(answer.Body, callback);
    // Stored only after it was applied, so a text that can't be parsed doesn't replace the last
    // good one.
    if (isApplied && _settings.UseETagCaching)
        _deviceStateManager.SaveConfigTextToCache(std::string(answer.Header("ETag").value_or("")),
                                                  answer.Body);
    return {isApplied, isApplied};
}

bool AdSystemResourceManager::TryApplyConfig(const std::string& text, const ConfigCallback& callback) {
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemResourceManager.TryApplyConfig: parse config (content: '{0}')", text);
    try {
        auto config = std::make_shared<AdConfig>();
        Engine::ReadJson(Engine::Json::Parse(text), *config);
        // Must come before the callback: afterwards the file names are used to build paths in the
        // cache folder.
        RemoveUnsafeAds(*config);
        // Inside the try block, so an exception from the callback also makes this method return
        // false, although the text itself was parsed.
        callback(std::move(config));
        return true;
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyConfig: failed to parse config "
                            "(exception: {0}, content: '{1}')",
                            failure.what(), text);
        return false;
    }
}

// One bad name removes the whole advert, but the other adverts of the config stay. The first bad
// name ends the check, so each removed advert is logged once.
void AdSystemResourceManager::RemoveUnsafeAds(AdConfig& config) const {
    const auto isUnsafe = [this](const auto& ad) {
        for (const AdFile& file : FilesOf(ad)) {
            if (IsPlainFileName(file.Name)) continue;
            _settings.LogFormat(LogType::Error,
                                "Tarvik.AdSystemResourceManager.TryApplyConfig: skip ad '{0}', because '{1}' "
                                "is no plain file name",
                                ad.Id, file.Name);
            return true;
        }
        return false;
    };
    std::erase_if(config.Interstitials, isUnsafe);
    std::erase_if(config.RewardedVideos, isUnsafe);
}

// The flag is set by the first call that finds the timer at or below zero, not by the one that
// takes it there: with 0.02 seconds left and a dt of 0.05, the next call sets it.
// HandleRemoteConfig has to restart the timer when it clears the flag, or this method would set it
// again at once.
void AdSystemResourceManager::UpdateRemoteConfigDownloadTimer(float dt) {
    AdSystemRuntimeState& state = _runtimeStateHolder.State;
    if (state.DownloadRemoteConfigTimer > 0)
        state.DownloadRemoteConfigTimer -= dt;
    else
        state.ShouldLoadRemoteConfig = true;
}

void AdSystemResourceManager::AdvanceConfigRetryTimer(bool success) {
    const TimeDelta interval =
        success ? _settings.RemoteConfigSuccessRetryInterval : _settings.RemoteConfigFailRetryInterval;
    // The timer runs in seconds, so the builder's default of 15 minutes after a failure becomes
    // 900.
    _runtimeStateHolder.State.DownloadRemoteConfigTimer = interval.Sec();
}

// ---- Downloads ----------------------------------------------------------------------------------------

void AdSystemResourceManager::LoadAllRemoteResources() {
    ForEachFile(*_runtimeStateHolder.Config, [this](const AdFile& file) {
        if (!file.Name.empty()) ScheduleRemoteResourceDownload(file.Name, file.Kind);
    });
}

void AdSystemResourceManager::ScheduleRemoteResourceDownload(const std::string& fileName, FileKind fileKind) {
    auto& resources = _runtimeStateHolder.State.RemoteResources;
    // A file that several adverts name gets one state and one download. The kind given first is
    // kept.
    if (resources.Contains(fileName)) return;
    auto resourceState = std::make_shared<RemoteResourceState>();
    resourceState->FileName = fileName;
    resourceState->FileKind = fileKind;
    resources.Set(fileName, std::move(resourceState));
}

// Handles at most one file per call, which spreads disk checks and image decoding over several
// calls. Files that are ready, waiting after a failure or already being downloaded are passed
// over, so later calls can start further downloads while earlier ones still run.
void AdSystemResourceManager::TryLoadRemoteResources() {
    for (const auto& [name, resourceState] : _runtimeStateHolder.State.RemoteResources)
        if (!resourceState->Ready && resourceState->DownloadTimer <= 0 && !resourceState->Request)
            return TryLoadRemoteResource(resourceState);
}

void AdSystemResourceManager::TryLoadRemoteResource(
    const std::shared_ptr<RemoteResourceState>& resourceState) {
    const std::string& name = resourceState->FileName;
    const std::string path = CachePath(name);
    const bool isCached = FileSystem::Current().Exists(path);
    // The cheap test for a file with content comes first, and only then may an image be decoded. A
    // file that passes needs no request at all.
    if (isCached && ValidateBasicFileContent(path) &&
        ValidateFullFileContent(path, resourceState->FileKind)) {
        _settings.LogFormat(LogType::Log,
                            "Tarvik.AdSystemResourceManager.TryLoadRemoteResource: resource '{0}' already "
                            "cached at '{1}'",
                            name, path);
        resourceState->Ready = true;
        return;
    }
    // A bad file has to go, because LoadVideoUrl and LoadSprite look in the cache first and would
    // find it there.
    if (isCached) DeleteInvalidFile("Tarvik.AdSystemResourceManager.TryLoadRemoteResource", path);
    resourceState->LatestError = "Invalid cached file";

    if (IsResourceEmbedded(name, resourceState->FileKind)) {
        _settings.LogFormat(LogType::Log,
                            "Tarvik.AdSystemResourceManager.TryLoadRemoteResource: resource '{0}' already "
                            "found in resources at '{1}'",
                            name, GetEmbeddedAssetPath(name));
        resourceState->Ready = true;
        return;
    }
    const std::string folder = _settings.RemoteFolder();
    if (folder.empty()) {
        // Without a pause, this file would be tried in each frame, and those after it not at all.
        resourceState->DownloadTimer = _settings.RemoteResourceFailRetryInterval.Sec();
        return;
    }
    // Only the address gets the escaped name: "my ad.png" is requested as "my%20ad.png" but stored
    // in the cache as "my ad.png".
    const std::string url = folder + "/" + Engine::Replace(name, " ", "%20");
    _settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemResourceManager.TryLoadRemoteResource: try to load resource '{0}' from '{1}'", name,
        url);
    // The handler holds the shared pointer, so the state stays alive even if ResetRemoteResources
    // empties the map before the answer comes.
    auto handle = [this, resourceState](const HttpAnswer& answer) {
        if (IsAnswerTo(resourceState->Request, answer)) HandleRemoteResource(*resourceState, answer);
    };
    resourceState->LatestError.clear();
    resourceState->Request = Engine::HttpClient::Current().Send(
        {.Url = url, .StallLimit = StallLimit, .LargestAnswer = LargestResource}, {this, handle});
}

void AdSystemResourceManager::HandleRemoteResource(RemoteResourceState& resourceState,
                                                   const HttpAnswer& answer) {
    // Stays false if the handling throws, so the file then gets the same pause as after a failed
    // download.
    bool isReady = false;
    try {
        isReady = TryApplyRemoteResourceFromRequest(resourceState, answer);
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.LoadRemoteResourceCoroutine: failed to handle "
                            "resource request: {0}",
                            failure.what());
    }
    // The answer lives in this request and must not be used after this line. Clearing it also lets
    // TryLoadRemoteResources pick the file again once its timer has run down.
    resourceState.Request = nullptr;
    resourceState.Ready = isReady;
    if (!isReady) resourceState.DownloadTimer = _settings.RemoteResourceFailRetryInterval.Sec();
}

bool AdSystemResourceManager::TryApplyRemoteResourceFromRequest(RemoteResourceState& resourceState,
                                                                const HttpAnswer& answer) {
    if (HasFailed(answer)) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceFromRequest: failed to "
                            "download remote resource from '{0}': isNetworkError: {1}, isHttpError: {2}, "
                            "response code: {3}",
                            answer.Url, answer.ConnectionError, answer.HttpError, answer.Status);
        resourceState.LatestError = Engine::Format("Response: {0} (network error: {1}, http error: {2})",
                                                   answer.Status, answer.ConnectionError, answer.HttpError);
        return false;
    }
    // Set in advance for every way in which the next step can fail. It isn't cleared on success,
    // so the text has a meaning only while Ready is false.
    resourceState.LatestError = "Invalid downloaded file";
    return TryApplyRemoteResourceToFile(resourceState, answer);
}

bool AdSystemResourceManager::TryApplyRemoteResourceToFile(const RemoteResourceState& resourceState,
                                                           const HttpAnswer& answer) {
    const uint64_t downloadedBytes = answer.Body.size();
    if (downloadedBytes == 0) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile: invalid download "
                            "size, downloadedBytes = {0}, url = '{1}', responseCode = {2}",
                            downloadedBytes, answer.Url, answer.Status);
        return false;
    }
    // The length is needed for the comparison further down, so an answer without a readable one is
    // refused. That includes chunked answers, which carry no such header.
    const std::string_view lengthText = answer.Header("Content-Length").value_or("");
    uint64_t contentLength = 0;
    if (!Engine::TryParse(lengthText, contentLength)) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile: 'Content-Length' "
                            "is not present, value is '{0}', url = '{1}', responseCode = {2}",
                            lengthText, answer.Url, answer.Status);
        return false;
    }

    FileSystem& files = FileSystem::Current();
    const std::string path = CachePath(resourceState.FileName);
    // The data goes to a temporary name first, so that an incomplete file never stands under the
    // name that the loading methods look for. If a "a.png.tmp" is left behind, the next attempt
    // overwrites it or the cleanup removes it, as long as no advert names it.
    const std::string tmpPath = path + std::string(TempExtension);
    files.MakeFolder(CacheFolderPath());
    files.Write(tmpPath, answer.Body);
    // The entry is matched by size alone, so without this line a new picture of the same size as
    // the old one would count as valid without being decoded.
    _validImages.erase(path);
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile: remote resource "
                        "downloaded from '{0}' to '{1}'",
                        answer.Url, tmpPath);
    if (!ValidateBasicFileContent(tmpPath)) return false;
    // The received body, the announced length and the file on disk must all agree. If 5000 bytes
    // were announced and 4800 arrived, the download is refused and any older file under the final
    // name is left alone.
    if (const uint64_t tmpFileSize = files.Size(tmpPath);
        downloadedBytes != contentLength || tmpFileSize != contentLength) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile: invalid file size, "
                            "downloadedBytes = {0}, contentLength = {1}, tmpFileSize = {2}, url = '{3}', "
                            "tmpCachePath = '{4}'",
                            downloadedBytes, contentLength, tmpFileSize, answer.Url, tmpPath);
        return false;
    }
    try {
        // After an exception here the method returns false, and the download is repeated after the
        // retry interval.
        files.Move(tmpPath, path);
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile: failed to move "
                            "resource from '{0}' to '{1}': {2}",
                            tmpPath, path, failure.what());
        return false;
    }
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile: remote resource "
                        "successfully moved from '{0}' to '{1}'",
                        tmpPath, path);
    // The full check runs on the final path, because ValidateFullFileContent remembers good images
    // by path and later checks ask for that one. A file that fails is deleted again, so that no
    // show picks it up.
    if (ValidateBasicFileContent(path) && ValidateFullFileContent(path, resourceState.FileKind)) return true;
    DeleteInvalidFile("Tarvik.AdSystemResourceManager.TryApplyRemoteResourceToFile", path);
    return false;
}

// A failed deletion is only logged, and the callers carry on as if the file were gone.
void AdSystemResourceManager::DeleteInvalidFile(std::string_view caller, const std::string& path) const {
    try {
        FileSystem::Current().Delete(path);
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error, "{0}: failed to delete invalid file at '{1}': {2}", caller, path,
                            failure.what());
    }
}

// Tests only that the file exists and isn't empty, without reading it. An exception from the file
// system counts as invalid.
bool AdSystemResourceManager::ValidateBasicFileContent(const std::string& path) const {
    constexpr std::string_view Name = "Tarvik.AdSystemResourceManager.ValidateBasicFileContent";
    try {
        const FileSystem& files = FileSystem::Current();
        const bool isThere = files.Exists(path);
        const bool isValid = isThere && files.Size(path) > 0;
        _settings.LogFormat(isValid ? LogType::Log : LogType::Error, "{0}: {1} at '{2}'", Name,
                            isValid   ? "file potentially valid"
                            : isThere ? "no data found"
                                      : "no file found",
                            path);
        return isValid;
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error, "{0}: failed to validate file at '{1}': {2}", Name, path,
                            failure.what());
        return false;
    }
}

bool AdSystemResourceManager::ValidateFullFileContent(const std::string& path, FileKind fileKind) {
    constexpr std::string_view Name = "Tarvik.AdSystemResourceManager.ValidateFullFileContent";
    // The content of videos isn't examined. For them the test for an empty file and, after a
    // download, the comparison of sizes have to do.
    if (fileKind == FileKind::Video) return true;
    // An image that was found valid isn't decoded again for this check, which may run during a level.
    const uint64_t size = FileSystem::Current().Size(path);
    // A file whose size differs from the remembered one was changed since then and is decoded
    // again.
    if (const auto known = _validImages.find(path); known != _validImages.end() && known->second == size)
        return true;
    const auto sprite = TryLoadSpriteFromFile(path);
    if (!sprite) {
        _settings.LogFormat(LogType::Error, "{0}: no texture found at '{1}'", Name, path);
        return false;
    }
    // Both sides must reach the minimum, so a long but very thin picture is refused as well.
    const auto width = static_cast<int>(sprite->Size.X), height = static_cast<int>(sprite->Size.Y);
    if (width < LeastImageSide || height < LeastImageSide) {
        _settings.LogFormat(LogType::Error, "{0}: texture size is suspicious at '{1}': {2}x{3}", Name, path,
                            width, height);
        return false;
    }
    _settings.LogFormat(LogType::Log, "{0}: texture is potentially valid at '{1}'", Name, path);
    // Only good images are remembered. One that failed is decoded again at the next check.
    _validImages[path] = size;
    return true;
}

// A timer stops once it is at or below zero, which is the value TryLoadRemoteResources waits for.
// It moves on only after a failure sets it again, by the builder's default to 180 seconds.
void AdSystemResourceManager::UpdateRemoteResourceDownloadTimers(float dt) {
    for (const auto& [name, resourceState] : _runtimeStateHolder.State.RemoteResources)
        if (!resourceState->Ready && resourceState->DownloadTimer > 0) resourceState->DownloadTimer -= dt;
}

void AdSystemResourceManager::ResetRemoteResources() {
    // Has to come before the map is emptied, since the map is the way to reach the running
    // requests.
    TryAbortRemoteResourceDownload();
    _runtimeStateHolder.State.RemoteResources.clear();
}

void AdSystemResourceManager::TryAbortRemoteResourceDownload() {
    // As with the config request, the pointer is cleared first so that the answer to an aborted
    // call is ignored.
    for (const auto& [name, resourceState] : _runtimeStateHolder.State.RemoteResources)
        if (const auto request = std::exchange(resourceState->Request, nullptr)) request->Abort();
}

void AdSystemResourceManager::TryCleanupUnusedRemoteResources() {
    FileSystem& files = FileSystem::Current();
    const std::string folder = CacheFolderPath();
    // The folder is created with the first download, so before that there is nothing to clean up.
    if (!files.FolderExists(folder)) return;
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemResourceManager.TryCleanupUnusedRemoteResources: remove unused files "
                        "from '{0}'",
                        folder);
    std::set<std::string> used;
    // Names are compared in lower case because some file systems ignore case: there "Banner.PNG"
    // in the config and "banner.png" on disk are one file, which must not be deleted. Elsewhere
    // the worst result is that an unused file stays.
    ForEachFile(*_runtimeStateHolder.Config,
                [&used](const AdFile& file) { used.insert(Engine::ToLower(file.Name)); });
    for (const std::string& name : files.Files(folder)) {
        if (used.contains(Engine::ToLower(name))) continue;
        const std::string path = CachePath(name);
        // Each file has its own try block, so one that can't be deleted doesn't keep the others
        // from being removed.
        try {
            files.Delete(path);
            _settings.LogFormat(LogType::Log,
                                "Tarvik.AdSystemResourceManager.TryCleanupUnusedRemoteResources: file at "
                                "'{0}' successfully removed",
                                path);
        } catch (const std::exception& failure) {
            _settings.LogFormat(LogType::Error,
                                "Tarvik.AdSystemResourceManager.TryCleanupUnusedRemoteResources: failed to "
                                "remove file at '{0}': {1}",
                                path, failure.what());
        }
    }
}

// ---- For a show ---------------------------------------------------------------------------------------

std::shared_ptr<const Engine::Sprite> AdSystemResourceManager::LoadSprite(
    const std::string& spriteName) const {
    // An empty name is no error, since not every advert has an image or an icon, so nothing is
    // logged.
    if (spriteName.empty()) return nullptr;
    const std::string path = CachePath(spriteName), embeddedPath = GetEmbeddedAssetPath(spriteName);
    // The cache comes first, so a downloaded picture replaces an embedded one of the same name. If
    // the cached file can't be decoded, the embedded one is still tried.
    if (auto sprite = TryLoadSpriteFromFile(path)) return sprite;
    if (auto sprite = Engine::Assets::Current().Find<Engine::Sprite>(embeddedPath)) return sprite;
    _settings.LogFormat(LogType::Error,
                        "Tarvik.AdSystemResourceManager.LoadInterstitialSprite: failed to load sprite from "
                        "cache at '{0}' and resources at '{1}'",
                        path, embeddedPath);
    return nullptr;
}

std::shared_ptr<const Engine::Sprite> AdSystemResourceManager::TryLoadSpriteFromFile(
    const std::string& path) const {
    // Reading and decoding may throw. Null is returned in that case too, so callers treat a
    // damaged file like a missing one. The picture is decoded anew on each call.
    try {
        if (!FileSystem::Current().Exists(path)) return nullptr;
        const Engine::FileView file = FileSystem::Current().View(path);
        auto texture = Engine::Texture::FromPicture(path, Engine::Picture::Decode(file.Bytes));
        auto sprite = Engine::Sprite::Whole(std::move(texture), {0, 0});
        _settings.LogFormat(LogType::Log,
                            "Tarvik.AdSystemResourceManager.TryLoadSpriteFromFile: sprite {0}x{1} "
                            "successfully loaded from '{2}'",
                            static_cast<int>(sprite->Size.X), static_cast<int>(sprite->Size.Y), path);
        return sprite;
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemResourceManager.TryLoadSpriteFromFile: failed to load sprite "
                            "from '{0}': {1}",
                            path, failure.what());
        return nullptr;
    }
}

std::string AdSystemResourceManager::LoadVideoUrl(const std::string& resource) const {
    if (resource.empty()) return {};
    std::string path = CachePath(resource);
    // An empty result tells FillUnit to try the embedded clip. Only the file's existence is tested
    // here, which relies on the checks made when it was stored.
    return FileSystem::Current().Exists(path) ? path : "";
}

std::optional<AdVideoClip> AdSystemResourceManager::LoadVideoClip(const std::string& resource) const {
    if (resource.empty()) return std::nullopt;
    // The clip is a file in the streaming assets, while the sprite that goes with it is an asset
    // with the same base name. Only the clip decides on success: without the sprite the unit still
    // gets its video.
    const std::string path = EmbeddedClipPath(resource), embeddedPath = GetEmbeddedAssetPath(resource);
    if (FileSystem::Current().Exists(path))
        return AdVideoClip{path, Engine::Assets::Current().Find<Engine::Sprite>(embeddedPath)};
    _settings.LogFormat(LogType::Error,
                        "Tarvik.AdSystemResourceManager.LoadVideoClip: failed to load video clip from "
                        "resources at '{0}'",
                        embeddedPath);
    return std::nullopt;
}

// The two kinds are embedded in different places, a video as a file and an image as a sprite
// asset, so the kind decides where to look.
bool AdSystemResourceManager::IsResourceEmbedded(const std::string& fileName, FileKind fileKind) {
    if (fileKind == FileKind::Video) return FileSystem::Current().Exists(EmbeddedClipPath(fileName));
    return Engine::Assets::Current().Has(Engine::FamilyOf<Engine::Sprite>(), GetEmbeddedAssetPath(fileName));
}

// Assets are found without their extension: "banner.png" becomes "AdSystem/banner". Files that
// differ only in the extension therefore share one path, so an embedded "intro.png" is also the
// sprite for "intro.mp4".
std::string AdSystemResourceManager::GetEmbeddedAssetPath(std::string_view fileName) {
    return "AdSystem/" + std::string(Engine::WithoutExtension(fileName));
}

}  // namespace Tarvik
