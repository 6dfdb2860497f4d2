// Whether a download of bundles runs in the background.
#pragma once

namespace Tarvik {

// A background download of a bundle or tag fires no event about its own progress.
struct DownloadingOpts {
    bool BackgroundOpt = false;

    static DownloadingOpts Background() { return {true}; }
};

}  // namespace Tarvik
