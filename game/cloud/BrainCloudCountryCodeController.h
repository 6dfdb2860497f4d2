// The player's country, as reported by the cloud with the last login.
#pragma once

#include "framework/events/EventBus.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudEvents.h"

namespace Zadodir {

class BrainCloudCountryCodeController final : public Engine::Referable {
public:
    // Also fired if the code is the same as before.
    Tarvik::EventBus<std::string> OnCountryCodeChanged;

    explicit BrainCloudCountryCodeController(std::string countryCode = {})
        : _countryCode(std::move(countryCode)) {
        Tarvik::EventManager::Subscribe<BrainCloudLoginSuccess>(
            this, &BrainCloudCountryCodeController::OnLoginSuccess);
    }

    const std::string& CountryCode() const { return _countryCode; }
    void SetCountryCode(const std::string& code) {
        _countryCode = code;
        OnCountryCodeChanged.Fire(code);
    }
    bool IsAvailable() const { return !_countryCode.empty(); }
    bool IsUnavailable() const { return !IsAvailable(); }
    void Reset() {
        Tarvik::EventManager::Unsubscribe<BrainCloudLoginSuccess>(
            this, &BrainCloudCountryCodeController::OnLoginSuccess);
    }

private:
    void OnLoginSuccess(const BrainCloudLoginSuccess& login) { SetCountryCode(login.UserInfo.countryCode); }

    std::string _countryCode;
};

}  // namespace Zadodir
