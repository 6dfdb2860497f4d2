/*
 * Opens the support page on platforms that aren't mobile, and turns a player's message into a
 * ticket. CreateIssue combines the text with the data from CreateCustomFields into one form, which
 * goes either to the configured REST service or, without an address for it, to LocalSupport. In
 * both cases the caller gets a promise of a WebResponse, so it needn't know which way the form
 * went.
 */
#include "game/meta/account/HelpshiftController.h"

#include "engine/core/Join.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/app/DeviceTools.h"
#include "framework/app/VersionInfo.h"
#include "game/cloud/CloudController.h"
#include "game/core/abtests/AbTestController.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/GeoInformationController.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionController.h"
#include "game/meta/shop/PurchasesController.h"
#include "services/support/LocalSupport.h"

namespace Zadodir {

using Engine::Json;
using Tarvik::WebResponse;

bool HelpshiftController::IsAvailable() {
    return !Configs::IsEditor();
}
bool HelpshiftController::IsActive() {
    // Stricter than OpenPage, which checks HasPage alone and does nothing if there is no page.
    return IsAvailable() && HasPage();
}
bool HelpshiftController::HasPage() {
    return !Tarvik::PlatformDetector::IsMobileRuntimePlatform() &&
           !Configs::Current().HelpshiftDesktopUrl.empty();
}
void HelpshiftController::OpenPage() {
    if (HasPage()) Engine::Device::Current().OpenLink(Configs::Current().HelpshiftDesktopUrl);
}

// ---- Tickets

static std::string PlatformName() {
    using enum Engine::DevicePlatform;
    // The text becomes the value of the `os_list` field. A platform without a case of its own is
    // reported as "Editor".
    switch (Engine::Device::Current().Platform) {
        case MacOs:
            return "MacOS";
        case WindowsStore:
            return "PC";
        case IPhone:
            return "iOS";
        case Android:
            return "Android";
        default:
            return "Editor";
    }
}

std::string HelpshiftController::GetAbTestInfo() const {
    // An active test with the pair "shop" and "b" becomes "group 'shop' name 'b'"; further tests
    // follow after a comma.
    return Engine::Join(Owner().Get<AbTestController>().ActiveTests(), ", ", [](const auto& active) {
        return Engine::Format("group '{0}' name '{1}'", active.first, active.second);
    });
}

Json HelpshiftController::CreateCustomFields() const {
    const PurchasesController& purchases = Owner().Get<PurchasesController>();
    // Each row holds a field's name, its type and its value. Values are text whatever the type is,
    // so numbers and truth values are converted here.
    const std::tuple<const char*, const char*, std::string> fields[] = {
        {"id", "sl", Owner().Get<CloudController>().UserId()},
        {"paid", "b", purchases.IsPayer() ? "true" : "false"},
        {"total_spent", "n", Engine::ToText(purchases.TotalMoneySpent())},
        {"system_total_ram", "n", Engine::ToText(Engine::Device::Current().MemoryMegabytes)},
        {"country", "sl", Owner().Get<GeoInformationController>().UserCountryCode()},
        {"a_b_tests", "ml", GetAbTestInfo()},
        {"build_version", "sl", Tarvik::VersionInfo::ClientVerString()},
        {"config_version", "sl", Owner().Get<VersionController>().Version()},
        {"apps_list", "dd", "Simmerloft"},
        {"os_list", "dd", PlatformName()},
        {"nick_name", "sl", Owner().Get<PlayerInfoController>().GetPlayerName()}};
    Json all = Json::NewObject();
    // Each row becomes an object under its name. For a paying player, the second row gives "paid":
    // {"type": "b", "value": "true"}. Names must be unique, because a later row would overwrite an
    // earlier one.
    for (const auto& [name, type, value] : fields) {
        all[name]["type"] = type;
        all[name]["value"] = value;
    }
    return all;
}

Engine::Promise<WebResponse> HelpshiftController::CreateIssue(const std::string& title,
                                                              const std::string& message) {
    const ConfigSettings& settings = Configs::Current();
    const std::string userId = Owner().Get<CloudController>().UserId();
    // Outside production both texts are marked, so the title "Lost coins" is sent as "Qa Lost
    // coins".
    const std::string prefix = Configs::IsProd() ? "" : "Qa ";
    // The custom fields travel as JSON text inside a single form field. An empty user ID is
    // replaced, so the ticket still carries an identifier.
    const std::vector<Engine::HttpPair> form = {{"title", prefix + title},
                                                {"message-body", prefix + message},
                                                {"platform-id", settings.HelpshiftAppId},
                                                {"identifier", userId.empty() ? "unknown" : userId},
                                                {"custom_fields", CreateCustomFields().ToText()}};
    Engine::Promise<WebResponse> answered;
    // Without a REST address nothing is sent over the network. The reply is built here with status
    // 200, and the promise is already resolved when the caller receives it.
    if (settings.HelpshiftRestUrl.empty()) {
        Services::LocalSupport::Receive(form);
        auto call = std::make_shared<Engine::HttpCall>();
        call->Answer.Status = 200;
        answered.Resolve(WebResponse(call));
        return answered;
    }
    // The callback keeps its own copy of the promise, since this method returns before the answer
    // arrives. The lambda for the request's settings refers to the local `form` instead, so it
    // relies on being run before Post returns.
    BrothwickContext::Instance().RequestManager().Post(
        settings.HelpshiftRestUrl + "/v1/" + settings.HelpshiftDomainName + "/issues",
        {this, [answered](const WebResponse& response) { answered.Resolve(response); }},
        [&](Tarvik::WebRequestSettings& request) {
            request.SetFormBody(form).AddBearerAuthorization(settings.HelpshiftRestApiKey);
        });
    return answered;
}

}  // namespace Zadodir
