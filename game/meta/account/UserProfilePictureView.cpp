#include "game/meta/account/UserProfilePictureView.h"

#include "engine/app/Runtime.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "framework/app/DeviceTools.h"
#include "framework/utils/Once.h"
#include "game/cloud/login/SignInAdapters.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/account/AuthManager.h"

namespace Zadodir {

using Tarvik::Log;

static UserProfilePictureView::Sprite ProfilePicture;

static bool IsFacebookLoggedIn() {
    const Engine::Ref<AuthManager> account = AuthManager::Instance();
    return account && account->IsFacebookLoggedIn();
}

void UserProfilePictureView::Describe(Engine::Fields<UserProfilePictureView>& f) {
    PARTS(f, Image, LogoutProfilePicture, LoadingImage, DefaultProfilePicture);
}

void UserProfilePictureView::Created() {
    OnLogin();
    _subscriptions.When<Login_LoggedIn>(this, &UserProfilePictureView::OnLogin);
    _subscriptions.When<Login_LoggedOut>(this, &UserProfilePictureView::OnLogout);
}

void UserProfilePictureView::OnLogin() {
    if (IsFacebookLoggedIn()) LoadProfilePicture();
}
void UserProfilePictureView::OnLogout(const Login_LoggedOut& e) {
    if (e.Authorized) UnloadProfilePicture();
}

void UserProfilePictureView::LoadProfilePicture() {
    if (ProfilePicture) return Image->SetSprite(ProfilePicture);
    Image->SetSprite(LoadingImage);
    if (!Tarvik::PlatformDetector::IsDesktopRuntimePlatform()) return;
    const auto onAnswer = Tarvik::Once([this](bool done, const std::string& answer) {
        if (!IsFacebookLoggedIn()) return;
        if (!done) return Log::TraceError(GameLogTag::Login, answer);
        DisplayProfilePicture(answer);
    });
    const int32_t size = static_cast<int32_t>(Owner().LocalRect().Width);
    SignInServices().GetPicture(Services::SignInKind::Facebook, size, {this, onAnswer});
}

static void MakeRound(Engine::Picture& picture) {
    const float radius = std::min(picture.Width, picture.Height) / 2.f;
    for (int y = 0; y < picture.Height; ++y)
        for (int x = 0; x < picture.Width; ++x) {
            const float distance =
                std::hypot(x + 0.5f - picture.Width / 2.f, y + 0.5f - picture.Height / 2.f);
            Engine::Color color = picture.At(x, y);
            color.A *= std::clamp(radius - distance, 0.f, 1.f);
            picture.Set(x, y, color);
        }
}

void UserProfilePictureView::DisplayProfilePicture(const std::string& file) {
    if (file.empty()) return Image->SetSprite(DefaultProfilePicture);
    Engine::Picture picture = Engine::Picture::Decode(file);
    MakeRound(picture);
    ProfilePicture =
        Engine::Sprite::Whole(Engine::Texture::FromPicture("ProfilePicture", std::move(picture)), {0, 0});
    Engine::Runtime::Current().AtEnd([] { ProfilePicture.reset(); });
    Image->SetSprite(ProfilePicture);
}

void UserProfilePictureView::UnloadProfilePicture() {
    Image->SetSprite(LogoutProfilePicture);
    if (const Sprite left = std::exchange(ProfilePicture, {})) left->Picture->Destroy();
}

}  // namespace Zadodir
