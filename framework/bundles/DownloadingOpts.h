// Whether a download of bundles runs in the background.
#pragma once

namespace Tarvik {

// A background download fires an event when it ends, but none about its progress. The bundles of a tag that
// load in parallel are in the foreground all the same. A download comes to the foreground when the same
// bundle or tag is wanted there, too.
struct DownloadingOpts {
    bool BackgroundOpt = false;

    static DownloadingOpts Background() { return {true}; }
};

}  // namespace Tarvik
