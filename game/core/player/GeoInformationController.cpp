#include "game/core/player/GeoInformationController.h"

#include "framework/utils/JsonSerializer.h"
#include "framework/utils/WrapperException.h"
#include "framework/web/WebRequestManager.h"
#include "game/core/configs/Configs.h"

namespace Zadodir {

void GeoInformationControllerState::Describe(Engine::Fields<GeoInformationControllerState>& f) {
    f.Base<BaseState>();
    f.Value("UserCountryCode", &GeoInformationControllerState::UserCountryCode);
}

const std::string& GeoInformationController::UserCountryCode() const {
    return Configs::IsProd() || _override.empty() ? LocalState->UserCountryCode : _override;
}

void GeoInformationController::Cheat_SetUserCountryCode(std::string code) {
    if (!Configs::IsProd()) _override = std::move(code);
}

void GeoInformationController::UpdateUserCountryCode() {
    const std::string& service = Configs::Current().GeoServiceUrl;
    if (!service.empty())
        Engine::HttpClient::Current().Send({.Url = service,
                                            .Timeout = Tarvik::WebRequestManager::SmallLimit,
                                            .StallLimit = Tarvik::WebRequestManager::StallLimit},
                                           {this, &GeoInformationController::OnAnswer});
}

void GeoInformationController::OnAnswer(const Engine::HttpAnswer& answer) {
    if (answer.Status != 200) return;
    try {
        Engine::Json json = Engine::Json::Parse(answer.Body, "the country's answer");
        const std::string code = Tarvik::JsonExtensions::GetStr(json, "country_code");
        if (!code.empty()) SetUserCountryCode(code);
    } catch (const std::exception& failure) {
        Tarvik::Log::TraceErrorFormat(
            Tarvik::LogTag::Web,
            "GeoInformationController.UpdateUserCountryCode: cannot parse json, exception: {0}",
            Tarvik::DescribeException(failure));
    }
}

}  // namespace Zadodir
