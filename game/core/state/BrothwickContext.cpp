#include "game/core/state/BrothwickContext.h"

#include "engine/app/Runtime.h"
#include "engine/assets/Bundle.h"
#include "engine/audio/AudioAssets.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Device.h"
#include "framework/adsystem/IAdSystem.h"
#include "framework/app/VersionInfo.h"
#include "framework/utils/Collections.h"
#include "game/ads/AdSystemInitializer.h"
#include "game/analytics/GameAnalytics.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/bundles/BundlesLoaderInitializer.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/ConfigsLoaderInitializer.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

static constexpr const char* ConfigsBundle = "Configs";

// All modes use the one server address of `Configs`.
static Tarvik::CdnSettings<CdnMode> CreateCdnSettings() {
    std::vector<std::string> servers;
    if (const std::string& server = Configs::Current().ServerAddress; !server.empty()) servers = {server};
    return {{{CdnMode::DEV, servers}, {CdnMode::QA, servers}, {CdnMode::PROD, servers}},
            Configs::Current().CdnMode,
            false};
}

BrothwickContext::BrothwickContext()
    : _cdnSettings(CreateCdnSettings()),
      _configsLoader(CreateConfigsLoader()),
      _spaceResolver(BundlesLoaderInitializer::CreateDiskSpaceResolver()),
      _bundlesLoader(
          BundlesLoaderInitializer::CreateLoader(_cdnUtility, _cdnRequest, _bundlesHolder, _spaceResolver)),
      _windowManager(std::make_unique<Zadodir::WindowManager>(*_bundlesLoader)),
      _loadingService(
          std::make_unique<Zadodir::LoadingService>(*_bundlesLoader, *_configsLoader, _spaceResolver)),
      _gameAnalytics(std::make_unique<Zadodir::GameAnalytics>(_requestManager)),
      _adSystem(AdSystemInitializer::InitAdSystem()) {}

BrothwickContext::~BrothwickContext() = default;

std::string BrothwickContext::DeviceId() {
    return Engine::Device::Current().UniqueId;
}
std::string BrothwickContext::DevicePlatform() {
    return Configs::IsAmazon() ? "Amazon" : Engine::EnumName(Engine::Device::Current().Platform);
}

void BrothwickContext::SetAsDeprecatedVersion() {
    if (GameState::HasInstance()) GameState::Instance().Get<VersionController>().SetForceDeprecatedFlag(true);
}

ProjectContext& ProjectContext::Instance() {
    static ProjectContext context;
    return context;
}
std::string ProjectContext::Version() const {
    return Tarvik::VersionInfo::ClientVerString();
}
const std::vector<Engine::EnumTable::Row>& ProjectContext::LogTags() const {
    return GameLogTag::Rows();
}

std::unique_ptr<Tarvik::IConfigsLoader> BrothwickContext::CreateConfigsLoader() {
    if (Engine::Service<Engine::FileSystem>::Exists()) OpenShippedConfigs();
    return ConfigsLoaderInitializer::CreateLoader(
        *Tarvik::VersionInfo::FromString(Tarvik::VersionInfo::ClientVerString()), *this);
}

void BrothwickContext::OpenShippedConfigs() {
    try {
        std::string path =
            NetUtils::GetClientUrlByBundleName(BundlesLoaderInitializer::GetBundlesType(), ConfigsBundle);
        _bundlesHolder.Hold(ConfigsBundle, std::make_unique<Engine::Bundle>(path));
    } catch (const std::exception& failure) {
        Tarvik::Log::TraceException(failure, true);
    }
}

void BrothwickContext::OpenShippedBundles(const std::string& scene) {
    Engine::Texture::PaintedFor = 1536;
    Engine::Runtime::Current().AtEnd([] { Engine::Texture::PaintedFor = 0; });
    // Also reads the BundleConfig that ships with the game, as a newer one may lack a bundle that the start
    // needs.
    Tarvik::IBundlesLoader::Names names;
    for (const auto& config : {BundleConfig::GetLatest(), _configsLoader->GetEmbedded<BundleConfig>()})
        if (config)
            for (const auto& [name, bundle] : config->Bundles)
                if (bundle.Tag.Value == "embedded" || Tarvik::Contains(bundle.Scenes, scene))
                    Tarvik::AddOnce(names, name);
    _bundlesLoader->OpenFromDevice(names);
    Engine::AudioLevels::Apply();
}

}  // namespace Zadodir
