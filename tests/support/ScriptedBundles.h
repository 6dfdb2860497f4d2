// A loader that fails for the bundle "lost" and gives the same bundle for all other names: at once or,
// without `IsQuick`, when the test calls Deliver.
#pragma once

#include "framework/bundles/IBundlesLoader.h"

class ScriptedBundles final : public Tarvik::IBundlesLoader {
public:
    std::shared_ptr<Engine::Bundle> Open;
    std::vector<std::string> Asked, Unloaded;
    std::vector<BundlePromise> Waiting;
    bool IsQuick = true;
    bool IsTagOnItsWay = false;

    void Deliver() {
        for (const BundlePromise& promise : std::exchange(Waiting, {})) promise.Resolve(Wrapper());
    }
    std::shared_ptr<Tarvik::BundleWrapper> Wrapper() {
        return std::make_shared<Tarvik::BundleWrapper>(Open, "clips");
    }

    BundlePromise DownloadBundle(const std::string& bundleName, Tarvik::DownloadingOpts) override {
        Asked.push_back(bundleName);
        if (bundleName == "lost") return BundlePromise::Rejected(Engine::Error("It is lost"));
        if (IsQuick) return BundlePromise::Resolved(Wrapper());
        return Waiting.emplace_back();
    }
    void UnloadBundle(const std::string& bundleName) override { Unloaded.push_back(bundleName); }
    bool IsBundleDownloaded(const std::string& bundleName) override { return bundleName != "far"; }

    Tarvik::BundlesType BundlesType() override { return Tarvik::BundlesType::HD; }
    void SetBundlesType(Tarvik::BundlesType) override {}
    Engine::Promise<> DownloadTag(const std::string&, Tarvik::DownloadingOpts) override { return {}; }
    Engine::Promise<> DownloadTags(const Names&, Tarvik::DownloadingOpts) override { return {}; }
    void UnloadBundles() override {}
    bool IsTagDownloaded(const std::string&) override { return true; }
    bool IsTagCurrentDownloading(const std::string&) override { return IsTagOnItsWay; }
    bool IsBundleCurrentDownloading(const std::string&) override { return false; }
    int GetDownloadingTagCount(bool) override { return 0; }
    int GetDownloadingBundleCount(bool) override { return 0; }
    uint64_t GetBundlesSize(const Names&, bool) override { return 0; }
    uint64_t GetTagSize(const std::string&, bool) override { return 0; }
};
