// Creates the game's loader for bundles, and sets how much disk space downloads must leave free.
#pragma once

#include "framework/bundles/IBundlesLoader.h"

namespace Tarvik {
class CdnRequest;
class ICdnUtility;
}  // namespace Tarvik

namespace Zadodir {

struct BundlesLoaderInitializer {
    static Tarvik::BundlesType GetBundlesType() { return Tarvik::BundlesType::HD; }

    static Tarvik::DiskSpaceResolver CreateDiskSpaceResolver();
    // The arguments must outlive the loader.
    static std::unique_ptr<Tarvik::IBundlesLoader> CreateLoader(
        Tarvik::ICdnUtility& cdnUtility, Tarvik::CdnRequest& cdnRequest, Tarvik::BundlesHolder& holder,
        const Tarvik::DiskSpaceResolver& diskSpaceResolver);
};

}  // namespace Zadodir
