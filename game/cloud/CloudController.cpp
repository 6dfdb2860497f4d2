#include "game/cloud/CloudController.h"

#include "engine/platform/Console.h"
#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;

std::string CloudController::UserId() const {
    const ICloudController* present =
        IsAuthorizedLoggedIn() ? _authorizedImplementation.get() : _anonymousImplementation.get();
    return present ? present->UserId() : "";
}
std::string CloudController::AnonymousId() const {
    return BrainCloudWrapperHolder::Instance().Identity().AnonymousId;
}
Ref<ICloudConnector> CloudController::AnonymousConnector() const {
    return _anonymousImplementation ? _anonymousImplementation->Connector() : nullptr;
}
Ref<ICloudConnector> CloudController::AuthorizedConnector() const {
    return _authorizedImplementation ? _authorizedImplementation->Connector() : nullptr;
}
bool CloudController::IsFacebookLoggedIn() const {
    return IsAuthorizedLoggedIn() && AuthorizedConnector()->ConnectorType() == ConnectorType::Facebook;
}
bool CloudController::IsLoginInProgress() const {
    return _authorizedImplementation && _authorizedImplementation->IsLoginInProgress();
}

Promise<> CloudController::EnsureLogin() {
    Engine::Console::Log("There is no cloud to log in to");
    return Promise<>::Resolved();
}
bool CloudController::CanLogIn(const std::string&) const {
    return false;
}
void CloudController::PerformAuthorizedLogin(const std::string&) {}
Promise<> CloudController::PerformAuthorizedLogout() {
    return Promise<>::Resolved();
}
void CloudController::ReLogin(const std::string&, const std::string&) {}
void CloudController::UpdatePlayerInfo() {}

}  // namespace Zadodir
