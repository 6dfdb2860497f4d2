// Who has signed in elsewhere is the same player on every device. Each kind of identity has a connector, which opens the
// profile that the identity belongs to, or adds the identity to the open one.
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

    // With a function that is asked for fresh ones each time before they are used.
    void InitCredentials(Credentials credentials, RefreshCredentialsFunc refresh = {});

    // Not while the profile that the device keeps is still the one from before the player signed in.
    bool IsLoggedIn() const override;
    Engine::Promise<> Login(bool switchAuth) override;
    Engine::Promise<> TryAttachIdentity() override;

protected:
    // How the cloud names the identity: "Facebook".
    virtual const char* Kind() const = 0;
    void Authenticate(const LoginAnswer& promise, bool switchAuth) override;
    void AttachIdentity() override;

    const std::string& AuthUserId() const { return _credentials.UserId; }
    const std::string& AuthToken() const { return _credentials.Token; }
    Services::Cloud::Arguments UserAndToken() const;
    // What is missing of them, which is logged; empty: nothing.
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

// A token of Apple's works once, so a profile that has the identity already is opened by the device's own ids.
class BrainCloudAppleConnector final : public BrainCloudConnectorWithCredentials {
public:
    using BrainCloudConnectorWithCredentials::BrainCloudConnectorWithCredentials;
    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::Apple; }

private:
    const char* Kind() const override { return "Apple"; }
    void Authenticate(const LoginAnswer& promise, bool switchAuth) override;
};

// For accounts that only the cloud itself can check.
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
