// Reports won levels, watched adverts and purchases to an attribution service, which finds out which advert
// has brought a player. The game doesn't use it yet.
#pragma once

#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

class AppsFlyerWrapper {
public:
    virtual ~AppsFlyerWrapper() = default;

    static bool IsAppsFlyerEnabled();

    // `LogWinEvent` and `LogAdEvent` only report certain numbers, such as 5 and 10.
    void LogWinEvent(int32_t levelNumber) const;
    void LogAdEvent(const std::string& eventNameFormat, int32_t adCount) const;
    void LogRevenue(const std::string& productId, int32_t quantity, float price, const std::string& receipt,
                    const std::string& signature, const std::string& revenueType = {},
                    const AnalyticsEvent::Properties& eventProperties = {}) const;
    static std::string GetRevenueEventName();

protected:
    virtual void LogEvent(const std::string& eventName, const AnalyticsEvent::Properties& properties) const;
    virtual void Send(const std::string& /*eventName*/,
                      const std::map<std::string, std::string>& /*values*/) const {}
};

}  // namespace Zadodir
