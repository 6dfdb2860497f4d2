#include "game/analytics/AppsFlyerWrapper.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/app/DeviceTools.h"
#include "game/core/configs/Configs.h"

namespace Zadodir {

static constexpr int32_t LevelNumbers[] = {5, 10, 30, 45, 60, 75, 90, 150, 210};
static constexpr int32_t AdCounts[] = {5, 10, 25, 50, 100};

bool AppsFlyerWrapper::IsAppsFlyerEnabled() {
    return Configs::IsProd();
}

void AppsFlyerWrapper::LogWinEvent(int32_t levelNumber) const {
    if (std::ranges::count(LevelNumbers, levelNumber))
        LogEvent(Engine::Format("level_{0}_won", levelNumber), {});
}

void AppsFlyerWrapper::LogAdEvent(const std::string& eventNameFormat, int32_t adCount) const {
    if (std::ranges::count(AdCounts, adCount)) LogEvent(Engine::Format(eventNameFormat, adCount), {});
}

void AppsFlyerWrapper::LogEvent(const std::string& eventName,
                                const AnalyticsEvent::Properties& properties) const {
    if (!IsAppsFlyerEnabled()) return;
    std::map<std::string, std::string> values;
    for (const auto& [name, value] : properties) values[name] = Tarvik::ToText(value);
    Send(eventName, values);
}

void AppsFlyerWrapper::LogRevenue(const std::string& productId, int32_t quantity, float price,
                                  const std::string& receipt, const std::string& signature,
                                  const std::string& revenueType,
                                  const AnalyticsEvent::Properties& eventProperties) const {
    const std::string store = Tarvik::StoreDetector::CurrentStore;
    if (store == "google" || store == "ios") return;
    AnalyticsEvent::Properties properties{{"$price", Engine::ToText(price)},
                                          {"$productId", productId},
                                          {"$quantity", quantity},
                                          {"$revenue", price * static_cast<float>(quantity)},
                                          {"$receipt", receipt},
                                          {"$signature", signature},
                                          {"$revenueType", revenueType}};
    properties.insert(properties.end(), eventProperties.begin(), eventProperties.end());
    LogEvent(GetRevenueEventName(), properties);
}

std::string AppsFlyerWrapper::GetRevenueEventName() {
    return std::string("af_purchase_") + Tarvik::StoreDetector::CurrentStore;
}

}  // namespace Zadodir
