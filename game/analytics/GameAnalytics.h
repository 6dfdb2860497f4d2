// The game's way to the analytics service. Features only announce what happens, with an AnalyticsEvent.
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

    // What the device speaks: "de", and in its own words "Deutsch".
    static std::string GetCurrentLocaleCode();
    static std::string GetCurrentLanguageName();

private:
    Tarvik::AmplitudeSettings CreateSettings(Tarvik::WebRequestManager& requestManager);
    void OnEvent(const AnalyticsEvent& event);
    void OnRevenue(const AnalyticsRevenue& revenue);
    void OnUserProperty(const AnalyticsUserProperty& property);

    std::unique_ptr<Services::LocalAnalytics> _standIn;  // where there is no service
    std::unique_ptr<Tarvik::AmplitudeWrapper> _amplitude;
};

}  // namespace Zadodir
