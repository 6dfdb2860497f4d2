// The services that live as long as the game, built in the order in which they need each other.
#pragma once

#include "framework/bundles/IBundlesLoader.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/utils/JsonSerializer.h"
#include "framework/utils/SingleInstance.h"
#include "game/core/Configs.h"

namespace Zadodir {

class BrothwickContext final : public Tarvik::SingleInstance<BrothwickContext> {
public:
    BrothwickContext();

    Tarvik::CdnSettings<CdnMode>& CdnSettings() { return _cdnSettings; }
    Tarvik::WebRequestManager& RequestManager() { return _requestManager; }
    Tarvik::CdnRequest& CdnRequest() { return _cdnRequest; }
    const Tarvik::IJsonSerializer& JsonSerializer() const { return _jsonSerializer; }
    Tarvik::IConfigsLoader& ConfigsLoader() { return *_configsLoader; }
    const Tarvik::DiskSpaceResolver& SpaceResolver() const { return _spaceResolver; }
    Tarvik::IBundlesLoader& BundlesLoader() { return *_bundlesLoader; }

    // At once, from the game's own files: what every scene needs, and this one. The loader brings the rest.
    void OpenShippedBundles(const std::string& scene);

private:
    void HoldShipped(const std::string& bundleName);

    Tarvik::CdnSettings<CdnMode> _cdnSettings;
    Tarvik::CdnUtility<CdnMode> _cdnUtility{_cdnSettings};
    Tarvik::WebRequestManager _requestManager;
    Tarvik::CdnRequest _cdnRequest{_cdnUtility, _requestManager};
    Tarvik::LibraryJsonSerializer _jsonSerializer;
    std::unique_ptr<Tarvik::IConfigsLoader> _configsLoader;
    Tarvik::DiskSpaceResolver _spaceResolver;
    Tarvik::BundlesHolder _bundlesHolder{false};
    std::unique_ptr<Tarvik::IBundlesLoader> _bundlesLoader;
};

}  // namespace Zadodir
