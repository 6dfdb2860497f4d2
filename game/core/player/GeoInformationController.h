// Asks a web service for the player's country, and remembers the answer.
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

    const std::string& UserCountryCode() const;  // empty while the country is unknown
    void SetUserCountryCode(std::string code) { LocalState->UserCountryCode = std::move(code); }
    void UpdateUserCountryCode();

    void Cheat_SetUserCountryCode(std::string code);
    void Cheat_ResetUserCountryCode() { Cheat_SetUserCountryCode({}); }

    void PostLoad() override { UpdateUserCountryCode(); }
    void Reset() override { _override.clear(); }

private:
    void OnAnswer(const Engine::HttpAnswer& answer);

    std::string _override;  // a country that a tester has set
};

}  // namespace Zadodir
