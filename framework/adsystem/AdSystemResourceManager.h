// Loads the adverts' config, pictures and clips, which ship with the game or are downloaded.
#pragma once

#include "framework/adsystem/AdSystemRuntimeState.h"
#include "framework/adsystem/AdSystemSettings.h"
#include "framework/adsystem/AdUnitState.h"

namespace Engine {
struct HttpAnswer;
}

namespace Tarvik {

class AdSystemDeviceStateManager;

class AdSystemResourceManager : public Engine::Referable {
public:
    static constexpr const char* EmbeddedConfigPath = "AdSystem/adconfig";
    static constexpr int LeastImageSide = 100;  // pixels; downloaded images with a shorter side are refused

    AdSystemResourceManager(const AdSystemSettings& settings, AdSystemDeviceStateManager& deviceStateManager,
                            AdSystemRuntimeStateHolder& runtimeStateHolder)
        : _settings(settings),
          _deviceStateManager(deviceStateManager),
          _runtimeStateHolder(runtimeStateHolder) {}

    // ---- Config -----------------------------------------------------------------------------------------
    using ConfigCallback = std::function<void(std::shared_ptr<const AdConfig>)>;
    void LoadEmbeddedConfig(const ConfigCallback& callback);
    void TryLoadRemoteConfig(const ConfigCallback& callback);
    void TryAbortRemoteConfigRequest();
    bool TryApplyConfig(const std::string& text, const ConfigCallback& callback);
    void UpdateRemoteConfigDownloadTimer(float dt);

    // ---- Pictures and clips -----------------------------------------------------------------------------
    void LoadAllRemoteResources();
    void TryLoadRemoteResources();
    void UpdateRemoteResourceDownloadTimers(float dt);
    void ResetRemoteResources();
    void TryAbortRemoteResourceDownload();
    void TryCleanupUnusedRemoteResources();

    std::shared_ptr<const Engine::Sprite> LoadSprite(const std::string& spriteName) const;
    std::string LoadVideoUrl(const std::string& resource) const;  // the path of a downloaded clip, or empty
    std::optional<AdVideoClip> LoadVideoClip(const std::string& resource) const;
    // A clip and its still picture share a path, so `fileKind` tells which of them is meant.
    static bool IsResourceEmbedded(const std::string& fileName, FileKind fileKind);
    static std::string GetEmbeddedAssetPath(std::string_view fileName);

private:
    struct ConfigOutcome {
        bool Success = false;  // true: the next request waits for RemoteConfigSuccessRetryInterval
        bool Loaded = false;
    };
    void LoadRemoteConfig(const ConfigCallback& callback);
    void HandleRemoteConfig(const Engine::HttpAnswer& answer, const ConfigCallback& callback);
    ConfigOutcome TryApplyRemoteConfig(const Engine::HttpAnswer& answer, const ConfigCallback& callback);
    void AdvanceConfigRetryTimer(bool success);
    void RemoveUnsafeAds(AdConfig& config) const;

    void ScheduleRemoteResourceDownload(const std::string& fileName, FileKind fileKind);
    void TryLoadRemoteResource(const std::shared_ptr<RemoteResourceState>& resourceState);
    void HandleRemoteResource(RemoteResourceState& resourceState, const Engine::HttpAnswer& answer);
    bool TryApplyRemoteResourceFromRequest(RemoteResourceState& resourceState,
                                           const Engine::HttpAnswer& answer);
    bool TryApplyRemoteResourceToFile(const RemoteResourceState& resourceState,
                                      const Engine::HttpAnswer& answer);
    void DeleteInvalidFile(std::string_view caller, const std::string& path) const;
    bool ValidateBasicFileContent(const std::string& path) const;
    bool ValidateFullFileContent(const std::string& path, FileKind fileKind);
    std::shared_ptr<const Engine::Sprite> TryLoadSpriteFromFile(const std::string& path) const;

    const AdSystemSettings& _settings;
    AdSystemDeviceStateManager& _deviceStateManager;
    AdSystemRuntimeStateHolder& _runtimeStateHolder;
    // The size in bytes of each image that was found valid, by path.
    std::unordered_map<std::string, uint64_t> _validImages;
};

}  // namespace Tarvik
