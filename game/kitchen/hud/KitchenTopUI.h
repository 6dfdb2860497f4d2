// The upper edge of the kitchen: how long the level lasts, how far its goal is, what loses it, and the pause button.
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
    void Show(bool force) override;  // not any more when the level is over

private:
    void OnLevelFinished();

    bool _isLevelOver = false;
};

// Stands where it is told, and on narrow screens as far to the left as the pause button needs it.
class KitchenTopUICenterOffset final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> PauseButton;
    Engine::Vec3 InitialPosition;  // in its parent's space, which is as wide as the screen
    float MinDistance = 0;

    void CalculateOffset();

    static void Describe(Engine::Fields<KitchenTopUICenterOffset>& f);
    void Started() override { CalculateOffset(); }
};

}  // namespace Zadodir
