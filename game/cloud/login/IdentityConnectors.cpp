#include "game/cloud/login/IdentityConnectors.h"

#include "engine/core/Text.h"

namespace Zadodir {

using Engine::Json;
using Engine::Promise;
using Engine::Ref;
using Services::CloudIdentity;

static bool IsBlank(const std::string& text) {
    return Engine::Trim(text).empty();
}

void BrainCloudConnectorWithCredentials::InitCredentials(Credentials credentials,
                                                         RefreshCredentialsFunc refresh) {
    _credentials = std::move(credentials);
    _refreshCredentialsFunc = std::move(refresh);
}

bool BrainCloudConnectorWithCredentials::IsLoggedIn() const {
    return BrainCloudConnector::IsLoggedIn() &&
           Client().Identity().AuthenticationType != CloudIdentity::Anonymous;
}

Promise<> BrainCloudConnectorWithCredentials::RefreshCredentials() {
    if (!_refreshCredentialsFunc) return Promise<>::Resolved();
    const Ref<BrainCloudConnectorWithCredentials> self = this;
    const Promise<Credentials> fresh = _refreshCredentialsFunc();
    EndInTime(fresh, "RefreshCredentials");
    return fresh.Then([self](const Credentials& credentials) {
        if (self) self->_credentials = credentials;
    });
}

Promise<> BrainCloudConnectorWithCredentials::Login(bool switchAuth) {
    const Ref<BrainCloudConnectorWithCredentials> self = this;
    return RefreshCredentials()
        .Catch([self](const std::exception&) {
            if (self) self->OnLogin.Fire(false);
        })
        .Then(
            [self, switchAuth] { return self ? self->BrainCloudConnector::Login(switchAuth) : Promise<>(); });
}

Promise<> BrainCloudConnectorWithCredentials::TryAttachIdentity() {
    const Ref<BrainCloudConnectorWithCredentials> self = this;
    return RefreshCredentials().Then(
        [self] { return self ? self->BrainCloudConnector::TryAttachIdentity() : Promise<>(); });
}

// The player keeps the profile, but is no longer logged in with the account.
void BrainCloudConnectorWithCredentials::OnAccountRefused() {
    CloudIdentity identity = Client().Identity();
    identity.AuthenticationType = CloudIdentity::Anonymous;
    Client().SetIdentity(identity);
}

// ---- Requests to the cloud ---------------------------------------------------------------------------

Services::Cloud::Arguments BrainCloudConnectorWithCredentials::UserAndToken() const {
    return {{"userId", AuthUserId()}, {"token", AuthToken()}};
}

std::string BrainCloudConnectorWithCredentials::CheckCredentials(const char* operation,
                                                                 const std::string& kind) const {
    const bool hasUser = !IsBlank(AuthUserId());
    if (hasUser && !IsBlank(AuthToken())) return {};
    const std::string missing = Engine::Format("BrainCloud{0}Connector.{1}: no {2} {3} provided", Kind(),
                                               operation, kind, hasUser ? "auth token" : "user id");
    Tarvik::Log::TraceError(Tarvik::LogTag::BrainCloud, missing);
    return missing;
}

void BrainCloudConnectorWithCredentials::Authenticate(const LoginAnswer& promise, bool switchAuth) {
    const std::string missing = CheckCredentials("Authenticate", Engine::ToLower(Kind()));
    if (!missing.empty()) return promise.Reject(NoCredentialsException(missing));
    Services::Cloud::Arguments arguments = UserAndToken();
    arguments.push_back({"smartSwitch", switchAuth});
    Api().Call(promise, "BrainCloudWrapper", std::string("Authenticate") + Kind(), arguments);
}

void BrainCloudConnectorWithCredentials::AttachIdentity() {
    const bool isApple = ConnectorType() == ConnectorType::Apple;
    const std::string missing =
        CheckCredentials("AttachIdentity", isApple ? Kind() : Engine::ToLower(Kind()));
    if (!missing.empty()) return AttachPromise().Reject(NoCredentialsException(missing));
    Client().Call("BrainCloudIdentity", std::string("Attach") + Kind() + "Identity", UserAndToken(),
                  OnAttachSuccess(), OnAttachFail());
}

// ---- Connectors --------------------------------------------------------------------------------------

void BrainCloudAppleConnector::Authenticate(const LoginAnswer& promise, bool switchAuth) {
    const std::string missing = CheckCredentials("Authenticate", "apple");
    if (!missing.empty()) return promise.Reject(NoCredentialsException(missing));
    const Ref<BrainCloudAppleConnector> self = this;
    BrainCloudExtensions::GetIdentities().Then([self, promise, switchAuth](const Json& identities) {
        if (!self || !promise.IsPending()) return;
        const Json* known = identities.Find("Apple");
        if (known && known->IsText() && known->AsText() == self->AuthUserId()) {
            CloudIdentity identity = Client().Identity();
            identity.AuthenticationType = self->Kind();
            Client().SetIdentity(identity);
            return self->Api().Call(promise, "BrainCloudWrapper", "AuthenticateAnonymous");
        }
        self->Api().Call(promise, "BrainCloudWrapper",
                         switchAuth ? "SmartSwitchAuthenticateApple" : "AuthenticateApple",
                         self->UserAndToken());
    });
}

void BrainCloudExternalConnector::Authenticate(const LoginAnswer& promise, bool switchAuth) {
    for (const auto& [value, name] :
         {std::pair(&AuthUserId(), "externalId user id"), std::pair(&AuthToken(), "External auth token")})
        if (IsBlank(*value))
            return promise.Reject(NoCredentialsException(
                Engine::Format("BrainCloudExternalConnector.Authenticate: no {0} provided", name)));
    Services::Cloud::Arguments arguments = UserAndToken();
    arguments.push_back({"externalName", "ExternalAuth"});
    arguments.push_back({"smartSwitch", switchAuth});
    Api().Call(promise, "BrainCloudWrapper", "AuthenticateExternal", arguments);
}

}  // namespace Zadodir
