// Boosters on the kitchen's HUD: buttons that start them, and what shows that they are active.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/KitchenStarter.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class BoosterInLevelView;
class SelectableBoosterButton;
class TastyTimeTitleView;
class TextWrapper;
class UiSkeletonWrapper;
struct Booster_Activated;
struct Booster_AmountChanged;
struct Booster_TastyTime;
struct Booster_Waiter;
struct OnPauseChanged;

// Counts down the last three seconds of a booster.
class BoostRemainingTimeCounter final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;
    float PunchStrength = 0.2f;
    float PunchDuration = 0.5f;  // in seconds

    void Init(BoosterType type);
    void StartCounter();
    void SetupPause(bool pause);

    static void Describe(Engine::Fields<BoostRemainingTimeCounter>& f);

private:
    Engine::OwnedSequence _seq;
    float _duration = 0;
};

class BaseInLevelBoostUI : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Graphics;
    std::vector<Engine::Ref<BoostRemainingTimeCounter>> Counters;
    // A second picture of the booster, which is animated while the booster is active.
    Engine::Ref<BoosterInLevelView> Duplicate;
    Engine::Ref<SelectableBoosterButton> BoosterButton;

    virtual void Init();

    static void Describe(Engine::Fields<BaseInLevelBoostUI>& f);

protected:
    virtual void SetupActiveState(bool active);
    virtual void SetupGamePausedState(bool isPaused);
    void SetupBoosterState(bool active, bool paused);
    void SetupButton();
    void OnAmountChanged(const Booster_AmountChanged& e);

private:
    Zadodir::BoosterType Type() const;
    void OnClick();
    void OnPause(const OnPauseChanged& e);
    void UpdatePause();

    bool _active = false;
    bool _boostPaused = false, _gamePaused = false;
    bool _paused = false;  // the countdown stands still, as the booster or the game is paused
};

class WaiterBoostUI final : public BaseInLevelBoostUI {
public:
    void Init() override;

private:
    void OnWaiter(const Booster_Waiter& e);
};

class TastyTimeBoostUI final : public BaseInLevelBoostUI {
public:
    Engine::Ref<TastyTimeTitleView> TitleView;

    void Init() override;

    static void Describe(Engine::Fields<TastyTimeBoostUI>& f);

protected:
    void SetupActiveState(bool active) override;
    void SetupGamePausedState(bool isPaused) override;

private:
    void OnTastyTime(const Booster_TastyTime& e);

    bool _isTitlePaused = false;
};

// The light in the HUD that is shown while the Waiter or TastyTime booster is active.
class InLevelBoostBarView final : public BaseCommonKitchenComponent {
public:
    Engine::Ref<UiSkeletonWrapper> BarAnimation;
    std::string AnimationName = "animation";

    static void Describe(Engine::Fields<InLevelBoostBarView>& f);
    void Init(CommonKitchenStarter& starter) override;
    void PostInit(CommonKitchenStarter& starter) override;

private:
    void OnWaiter(const Booster_Waiter& e);
    void OnTastyTime(const Booster_TastyTime& e);
    void Update(bool hasBegun);
};

// The icon of a booster that was selected before the level or in the pause window; shown while it is active.
class BoosterUI final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> BoosterImage;
    BoosterType Type = BoosterType::None;

    void Init();

    static void Describe(Engine::Fields<BoosterUI>& f);
    void Created() override;

private:
    void OnActivated(const Booster_Activated& e);
    void Show(bool isActive);
};

}  // namespace Zadodir
