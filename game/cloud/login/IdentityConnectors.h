// Connectors that log in to the cloud with an account of another service, such as Facebook.
#pragma once

#include <functional>

#include "game/cloud/login/BrainCloudConnector.h"

namespace Zadodir {

class BrainCloudConnectorWithCredentials : public BrainCloudConnector {
public:
    struct Credentials {
        std::string UserId, Token;  // the token is a secret
    };
    using RefreshCredentialsFunc = std::function<Engine::Promise<Credentials>()>;

    using BrainCloudConnector::BrainCloudConnector;

    // `Login` and `TryAttachIdentity` first call `refresh`, whose result replaces the credentials.
    void InitCredentials(Credentials credentials, RefreshCredentialsFunc refresh = {});

    // False if the player is logged in anonymously.
    bool IsLoggedIn() const override;
    Engine::Promise<> Login(bool switchAuth) override;
    Engine::Promise<> TryAttachIdentity() override;

protected:
    // The service's name in requests to the cloud, such as "Facebook".
    virtual const char* Kind() const = 0;
    void Authenticate(const LoginAnswer& promise, bool switchAuth) override;
    void AttachIdentity() override;

    const std::string& AuthUserId() const { return _credentials.UserId; }
    const std::string& AuthToken() const { return _credentials.Token; }
    Services::Cloud::Arguments UserAndToken() const;
    // Logs and returns a message about missing credentials; empty if they are complete.
    std::string CheckCredentials(const char* operation, const std::string& kind) const;

private:
    void OnAccountRefused() override;
    Engine::Promise<> RefreshCredentials();

    Credentials _credentials;
    RefreshCredentialsFunc _refreshCredentialsFunc;
};

class BrainCloudFacebookConnector final : public BrainCloudConnectorWithCredentials {
public:
    using BrainCloudConnectorWithCredentials::BrainCloudConnectorWithCredentials;
    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::Facebook; }

private:
    const char* Kind() const override { return "Facebook"; }
};

class BrainCloudGoogleConnector final : public BrainCloudConnectorWithCredentials {
public:
    using BrainCloudConnectorWithCredentials::BrainCloudConnectorWithCredentials;
    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::Google; }

private:
    const char* Kind() const override { return "Google"; }
};

// Logs in without sending the token if `BrainCloudExtensions::GetIdentities` finds this Apple account.
class BrainCloudAppleConnector final : public BrainCloudConnectorWithCredentials {
public:
    using BrainCloudConnectorWithCredentials::BrainCloudConnectorWithCredentials;
    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::Apple; }

private:
    const char* Kind() const override { return "Apple"; }
    void Authenticate(const LoginAnswer& promise, bool switchAuth) override;
};

// For accounts of other services than Facebook, Google and Apple. The game itself doesn't use this class yet.
class BrainCloudExternalConnector final : public BrainCloudConnectorWithCredentials {
public:
    using BrainCloudConnectorWithCredentials::BrainCloudConnectorWithCredentials;
    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::External; }
    bool IsReadyToLogin() const override { return !AuthUserId().empty() && !AuthToken().empty(); }

private:
    const char* Kind() const override { return "External"; }
    void Authenticate(const LoginAnswer& promise, bool switchAuth) override;
    void AttachIdentity() override { AttachPromise().Resolve(); }
};

}  // namespace Zadodir
