// The sign-in services' stand-in that the game ships with. A user stays signed in over restarts.
#pragma once

#include <map>

#include "services/StandIn.h"
#include "services/signin/SignIn.h"

namespace Services {

class LocalSignIn final : public SignIn, public StandIn {
public:
    static constexpr int32_t OutOfOrder = 1000;

    LocalSignIn();

    // The user who signs in with each service on this device. For a service without a user, LogIn answers
    // that the player has cancelled.
    std::map<SignInKind, std::string> Users;

    // The token by which the cloud knows that this user has really signed in.
    static std::string TokenOf(const std::string& kind, const std::string& userId);

    bool IsSupported(SignInKind kind) const override;
    void Start(SignInKind kind, const SignInSettings& settings, const Engine::Callback<bool>& ready) override;
    bool IsSignedIn(SignInKind kind) const override { return _signedIn.contains(kind); }
    void LogIn(SignInKind kind, const Reply& reply) override;
    void LogInAgain(SignInKind kind, const Reply& reply) override;
    void LogOut(SignInKind kind) override;
    void GetState(SignInKind kind, const std::string& userId,
                  const Engine::Callback<SignInState, int32_t>& reply) override;
    void GetPicture(SignInKind kind, int32_t size, const PictureReply& reply) override;

private:
    void Answer(SignInKind kind, const std::string& user, const Reply& reply);
    void Save() const;

    std::map<SignInKind, std::string> _signedIn;
};

}  // namespace Services
