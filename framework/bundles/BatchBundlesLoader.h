// Downloads a set of bundles, and works out the progress of the whole set.
#pragma once

#include "framework/bundles/BundleEvents.h"
#include "framework/bundles/IBundlesLoader.h"

namespace Tarvik {

class BatchBundlesLoader final : public Engine::Referable {
public:
    BatchBundlesLoader(IBundlesLoader& bundlesLoader, const DiskSpaceResolver& spaceResolver)
        : _bundlesLoader(bundlesLoader), _spaceResolver(spaceResolver) {}

    Engine::Promise<> Download(const std::set<std::string>& queue, DownloadingOpts opts = {});
    // Forgets the running set, so that another can begin. Its downloads still go on.
    void Release();

    bool IsDownloading() const { return _state.has_value(); }
    bool IsEmpty() const { return !_state || _state->Progress.empty(); }
    // The bytes that were missing when the download began.
    uint64_t TotalSize() const { return _state ? _state->TotalSize : 0; }

    float UpdateProgress(const Loading_BundleProgressChange& e);

private:
    struct State {
        uint64_t TotalSize = 0;
        std::map<std::string, float> Progress;
        int Number = 0;
    };

    IBundlesLoader& _bundlesLoader;
    const DiskSpaceResolver& _spaceResolver;
    std::optional<State> _state;
    int _lastNumber = 0;
};

}  // namespace Tarvik
