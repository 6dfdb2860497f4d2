// The window of a paused level, in which the player can use boosters or give up.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BoosterLayout;
class ButtonWrapper;
class TextWrapper;
struct LevelInfo;

// The first page of the pause window.
class PauseViewPauseWindow final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> Continue, GiveUp;

    void Init(const std::shared_ptr<const LevelInfo>& levelInfo);
    void UseBoosters();
    void RemoveAllListeners();

    static void Describe(Engine::Fields<PauseViewPauseWindow>& f);

private:
    Engine::Ref<Zadodir::BoosterLayout> BoosterLayout() const;
};

// The second page, which asks whether to give up.
class GiveUpPauseWindow final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> Yes, No;
    Engine::Ref<TextWrapper> TargetProgress;
    Engine::Ref<TextWrapper> Losses;

    void Init();
    void RemoveAllListeners();
    // Says how many earned coins and boosters are lost with the level. Hides the text if there are none.
    static void ShowLosses(TextWrapper& text);

    static void Describe(Engine::Fields<GiveUpPauseWindow>& f);
};

class PauseWindow final : public BaseManagedWindow {
public:
    Engine::Ref<PauseViewPauseWindow> PauseView;
    Engine::Ref<GiveUpPauseWindow> GiveUp;

    void CheckDescription() override {}
    void InitWindow() override;
    void DeInitWindow() override;

    static void Describe(Engine::Fields<PauseWindow>& f);

private:
    void ShowPage(bool isPause);
    void OnContinue();
    void OnGiveUp();
    void OnYes();
    void OnNo();
};

}  // namespace Zadodir
