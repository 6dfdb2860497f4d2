// In this window players enter a name or have one generated, and choose an avatar.
#pragma once

#include "game/meta/vanity/VanityItemId.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class ListView;
class ScrollView;
class TextField;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class VanitySelectableItem;

class NameWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::TextField> NameInput;
    Engine::Ref<ButtonWrapper> OkButton, AvatarsButton, RandomizeButton, CloseButton;
    Engine::Ref<Engine::Object> LoadingAnim;
    Engine::Ref<Engine::Object> LeftArrow, RightArrow;
    Engine::Ref<Engine::ScrollView> AvatarScroll;
    Engine::Ref<Engine::ListView> Avatars;

    // `hideAction` runs when the window is closed for good, not when another window replaces it for a while.
    void ShowWindow(const Engine::Callback<>& hideAction, bool showHideButton);
    void DeInit() override;

    static void Describe(Engine::Fields<NameWindow>& f);

    void LateStep() override;

private:
    void SetupName();
    void SetupAvatars();
    void ShowAvatar(VanitySelectableItem& face, int index);
    void SelectAvatar(const VanityItemId& avatar);

    void OnEditStarted();
    void OnEditEnded();
    void OnRandomize();
    void OnAvatars();
    void OnOk();
    void OnChecked(bool passed);
    void MakeWay();  // hides the window without running `_hideAction`
    Engine::Callback<> Reopening() const;
    void ShowNotice(std::string_view textId);

    std::string _rawName;  // the name that OK saves if the player hasn't entered another one
    bool _nameTouched = false;
    bool _isChecking = false;
    bool _showWindowAfterHiding = true;
    VanityItemId _currentAvatarId;
    std::vector<VanityItemId> _avatars;
    Engine::Callback<> _hideAction;
    bool _showHideButton = true;
};

}  // namespace Zadodir
