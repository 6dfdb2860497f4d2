// Holds the services that live as long as the game.
#pragma once

#include "framework/app/ProjectContext.h"
#include "framework/app/SingleInstance.h"
#include "framework/bundles/IBundlesLoader.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/logger/ExtendedLoggers.h"
#include "framework/utils/JsonSerializer.h"
#include "game/core/configs/Configs.h"

namespace Tarvik {
class IAdSystem;
}

namespace Zadodir {

class GameAnalytics;
class LoadingService;
class WindowManager;

// Gives the framework the game's version, log tags, crash logger and storage. Works without a
// BrothwickContext.
class ProjectContext final : public Tarvik::IProjectContext {
public:
    static ProjectContext& Instance();

    std::string Version() const override;
    const std::vector<Engine::EnumTable::Row>& LogTags() const override;
    Tarvik::CompositeExtendedLogger* Logger() const override { return &_logger; }
    Tarvik::IDeviceStorage& DeviceStorage() const override { return _storage; }

private:
    mutable Tarvik::CompositeExtendedLogger _logger;  // empty, as no service takes crash reports yet
    mutable Tarvik::PreferencesStorage _storage;
};

class BrothwickContext final : public Tarvik::SingleInstance<BrothwickContext> {
public:
    BrothwickContext();
    ~BrothwickContext();

    Tarvik::CdnSettings<CdnMode>& CdnSettings() { return _cdnSettings; }
    Tarvik::WebRequestManager& RequestManager() { return _requestManager; }
    Tarvik::CdnRequest& CdnRequest() { return _cdnRequest; }
    const Tarvik::IJsonSerializer& JsonSerializer() const { return _jsonSerializer; }
    Tarvik::IConfigsLoader& ConfigsLoader() { return *_configsLoader; }
    const Tarvik::DiskSpaceResolver& SpaceResolver() const { return _spaceResolver; }
    Tarvik::IBundlesLoader& BundlesLoader() { return *_bundlesLoader; }
    Zadodir::WindowManager& WindowManager() { return *_windowManager; }
    Zadodir::LoadingService& LoadingService() { return *_loadingService; }
    Zadodir::GameAnalytics& GameAnalytics() { return *_gameAnalytics; }
    Tarvik::IAdSystem& AdSystem() { return *_adSystem; }  // shows the game's own adverts

    static std::string DeviceId();
    static std::string DevicePlatform();  // the name that the statistics use

    // Called when the cloud's progress comes from a newer game. The player must update then.
    static void SetAsDeprecatedVersion();

    // Opens the embedded bundles and those that contain `scene`, without downloading anything.
    void OpenShippedBundles(const std::string& scene);

private:
    std::unique_ptr<Tarvik::IConfigsLoader> CreateConfigsLoader();
    void OpenShippedConfigs();

    Tarvik::BundlesHolder _bundlesHolder{false};
    Tarvik::CdnSettings<CdnMode> _cdnSettings;
    Tarvik::CdnUtility<CdnMode> _cdnUtility{_cdnSettings};
    Tarvik::WebRequestManager _requestManager;
    Tarvik::CdnRequest _cdnRequest{_cdnUtility, _requestManager};
    Tarvik::LibraryJsonSerializer _jsonSerializer;
    std::unique_ptr<Tarvik::IConfigsLoader> _configsLoader;
    Tarvik::DiskSpaceResolver _spaceResolver;
    std::unique_ptr<Tarvik::IBundlesLoader> _bundlesLoader;
    std::unique_ptr<Zadodir::WindowManager> _windowManager;
    std::unique_ptr<Zadodir::LoadingService> _loadingService;
    std::unique_ptr<Zadodir::GameAnalytics> _gameAnalytics;
    std::unique_ptr<Tarvik::IAdSystem> _adSystem;
};

}  // namespace Zadodir
