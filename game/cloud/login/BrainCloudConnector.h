// Logs in to the cloud and keeps the session alive. All instances share one client and its session.
#pragma once

#include "framework/app/RetryRunner.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/login/ICloudConnector.h"

namespace Zadodir {

enum class ConnectionStatus { Stable = 0, ReconnectRequest = 1, ReconnectProcess = 2 };

class BrainCloudConnector : public ICloudConnector {
public:
    static constexpr float LongestWait = 30;  // seconds that `EndInTime` waits for an answer

    explicit BrainCloudConnector(const Tarvik::IJsonSerializer& serializer);

    bool IsLoggedIn() const override { return !UserId().empty(); }
    bool IsConnected() const override;
    const Zadodir::UserInfo* UserInfo() const override { return _userInfo ? &*_userInfo : nullptr; }
    std::string UserId() const override { return Client().Identity().ProfileId; }
    bool IsReadyToLogin() const override { return true; }
    Engine::Promise<> LoginPromise() const override { return _loginPromise; }

    void Init(const ConnectorSettings& settings) override;
    Engine::Promise<> Login(bool switchAuth) override;
    void Logout(bool resetStoredId) override;
    void Reset() override;
    void RequestReconnect() override { _connectionStatus = ConnectionStatus::ReconnectRequest; }
    void OnAppFocus(bool inFocus) override;
    Engine::Promise<> TryChangePlayerName(const std::string& localPlayerName) override;

    // Tries to add this connector's account to the current profile.
    virtual Engine::Promise<> TryAttachIdentity();

protected:
    using LoginAnswer = Engine::Promise<DataResponse<Zadodir::UserInfo>>;

    // Logs in to the cloud and settles `promise` with the result.
    virtual void Authenticate(const LoginAnswer& promise, bool switchAuth) = 0;
    virtual void AttachIdentity() = 0;  // settles `AttachPromise`
    // Called when the cloud refuses an identity. `BrainCloudAnonymousConnector` then removes the ids that the
    // device has stored, so that its next attempt creates a new player.
    virtual void OnStoredIdRefused() {}
    virtual void OnAccountRefused() {}

    static Services::Cloud& Client() { return BrainCloudWrapperHolder::Instance(); }
    const ApiCallRunner& Api() const { return _api; }
    const Engine::Promise<>& AttachPromise() const { return _attachPromise; }
    Services::Cloud::Success OnAttachSuccess() const;
    Services::Cloud::Failure OnAttachFail() const;
    template <class T>
    static void EndInTime(const Engine::Promise<T>& answer, const char* operation) {
        Zadodir::EndInTime(answer, LongestWait, "BrainCloudWrapper", operation);
    }

private:
    struct Attempt {
        Zadodir::UserInfo User;
        std::exception_ptr Failure;
        bool GoesOn = false;  // true: after the last attempt, a new login begins when there is a network
    };
    using Runner = std::shared_ptr<Tarvik::IRunner<Attempt>>;

    void Try(bool switchAuth, const Runner& runner);
    void OnAttemptFailed(const std::exception& failure, const Services::CloudIdentity& identity,
                         const Runner& runner);
    void OnLoginSuccess(const Zadodir::UserInfo& user);
    void OnLoginFailure(const Attempt& attempt);
    void ResetState(const std::exception_ptr& reason);
    void ForgetPlayer();

    void RetryIfNetworkAvailable();
    void TryReconnect();
    bool IsReconnectPossiblyRequired() const;

    ConnectorSettings _settings;
    Tarvik::RetryRunner<Attempt> _retryRunner;
    Engine::Promise<> _loginPromise, _attachPromise;
    bool _isLoginRequested = false;
    bool _previousNetworkAvailable;
    ConnectionStatus _connectionStatus = ConnectionStatus::Stable;
    double _lastHaveConnectionTime = 0;  // in real seconds since the game's start
    ApiCallRunner _api;
    std::optional<Zadodir::UserInfo> _userInfo;
};

class BrainCloudAnonymousConnector final : public BrainCloudConnector {
public:
    using BrainCloudConnector::BrainCloudConnector;

    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::Anonymous; }
    bool HasStoredAnonymousId() const { return !Client().Identity().AnonymousId.empty(); }
    bool IsLoggedIn() const override { return BrainCloudConnector::IsLoggedIn() && HasStoredAnonymousId(); }

private:
    void Authenticate(const LoginAnswer& promise, bool switchAuth) override;
    void AttachIdentity() override { AttachPromise().Resolve(); }
    void OnStoredIdRefused() override { Client().SetIdentity({}); }
};

class DisabledCloudConnector final : public ICloudConnector {
public:
    Zadodir::ConnectorType ConnectorType() const override { return ConnectorType::None; }
    bool IsLoggedIn() const override { return false; }
    bool IsConnected() const override { return false; }
    const Zadodir::UserInfo* UserInfo() const override { return nullptr; }
    std::string UserId() const override { return {}; }
    bool IsReadyToLogin() const override { return false; }
    Engine::Promise<> LoginPromise() const override { return Engine::Promise<>::Resolved(); }
    void Init(const ConnectorSettings&) override {}
    Engine::Promise<> Login(bool) override { return LoginPromise(); }
    void Logout(bool) override { OnLogout.Fire(); }
    void Reset() override {}
    void RequestReconnect() override {}
    void OnAppFocus(bool) override {}
    Engine::Promise<> TryChangePlayerName(const std::string&) override { return LoginPromise(); }
};

}  // namespace Zadodir
