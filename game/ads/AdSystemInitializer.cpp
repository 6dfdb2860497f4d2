#include "game/ads/AdSystemInitializer.h"

#include "framework/adsystem/AdSystemBuilder.h"
#include "framework/app/AppDetect.h"
#include "framework/app/VersionInfo.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/ads/AdvertisementController.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/sound/AudioSettings.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::LogType;

static std::string RemoteFolder() {
    const std::string server = NetUtils::OriginCdn();
    const auto version = Tarvik::VersionInfo::FromString(Tarvik::VersionInfo::ClientVerString());
    return server.empty() ? ""
                          : Engine::Format("{0}/configs/{1}/{2}/ads", server, version->ClientShortVerString(),
                                           NetUtils::RuntimePlatformPrefix());
}

static void SendEvent(const std::string& name, const Tarvik::AdEventProperties& properties) {
    EventManager::Fire(AnalyticsEvent{name, {properties.begin(), properties.end()}, {}});
}

template <class T>
static T& Get() {
    return GameState::Instance().Get<T>();
}

// Adverts for a restaurant are left out if the player has unlocked it, unless all restaurants are unlocked.
static bool HasRestaurant(const std::string& name) {
    const ProgressController& progress = Get<ProgressController>();
    const auto isOpen = [&progress](const RestaurantInfo& each) {
        return progress.IsEpisodeUnlocked(each.Name);
    };
    return progress.IsEpisodeUnlocked(name) &&
           !std::ranges::all_of(Get<DefsController>().RestaurantInfos(), isOpen);
}

std::unique_ptr<Tarvik::IAdSystem> AdSystemInitializer::InitAdSystem() {
    Tarvik::AdSystemBuilder builder;
    builder.Behaviour.IsFeatureEnabledCallback = [] {
        return GameState::HasInstance() && Get<DefsController>().FeaturesInfo().AdSystem;
    };
    builder.Behaviour.TranslateCallback = [](const std::string& text) {
        return LocaleController::CanTranslate(text) ? LocaleController::Translate(text) : text;
    };
    builder.Remote.UrlCallback = &RemoteFolder;
    builder.Logging.LogCallback = [](LogType type, std::string_view message) {
        Log::Trace(GameLogTag::Ads, type, message);
    };
    builder.Logging.LogFormatCallback = [](LogType type, std::string_view format,
                                           std::span<const Engine::TextArgument> arguments) {
        Log::Trace(GameLogTag::Ads, type, Log::FillText(format, arguments));
    };
    builder.Sound.BackgroundMuteCallback = &AudioSettings::UpdateVideoAdMute;
    builder.Sound.IsSoundOffCallback = [] { return !Get<SoundController>().SoundsEnabled(); };
    builder.Analytics.SetUserPropertyCallback = [](const std::string& name, const std::string& value) {
        EventManager::Fire(AnalyticsUserProperty{name, value});
    };
    builder.Analytics.AmplitudeLogEventCallback = &SendEvent;
    builder.State.SaveCallback = [](const std::string& json) {
        Get<AdvertisementController>().SaveAdSystemState(json);
    };
    builder.Time.GameTimeCallback = [] { return Get<TimeController>().InterpolatedTime(); };
    builder.PlayerInfo.IsPlayerPayerCallback = [] { return Get<PurchasesController>().IsPayer(); };
    builder.PlayerInfo.TotalMoneySpentCallback = [] { return Get<PurchasesController>().TotalMoneySpent(); };
    builder.AppDetection.IsAppInstalledCallback = [](const std::string& app) {
        return Tarvik::AppDetect::IsAppInstalled(app) || HasRestaurant(app);
    };
    return builder.Build();
}

}  // namespace Zadodir
