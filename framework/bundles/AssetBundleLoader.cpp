#include "framework/bundles/AssetBundleLoader.h"

#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/time/Clock.h"
#include "framework/bundles/BundleEvents.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/cdn/CdnUtility.h"
#include "framework/events/EventManager.h"
#include "framework/storage/FileUtils.h"
#include "framework/utils/VersionInfo.h"

namespace Tarvik {

using Engine::Promise;
using Engine::Task;

static std::string MessageOf(const std::exception_ptr& failure) {
    if (!failure) return {};
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& e) {
        return e.what();
    }
}

template <class T>
static int Count(const T& downloads, bool onlyForeground) {
    return static_cast<int>(std::count_if(downloads.begin(), downloads.end(), [=](const auto& each) {
        return !onlyForeground || !each.second.Opts.BackgroundOpt;
    }));
}

AssetBundleLoader::AssetBundleLoader(AssetBundleLoaderSettings settings, IBundleInfoProvider& infoProvider,
                                     ICdnUtility& cdnUtility, CdnRequest& cdnRequest, BundlesHolder& holder,
                                     const DiskSpaceResolver& diskSpaceResolver, BundlesType type)
    : Holder(holder),
      Type(type),
      _settings(std::move(settings)),
      _infoProvider(infoProvider),
      _cdnUtility(cdnUtility),
      _cdnRequest(cdnRequest),
      _diskSpaceResolver(diskSpaceResolver),
      _cache(Engine::FileSystem::Current(),
             Engine::JoinPath(Engine::FileSystem::Current().PersistentData(), "bundles")),
      _cacheCleanUtility(_settings.EnableRemoteBundles),
      _bundlesInfoLastUpdateTime(-_settings.InfoExpirationTime) {  // asked for once after every start
    CheckBundlesInfo(false);
}

// ---- Tags -------------------------------------------------------------------------------------------------

Promise<> AssetBundleLoader::DownloadTag(const std::string& bundleTag, DownloadingOpts opts) {
    TryFireStartEvent({bundleTag}, opts);
    if (auto* running = _downloadingTags.Find(bundleTag)) {
        running->Opts.BackgroundOpt &= opts.BackgroundOpt;
        return running->Promise;
    }
    if (IsTagDownloaded(bundleTag)) {
        if (!opts.BackgroundOpt) {
            EventManager::Fire(Loading_TagProgressChange{bundleTag, 1});
            EventManager::Fire(Loading_TagFinish{bundleTag, ""});
        }
        return Promise<>::Resolved();
    }
    Promise<> promise;
    _downloadingTags.Set(bundleTag, {promise, opts});
    Engine::Tasks::Current().Start(this, RunTag(bundleTag, opts, promise));
    return promise;
}

Task AssetBundleLoader::RunTag(std::string bundleTag, DownloadingOpts opts, Promise<> promise) {
    std::exception_ptr failure;
    try {
        co_await LoadTagBundles(bundleTag, opts);
    } catch (...) {
        failure = std::current_exception();
    }
    _downloadingTags.Erase(bundleTag);
    EventManager::Fire(Loading_TagFinish{bundleTag, MessageOf(failure)});
    failure ? promise.Reject(failure) : promise.Resolve();
}

Task AssetBundleLoader::LoadTagBundles(const std::string& bundleTag, DownloadingOpts opts) {
    co_await WaitBundlesInfo();
    const Names bundles = _infoProvider.GetBundlesForTag(bundleTag);
    if (std::none_of(bundles.begin(), bundles.end(),
                     [this](auto& name) { return GetBundleSize(name, false); }))
        throw Log::TraceException(BundleTagSizeNotFoundException(bundleTag), true);
    RequireSpaceFor(bundles);

    if (!_settings.EnableParallelTagDownload) {
        for (const std::string& name : bundles) {
            co_await DownloadBundle(name, opts);
        }
        co_return;
    }
    std::vector<Promise<>> downloads;
    for (const std::string& name : bundles) downloads.push_back(DownloadBundle(name).Then([](auto&) {}));
    co_await Engine::All(downloads);
}

Promise<> AssetBundleLoader::DownloadTags(const Names& bundleTags, DownloadingOpts opts) {
    TryFireStartEvent(bundleTags, opts);
    Promise<> promise;
    Engine::Tasks::Current().Start(this, RunTags(bundleTags, opts, promise));
    return promise;
}

Task AssetBundleLoader::RunTags(Names bundleTags, DownloadingOpts opts, Promise<> promise) {
    try {
        co_await WaitBundlesInfo();
        Names bundles;
        for (const std::string& tag : bundleTags)
            for (const std::string& name : _infoProvider.GetBundlesForTag(tag)) bundles.push_back(name);
        RequireSpaceFor(bundles);
        for (const std::string& tag : bundleTags) {
            co_await DownloadTag(tag, opts);
        }
        promise.Resolve();
    } catch (...) {
        promise.Reject(std::current_exception());
    }
}

void AssetBundleLoader::TryFireStartEvent(const Names& bundleTags, DownloadingOpts opts) {
    auto isMissing = [this](const std::string& tag) { return !IsTagDownloaded(tag); };
    if (!opts.BackgroundOpt && std::any_of(bundleTags.begin(), bundleTags.end(), isMissing))
        EventManager::Fire(Loading_Started{bundleTags});
}

// ---- Bundles ----------------------------------------------------------------------------------------------

AssetBundleLoader::BundlePromise AssetBundleLoader::DownloadBundle(const std::string& bundleName,
                                                                   DownloadingOpts opts) {
    if (!Engine::DownloadCache::IsName(bundleName))  // it would lead to another folder
        return BundlePromise::Rejected(InvalidArgumentException("bundleName", "is no name", bundleName));
    if (auto* running = _downloadingBundles.Find(bundleName)) {
        running->Opts.BackgroundOpt &= opts.BackgroundOpt;
        return running->Promise;
    }
    if (std::shared_ptr<BundleWrapper> held = Holder.Find(bundleName)) {
        if (!opts.BackgroundOpt) {
            EventManager::Fire(Loading_BundleProgressChange{bundleName, 1});
            EventManager::Fire(Loading_BundleFinish{bundleName, ""});
        }
        return BundlePromise::Resolved(held);
    }
    BundlePromise promise;
    _downloadingBundles.Set(bundleName, {promise, opts});
    Engine::Tasks::Current().Start(this, RunBundle(bundleName, promise));
    return promise;
}

Task AssetBundleLoader::RunBundle(std::string bundleName, BundlePromise promise) {
    std::exception_ptr failure;
    std::shared_ptr<BundleWrapper> wrapper;
    try {
        std::unique_ptr<Engine::Bundle> bundle;
        co_await LoadBundle(bundleName, bundle);
        wrapper = Holder.Hold(bundleName, std::move(bundle));
    } catch (...) {
        failure = std::current_exception();
    }
    _downloadingBundles.Erase(bundleName);
    EventManager::Fire(Loading_BundleFinish{bundleName, MessageOf(failure)});
    failure ? promise.Reject(failure) : promise.Resolve(wrapper);
}

Task AssetBundleLoader::LoadBundle(const std::string& bundleName, std::unique_ptr<Engine::Bundle>& bundle) {
    BundlesSource source = GetBundleSource(bundleName);
    std::string url = _infoProvider.GetBundleUrl(Type, source, bundleName);
    if (source == BundlesSource::Client) {
        co_await LoadShipped(bundleName, url, bundle);
        co_return;
    }
    co_await WaitBundlesInfo();
    if (!GetBundleSize(bundleName, false))
        throw Log::TraceException(BundleSizeNotFoundException(bundleName), true);
    RequireSpaceFor({bundleName});
    Engine::BundleHash hash = FindBundleInfo(bundleName)->Hash;
    co_await LoadFromCdn(bundleName, url, hash, bundle);
}

Task AssetBundleLoader::LoadShipped(const std::string& bundleName, const std::string& path,
                                    std::unique_ptr<Engine::Bundle>& bundle) {
    auto opening = Engine::Bundle::OpenLater(path);
    while (!opening->IsDone()) {
        ChangeBundleProgress(bundleName, opening->Progress(), false);
        co_await Engine::NextFrame();
    }
    bundle = opening->Take();
    if (!bundle) throw Log::TraceException(BundleUnknownStreamingAssetsException(bundleName), true);
    ChangeBundleProgress(bundleName, 1, false);
}

// Asks one server after the other. When none has it, all of them are asked again, unless the last one fell silent.
Task AssetBundleLoader::LoadFromCdn(const std::string& bundleName, const std::string& relativeUrl,
                                    Engine::BundleHash hash, std::unique_ptr<Engine::Bundle>& bundle) {
    for (int baseIndex = 0, attempt = 0;;) {
        std::string baseUrl = _cdnUtility.GetBaseCdn(baseIndex);
        Engine::BundleDownload request(Engine::HttpClient::Current(), _cache,
                                       _cdnUtility.GetUrlFromCache(baseUrl, relativeUrl), hash);
        bool isTimeOut = false;
        co_await Receive(bundleName, request, isTimeOut);
        if (request.Error().empty()) {
            auto opening = Engine::Bundle::OpenLater(request.Path());
            while (!opening->IsDone()) {
                co_await Engine::NextFrame();
            }
            bundle = opening->Take();
            if (bundle) break;
            _cache.RemoveAll(bundleName);  // damaged on the disk: only a fresh copy can help
        }
        if (!_cdnUtility.GetBaseCdn(baseIndex + 1).empty()) {
            ++baseIndex;
        } else if (isTimeOut || attempt >= _settings.RetryAttempts) {
            throw BundleRequestException(baseUrl, relativeUrl, bundleName, &request);
        } else {
            baseIndex = 0, ++attempt;
        }
    }
    ChangeBundleProgress(bundleName, 1, false);
}

Task AssetBundleLoader::Receive(const std::string& bundleName, Engine::BundleDownload& request,
                                bool& isTimeOut) {
    const Engine::Clock& clock = Engine::Clock::Current();
    request.Send();
    ChangeBundleProgress(bundleName, 0, true);
    uint64_t received = 0;
    for (float lastMove = clock.Now(); !request.IsDone();) {
        if (request.BytesReceived() != received) {
            received = request.BytesReceived();
            lastMove = clock.Now();
            ChangeBundleProgress(bundleName, request.Progress(), false);
        } else if (!isTimeOut && clock.Now() - lastMove > _settings.DownloadTimeout) {
            request.Abort();  // it is done in the next frame
            isTimeOut = true;
        }
        co_await Engine::NextFrame();
    }
}

// ---- What can be downloaded ---------------------------------------------------------------------------------

Promise<> AssetBundleLoader::WaitBundlesInfo() {
    if (_waitBundlesInfoPromise && _waitBundlesInfoPromise->IsPending()) return *_waitBundlesInfoPromise;
    if (!_settings.EnableRemoteBundles || (CheckBundlesInfo(false) && IsBundlesInfoFresh()))
        return Promise<>::Resolved();
    Promise<> promise;
    _waitBundlesInfoPromise = promise;
    Engine::Tasks::Current().Start(this, GetBundlesInfo(promise));
    return promise;
}

Task AssetBundleLoader::GetBundlesInfo(Promise<> promise) {
    WebResponse response;
    for (int attempt = 0; attempt <= _settings.RetryAttempts; ++attempt) {
        try {
            auto answer = co_await _cdnRequest.Get(_infoProvider.GetBundlesInfoUrl(Type), false);
            response = answer;
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
        if (response.IsSuccess() || response.IsNotFound()) break;
        if (response.IsTimeOut() && CheckBundlesInfo(false))
            break;  // without a network the saved list will do
    }
    try {
        OnBundlesInfoLoaded(response);
        promise.Resolve();
    } catch (...) {
        promise.Reject(std::current_exception());
    }
}

void AssetBundleLoader::OnBundlesInfoLoaded(const WebResponse& response) {
    if (response.IsSuccess()) {
        try {
            FileUtils::WriteAllText(BundlesInfoHolder::PathOf(_settings.InfoFilename), response.DataAsText(),
                                    false);
        } catch (...) {
            throw Log::TraceException(BundlesInfoSaveException(std::current_exception()), true);
        }
        _bundlesInfoLastUpdateTime = Engine::Clock::Current().RealTime();
    } else if (response.IsNotFound()) {
        throw Log::TraceException(BundlesInfoNotFoundException(response.Url()), true);
    }
    // Without a new list the saved one will do.
    if (!CheckBundlesInfo(true))
        throw Log::TraceException(BundlesInfoXmlException(response), !response.IsTimeOut());
    _cacheCleanUtility.TryCleanCache(_bundlesInfo->AssetBundles);
}

bool AssetBundleLoader::CheckBundlesInfo(bool force) {
    if (!_bundlesInfo || force) _bundlesInfo = BundlesInfoHolder::TryCreateFromSave(_settings.InfoFilename);
    if (!_bundlesInfo) return false;
    if (_bundlesInfo->Version == VersionInfo::ClientVerString()) return true;
    _bundlesInfo.reset();  // another version's
    try {
        Engine::FileSystem::Current().Delete(BundlesInfoHolder::PathOf(_settings.InfoFilename));
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
    return false;
}

bool AssetBundleLoader::IsBundlesInfoFresh() const {
    return Engine::Clock::Current().RealTime() - _bundlesInfoLastUpdateTime < _settings.InfoExpirationTime;
}

const AssetBundleInfo* AssetBundleLoader::FindBundleInfo(const std::string& bundleName) const {
    return _bundlesInfo ? _bundlesInfo->Find(bundleName) : nullptr;
}

// ---- Questions --------------------------------------------------------------------------------------------

BundlesSource AssetBundleLoader::GetBundleSource(const std::string& bundleName) {
    return _settings.EnableRemoteBundles ? _infoProvider.GetBundleSource(bundleName) : BundlesSource::Client;
}

bool AssetBundleLoader::IsBundleDownloaded(const std::string& bundleName) {
    if (Holder.Contains(bundleName) || GetBundleSource(bundleName) == BundlesSource::Client) return true;
    const AssetBundleInfo* info = FindBundleInfo(bundleName);
    return info && Engine::DownloadCache::IsName(bundleName) && _cache.Has(bundleName, info->Hash);
}

bool AssetBundleLoader::IsTagDownloaded(const std::string& bundleTag) {
    if (IsTagCurrentDownloading(bundleTag)) return false;
    const Names bundles = _infoProvider.GetBundlesForTag(bundleTag);
    return std::all_of(bundles.begin(), bundles.end(),
                       [this](auto& name) { return IsBundleDownloaded(name); });
}

int AssetBundleLoader::GetDownloadingTagCount(bool onlyForeground) const {
    return Count(_downloadingTags, onlyForeground);
}
int AssetBundleLoader::GetDownloadingBundleCount(bool onlyForeground) const {
    return Count(_downloadingBundles, onlyForeground);
}

uint64_t AssetBundleLoader::GetBundleSize(const std::string& bundleName, bool onlyNonDownloaded) {
    if (onlyNonDownloaded && IsBundleDownloaded(bundleName)) return 0;
    const AssetBundleInfo* info = FindBundleInfo(bundleName);
    return info ? info->Size : 0;
}

// What the device has already needs no room.
void AssetBundleLoader::RequireSpaceFor(const Names& bundleNames) {
    uint64_t needed = 0;
    for (const std::string& name : std::set<std::string>(bundleNames.begin(), bundleNames.end()))
        needed += GetBundleSize(name, true);
    if (!needed) return;
    CheckDiskSpaceResult result = _diskSpaceResolver.GetResult(needed);
    if (!result.IsEnough()) throw CheckDiskSpaceException(result);
}

// ---- Progress ---------------------------------------------------------------------------------------------

void AssetBundleLoader::ChangeBundleProgress(const std::string& bundleName, float progress, bool force) {
    auto* download = _downloadingBundles.Find(bundleName);
    if (!download || (!force && std::abs(progress - download->Progress) < 0.01f)) return;
    download->Progress = progress;
    if (!download->Opts.BackgroundOpt) EventManager::Fire(Loading_BundleProgressChange{bundleName, progress});
    ChangeBundleTagProgress(_infoProvider.GetTagForBundle(bundleName));
}

void AssetBundleLoader::ChangeBundleTagProgress(const std::string& bundleTag) {
    auto* download = _downloadingTags.Find(bundleTag);
    if (!download) return;
    const Names bundles = _infoProvider.GetBundlesForTag(bundleTag);
    if (bundles.empty()) return;
    float sum = 0;
    for (const std::string& name : bundles) sum += GetBundleDownloadProgress(name);
    download->Progress = sum / static_cast<float>(bundles.size());
    if (!download->Opts.BackgroundOpt)
        EventManager::Fire(Loading_TagProgressChange{bundleTag, download->Progress});
}

float AssetBundleLoader::GetBundleDownloadProgress(const std::string& bundleName) {
    if (IsBundleDownloaded(bundleName)) return 1;
    const auto* download = _downloadingBundles.Find(bundleName);
    return download ? download->Progress : 0;
}

}  // namespace Tarvik
