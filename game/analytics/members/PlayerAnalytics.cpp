#include "game/analytics/members/PlayerAnalytics.h"

#include "engine/app/Runtime.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/app/VersionInfo.h"
#include "framework/configs/IConfigsLoader.h"
#include "game/analytics/GameAnalytics.h"
#include "game/cloud/CloudController.h"
#include "game/core/abtests/AbTestController.h"
#include "game/core/version/VersionController.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

using Engine::Clock;
using Engine::DateTime;

static constexpr const char* GeneralTime = "MM/dd/yyyy HH:mm:ss";

// ---- Country

static constexpr const char* CountryTierKey = AnalyticsController::CountryTierKey;

void CountryAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    if (Tarvik::IConfigsLoader::Exists())
        _config = Tarvik::IConfigsLoader::Current().GetLatest<AnalyticsConfig>();
    _country = std::make_unique<BrainCloudCountryCodeController>();
    Listening.When(_country->OnCountryCodeChanged, this,
                   &CountryAnalyticsSubController::OnCountryCodeChanged);
}

void CountryAnalyticsSubController::PostInit() {
    if (Owner->GetIntKey(CountryTierKey) == -1) TryChangeCountryCode(false);
    SetUserProperty("country_tier", Owner->GetIntKey(CountryTierKey));
}

void CountryAnalyticsSubController::TryChangeCountryCode(bool update) {
    const std::string& code = _country->CountryCode();
    if (code.empty() || !_config) return;
    const int32_t known = Owner->GetIntKey(CountryTierKey);
    const int32_t tier = _config->GetCountryTier(Engine::ToLower(code));
    if (known >= 1 && tier >= known) return;
    Owner->SetStateKey(CountryTierKey, Engine::ToText(tier));
    if (update) Owner->SetBoolKey("country_code_updated", true);
    SetUserProperty("country_tier", tier);
}

void CountryAnalyticsSubController::Reset() {
    BaseAnalyticsSubController::Reset();
    if (_country) _country->Reset();
}

// ---- Sessions

static constexpr const char *SessionIdKey = "prev_session_id", *SessionEndKey = "prev_session_date_end",
                            *SessionStartedKey = "is_session_started";

void SessionAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<BrainCloudLoginSuccess>(this, [this] { OnLoginSuccess(); });
}

void SessionAnalyticsSubController::PostInit() {
    static bool firstInteractionLogged;  // static, so that a reset of the profile doesn't report it again
    const std::string now = Engine::ToText(Clock::Current().UtcTicks());
    if (Owner->Owner().IsFirstSession && !firstInteractionLogged) {
        Owner->SetStateKey(AnalyticsController::InstallDateKey, now);
        Log({"first_interaction"});
        firstInteractionLogged = true;
        Engine::Runtime::Current().AtEnd([] { firstInteractionLogged = false; });
    }
    const std::string last = Owner->CurrentSessionDate();
    Owner->SetStateKey(AnalyticsController::PrevSessionDateKey, last.empty() ? now : last);
    Owner->SetStateKey(AnalyticsController::CurrentSessionDateKey, now);
}

void SessionAnalyticsSubController::OnAppPause(bool /*inPause*/) {
    RecordEndTime();
}

void SessionAnalyticsSubController::RecordEndTime() {
    Owner->SetStateKey(SessionEndKey, Clock::Current().Utc().ToText(GeneralTime));
}

void SessionAnalyticsSubController::OnLoginSuccess() {
    TryEndSession();
    TryStartSession();
}

void SessionAnalyticsSubController::TryEndSession() {
    if (!Owner->GetBoolKey(SessionStartedKey)) return;
    DateTime end;
    const bool isKnown = DateTime::TryParse(Owner->GetStateKey(SessionEndKey), GeneralTime, end);
    const DateTime now = Clock::Current().Utc();
    if (!isKnown || end > now) end = now;  // the clock may have been set back
    Owner->SetStateKey(SessionEndKey, "");
    Owner->SetBoolKey(SessionStartedKey, false);
    Log({"end_session",
         {{"session_time", end.ToText(GeneralTime)}, {"session_id", Owner->GetIntKey(SessionIdKey)}}});
}

void SessionAnalyticsSubController::TryStartSession() {
    if (Owner->GetBoolKey(SessionStartedKey)) return;
    const int32_t id = Owner->GetIntKey(SessionIdKey) + 1;
    Owner->SetStateKey(SessionIdKey, Engine::ToText(id));
    Log({"start_session",
         {{"session_time", Clock::Current().Utc().ToText(GeneralTime)}, {"session_id", id}}});
    RecordEndTime();
    Owner->SetBoolKey(SessionStartedKey, true);
}

// ---- Versions

static constexpr const char *LastAppKey = "last_app_version", *StartAppKey = "start_app_version",
                            *LastConfigKey = "last_config_version", *StartConfigKey = "start_config_version";

void VersionAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<Config_VersionUpdated>(this, &VersionAnalyticsSubController::OnConfigVersionUpdated);
}

void VersionAnalyticsSubController::PostInit() {
    const std::string previousApp = Owner->GetStateKey(LastAppKey),
                      previousConfig = Owner->GetStateKey(LastConfigKey);
    const std::string app =
        Tarvik::VersionInfo::FromString(Tarvik::VersionInfo::ClientVerString())->ClientShortVerString();
    const std::string config = Get<VersionController>().Version();
    Owner->SetStateKey(LastAppKey, app);
    Owner->SetStateKey(LastConfigKey, config);
    if (Owner->Owner().IsFirstSession) {
        Owner->SetStateKey(StartAppKey, app);
        Owner->SetStateKey(StartConfigKey, config);
    }
    UpdateUserProperties();

    if (previousApp != app) {
        Tarvik::EventManager::Fire(GameVersionChanged(previousApp, app));
        if (!previousApp.empty()) LogUpdate("version_update", previousApp, app, StartAppKey);
    }
    if (!previousConfig.empty() && previousConfig != config)
        LogUpdate("config_update", previousConfig, config, StartConfigKey);
}

void VersionAnalyticsSubController::OnConfigVersionUpdated(const Config_VersionUpdated& e) {
    const std::string previous = Owner->GetStateKey(LastConfigKey);
    if (e.NewVersion == previous) return;
    Owner->SetStateKey(LastConfigKey, e.NewVersion);
    UpdateUserProperties();
    LogUpdate("config_update", previous, e.NewVersion, StartConfigKey);
}

void VersionAnalyticsSubController::UpdateUserProperties() {
    SetUserProperty("start_game_version", Owner->GetStateKey(StartAppKey));
    SetUserProperty("game_version", Owner->GetStateKey(LastAppKey));
    SetUserProperty("start_config_version", Owner->GetStateKey(StartConfigKey));
    SetUserProperty("config_version", Owner->GetStateKey(LastConfigKey));
}

void VersionAnalyticsSubController::LogUpdate(const char* eventName, const std::string& previous,
                                              const std::string& current, const char* startKey) {
    Log({eventName,
         {{"previous_version", previous},
          {"current_version", current},
          {"start_version", Owner->GetStateKey(startKey)}}});
}

// ---- Accounts

static std::string NameOf(const std::string& authType) {
    if (authType == "facebook") return "fb";
    return authType == "google" || authType == "apple" ? authType : "";
}

void SocialAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<Login_LoggedIn>(this, &SocialAnalyticsSubController::OnLoggedIn);
    Listening.When<Login_LoggedOut>(this, &SocialAnalyticsSubController::OnLoggedOut);
}

void SocialAnalyticsSubController::PostInit() {
    UpdateAuthenticated();
    SetUserProperty("language", GameAnalytics::GetCurrentLanguageName());
}

void SocialAnalyticsSubController::UpdateAuthenticated() {
    SetUserProperty("authenticated", Get<CloudController>().IsAuthorizedLoggedIn());
}

void SocialAnalyticsSubController::OnLoggedIn(const Login_LoggedIn& e) {
    const std::string name = NameOf(e.AuthType);
    if (!e.Authorized || name.empty()) return;
    UpdateAuthenticated();
    Log({name + "_connection", {{"result", e.Success()}}});
}

void SocialAnalyticsSubController::OnLoggedOut(const Login_LoggedOut& e) {
    const std::string name = NameOf(e.AuthType);
    if (!e.Authorized || name.empty()) return;
    UpdateAuthenticated();
    Log({name + "_disconnect"});
}

// ---- A/B tests

void AbTestAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    const auto tell = [this](const char* eventName, const auto& e) {
        PostInit();
        Log({eventName,
             {{"ab_test_name", e.TestName}, {"ab_test_group", e.TestGroup}, {"reason", e.Reason}}});
    };
    Listening.When<ABTest_Started>(this, [tell](const ABTest_Started& e) { tell("ab_test_started", e); });
    Listening.When<ABTest_Removed>(this, [tell](const ABTest_Removed& e) { tell("ab_test_finished", e); });
}

void AbTestAnalyticsSubController::PostInit() {
    static constexpr std::string_view Prefix = "ab_test_";
    for (const auto& [test, group] : Get<AbTestController>().ActiveTests())
        SetUserProperty(test.starts_with(Prefix) ? test : std::string(Prefix) + test, group);
}

// ---- The device

void SystemAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<NetworkReachabilityChanged>(this, [this] { UpdateConnection(); });
}

void SystemAnalyticsSubController::PostInit() {
    SetUserProperty("system_total_ram", Engine::ToText(Engine::Device::Current().MemoryMegabytes));
    UpdateConnection();
}

void SystemAnalyticsSubController::UpdateConnection() {
    SetUserProperty("internet_connection", Engine::Device::Current().IsOnline());
}

}  // namespace Zadodir
