// Sends events to the analytics service over HTTP. All platforms use this class, despite its name.
#pragma once

#include "framework/analytics/AmplitudeWrapper.h"

namespace Tarvik {

class DesktopAmplitudePlatformWrapper final : public IAmplitudePlatformWrapper, public Engine::Referable {
public:
    explicit DesktopAmplitudePlatformWrapper(const AmplitudeSettings& settings) : _settings(settings) {}

    void Init(const std::string& apiKey) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void LogRevenue(const std::string& productId, int32_t quantity, float price, const std::string& receipt,
                    const std::string& signature, bool isVerified) override;
    void LogEvent(const std::string& eventName, const AnalyticsProperties* parameters) override;

private:
    Engine::Json Describe(const std::string& eventType, const AnalyticsProperties* parameters) const;
    void Send(Engine::Json event);
    void OnSendEvent(const WebResponse& response);
    void TraceFormat(std::string_view format, std::initializer_list<Engine::TextArgument> values,
                     LogType type = LogType::Log) const;

    const AmplitudeSettings& _settings;
    Engine::OrderedMap<std::string, std::string> _userProperties;
    std::string _apiKey;
    int64_t _sessionId = 0;
};

}  // namespace Tarvik
