// The part of the advert module's state that is not saved, such as the state of its downloads.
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
    bool Ready = false;
    float DownloadTimer = 0;  // seconds before the next attempt
    std::shared_ptr<Engine::HttpCall> Request;
    std::string LatestError;
};

struct AdSystemRuntimeState {
    // Whether each advert that was tried could be made ready for a show, by its id.
    std::unordered_map<std::string, bool> InterstitialState;
    std::unordered_map<std::string, bool> RewardedState;
    Engine::OrderedMap<std::string, std::shared_ptr<RemoteResourceState>> RemoteResources;
    bool WaitInternetBecameReachable = false;
    float DownloadRemoteConfigTimer = 0;  // seconds until the config may be asked for again
    bool ShouldLoadRemoteConfig = false;
    bool IsRemoteConfigLoaded = false;  // false again when a later request fails
    std::shared_ptr<Engine::HttpCall> RemoteConfigRequest;
};

// Calls the advert module every frame, in all scenes.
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
    std::shared_ptr<const AdConfig> FallbackConfig = Config;  // the config that ships with the game

    const AdConfig& ConfigOf(bool isFallback) const { return isFallback ? *FallbackConfig : *Config; }
};

}  // namespace Tarvik
