// Tells the attribution service of milestones, so that it knows which advert has brought players who stay. Nothing uses
// it as long as the game has no such service.
#pragma once

#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

class AppsFlyerWrapper {
public:
    virtual ~AppsFlyerWrapper() = default;

    static bool IsAppsFlyerEnabled();

    // Only at the numbers that count.
    void LogWinEvent(int32_t levelNumber) const;
    void LogAdEvent(const std::string& eventNameFormat, int32_t adCount) const;
    void LogRevenue(const std::string& productId, int32_t quantity, float price, const std::string& receipt,
                    const std::string& signature, const std::string& revenueType = {},
                    const AnalyticsEvent::Properties& eventProperties = {}) const;
    static std::string GetRevenueEventName();

protected:
    virtual void LogEvent(const std::string& eventName, const AnalyticsEvent::Properties& properties) const;
    // To the service, when there is one.
    virtual void Send(const std::string& /*eventName*/,
                      const std::map<std::string, std::string>& /*values*/) const {}
};

}  // namespace Zadodir
