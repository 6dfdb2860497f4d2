#include "game/analytics/GameAnalytics.h"

#include "engine/platform/Device.h"
#include "framework/app/VersionInfo.h"
#include "framework/events/EventManager.h"
#include "game/analytics/AnalyticsController.h"
#include "game/analytics/AnalyticsEventTable.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/LocaleUtils.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "services/analytics/LocalAnalytics.h"

namespace Zadodir {

std::string GameAnalytics::GetCurrentLocaleCode() {
    return LocaleController::SystemLanguageToLocaleCode(LocaleUtils::FixedSystemLanguage());
}

using Tarvik::EventManager;

// Without progress nobody is worth less than others.
static std::function<bool()> AskController(bool (AnalyticsController::*question)() const, bool otherwise) {
    return [=] {
        return GameState::HasInstance() ? (GameState::Instance().Get<AnalyticsController>().*question)()
                                        : otherwise;
    };
}

Tarvik::AmplitudeSettings GameAnalytics::CreateSettings(Tarvik::WebRequestManager& requestManager) {
    Tarvik::AmplitudeSettings settings;
    settings.Host = Configs::Current().AnalyticsAddress;
    settings.RequestManager = &requestManager;
    if (settings.Host.empty() && !Configs::IsProd()) {
        _standIn = std::make_unique<Services::LocalAnalytics>();
        settings.StandIn = [this](const std::string& json) { _standIn->Receive(json); };
    }
    settings.LocaleCodeSelector = &GameAnalytics::GetCurrentLocaleCode;
    settings.ClientVerString = &Tarvik::VersionInfo::ClientVerString;
    settings.DeviceId = BrothwickContext::DeviceId();
    settings.IsCutoffEnabled = AskController(&AnalyticsController::IsCutoffEnabled, false);
    settings.IsFirstTier = AskController(&AnalyticsController::IsFirstTier, true);
    settings.IsPayer = AskController(&AnalyticsController::IsUserPayer, false);
    settings.LogFormatCallback = Tarvik::LogInitializer::LogFormatCallback(Tarvik::LogTag::Analytics);
    return settings;
}

GameAnalytics::GameAnalytics(Tarvik::WebRequestManager& requestManager)
    : _amplitude(std::make_unique<Tarvik::AmplitudeWrapper>(CreateSettings(requestManager),
                                                            Configs::Current().AmplitudeApiKey)) {
    _amplitude->SetUserProperty("crashlytics_id", BrothwickContext::DeviceId());
    _amplitude->SetUserProperty("device_platform", BrothwickContext::DevicePlatform());
    EventManager::Subscribe<AnalyticsEvent>(this, &GameAnalytics::OnEvent);
    EventManager::Subscribe<AnalyticsRevenue>(this, &GameAnalytics::OnRevenue);
    EventManager::Subscribe<AnalyticsUserProperty>(this, &GameAnalytics::OnUserProperty);
}
GameAnalytics::~GameAnalytics() = default;

void GameAnalytics::OnEvent(const AnalyticsEvent& event) {
    Tarvik::AnalyticsProperties properties;
    for (const auto& [name, value] : event.EventProperties) properties.Set(name, value);
    AnalyticsHelper::LogRewardToProps(properties, event.Rewards);
    for (const auto& [name, value] : event.PropertiesAfterRewards) properties.Set(name, value);
    if (!Configs::IsProd())
        if (const std::string fault = AnalyticsEventTable::Check(event.EventName, properties); !fault.empty())
            Tarvik::Log::TraceErrorFormat(GameLogTag::Analytics, "Event {0}: {1}", event.EventName, fault);
    _amplitude->LogEvent(event.EventName, &properties);
}

void GameAnalytics::OnRevenue(const AnalyticsRevenue& revenue) {
    _amplitude->LogRevenue(revenue.ProductId, revenue.Quantity, revenue.Price, "", "", revenue.IsVerified);
}

void GameAnalytics::OnUserProperty(const AnalyticsUserProperty& property) {
    _amplitude->SetUserProperty(property.Name, property.Value);
}

}  // namespace Zadodir
