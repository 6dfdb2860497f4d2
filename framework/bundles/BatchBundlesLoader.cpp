/*
 * Starts the downloads of a set of bundles as one batch and averages their progress. One batch is
 * tracked at a time: Download fills `_state`, UpdateProgress writes into it, and Release or the
 * end of the batch clears it. A refusal comes before the state is touched, so it leaves nothing to
 * clean up.
 */
#include "framework/bundles/BatchBundlesLoader.h"

namespace Tarvik {

using Engine::Promise;

Promise<> BatchBundlesLoader::Download(const std::set<std::string>& queue, DownloadingOpts opts) {
    if (_state) return Promise<>::Rejected(DownloadAlreadyStartedException());
    if (queue.empty()) return Promise<>::Resolved();

    IBundlesLoader::Names missing(queue.begin(), queue.end());
    // Taken before the filter, because TotalSize counts updates too. If A lacks 10 bytes but has
    // an older version, and B lacks 5 and has none, `size` is 15 and `needed` is 5.
    uint64_t size = _bundlesLoader.GetBundlesSize(missing, true);
    // A full disk must not lock out a player who has everything, if only in older versions.
    std::erase_if(missing, [this](const std::string& name) { return _bundlesLoader.HasAnyVersion(name); });
    uint64_t needed = _bundlesLoader.GetBundlesSize(missing, true);
    CheckDiskSpaceResult space = _spaceResolver.GetResult(needed);
    if (needed && !space.IsEnough()) return Promise<>::Rejected(CheckDiskSpaceException(space));

    int number = ++_lastNumber;
    _state = State{size, {}, number};
    for (const std::string& name : queue) _state->Progress[name] = 0;

    std::vector<Promise<>> downloads;
    for (const std::string& name : queue)
        downloads.push_back(_bundlesLoader.DownloadBundle(name, opts).Then([](auto&) {}));
    Engine::Ref<BatchBundlesLoader> self = this;
    // After Release a newer batch may be running when this one ends; the number keeps the old one
    // from clearing its state.
    return Engine::All(downloads).Catch(&Log::TracePromiseException).Finally([self, number] {
        if (self && self->_state && self->_state->Number == number) self->_state.reset();
    });
}

void BatchBundlesLoader::Release() {
    _state.reset();
}

// Progress of 1, 0.5 and 0 gives 0.5. A bundle outside the batch leaves the mean as it was.
float BatchBundlesLoader::UpdateProgress(const Loading_BundleProgressChange& e) {
    if (IsEmpty()) return 1;
    auto bundle = _state->Progress.find(e.BundleName);
    if (bundle != _state->Progress.end()) bundle->second = e.Progress;
    float sum = 0;
    for (const auto& [name, progress] : _state->Progress) sum += progress;
    return sum / static_cast<float>(_state->Progress.size());
}

}  // namespace Tarvik
