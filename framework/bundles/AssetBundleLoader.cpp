/*
 * Turns requests for bundles and tags into shared promises and does the work behind them in tasks
 * that advance frame by frame. A tag is resolved to its bundles, which go through DownloadBundle;
 * there a bundle comes from the holder, from a file on the device or from a server, in that order,
 * and ends up in Holder. The bundle list says which hash is the newest, so remote loading first
 * waits for a list that hasn't expired. Running downloads sit in two maps, which later calls join
 * and from which progress is worked out.
 */
#include "framework/bundles/AssetBundleLoader.h"

#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/time/Clock.h"
#include "framework/app/VersionInfo.h"
#include "framework/bundles/BundleEvents.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/cdn/CdnUtility.h"
#include "framework/events/EventManager.h"
#include "framework/storage/FileUtils.h"

namespace Tarvik {

using Engine::Promise;
using Engine::Task;

// Default-constructed, so it names no version. It is passed when a shipped file is opened without
// a listed hash to compare it with.
static constexpr Engine::BundleHash AnyHash;

// A null failure gives an empty text, which is how the finish events tell success from failure.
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
    // A background download that a foreground caller has joined counts as foreground, because
    // joining clears its BackgroundOpt.
    return static_cast<int>(std::count_if(downloads.begin(), downloads.end(), [=](const auto& each) {
        return !onlyForeground || !each.second.Opts.BackgroundOpt;
    }));
}

// The provider, the CDN objects, the holder and the resolver are kept as references, so they must
// outlive the loader.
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
      _cacheCleanUtility(_settings.EnableRemoteBundles) {
    if (_settings.EnableRemoteBundles) LoadBundlesInfo();
}

// ---- Tags -------------------------------------------------------------------------------------------------

Promise<> AssetBundleLoader::DownloadTag(const std::string& bundleTag, DownloadingOpts opts) {
    // Comes before the look at running downloads, so a foreground caller that joins a background
    // download gets a start event too: IsTagDownloaded is false while the tag is running.
    TryFireStartEvent({bundleTag}, opts);
    if (auto* running = _downloadingTags.Find(bundleTag)) {
        // One foreground caller is enough to make the whole download foreground, and a later
        // background caller can't turn it back.
        running->Opts.BackgroundOpt &= opts.BackgroundOpt;
        return running->Promise;
    }
    // Having the files on the device is enough here. The bundles aren't opened, so a caller that
    // needs one open still has to call DownloadBundle.
    if (IsTagDownloaded(bundleTag)) {
        if (!opts.BackgroundOpt) {
            EventManager::Fire(Loading_TagProgressChange{bundleTag, 1});
            EventManager::Fire(Loading_TagFinish{bundleTag, ""});
        }
        return Promise<>::Resolved();
    }
    Promise<> promise;
    // Entered before the task starts, because RunTag erases the entry at its end and
    // ChangeBundleTagProgress ignores tags without one.
    _downloadingTags.Set(bundleTag, {promise, opts});
    Engine::Tasks::Current().Start(this, RunTag(bundleTag, opts, promise));
    return promise;
}

// Takes its arguments by value, since the task can outlive the call that started it.
// LoadTagBundles may then take a reference, because this frame stays alive while it is awaited.
Task AssetBundleLoader::RunTag(std::string bundleTag, DownloadingOpts opts, Promise<> promise) {
    std::exception_ptr failure;
    try {
        co_await LoadTagBundles(bundleTag, opts);
    } catch (...) {
        failure = std::current_exception();
    }
    // Erased before the event and the promise, so a listener that asks for the tag again after a
    // failure starts a new download instead of joining the finished one.
    _downloadingTags.Erase(bundleTag);
    // Fires for background tags as well, unlike the start and progress events.
    EventManager::Fire(Loading_TagFinish{bundleTag, MessageOf(failure)});
    failure ? promise.Reject(failure) : promise.Resolve();
}

Task AssetBundleLoader::LoadTagBundles(const std::string& bundleTag, DownloadingOpts opts) {
    co_await WaitBundlesInfo();
    const Names bundles = _infoProvider.GetBundlesForTag(bundleTag);
    // One bundle with a listed size is enough to go on. A bundle that the list lacks is dealt with
    // later, in LoadNewest, and may still be opened in another version.
    if (std::none_of(bundles.begin(), bundles.end(),
                     [this](auto& name) { return GetBundleSize(name, false); }))
        throw Log::TraceException(BundleTagSizeNotFoundException(bundleTag), true);
    // Checked for all bundles together before the first download starts, while LoadNewest later
    // checks the space for its own bundle alone.
    RequireSpaceForMissing(bundles);

    // One after the other, a failed bundle ends the tag before the later ones are started. In
    // parallel, all are started before the wait begins.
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

// The tags run one after the other, whatever EnableParallelTagDownload says, as that setting
// covers the bundles within a tag. The first failed tag rejects the promise, and the tags after it
// aren't started.
Task AssetBundleLoader::RunTags(Names bundleTags, DownloadingOpts opts, Promise<> promise) {
    try {
        co_await WaitBundlesInfo();
        Names bundles;
        for (const std::string& tag : bundleTags)
            for (const std::string& name : _infoProvider.GetBundlesForTag(tag)) bundles.push_back(name);
        RequireSpaceForMissing(bundles);
        for (const std::string& tag : bundleTags) {
            co_await DownloadTag(tag, opts);
        }
        promise.Resolve();
    } catch (...) {
        promise.Reject(std::current_exception());
    }
}

// The event names the whole set, including tags that are already there. It is left out for
// background calls and when no tag is missing.
void AssetBundleLoader::TryFireStartEvent(const Names& bundleTags, DownloadingOpts opts) {
    auto isMissing = [this](const std::string& tag) { return !IsTagDownloaded(tag); };
    if (!opts.BackgroundOpt && std::any_of(bundleTags.begin(), bundleTags.end(), isMissing))
        EventManager::Fire(Loading_Started{bundleTags});
}

// ---- Bundles ----------------------------------------------------------------------------------------------

AssetBundleLoader::BundlePromise AssetBundleLoader::DownloadBundle(const std::string& bundleName,
                                                                   DownloadingOpts opts) {
    // A bad name comes back as a rejected promise rather than an exception, so callers handle it
    // like a failed download.
    if (!Engine::DownloadCache::IsName(bundleName))
        return BundlePromise::Rejected(InvalidArgumentException("bundleName", "is no name", bundleName));
    if (auto* running = _downloadingBundles.Find(bundleName)) {
        running->Opts.BackgroundOpt &= opts.BackgroundOpt;
        return running->Promise;
    }
    if (std::shared_ptr<BundleWrapper> held = Holder.Find(bundleName)) {
        // The bundle is open already, but a foreground caller still gets the progress and finish
        // events that it would get from a real download.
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
        // Held before the entry is erased, so a call to DownloadBundle meets the bundle either as
        // running or as held and doesn't load it a second time.
        wrapper = Holder.Hold(bundleName, std::move(bundle));
    } catch (...) {
        failure = std::current_exception();
    }
    _downloadingBundles.Erase(bundleName);
    EventManager::Fire(Loading_BundleFinish{bundleName, MessageOf(failure)});
    failure ? promise.Reject(failure) : promise.Resolve(wrapper);
}

Task AssetBundleLoader::LoadBundle(const std::string& bundleName, std::unique_ptr<Engine::Bundle>& bundle) {
    // A bundle with the source Client is opened from its shipped path without a look at the bundle
    // list, and has no other version to fall back on.
    if (GetBundleSource(bundleName) == BundlesSource::Client) {
        std::string path = _infoProvider.GetBundleUrl(Type, BundlesSource::Client, bundleName);
        co_await LoadShipped(bundleName, path, bundle);
        co_return;
    }
    // Kept outside the handler because co_await isn't allowed in a catch block, and because it is
    // still needed when no other version opens.
    std::exception_ptr failure;
    try {
        co_await LoadNewest(bundleName, bundle);
    } catch (...) {
        failure = std::current_exception();
    }
    // After any failure, any version on the device will do.
    if (failure) {
        co_await LoadAnyVersion(bundleName, bundle);
    }
    // The failure is set whenever the bundle is null here, since LoadNewest throws if it ends
    // without one. The caller thus learns why the newest version failed, not why the older ones
    // did.
    if (!bundle) std::rethrow_exception(failure);
    ChangeBundleProgress(bundleName, 1, false);
}

Task AssetBundleLoader::LoadShipped(const std::string& bundleName, const std::string& path,
                                    std::unique_ptr<Engine::Bundle>& bundle) {
    co_await OpenFile(bundleName, path, AnyHash, bundle);
    if (!bundle) throw Log::TraceException(BundleUnknownStreamingAssetsException(bundleName), true);
    ChangeBundleProgress(bundleName, 1, false);
}

Task AssetBundleLoader::LoadNewest(const std::string& bundleName, std::unique_ptr<Engine::Bundle>& bundle) {
    // An answer that is accepted moves _nextInfoTime. If the time is unchanged after the wait, no
    // newer list has arrived and one more fetch may help; if it has changed, the list is fresh and
    // asking again would be pointless.
    const double listed = _nextInfoTime;
    co_await WaitBundlesInfo();
    if (!GetBundleSize(bundleName, false) && _nextInfoTime == listed) {
        co_await FetchBundlesInfo();  // the list on the server may have the bundle by now
    }
    if (!GetBundleSize(bundleName, false))
        throw Log::TraceException(BundleSizeNotFoundException(bundleName), true);
    Engine::BundleHash hash = HashOf(bundleName);
    std::string path = FindFile(bundleName, hash);
    // The first attempt uses the file on the device if there is one, and the second downloads it
    // anew. If nothing was on the device, both attempts may download.
    for (int attempt = 0; !bundle && attempt < 2; ++attempt) {
        if (path.empty()) {
            // An older version on the device doesn't count here, because the newest one has to be
            // downloaded in any case. If the space is short, this throws and LoadBundle turns to
            // the older version.
            RequireSpaceFor({bundleName});
            // Fetch may change the hash to a version that was listed meanwhile, so the file must
            // be opened with the hash as it is after this call.
            co_await Fetch(bundleName, hash, path);
        }
        co_await OpenFile(bundleName, path, hash, bundle);
        if (bundle) break;
        // A damaged file gives no bundle.
        if (path != ShippedFile(bundleName)) _cache.Files().Delete(path);
        // Sends the next attempt to Fetch. A shipped file isn't deleted, so without this the same
        // file would be opened again.
        path.clear();
    }
    if (!bundle) throw BundleNotFoundException(bundleName);
}

// Leaves the bundle null if nothing opens, and LoadBundle then rethrows the first failure.
// Downloaded versions are tried before the shipped file.
Task AssetBundleLoader::LoadAnyVersion(const std::string& bundleName,
                                       std::unique_ptr<Engine::Bundle>& bundle) {
    for (Engine::BundleHash hash : _cache.VersionsOf(bundleName)) {
        co_await OpenFile(bundleName, _cache.PathOf(bundleName, hash), hash, bundle);
        if (bundle) co_return;
    }
    std::string shipped = ShippedFile(bundleName);
    if (!shipped.empty()) {
        co_await OpenFile(bundleName, shipped, AnyHash, bundle);
    }
}

Task AssetBundleLoader::OpenFile(const std::string& bundleName, const std::string& path,
                                 Engine::BundleHash hash, std::unique_ptr<Engine::Bundle>& bundle) {
    auto opening = Engine::Bundle::OpenLater(path, hash);
    while (!opening->IsDone()) {
        // Not forced, so after a download that has brought the progress to 1, opening the file
        // doesn't move it back.
        ChangeBundleProgress(bundleName, opening->Progress(), false);
        co_await Engine::NextFrame();
    }
    // May be null, so callers must test the bundle to learn whether the file opened.
    bundle = opening->Take();
}

// Tries one server after the other, and all of them again up to RetryAttempts times, but not after a time-out
// at the last server.
Task AssetBundleLoader::Fetch(const std::string& bundleName, Engine::BundleHash& hash, std::string& path) {
    const std::string relativeUrl = _infoProvider.GetBundleUrl(Type, BundlesSource::CDN, bundleName);
    bool isListNew = false;
    // With two servers and RetryAttempts at 2, the order is 0, 1, 0, 1, 0, 1: three rounds, after
    // which the request exception is thrown.
    for (int baseIndex = 0, attempt = 0;;) {
        std::string baseUrl = _cdnUtility.GetBaseCdn(baseIndex);
        Engine::BundleDownload request(Engine::HttpClient::Current(), _cache,
                                       _cdnUtility.GetUrlFromCache(baseUrl, relativeUrl), hash);
        bool isTimeOut = false;
        co_await Receive(bundleName, request, isTimeOut);
        // Receive reports just the time-out; whether the file has arrived shows in the path, which
        // stays empty after a failed request.
        path = request.Path();
        if (!path.empty()) co_return;

        if (request.HasOtherBytes()) {  // the server may have a newer version than the bundle list says
            // The list is fetched at most once per call, and not at all if its hash has changed
            // since the request was made, because then the newer version is already known.
            if (HashOf(bundleName) == hash && !std::exchange(isListNew, true)) {
                co_await FetchBundlesInfo();
            }
            Engine::BundleHash listed = HashOf(bundleName);
            // A newly listed hash is tried at the same server and doesn't use up an attempt. If
            // the hash was A and the list now says B, the hash becomes B and the loop repeats; if
            // B fails too and is still listed, the next server has its turn.
            if (listed.IsValid() && listed != std::exchange(hash, listed)) continue;
        }
        if (!_cdnUtility.GetBaseCdn(baseIndex + 1).empty()) {
            ++baseIndex;
        } else if (isTimeOut || attempt >= _settings.RetryAttempts) {
            throw BundleRequestException(baseUrl, relativeUrl, bundleName, &request);
        } else {
            baseIndex = 0, ++attempt;
        }
    }
}

Task AssetBundleLoader::Receive(const std::string& bundleName, Engine::BundleDownload& request,
                                bool& isTimeOut) {
    const Engine::Clock& clock = Engine::Clock::Current();
    request.Send();
    // Forced, because a retry has to bring the progress down, say from 0.6 to 0, and a fall is
    // otherwise ignored.
    ChangeBundleProgress(bundleName, 0, true);
    uint64_t received = 0;
    for (float lastMove = clock.Now(); !request.IsDone();) {
        // New bytes restart the wait, so a slow download may take as long as it likes while it
        // moves. Once isTimeOut is set, the request isn't aborted again while the loop waits for
        // its end.
        if (request.BytesReceived() != received) {
            received = request.BytesReceived();
            lastMove = clock.Now();
            ChangeBundleProgress(bundleName, request.Progress(), false);
        } else if (!isTimeOut && clock.Now() - lastMove > _settings.DownloadTimeout) {
            request.Abort();  // IsDone() follows in a later frame
            isTimeOut = true;
        }
        co_await Engine::NextFrame();
    }
}

// ---- From the start ---------------------------------------------------------------------------------------

bool AssetBundleLoader::TryOpenNewest(const Names& bundleNames) try {
    // Works in two passes: the first checks the files of all bundles, the second opens them. A
    // missing or damaged file therefore gives false before this call has opened anything.
    if (!_bundlesInfo) return false;
    std::map<std::string, std::string> files;
    for (const std::string& name : bundleNames) {
        Engine::BundleHash hash = HashOf(name);
        // The bundle is neither listed nor shipped, so there is no version to look for. It is
        // passed over and doesn't make the call fail.
        const bool isForNewerGame = !hash.IsValid() && ShippedFile(name).empty();
        if (Holder.Contains(name) || isForNewerGame) continue;
        // Noted before the file is checked, so a bundle whose file is missing or damaged is among
        // those that FetchForNextStart downloads.
        _openFromStart.insert(name);
        std::string path = files[name] = FindFile(name, hash);
        if (path.empty()) return false;
        // A downloaded file is hashed in full here, because the bundle is later opened by its path
        // alone, without a hash to compare. A shipped file is used without this step.
        if (path == ShippedFile(name) || Engine::BundleHash::Of(_cache.Files().View(path).Bytes) == hash)
            continue;
        _cache.Files().Delete(path);  // the file is damaged
        return false;
    }
    for (const auto& [name, path] : files) Holder.Hold(name, std::make_unique<Engine::Bundle>(path));
    return true;
} catch (const std::exception& failure) {
    Log::TraceException(failure, true);
    return false;
}

void AssetBundleLoader::OpenShipped(const Names& bundleNames) {
    // The try block is inside the loop, so a bundle that fails to open is logged and the others
    // are still opened.
    for (const std::string& name : bundleNames) try {
            // A bundle that doesn't ship with the game is left to DownloadBundle.
            const bool comesLater = _settings.EnableRemoteBundles && ShippedFile(name).empty();
            if (Holder.Contains(name) || comesLater) continue;
            _openFromStart.insert(name);
            std::string path = _infoProvider.GetShippedPath(Type, name);
            Holder.Hold(name, std::make_unique<Engine::Bundle>(path));
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
}

// Downloads newer versions of the bundles that the game opens at its start, for the next start.
Task AssetBundleLoader::FetchForNextStart() {
    // Keeps these downloads from competing with those that the game is waiting for. It is checked
    // once, so bundles requested later may load alongside.
    auto isQuiet = [this] { return _downloadingBundles.empty(); };
    co_await Engine::Until(isQuiet);
    // A copy, so names that are added while a fetch is awaited don't join this run.
    const std::set<std::string> names = _openFromStart;
    for (const std::string& name : names) {
        Engine::BundleHash hash = HashOf(name);
        // Skips bundles that the list doesn't name and those whose newest version is on the device
        // already.
        if (!hash.IsValid() || !FindFile(name, hash).empty()) continue;
        try {
            // A valid hash can only have come from a list entry, so FindBundleInfo isn't null
            // here. Too little space ends the whole run, not just this bundle.
            if (!_diskSpaceResolver.GetResult(FindBundleInfo(name)->Size).IsEnough()) co_return;
            std::string path;
            // The path isn't used: the file just has to be on the device, where FindFile will look
            // for it. With no entry made in _downloadingBundles, this fetch causes no progress
            // events of its own.
            co_await Fetch(name, hash, path);
        } catch (const std::exception& failure) {
            Log::TraceException(failure, false);
        }
    }
}

// ---- What can be downloaded ---------------------------------------------------------------------------------

static constexpr const char* EditionKey = "bundles_edition";

// Loads the downloaded bundle list or, if there is none for this build of the game, the one that ships with
// it.
void AssetBundleLoader::LoadBundlesInfo() {
    std::string shipped = ShippedFile(_settings.InfoFilename);
    if (!shipped.empty()) {
        _shippedInfo = BundlesInfoHolder::TryLoad(shipped);
        _edition = Engine::BundleHash::Of(_cache.Files().View(shipped).Bytes).ToText();
    }
    _bundlesInfo = BundlesInfoHolder::TryCreateFromSave(_settings.InfoFilename);
    // A saved list is kept only for the same client version and the same shipped list. If a build
    // ships another list under an unchanged version, the edition differs and the saved list is
    // dropped.
    if (_bundlesInfo && (_bundlesInfo->Version != VersionInfo::ClientVerString() ||
                         ProjectContextResolver::DeviceStorage().GetString(EditionKey) != _edition)) {
        // Dropped before the file is deleted, so the shipped list is used even if the deletion
        // fails.
        _bundlesInfo.reset();
        try {
            Engine::FileSystem::Current().Delete(BundlesInfoHolder::PathOf(_settings.InfoFilename));
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
    }
    // Whichever list is used, _nextInfoTime is still 0, so the first WaitBundlesInfo call asks the
    // server for a newer one.
    if (!_bundlesInfo) _bundlesInfo = _shippedInfo;
}

Promise<> AssetBundleLoader::WaitBundlesInfo() {
    if (!_settings.EnableRemoteBundles) return Promise<>::Resolved();
    if (Engine::Clock::Current().RealTime() < _nextInfoTime) {
        // The last answer holds, even if it was that the server has no list.
        const bool isMissing =
            _waitBundlesInfoPromise && _waitBundlesInfoPromise->State() == Engine::PromiseState::Rejected;
        return isMissing ? *_waitBundlesInfoPromise : Promise<>::Resolved();
    }
    // Started before the choice below, so an outdated list is renewed even if the caller doesn't
    // wait for it.
    Promise<> fetched = FetchBundlesInfo();
    // After a failed fetch, the present list is used while the next fetch runs.
    return _bundlesInfo && _hasInfoFailed ? Promise<>::Resolved() : fetched;
}

Promise<> AssetBundleLoader::FetchBundlesInfo() {
    // One fetch serves all callers: a pending promise is handed out again, and only a settled one
    // is replaced.
    if (!_waitBundlesInfoPromise || !_waitBundlesInfoPromise->IsPending()) {
        _waitBundlesInfoPromise.emplace();
        Engine::Tasks::Current().Start(this, GetBundlesInfo(*_waitBundlesInfoPromise));
    }
    return *_waitBundlesInfoPromise;
}

Task AssetBundleLoader::GetBundlesInfo(Promise<> promise) {
    WebResponse response;
    for (int attempt = 0; attempt <= _settings.RetryAttempts; ++attempt) {
        // Retries may take longer, because the network may just be slow.
        const float seconds = attempt || _hasInfoFailed ? 0 : _settings.InfoTimeout;
        auto limit = [seconds](WebRequestSettings& settings) { settings.Timeout = seconds; };
        try {
            auto answer = co_await _cdnRequest.Get(_infoProvider.GetBundlesInfoUrl(Type), false, limit);
            response = answer;
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
        // Not found is as final as success, so neither is asked for again. Other failures go on to
        // the next attempt, which with RetryAttempts at 2 means three requests at most.
        if (response.IsSuccess() || response.IsNotFound()) break;
        if (response.IsTimeOut() && _bundlesInfo) break;  // the present list will do
    }
    try {
        // Throws when the server has no list, or when the answer is unusable and there is no
        // present list. Both become a rejection for the waiting callers.
        OnBundlesInfoLoaded(response);
        promise.Resolve();
    } catch (...) {
        promise.Reject(std::current_exception());
    }
}

void AssetBundleLoader::OnBundlesInfoLoaded(const WebResponse& response) {
    std::optional<BundlesInfoHolder> fresh;
    if (response.IsSuccess() && !response.IsNotModified())
        fresh = BundlesInfoHolder::TryParse(response.DataAsText(), response.Url());
    // The answer may be no list, but the login page of a public network.
    if (fresh && fresh->Version == VersionInfo::ClientVerString()) {
        UseBundlesInfo(std::move(*fresh));
        SaveBundlesInfo(response.DataAsText());
        return;
    }
    const bool isMissing = response.IsNotFound();
    // Leaves _nextInfoTime as it was, so this failure doesn't start the pause of InfoRetryTime and
    // a later call can ask again.
    if (!isMissing && !_bundlesInfo)
        throw Log::TraceException(BundlesInfoXmlException(response), !response.IsTimeOut());
    _nextInfoTime = Engine::Clock::Current().RealTime() + _settings.InfoRetryTime;
    // Rejects even if a list is present. As _nextInfoTime has been set, WaitBundlesInfo repeats
    // this rejection until the retry time has passed.
    if (isMissing) throw Log::TraceException(BundlesInfoNotFoundException(response.Url()), true);
    _hasInfoFailed = true;
}

void AssetBundleLoader::UseBundlesInfo(BundlesInfoHolder info) {
    // Must run before _bundlesInfo is replaced, because HashOf still has to give the old hash. If
    // A and B are in the cache, B was listed and the new list names C, then A goes and B stays, so
    // LoadAnyVersion has something to open if C can't be fetched.
    for (const AssetBundleInfo& bundle : info.AssetBundles) try {
            Engine::BundleHash before = HashOf(bundle.Name);
            if (before != bundle.Hash && Engine::DownloadCache::IsName(bundle.Name) &&
                _cache.Has(bundle.Name, before) && !_cache.Has(bundle.Name, bundle.Hash))
                _cache.RemoveOthers(bundle.Name, before);
        } catch (const std::exception& failure) {
            Log::TraceException(failure, false);
        }
    _bundlesInfo = std::move(info);
    _hasInfoFailed = false;
    _nextInfoTime = Engine::Clock::Current().RealTime() + _settings.InfoExpirationTime;
    _cacheCleanUtility.TryCleanCache(_bundlesInfo->AssetBundles);
    // A run that is still going isn't restarted. It looks up each hash when it reaches the bundle,
    // so it takes the remaining ones from the new list.
    if (!_fetchingForNextStart.IsRunning())
        _fetchingForNextStart = Engine::Tasks::Current().Start(this, FetchForNextStart());
}

// The list is used even if it can't be written.
void AssetBundleLoader::SaveBundlesInfo(const std::string& text) const {
    try {
        FileUtils::WriteAllText(BundlesInfoHolder::PathOf(_settings.InfoFilename), text, false);
        // Ties the saved list to the shipped one, for the comparison in LoadBundlesInfo at the
        // next start.
        ProjectContextResolver::DeviceStorage().SetString(EditionKey, _edition);
    } catch (...) {
        Log::TraceException(BundlesInfoSaveException(std::current_exception()), true);
    }
}

// The result belongs to the present list, so don't keep it across a co_await, during which
// UseBundlesInfo may replace that list.
const AssetBundleInfo* AssetBundleLoader::FindBundleInfo(const std::string& bundleName) const {
    return _bundlesInfo ? _bundlesInfo->Find(bundleName) : nullptr;
}

Engine::BundleHash AssetBundleLoader::HashOf(const std::string& bundleName) const {
    const AssetBundleInfo* info = FindBundleInfo(bundleName);
    return info ? info->Hash : Engine::BundleHash();
}

// ---- Questions --------------------------------------------------------------------------------------------

BundlesSource AssetBundleLoader::GetBundleSource(const std::string& bundleName) {
    return _settings.EnableRemoteBundles ? _infoProvider.GetBundleSource(bundleName) : BundlesSource::Client;
}

bool AssetBundleLoader::IsBundleDownloaded(const std::string& bundleName) {
    // A held bundle counts whatever its version, and one with the source Client counts without a
    // check that its file exists.
    if (Holder.Contains(bundleName) || GetBundleSource(bundleName) == BundlesSource::Client) return true;
    return !FindFile(bundleName, HashOf(bundleName)).empty();
}

std::string AssetBundleLoader::FindFile(const std::string& bundleName, Engine::BundleHash hash) {
    if (!hash.IsValid() || !Engine::DownloadCache::IsName(bundleName)) return {};
    if (_cache.Has(bundleName, hash)) return _cache.PathOf(bundleName, hash);
    // The path of a shipped file doesn't tell its version, but the shipped list does. If the
    // server still lists the same hash, the shipped file is used and nothing is downloaded.
    const AssetBundleInfo* shipped = _shippedInfo ? _shippedInfo->Find(bundleName) : nullptr;
    return shipped && shipped->Hash == hash ? ShippedFile(bundleName) : "";
}

// Empty both when the provider names no path and when no file is there. LoadBundlesInfo also uses
// it to find the shipped bundle list.
std::string AssetBundleLoader::ShippedFile(const std::string& bundleName) {
    if (!Engine::DownloadCache::IsName(bundleName)) return {};
    std::string path = _infoProvider.GetShippedPath(Type, bundleName);
    return !path.empty() && _cache.Files().Exists(path) ? path : "";
}

// An outdated version is enough here, unlike in IsBundleDownloaded. RequireSpaceForMissing relies
// on this, so that a full disk doesn't stop a tag whose bundles can be opened in older versions.
bool AssetBundleLoader::HasAnyVersion(const std::string& bundleName) {
    if (IsBundleDownloaded(bundleName)) return true;
    return Engine::DownloadCache::IsName(bundleName) &&
           (!_cache.VersionsOf(bundleName).empty() || !ShippedFile(bundleName).empty());
}

bool AssetBundleLoader::IsTagDownloaded(const std::string& bundleTag) {
    // Comes first because the files of a running tag may all be on the device before its bundles
    // are open and its finish event has fired.
    if (IsTagCurrentDownloading(bundleTag)) return false;
    // A tag without bundles counts as downloaded.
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

// With onlyNonDownloaded, 0 can mean that the bundle is on the device or that it isn't listed.
// Callers that want to know whether it is listed must pass false.
uint64_t AssetBundleLoader::GetBundleSize(const std::string& bundleName, bool onlyNonDownloaded) {
    if (onlyNonDownloaded && IsBundleDownloaded(bundleName)) return 0;
    const AssetBundleInfo* info = FindBundleInfo(bundleName);
    return info ? info->Size : 0;
}

void AssetBundleLoader::RequireSpaceFor(const Names& bundleNames) {
    uint64_t needed = 0;
    // The set counts a bundle once even if several tags contain it: sizes 10, 20 and the first one
    // again need 30, not 40.
    for (const std::string& name : std::set<std::string>(bundleNames.begin(), bundleNames.end()))
        needed += GetBundleSize(name, true);
    if (!needed) return;
    CheckDiskSpaceResult result = _diskSpaceResolver.GetResult(needed);
    if (!result.IsEnough()) throw CheckDiskSpaceException(result);
}

void AssetBundleLoader::RequireSpaceForMissing(const Names& bundleNames) {
    Names missing = bundleNames;
    std::erase_if(missing, [this](const std::string& name) { return HasAnyVersion(name); });
    RequireSpaceFor(missing);
}

// ---- Progress ---------------------------------------------------------------------------------------------

void AssetBundleLoader::ChangeBundleProgress(const std::string& bundleName, float progress, bool force) {
    auto* download = _downloadingBundles.Find(bundleName);
    // Small steps are dropped to limit the events: after 0.5, 0.505 is ignored and 0.52 passes,
    // while a fall passes only by force.
    if (!download || (!force && progress - download->Progress < 0.01f)) return;
    // Stored for background downloads too, because the average of the tag is worked out from it.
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
    // Bundles weigh the same whatever their size: with four of them, one finished and one at 0.5,
    // the tag is at 1.5 / 4 = 0.375.
    download->Progress = sum / static_cast<float>(bundles.size());
    if (!download->Opts.BackgroundOpt)
        EventManager::Fire(Loading_TagProgressChange{bundleTag, download->Progress});
}

float AssetBundleLoader::GetBundleDownloadProgress(const std::string& bundleName) {
    // A file that has arrived counts as 1 even while it is being opened, so a tag can show full
    // progress shortly before it finishes.
    if (IsBundleDownloaded(bundleName)) return 1;
    const auto* download = _downloadingBundles.Find(bundleName);
    return download ? download->Progress : 0;
}

}  // namespace Tarvik
