// The upper part of the kitchen's HUD, such as the goal, the limits and the pause button.
#pragma once

#include "game/kitchen/KitchenStarter.h"
#include "game/ui/hud/BaseUI.h"

namespace Zadodir {

class GoalUI;
class LevelTargetView;
class LevelTypeUI;
class LimitsUI;
class BaseInLevelBoostUI;

class KitchenPauseButton final : public BaseCommonKitchenComponent {
public:
    void Init(CommonKitchenStarter& starter) override;
    void PostInit(CommonKitchenStarter&) override {}

private:
    void OnClick();
};

class KitchenTopUI final : public BaseUI {
public:
    Engine::Ref<GoalUI> GoalUi;
    Engine::Ref<Zadodir::LimitsUI> LimitsUi;
    Engine::Ref<Zadodir::LevelTypeUI> LevelTypeUI;
    Engine::Ref<KitchenPauseButton> PauseButton;
    Engine::Ref<Zadodir::LevelTargetView> LevelTargetView;
    std::vector<Engine::Ref<BaseInLevelBoostUI>> Boosts;

    void Init() override;
    void Show(bool force) override;  // does nothing after LevelFinished

private:
    void OnLevelFinished();

    bool _isLevelOver = false;
};

// Puts its object at `InitialPosition`, or further to the left if the pause button would be nearer than
// `MinDistance`.
class KitchenTopUICenterOffset final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> PauseButton;
    Engine::Vec3 InitialPosition;
    float MinDistance = 0;

    void CalculateOffset();

    static void Describe(Engine::Fields<KitchenTopUICenterOffset>& f);
    void Started() override { CalculateOffset(); }
};

}  // namespace Zadodir
