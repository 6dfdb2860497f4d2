#include "game/analytics/GameAnalytics.h"

#include <algorithm>

#include "engine/platform/Device.h"
#include "framework/app/VersionInfo.h"
#include "framework/events/EventManager.h"
#include "game/analytics/AnalyticsController.h"
#include "game/analytics/AnalyticsEventTable.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/CustomCrashlyticsLogger.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "services/analytics/LocalAnalytics.h"

namespace Zadodir {

struct LanguageRow {
    Engine::SystemLanguage Language;
    const char *Code, *Name;
};

static const LanguageRow& LanguageOfDevice() {
    using enum Engine::SystemLanguage;
    static constexpr LanguageRow Rows[] = {
        {English, "en", "English"},  {German, "de", "Deutsch"},
        {French, "fr", "français"},  {Russian, "ru", "русский"},
        {Chinese, "zh", "中文"},     {ChineseSimplified, "zh", "简体中文"},
        {Arabic, "ar", "العربية"},   {ChineseTraditional, "zh", "繁體中文"},
        {Italian, "it", "italiano"}, {Japanese, "ja", "日本語"},
        {Korean, "ko", "한국어"},    {Portuguese, "pt", "português"},
        {Spanish, "es", "español"},  {Turkish, "tr", "Türkçe"},
        {Unknown, "", "Unknown"}};
    const auto row = std::ranges::find(Rows, Engine::Device::Current().Language, &LanguageRow::Language);
    return row == std::end(Rows) ? *std::prev(std::end(Rows)) : *row;
}

std::string GameAnalytics::GetCurrentLocaleCode() {
    return LanguageOfDevice().Code;
}
std::string GameAnalytics::GetCurrentLanguageName() {
    return LanguageOfDevice().Name;
}

using Tarvik::EventManager;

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
    CustomCrashlyticsLogger::Tell(&CustomCrashlyticsLogger::SetUserId, BrothwickContext::DeviceId());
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
    for (const auto& [name, value] : event.PropertiesAfterRewards)
        if (!properties.Contains(name)) properties.Set(name, value);
    if (!Configs::IsProd())
        if (const std::string fault = AnalyticsEventTable::Check(event.EventName, properties); !fault.empty())
            Tarvik::Log::TraceErrorFormat(GameLogTag::Analytics, "Event {0}: {1}", event.EventName, fault);
    _amplitude->LogEvent(event.EventName, properties.empty() ? nullptr : &properties);
}

void GameAnalytics::OnRevenue(const AnalyticsRevenue& revenue) {
    _amplitude->LogRevenue(revenue.ProductId, revenue.Quantity, revenue.Price, "", "", revenue.IsVerified);
}

void GameAnalytics::OnUserProperty(const AnalyticsUserProperty& property) {
    _amplitude->SetUserProperty(property.Name, property.Value);
}

}  // namespace Zadodir
