#include "game/core/sound/AudioContentLoader.h"

#include "engine/audio/AudioMixer.h"
#include "engine/time/Clock.h"
#include "framework/bundles/IBundlesLoader.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Engine::Clock;
using Engine::Promise;
using Engine::Task;
using Tarvik::IBundlesLoader;
using Tarvik::Log;

Promise<ClipRef> AudioContentLoader::AsyncLoad(const SoundRow& row) {
    if (auto loading = _loadingInfos.find(row); loading != _loadingInfos.end()) return loading->second;
    Promise<ClipRef> result;
    _loadingInfos.emplace(row, result);
    _host.Run(LoadClip(row, result));
    return result;
}

Task AudioContentLoader::LoadClip(SoundRow row, Promise<ClipRef> result) {
    while (_inProgressBundles.contains(row->BundleName)) {
        co_await Engine::NextFrame();
    }
    _inProgressBundles.insert(row->BundleName);
    ClipRef clip;
    std::exception_ptr failure;
    try {
        co_await OpenBundle(row, clip);
    } catch (...) {
        failure = std::current_exception();
    }
    _inProgressBundles.erase(row->BundleName);
    _loadingInfos.erase(row);
    if (failure)
        result.Reject(Log::TraceException(failure, true));
    else
        result.Resolve(clip);
}

Task AudioContentLoader::OpenBundle(const SoundRow& row, ClipRef& clip) {
    const std::string& bundleName = row->BundleName;
    IBundlesLoader& loader = IBundlesLoader::Current();
    const float start = Clock::Current().Now();
    auto checkTime = [&] {
        if (Clock::Current().Now() - start > WaitTimeout)
            throw Engine::Error("Clip loading timed out (clip: '" + row->AssetName + "' bundle: '" +
                                bundleName + "')");
    };

    const BundleTag tag = GameState::Instance().Get<BundleController>().GetTagForBundle(bundleName);
    // A download of all bundles with `tag` may be bringing this one already.
    while (!loader.IsBundleDownloaded(bundleName) && loader.IsTagCurrentDownloading(tag)) {
        checkTime();
        co_await Engine::NextFrame();
    }
    IBundlesLoader::BundlePromise opening = loader.DownloadBundle(bundleName);
    while (opening.IsPending()) {
        checkTime();
        co_await Engine::NextFrame();
    }
    try {
        clip = opening.Result()->LoadAsset<Engine::AudioClip>(row->AssetName);
    } catch (const std::exception& failure) {
        throw Engine::Error(Engine::Format("Can't load clip: '{0}' from '{1}' ({2})", row->AssetName,
                                           bundleName, failure.what()));
    }
    if (!clip)
        throw Engine::Error(
            Engine::Format("AudioContentLoader: Clip {0} ({1}) not found", row->AssetName, bundleName));
    if (!Engine::AudioMixer::Current().IsHeard()) co_return;
    clip->UnpackBeginning();
    while (!clip->HasBeginning()) {
        co_await Engine::NextFrame();
    }
}

}  // namespace Zadodir
