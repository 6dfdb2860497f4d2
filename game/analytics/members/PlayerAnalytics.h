// Controllers that report the player's country, sessions, version, accounts and device.
#pragma once

#include "game/analytics/AnalyticsConfig.h"
#include "game/analytics/members/BaseAnalyticsSubController.h"
#include "game/cloud/BrainCloudCountryCodeController.h"

namespace Zadodir {

struct Config_VersionUpdated;
struct Login_LoggedIn;
struct Login_LoggedOut;

// Reports the tier of the player's country, which stands for the value of an advert there: tier 1 is the
// highest. A player's tier never gets worse.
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

// A session begins with a login to the cloud. The next login reports when it ended: at the last pause or quit.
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
