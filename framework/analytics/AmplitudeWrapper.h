// Sends events about the player to the analytics service. An event whose request fails is lost.
//
//     AnalyticsProperties properties;
//     properties.Set("moment_of_need", true);
//     analytics.LogEvent("shop_open", &properties);
#pragma once

#include <memory>

#include "framework/analytics/AmplitudeSettings.h"
#include "framework/analytics/AnalyticsValue.h"

namespace Tarvik {

class AmplitudeFilter {
public:
    explicit AmplitudeFilter(const AmplitudeSettings& settings) : _settings(settings) {}
    bool CanLogEvent(const std::string& eventName) const;

private:
    const AmplitudeSettings& _settings;
};

class IAmplitudePlatformWrapper {
public:
    virtual ~IAmplitudePlatformWrapper() = default;
    virtual void Init(const std::string& apiKey) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void LogRevenue(const std::string& productId, int32_t quantity, float price,
                            const std::string& receipt, const std::string& signature, bool isVerified) = 0;
    virtual void LogEvent(const std::string& eventName, const AnalyticsProperties* parameters) = 0;
};

class AmplitudeWrapper {
public:
    AmplitudeWrapper(AmplitudeSettings settings, const std::string& apiKey);
    ~AmplitudeWrapper();

    // Every event from now on bears this property of the player.
    void SetUserProperty(const std::string& name, const AnalyticsValue& value) {
        _amplitude->SetUserProperty(name, ToText(value));
    }
    void LogEvent(const std::string& eventName, const AnalyticsProperties* parameters = nullptr);
    void LogRevenue(const std::string& productId, int32_t quantity, float price, const std::string& receipt,
                    const std::string& signature, bool isVerified) {
        _amplitude->LogRevenue(productId, quantity, price, receipt, signature, isVerified);
    }

private:
    const AmplitudeSettings _settings;
    AmplitudeFilter _filter{_settings};
    std::unique_ptr<IAmplitudePlatformWrapper> _amplitude;
};

}  // namespace Tarvik
