// Plays a dialog phrase by phrase. If another dialog is due at the end, the same window plays it, too.
#pragma once

#include "engine/tween/Tween.h"
#include "game/room/dialogs/DialogsController.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/GoesBack.h"

namespace Engine {
class Image;
class ScrollView;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class DialogBubble;
class DialogBubblesRoot;
class DialogCharactersLayout;

class CustomBackground final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Background;

    bool IsActive() const { return _isActive; }
    void Show(std::shared_ptr<const Engine::Sprite> sprite);
    void Hide();

    static void Describe(Engine::Fields<CustomBackground>& f);

    void Created() override { Hide(); }

private:
    bool _isActive = false;
};

class DialogWindow final : public BaseManagedWindow, public GoesBack {
public:
    using Info = DialogsController::Info;
    using OnFinish = std::function<void()>;
    static constexpr float BackFadeDuration = 1.75f, BackFadeInterval = 0.2f;

    Engine::Ref<ButtonWrapper> Next, Skip;
    Engine::Ref<DialogCharactersLayout> CharactersLayout;
    Engine::Ref<DialogBubblesRoot> BubblesRoot;
    Engine::Ref<Engine::Image> FadeBetweenBacks;
    Engine::Ref<Engine::ScrollView> ScrollRect;

    void Setup(const Info& dialog, const OnFinish& onFinish);
    // Starts `dialog`. `onFinish` also waits for the dialogs that follow in this window.
    void SetupDialog(const Info& dialog, const OnFinish& onFinish, bool isFirstSlide);

    void GoBack() override { FinishAction(true); }
    void InitWindow() override {}
    void DeInitWindow() override;

    static void Describe(Engine::Fields<DialogWindow>& f);

private:
    void BringBackground(const Info& dialog, bool isFirstSlide);
    void PrepareDialog();
    void InitNextSlide();
    void ShowCharacters();
    void FinishAction(bool finishImmediate);
    void Close();
    void LeaveBackground();
    void TakeBackgroundAway();
    void FadeBackground(const std::function<void()>& onBackFaded, const std::function<void()>& onFadeEnded);
    void ClearStage();

    Info _dialog;
    size_t _nextPhrase = 0;
    Engine::Ref<CustomBackground> _customBack;
    Engine::OwnedSequence _customBackFadeSeq;
    std::vector<OnFinish> _onHidden;
    Engine::Ref<DialogBubble> _lastDialogBubble;
    bool _isDialogActive = false;
};

}  // namespace Zadodir
