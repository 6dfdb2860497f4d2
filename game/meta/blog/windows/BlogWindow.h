// Shows the player's name and avatar, the progress of the player's blog, and the blog's tasks.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BlogProgressPanel;
class BlogTasksPanel;
class ButtonWrapper;
class PlayerAppearance;
class TextWrapper;

class BlogWindow final : public BaseWindow {
public:
    Engine::Ref<Zadodir::PlayerAppearance> PlayerAppearance;
    Engine::Ref<ButtonWrapper> PlayerAppearanceButton;
    Engine::Ref<TextWrapper> PlayerNameText;
    Engine::Ref<Zadodir::BlogProgressPanel> BlogProgressPanel;
    Engine::Ref<Zadodir::BlogTasksPanel> BlogTasksPanel;
    float PunchStrength = 0.2f, PunchDuration = 0.7f;

    void Init() override;
    void DeInit() override;

    static void Describe(Engine::Fields<BlogWindow>& f);

private:
    void ShowAppearance();
    void ShowName();
    void OnAppearanceButtonPressed();
    Engine::Tween GetPunchScale(const Engine::Ref<Engine::Object>& part, float punchMultiplier);
    void PlayHeader();
    void SendProgress();

    Engine::OwnedSequence _showAnimSeq;
};

}  // namespace Zadodir
