#include "services/signin/LocalSignIn.h"

#include "engine/platform/Device.h"

namespace Services {

using Engine::Json;

static constexpr const char* OwnFile = "signins.json";

std::string LocalSignIn::TokenOf(const std::string& kind, const std::string& userId) {
    return userId.empty() ? "" : "token of " + userId + " at " + kind;
}

LocalSignIn::LocalSignIn() {
    const Json kept = ReadOwnFile(OwnFile);
    for (const auto& [kind, user] : kept.GetMembers())
        _signedIn[Engine::ReadEnum<SignInKind>(kind)] = user.AsText();
}

void LocalSignIn::Save() const {
    Json kept = Json::NewObject();
    for (const auto& [kind, user] : _signedIn) kept[Engine::EnumName(kind)] = user;
    WriteOwnFile(OwnFile, kept);
}

bool LocalSignIn::IsSupported(SignInKind kind) const {
    using enum Engine::DevicePlatform;
    const Engine::DevicePlatform platform = Engine::Device::Current().Platform;
    return kind != SignInKind::Apple || platform == IPhone || platform == MacOs;
}

void LocalSignIn::Start(SignInKind /*kind*/, const SignInSettings& /*settings*/,
                        const Engine::Callback<bool>& ready) {
    const bool done = Answers == Mood::Fine;
    Later([ready, done] { ready(done); });
}

void LocalSignIn::Answer(SignInKind kind, const std::string& user, const Reply& reply) {
    SignInAnswer answer{user, TokenOf(Engine::EnumName(kind), user)};
    if (Answers == Mood::Failing)
        answer = {.Error = OutOfOrder, .Message = "out of order"};
    else if (user.empty())
        answer = {.Error = SignInAnswer::Cancelled, .Message = "nobody has signed in"};
    Later([this, kind, answer, reply] {
        if (!answer.Error) {
            _signedIn[kind] = answer.UserId;
            Save();
        }
        reply(answer);
    });
}

void LocalSignIn::LogIn(SignInKind kind, const Reply& reply) {
    Answer(kind, Users[kind], reply);
}
void LocalSignIn::LogInAgain(SignInKind kind, const Reply& reply) {
    Answer(kind, IsSignedIn(kind) ? _signedIn[kind] : "", reply);
}

void LocalSignIn::LogOut(SignInKind kind) {
    _signedIn.erase(kind);
    Save();
}

void LocalSignIn::GetState(SignInKind kind, const std::string& userId,
                           const Engine::Callback<SignInState, int32_t>& reply) {
    const bool isHere = IsSignedIn(kind) && _signedIn[kind] == userId;
    const int32_t error = Answers == Mood::Failing ? OutOfOrder : 0;
    Later([=] { reply(isHere ? SignInState::Authorized : SignInState::NotFound, error); });
}

}  // namespace Services
