// Interface for signing in with Facebook, Apple or Google. Answers come after the call has returned. They may
// come late, twice or never.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/data/Enum.h"

namespace Services {

NAMED_ENUM(SignInKind, Facebook, Apple, Google)
NAMED_ENUM(SignInState, Revoked = 0, Authorized = 1, NotFound = 2, Transferred = 3)

struct SignInSettings {
    std::string AppId, RedirectAddress;
    std::vector<std::string> Permissions;
};

struct SignInAnswer {
    static constexpr int32_t Cancelled = 1001;

    std::string UserId, Token;  // the token is a secret
    int32_t Error = 0;
    std::string Message;
};

class SignIn : public Engine::Service<SignIn> {
public:
    virtual ~SignIn() = default;

    using Reply = Engine::Callback<const SignInAnswer&>;

    virtual bool IsSupported(SignInKind kind) const = 0;
    virtual void Start(SignInKind kind, const SignInSettings& settings,
                       const Engine::Callback<bool>& ready) = 0;
    virtual bool IsSignedIn(SignInKind kind) const = 0;
    virtual void LogIn(SignInKind kind, const Reply& reply) = 0;  // asks the player
    // Gets the id and the token of the signed-in user again, without asking the player.
    virtual void LogInAgain(SignInKind kind, const Reply& reply) = 0;
    virtual void LogOut(SignInKind kind) = 0;
    // Asks the service whether the user's account is still good; the number is an error, or 0.
    virtual void GetState(SignInKind kind, const std::string& userId,
                          const Engine::Callback<SignInState, int32_t>& reply) = 0;
    // The user's own picture, square and `size` pixels wide. PictureReply gets true and the picture file,
    // which is empty for a user without a picture, or false and the error.
    using PictureReply = Engine::Callback<bool, const std::string&>;
    virtual void GetPicture(SignInKind kind, int32_t size, const PictureReply& reply) = 0;
};

}  // namespace Services
