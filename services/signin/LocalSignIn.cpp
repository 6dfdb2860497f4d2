#include "services/signin/LocalSignIn.h"

#include "engine/platform/Device.h"

namespace Services {

std::string LocalSignIn::TokenOf(const std::string& kind, const std::string& userId) {
    return userId.empty() ? "" : "token of " + userId + " at " + kind;
}

bool LocalSignIn::IsSupported(SignInKind kind) const {
    using enum Engine::DevicePlatform;
    const Engine::DevicePlatform platform = Engine::Device::Current().Platform;
    return kind != SignInKind::Apple || platform == IPhone || platform == MacOs;
}

void LocalSignIn::Start(SignInKind /*kind*/, const Engine::Callback<bool>& ready) {
    const bool done = Answers == Mood::Fine;
    Later([ready, done] { ready(done); });
}

void LocalSignIn::LogIn(SignInKind kind, const Reply& reply) {
    const std::string user = Users[kind];
    SignInAnswer answer{user, TokenOf(Engine::EnumName(kind), user)};
    if (Answers == Mood::Failing)
        answer = {.Error = OutOfOrder, .Message = "out of order"};
    else if (user.empty())
        answer = {.Error = SignInAnswer::Cancelled, .Message = "cancelled"};
    Later([this, kind, answer, reply] {
        if (!answer.Error) _signedIn.insert(kind);
        reply(answer);
    });
}

void LocalSignIn::LogInAgain(SignInKind kind, const Reply& reply) {
    LogIn(kind, reply);
}

void LocalSignIn::GetState(SignInKind kind, const std::string& userId,
                           const Engine::Callback<SignInState, int32_t>& reply) {
    const bool isHere = !userId.empty() && Users[kind] == userId;
    const int32_t error = Answers == Mood::Failing ? OutOfOrder : 0;
    Later([=] { reply(isHere ? SignInState::Authorized : SignInState::NotFound, error); });
}

}  // namespace Services
