// Checks whether a download still fits on the device, and removes old versions of bundles.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "framework/bundles/BundlesInfoHolder.h"

namespace Tarvik {

struct CheckDiskSpaceResult {
    uint64_t NeededBytes = 0;
    uint64_t AvailableBytes = 0;
    uint64_t ThresholdBytes = 0;  // how much must stay free

    bool IsEnough() const { return ThresholdBytes + NeededBytes < AvailableBytes; }
    std::string ToString() const;
};

class DiskSpaceResolver {
public:
    DiskSpaceResolver(std::function<uint64_t()> getAvailableSpace, uint64_t threshold)
        : _getAvailableSpace(std::move(getAvailableSpace)), _threshold(threshold) {}

    CheckDiskSpaceResult GetResult(uint64_t neededBytes) const {
        return {neededBytes, _getAvailableSpace(), _threshold};
    }
    static CheckDiskSpaceResult GetAlwaysEnough() { return {0, UINT64_MAX, 0}; }

private:
    std::function<uint64_t()> _getAvailableSpace;
    uint64_t _threshold;
};

// After an update of the game, removes old versions of its bundles from the device, once.
class CacheCleanUtility {
public:
    static constexpr const char* VersionKey = "last_installed_version";

    explicit CacheCleanUtility(bool enabled) : _enabled(enabled) {}

    static std::string LastInstalledVersion();
    bool IsCacheCleanRequired() const;
    void TryCleanCache(const std::vector<AssetBundleInfo>& bundles) const;

private:
    static void ClearOtherVersions(const std::vector<AssetBundleInfo>& bundles);

    bool _enabled;
};

}  // namespace Tarvik
