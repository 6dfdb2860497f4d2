// Options for a download of bundles.
#pragma once

namespace Tarvik {

// A download in the background fires events about its end, not about its progress. When the same bundles are wanted in the
// foreground, too, the running download comes to the foreground.
struct DownloadingOpts {
    bool BackgroundOpt = false;

    static DownloadingOpts Background() { return {true}; }
};

}  // namespace Tarvik
