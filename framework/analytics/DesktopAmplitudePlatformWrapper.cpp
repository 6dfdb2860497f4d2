#include "framework/analytics/DesktopAmplitudePlatformWrapper.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Enum.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"

namespace Tarvik {

using Engine::Json;

void DesktopAmplitudePlatformWrapper::Init(const std::string& apiKey) {
    _apiKey = apiKey;
    _sessionId = Engine::Clock::Current().Utc().ToUnix();
}

void DesktopAmplitudePlatformWrapper::SetUserProperty(const std::string& name, const std::string& value) {
    _userProperties.Set(name, value);
    TraceFormat("DesktopAmplitudePlatformWrapper.SetUserProperty: propertyName: '{0}', propertyValue: '{1}'",
                {name, value});
}

void DesktopAmplitudePlatformWrapper::LogEvent(const std::string& eventName,
                                               const AnalyticsProperties* parameters) {
    TraceFormat("DesktopAmplitudePlatformWrapper.LogEvent: eventName: '{0}', parameters: {1}",
                {eventName, parameters ? Engine::ToText(static_cast<int64_t>(parameters->size())) : ""});
    Send(Describe(eventName, parameters));
}

void DesktopAmplitudePlatformWrapper::LogRevenue(const std::string& productId, int32_t quantity, float price,
                                                 const std::string& receipt, const std::string& signature,
                                                 bool isVerified) {
    const auto hidden = [](const std::string& secret) { return secret.empty() ? "" : "***"; };
    TraceFormat(
        "DesktopAmplitudePlatformWrapper.LogRevenue: productId: '{0}', quantity: {1}, price: {2}, "
        "receipt: '{3}', signature: '{4}'",
        {productId, quantity, price, hidden(receipt), hidden(signature)});
    Json event = Describe(isVerified ? "Revenue (Verified)" : "Revenue (Unverified)", nullptr);
    event["price"] = static_cast<double>(price);
    event["quantity"] = quantity;
    event["revenue"] = static_cast<double>(static_cast<float>(quantity) * price);
    event["revenueType"] = "";
    event["productId"] = productId;
    Send(std::move(event));
}

Json DesktopAmplitudePlatformWrapper::Describe(const std::string& eventType,
                                               const AnalyticsProperties* parameters) const {
    const Engine::Device& device = Engine::Device::Current();
    const std::string* userId = _userProperties.Find(AmplitudeSettings::UserIdPropertyKey);
    Json user = Json::NewObject(), event;
    for (const auto& [name, value] : _userProperties) user[name] = value;
    event["user_id"] = userId ? *userId : "";
    event["event_type"] = eventType;
    event["user_properties"] = std::move(user);
    if (parameters) {
        Json& properties = event["event_properties"] = Json::NewObject();
        for (const auto& [name, value] : *parameters) properties[name] = ToJson(value);
    }
    event["device_id"] = userId && !userId->empty() ? *userId : _settings.DeviceId;
    event["ip"] = "$remote";
    event["platform"] = Engine::EnumName(device.Platform);
    event["app_version"] = _settings.ClientVerString();
    event["language"] = _settings.LocaleCodeSelector();
    event["os_name"] = device.OperatingSystem;
    event["session_id"] = _sessionId;
    return event;
}

void DesktopAmplitudePlatformWrapper::Send(Json event) {
    if (_settings.Host.empty()) {
        if (_settings.StandIn) _settings.StandIn(event.ToText());
        return;
    }
    Json events = Json::NewList(), holder;
    events.Add(std::move(event));
    holder["api_key"] = _apiKey;
    holder["events"] = std::move(events);
    _settings.RequestManager->Post(
        _settings.Host + "/2/httpapi", {this, &DesktopAmplitudePlatformWrapper::OnSendEvent},
        [&](WebRequestSettings& request) { request.SetJsonBody(holder.ToText()); });
}

void DesktopAmplitudePlatformWrapper::OnSendEvent(const WebResponse& response) {
    TraceFormat(
        "DesktopAmplitudePlatformWrapper.OnSendEvent: IsSuccess? {0}, StatusCode: {1}, DataAsText: '{2}'",
        {response.IsSuccess(), response.StatusCode(), response.DataAsText()},
        response.IsSuccess() ? LogType::Log : LogType::Error);
}

void DesktopAmplitudePlatformWrapper::TraceFormat(std::string_view format,
                                                  std::initializer_list<Engine::TextArgument> values,
                                                  LogType type) const {
    if (_settings.LogFormatCallback)
        _settings.LogFormatCallback(type, format, std::span(values.begin(), values.size()));
}

}  // namespace Tarvik
