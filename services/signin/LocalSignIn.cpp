/*
 * Answers sign-in requests on the device itself, from the names in Users and a map of who is
 * signed in. Results are worked out during the call and handed to Later, so a reply tells how
 * things stood when it was asked for. LogIn changes the map only once its answer arrives. The map
 * is saved after a successful login and after a logout, and the constructor reads it back.
 */
#include "services/signin/LocalSignIn.h"

#include <numeric>

#include "engine/graphics/pictures/Picture.h"
#include "engine/platform/Device.h"

namespace Services {

using Engine::Json;

static constexpr const char* OwnFile = "signins.json";

std::string LocalSignIn::TokenOf(const std::string& kind, const std::string& userId) {
    return userId.empty() ? "" : "token of " + userId + " at " + kind;
}

LocalSignIn::LocalSignIn() {
    // Reads what Save wrote: an object with the service's enum name as the key and the user's id
    // as the value.
    TakeOwnFile(OwnFile, [this](const Json& kept) {
        for (const auto& [kind, user] : kept.GetMembers())
            _signedIn[Engine::ReadEnum<SignInKind>(kind)] = user.AsText();
    });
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
    // Failure goes before the check for a user. Replacing the whole answer also empties the id and
    // the token.
    if (Answers == Mood::Failing)
        answer = {.Error = OutOfOrder, .Message = "out of order"};
    else if (user.empty())
        answer = {.Error = SignInAnswer::Cancelled, .Message = "nobody has signed in"};
    Later([reply, answer] { reply(answer); });
}

void LocalSignIn::LogIn(SignInKind kind, const Reply& reply) {
    const auto keep = [this, kind, reply](const SignInAnswer& answer) {
        if (!answer.Error) {
            // Kept and saved before the reply, so that IsSignedIn is already true when the caller
            // hears of it.
            _signedIn[kind] = answer.UserId;
            Save();
        }
        reply(answer);
    };
    Answer(kind, Users[kind], keep);
}
void LocalSignIn::LogInAgain(SignInKind kind, const Reply& reply) {
    // Without a user, the empty name makes Answer report Cancelled.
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

// Draws a head and shoulders, on a colour that depends on the user.
static std::string DrawUser(const std::string& user, int32_t size) {
    static constexpr uint32_t Colors[] = {0xff8a65, 0x4fc3f7, 0x81c784, 0xffd54f, 0xba68c8};
    // The sum starts as unsigned, so the index can't be negative. For "ab" it is 97 + 98 = 195,
    // and 195 % 5 = 0 picks the first colour.
    const uint32_t color = Colors[std::accumulate(user.begin(), user.end(), 0u) % std::size(Colors)];
    const auto part = [color](int shift) { return static_cast<float>(color >> shift & 255) / 255; };
    Engine::Picture picture(size, size, {part(16), part(8), part(0), 1});
    // Measures from the pixel's centre, in parts of the picture's size. The head reaches from 0.42
    // to 0.82 and the shoulders, a circle centred on the edge, up to 0.38, which leaves a strip of
    // colour between them.
    const auto isInside = [size](int x, int y, float middle, float radius) {
        const float right = (x + 0.5f) / size - 0.5f, up = (y + 0.5f) / size - middle;
        return right * right + up * up < radius * radius;
    };
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            if (isInside(x, y, 0.62f, 0.2f) || isInside(x, y, 0, 0.38f)) picture.Set(x, y, {1, 1, 1, 1});
    return picture.ToPng();
}

void LocalSignIn::GetPicture(SignInKind kind, int32_t size, const PictureReply& reply) {
    const bool done = Answers == Mood::Fine && IsSignedIn(kind) && size > 0;
    // The lookup runs only for a signed-in user, so [] can't add an empty entry that would count
    // as signed in.
    const std::string answer = done ? DrawUser(_signedIn[kind], size) : "out of order";
    Later([=] { reply(done, answer); });
}

}  // namespace Services
