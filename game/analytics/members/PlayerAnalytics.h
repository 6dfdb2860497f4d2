// Controllers that report facts about the player, the game and the device, such as the country and the
// version.
#pragma once

#include "game/analytics/AnalyticsConfig.h"
#include "game/analytics/members/BaseAnalyticsSubController.h"
#include "game/cloud/BrainCloudCountryCodeController.h"

namespace Zadodir {

struct Config_VersionUpdated;
struct Login_LoggedIn;
struct Login_LoggedOut;

// Reports the tier of the player's country (`AnalyticsConfig`). Once known, the tier only changes to a lower
// number.
class CountryAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
    void Reset() override;

private:
    void TryChangeCountryCode(bool update);
    void OnCountryCodeChanged(const std::string&) { TryChangeCountryCode(true); }

    std::shared_ptr<const AnalyticsConfig> _config;
    std::unique_ptr<BrainCloudCountryCodeController> _country;
};

// A session begins with a login to the cloud. The next login reports its end.
class SessionAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
    void OnAppPause(bool inPause) override;
    void OnAppQuit() override { RecordEndTime(); }

private:
    void OnLoginSuccess();
    void TryEndSession();
    void TryStartSession();
    void RecordEndTime();
};

class VersionAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;

private:
    void OnConfigVersionUpdated(const Config_VersionUpdated& e);
    void UpdateUserProperties();
    void LogUpdate(const char* eventName, const std::string& previous, const std::string& current,
                   const char* startKey);
};

class SocialAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;

private:
    void OnLoggedIn(const Login_LoggedIn& e);
    void OnLoggedOut(const Login_LoggedOut& e);
    void UpdateAuthenticated();
};

class AbTestAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
};

class SystemAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;

private:
    void UpdateConnection();
};

}  // namespace Zadodir
