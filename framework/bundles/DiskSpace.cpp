#include "framework/bundles/DiskSpace.h"

#include "engine/core/Text.h"
#include "framework/app/ProjectContext.h"
#include "framework/app/VersionInfo.h"
#include "framework/logger/Log.h"
#include "framework/storage/FileUtils.h"

namespace Tarvik {

std::string CheckDiskSpaceResult::ToString() const {
    return Engine::Format("IsEnough: {0}, Needed: {1}, Available: {2}, Threshold: {3}",
                          IsEnough() ? "True" : "False", FileUtils::FormatSize(NeededBytes, 2),
                          FileUtils::FormatSize(AvailableBytes, 2), FileUtils::FormatSize(ThresholdBytes, 2));
}

std::string CacheCleanUtility::LastInstalledVersion() {
    return ProjectContextResolver::DeviceStorage().GetString(VersionKey);
}

bool CacheCleanUtility::IsCacheCleanRequired() const {
    return _enabled && LastInstalledVersion() != VersionInfo::ClientVerString();
}

void CacheCleanUtility::TryCleanCache(const std::vector<AssetBundleInfo>& bundles) const {
    if (!IsCacheCleanRequired()) return;
    ClearOtherVersions(bundles);
    ProjectContextResolver::DeviceStorage().SetString(VersionKey, VersionInfo::ClientVerString());
}

void CacheCleanUtility::ClearOtherVersions(const std::vector<AssetBundleInfo>& bundles) {
    Engine::DownloadCache& cache = Engine::DownloadCache::Current();
    for (const AssetBundleInfo& bundle : bundles) try {
            if (bundle.Hash.IsValid())
                cache.RemoveOthers(bundle.Name, bundle.Hash);
            else
                cache.RemoveAll(bundle.Name);
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
}

}  // namespace Tarvik
