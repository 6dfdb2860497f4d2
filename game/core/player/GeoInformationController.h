// Knows the player's country. A web service is asked for it whenever the game state is loaded.
#pragma once

#include "engine/platform/Http.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class GeoInformationControllerState final : public BaseState {
public:
    std::string UserCountryCode;

    static void Describe(Engine::Fields<GeoInformationControllerState>& f);
};

class GeoInformationController final : public StateControllerOf<BaseState, GeoInformationControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    const std::string& UserCountryCode() const;  // empty until the service has named one
    void SetUserCountryCode(std::string code) { LocalState->UserCountryCode = std::move(code); }
    void UpdateUserCountryCode();

    void Cheat_SetUserCountryCode(std::string code);
    void Cheat_ResetUserCountryCode() { Cheat_SetUserCountryCode({}); }

    void PostLoad() override { UpdateUserCountryCode(); }
    void Reset() override { _override.clear(); }  // keeps the country that the service has named

private:
    void OnAnswer(const Engine::HttpAnswer& answer);

    std::string _override;  // a country that a tester has set
};

}  // namespace Zadodir
