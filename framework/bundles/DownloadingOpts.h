// Options for a download of bundles.
#pragma once

namespace Tarvik {

// A background download only fires events about its end. It comes to the foreground when the same bundles are
// wanted there, too.
struct DownloadingOpts {
    bool BackgroundOpt = false;

    static DownloadingOpts Background() { return {true}; }
};

}  // namespace Tarvik
