// Interface of an outside network whose video adverts the game shows. Calls and callbacks happen on the main
// thread.
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"

namespace Engine {
class Json;
}

namespace Services {

class VideoNetwork : public Engine::Service<VideoNetwork> {
public:
    virtual ~VideoNetwork() = default;

    // Receives the events of one video. OnClosed may come before OnRewarded or OnFail.
    class Viewer : public Engine::Referable {
    public:
        virtual void UpdateImpressionData(const Engine::Json& data) = 0;  // properties for the statistics
        virtual void OnRewarded() = 0;                                    // the video was watched to its end
        virtual void OnFail() = 0;  // the video was not watched to its end
        virtual void OnClosed() = 0;
    };

    virtual void Init(const std::string& appId, const Engine::Callback<>& initialized) = 0;
    virtual void Destroy() = 0;
    virtual bool IsInitialized() const = 0;
    virtual void Load(const std::string& placementId) = 0;
    virtual bool IsReady(const std::string& placementId) const = 0;
    virtual void Play(const std::string& placementId, Engine::Ref<Viewer> viewer) = 0;
    virtual void OnAppPause(bool isPaused) = 0;
};

}  // namespace Services
