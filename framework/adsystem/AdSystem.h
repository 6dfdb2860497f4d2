#pragma once

#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik {

class AdSystem final : public IInternalAdSystem {
public:
    explicit AdSystem(AdSystemSettings settings) : _settings(std::move(settings)) {}

    int32_t TotalAdWatchedCount() const override { return 0; }
    int32_t TotalAdInterstitialWatchedCount() const override { return 0; }
    int32_t TotalAdRewardedWatchedCount() const override { return 0; }
    void LoadGlobalState(const std::string&) override {}
    void Init() override {}
    void Destroy() override {}
    void LoadInterstitial() override {}
    bool IsInterstitialReady() override { return false; }
    bool IsRewardedVideoReady() override { return false; }
    bool ShouldShowNextInterstitial() override { return false; }
    bool ShouldShowNextRewardedVideo() override { return false; }
    bool TryShowInterstitial(const std::string&, bool) override { return false; }
    bool TryShowRewardedVideo(const std::string&, bool, AdEventPropertiesFactory) override { return false; }
    void ForceShowInterstitial(const std::string&) override {}
    void ForceShowRewardedVideo(const std::string&) override {}
    void TrackThirdPartyInterstitialWatched(const std::string&) override {}
    void TrackThirdPartyRewardedWatched(const std::string&) override {}
    void SendThirdPartyInterstitialWatchEvents(const std::string&, const AdEventProperties&) override {}
    void SendThirdPartyRewardedWatchEvents(const std::string&, const AdEventProperties&) override {}
    void MigrateUserProperties(int32_t, int32_t, int32_t) override {}
    DebugContainer CollectDebugInfo() override { return {}; }
    void Log(LogType type, std::string_view message) const override { _settings.Log(type, message); }

    float GetCloseInterstitialButtonShowDelay(bool) const override { return 0; }
    float GetCloseRewardedVideoFallbackDelay(bool) const override { return 0; }
    void ConsumeAdUnit(const IAdUnitState&) override {}
    void ChangeBackgroundSoundMute(bool) override {}
    void SendInterstitialAdClosedAnalyticsEvents(const IAdUnitState&, int32_t, bool, bool) override {}
    void CloseInterstitialWindow(const InterstitialShow&, bool, bool) override {}
    void SendRewardedClosedAnalyticsEvents(const IAdUnitState&, int32_t, const AdEventProperties&,
                                           bool) override {}
    void CloseRewardedWindow(const std::string&, bool, bool, bool) override {}

protected:
    void LogFormatText(LogType type, std::string_view format,
                       std::span<const Engine::TextArgument> args) const override {
        _settings.LogFormatCallback(type, format, args);
    }

private:
    const AdSystemSettings _settings;
};

}  // namespace Tarvik
