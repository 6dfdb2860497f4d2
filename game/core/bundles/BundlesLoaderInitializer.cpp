#include "game/core/bundles/BundlesLoaderInitializer.h"

#include "engine/platform/Device.h"
#include "framework/bundles/DependentAssetBundleLoader.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/Configs.h"

namespace Zadodir {

static constexpr uint64_t FreeReserve = 21 << 20;  // bytes that must stay free on the device

Tarvik::DiskSpaceResolver BundlesLoaderInitializer::CreateDiskSpaceResolver() {
    return {[] { return Engine::Device::Current().GetFreeStorage(); }, FreeReserve};
}

std::unique_ptr<Tarvik::IBundlesLoader> BundlesLoaderInitializer::CreateLoader(
    Tarvik::ICdnUtility& cdnUtility, Tarvik::CdnRequest& cdnRequest, Tarvik::BundlesHolder& holder,
    const Tarvik::DiskSpaceResolver& diskSpaceResolver) {
    static BundleInfoProvider provider;
    Tarvik::AssetBundleLoaderSettings settings{.EnableRemoteBundles = Configs::Current().EnableBundles,
                                               .InfoFilename = NetUtils::BundlesFilename,
                                               .DownloadTimeout = NetUtils::WWWBundleTimeout,
                                               .InfoTimeout = NetUtils::WWWTimeout,
                                               .InfoExpirationTime = NetUtils::WWWBundlesXmlExpirationTime,
                                               .EnableParallelTagDownload = true,
                                               .RetryAttempts = 2};
    return std::make_unique<Tarvik::DependentAssetBundleLoader>(settings, provider, cdnUtility, cdnRequest,
                                                                holder, diskSpaceResolver, GetBundlesType());
}

}  // namespace Zadodir
