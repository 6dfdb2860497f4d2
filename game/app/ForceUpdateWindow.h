// Tells the player to install a newer version of the game.
#pragma once

#include "engine/core/Callback.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;
enum class ForceUpdateReason : int32_t;

class ForceUpdateWindow final : public BaseWindow {
public:
    static constexpr const char* LocaleIdFormat = "Windows.ForceUpdateWindow.{0}";

    Engine::Ref<ButtonWrapper> InstallButton, DismissButton;
    Engine::Ref<ButtonWrapper> LogoutButton, ResetSaveButton;  // for testers
    Engine::Ref<TextWrapper> ReasonText;

    // The player can close the window only if `reason` is `NewerVersionRecommended`.
    void Setup(const std::string& storeLink, ForceUpdateReason reason, Engine::Callback<> onClose);
    void OnHide();
    void DeInit() override;

    void Step() override;

    static void Describe(Engine::Fields<ForceUpdateWindow>& f);

private:
    void OnInstallButtonClick();
    void OnResetSaveClick();
    void OnLogoutClick();

    std::string _storeLink;
    Engine::Callback<> _hideAction;
    bool _saveReset = false;  // true while the progress in the cloud is being reset
};

}  // namespace Zadodir
