// Shows the player's picture from Facebook.
#pragma once

#include "engine/object/Component.h"
#include "framework/events/Subscriptions.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

struct Login_LoggedOut;

class UserProfilePictureView final : public Engine::Component {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Engine::Ref<Engine::Image> Image;
    Sprite LogoutProfilePicture, LoadingImage;
    Sprite DefaultProfilePicture;

    void Created() override;

    static void Describe(Engine::Fields<UserProfilePictureView>& f);

private:
    void LoadProfilePicture();
    void DisplayProfilePicture(const std::string& file);
    void UnloadProfilePicture();
    void OnLogin();
    void OnLogout(const Login_LoggedOut& e);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
