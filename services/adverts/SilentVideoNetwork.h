// Stands in for a network of video adverts: there is never anything to show.
#pragma once

#include "services/adverts/VideoNetwork.h"

namespace Services {

class SilentVideoNetwork final : public VideoNetwork {
public:
    void Init(const std::string& /*appId*/, const Engine::Callback<>& /*initialized*/) override {}
    void Destroy() override {}
    bool IsInitialized() const override { return false; }
    void Load(const std::string& /*placementId*/) override {}
    bool IsReady(const std::string& /*placementId*/) const override { return false; }
    void Play(const std::string& /*placementId*/, Engine::Ref<Viewer> /*viewer*/) override {}
    void OnAppPause(bool /*isPaused*/) override {}
};

}  // namespace Services
