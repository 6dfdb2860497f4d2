// How somebody wants a download of bundles to run.
#pragma once

namespace Tarvik {

// One in the background tells of its end, not of its progress. When somebody else wants the same in the
// foreground, the download under way comes to the foreground.
struct DownloadingOpts {
    bool BackgroundOpt = false;

    static DownloadingOpts Background() { return {true}; }
};

}  // namespace Tarvik
