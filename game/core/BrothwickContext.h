// The services that live as long as the game, built in the order in which they need each other.
#pragma once

#include "framework/bundles/IBundlesLoader.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/utils/SingleInstance.h"

namespace Zadodir {

class BrothwickContext final : public Tarvik::SingleInstance<BrothwickContext> {
public:
    BrothwickContext();

    Tarvik::CdnRequest& CdnRequest() { return _cdnRequest; }
    const Tarvik::DiskSpaceResolver& SpaceResolver() const { return _spaceResolver; }
    Tarvik::IBundlesLoader& BundlesLoader() { return *_bundlesLoader; }

    // At once, from the game's own files: what every scene needs, and this one. The loader brings the rest.
    void OpenShippedBundles(const std::string& scene);

private:
    void HoldShipped(const std::string& bundleName);

    std::unique_ptr<Tarvik::ICdnUtility> _cdnUtility;
    Tarvik::CdnRequest _cdnRequest;
    Tarvik::DiskSpaceResolver _spaceResolver;
    Tarvik::BundlesHolder _bundlesHolder{false};
    std::unique_ptr<Tarvik::IBundlesLoader> _bundlesLoader;
};

}  // namespace Zadodir
