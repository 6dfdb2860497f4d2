// Interrupts a level: the player goes on, or gives up after a second question.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BoosterLayout;
class ButtonWrapper;
class TextWrapper;
struct LevelInfo;

// Its first page.
class PauseViewPauseWindow final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> Continue, GiveUp;

    void Init(const std::shared_ptr<const LevelInfo>& levelInfo);
    void UseBoosters();  // those that the player has picked here
    void RemoveAllListeners();

    static void Describe(Engine::Fields<PauseViewPauseWindow>& f);

private:
    Engine::Ref<Zadodir::BoosterLayout> BoosterLayout() const;
};

// And the second one, which says what would be lost.
class GiveUpPauseWindow final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> Yes, No;
    Engine::Ref<TextWrapper> TargetProgress;
    Engine::Ref<TextWrapper> LostCoins;  // what was earned in the level

    void Init();
    void RemoveAllListeners();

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
