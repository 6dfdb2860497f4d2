#include "framework/bundles/IBundlesLoader.h"

namespace Tarvik {

static void RunExceptionCallback(const std::exception& failure, const IBundlesLoader::TagCallback& act) {
    auto* noSpace = dynamic_cast<const CheckDiskSpaceException*>(&failure);
    act(failure.what(), noSpace ? std::max<uint64_t>(1, noSpace->Result.NeededBytes >> 20) : 0);
}

static void TellOutcome(const Engine::Promise<>& download, const IBundlesLoader::TagCallback& act) {
    download.Catch([act](const std::exception& failure) { RunExceptionCallback(failure, act); });
    download.Then([act] { act("", 0); });
}

void IBundlesLoader::DownloadTagWithCallback(const std::string& bundleTag, TagCallback act,
                                             DownloadingOpts opts) {
    TellOutcome(DownloadTag(bundleTag, opts), act);
}

void IBundlesLoader::DownloadTagsWithCallback(const Names& bundleTags, TagCallback act,
                                              DownloadingOpts opts) {
    TellOutcome(DownloadTags(bundleTags, opts), act);
}

void IBundlesLoader::DownloadBundle(const std::string& bundleName, BundleCallback act, DownloadingOpts opts) {
    BundlePromise download = DownloadBundle(bundleName, opts);
    download.Catch([act](const std::exception& failure) {
        RunExceptionCallback(
            failure, [&act](const std::string& error, uint64_t needed) { act(nullptr, error, needed); });
    });
    download.Then([act](const std::shared_ptr<BundleWrapper>& bundle) { act(bundle, "", 0); });
}

}  // namespace Tarvik
