// Sends the game's events to the analytics service. Features fire an `AnalyticsEvent` instead of using this
// class.
#pragma once

#include "framework/analytics/AmplitudeWrapper.h"

namespace Services {
class LocalAnalytics;
}

namespace Zadodir {

struct AnalyticsEvent;
struct AnalyticsRevenue;
struct AnalyticsUserProperty;

class GameAnalytics final : public Engine::Referable {
public:
    explicit GameAnalytics(Tarvik::WebRequestManager& requestManager);
    ~GameAnalytics() override;

    Tarvik::AmplitudeWrapper& Amplitude() { return *_amplitude; }

    // The device's language: its code, such as "de", and its own name, such as "Deutsch".
    static std::string GetCurrentLocaleCode();
    static std::string GetCurrentLanguageName();

private:
    Tarvik::AmplitudeSettings CreateSettings(Tarvik::WebRequestManager& requestManager);
    void OnEvent(const AnalyticsEvent& event);
    void OnRevenue(const AnalyticsRevenue& revenue);
    void OnUserProperty(const AnalyticsUserProperty& property);

    // Receives the events if `Configs` has no `AnalyticsAddress`. Not used in released builds.
    std::unique_ptr<Services::LocalAnalytics> _standIn;
    std::unique_ptr<Tarvik::AmplitudeWrapper> _amplitude;
};

}  // namespace Zadodir
