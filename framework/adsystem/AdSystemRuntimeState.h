// The advert module's state until the game ends: the configs in force, downloads and requests.
#pragma once

#include <unordered_map>

#include "engine/core/OrderedMap.h"
#include "engine/object/Component.h"
#include "framework/adsystem/AdConfig.h"

namespace Engine {
struct HttpCall;
}

namespace Tarvik {

enum class FileKind { Image = 0, Video = 1 };

struct RemoteResourceState {
    std::string FileName;
    Tarvik::FileKind FileKind = FileKind::Image;
    bool Ready = false;       // the file can be shown
    float DownloadTimer = 0;  // seconds before the next attempt
    std::shared_ptr<Engine::HttpCall> Request;
    std::string LatestError;
};

struct AdSystemRuntimeState {
    // Whether each advert that was tried could be made ready for a show, by its id.
    std::unordered_map<std::string, bool> InterstitialState;
    std::unordered_map<std::string, bool> RewardedState;
    // Files by name, in the order of their download.
    Engine::OrderedMap<std::string, std::shared_ptr<RemoteResourceState>> RemoteResources;
    bool WaitInternetBecameReachable = false;
    float DownloadRemoteConfigTimer = 0;  // seconds until the next download
    bool ShouldLoadRemoteConfig = false;
    bool IsRemoteConfigLoaded = false;  // whether the latest request brought a config
    std::shared_ptr<Engine::HttpCall> RemoteConfigRequest;
};

// Calls the module every frame, in all scenes, until it is destroyed.
class AdSystemHelper final : public Engine::Component {
public:
    static Engine::Ref<AdSystemHelper> Initialize(Engine::Callback<> onUpdate);
    void Step() override { _onUpdate(); }

private:
    Engine::Callback<> _onUpdate;
};

struct AdSystemRuntimeStateHolder {
    Engine::Ref<AdSystemHelper> Helper;
    AdSystemRuntimeState State;
    std::shared_ptr<const AdConfig> Config = std::make_shared<AdConfig>();
    std::shared_ptr<const AdConfig> FallbackConfig = Config;  // the one that ships with the game

    const AdConfig& ConfigOf(bool isFallback) const { return isFallback ? *FallbackConfig : *Config; }
};

}  // namespace Tarvik
