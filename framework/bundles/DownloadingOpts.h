// Whether a download of bundles runs in the background.
#pragma once

namespace Tarvik {

// No progress events are fired for a bundle or tag that is only wanted in the background.
struct DownloadingOpts {
    bool BackgroundOpt = false;

    static DownloadingOpts Background() { return {true}; }
};

}  // namespace Tarvik
