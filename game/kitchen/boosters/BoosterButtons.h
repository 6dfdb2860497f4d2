// Buttons to choose boosters, in the windows before and during a level, and in the level itself.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/sound/SoundId.h"
#include "game/kitchen/boosters/IActiveBoosters.h"
#include "game/ui/controls/MultiImageButton.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Zadodir {

class BoosterAmountView;
class BoosterHintView;
class BoosterLockView;
class BoosterManager;
class BoosterView;
class EndlessBoosterTimer;
struct Booster_AmountChanged;
struct Booster_EndlessChanged;
struct LevelInfo;

class SelectableBoosterButton : public MultiImageButtonWrapper {
public:
    Zadodir::BoosterType BoosterType = Zadodir::BoosterType::NoOvercook;
    bool HideBoostIfLocked = false;
    Engine::Ref<Zadodir::BoosterView> BoosterView;
    Engine::Ref<BoosterAmountView> Amount;
    Engine::Ref<Engine::Object> PlusIcon;  // shown instead of Amount if the player has no such booster
    bool HideAmountWhenSelected = true;
    Engine::Ref<Engine::Object> LockBack;
    Engine::Ref<Engine::Object> Back;
    SoundId ActivationSound, DeactivationSound;

    bool IsUnlocked() const { return _isUnlocked; }
    bool IsEndless() const { return _isEndless; }
    bool Selected() const { return _isSelected; }
    void SetSelected(bool selected);

    // Given `levelInfo`, the button is hidden if its booster would be useless in that level.
    virtual void Setup(Zadodir::BoosterType type, std::shared_ptr<const LevelInfo> levelInfo);
    virtual void UpdateView();
    // Selects the button if its booster has this type, is available and can help in the level.
    void ForceSelect(Zadodir::BoosterType type);
    void TryLockBooster();  // keeps the player from deselecting a selected booster

    static void Describe(Engine::Fields<SelectableBoosterButton>& f);

protected:
    virtual void SetupLockedView(bool hideUnlockedView);
    virtual void ShowUnlockAnimation() {}

    static Engine::Ref<BoosterManager> Boosters();
    void SetupAction();
    void SetPressable(bool pressable);
    std::shared_ptr<const Zadodir::LevelInfo> LevelInfo;

private:
    bool HasAdBooster() const;
    bool CanHelp() const;
    void Toggle();
    void OnEndlessChanged(const Booster_EndlessChanged& e);
    void OnAmountChanged(const Booster_AmountChanged& e);

    bool _isUnlocked = false, _isSelected = false, _isEndless = false;
    bool _isSettled = false;  // the player can't select or deselect the booster any more
};

class WindowSelectableBoosterButton final : public SelectableBoosterButton {
public:
    Engine::Ref<BoosterLockView> LockView;
    Engine::Ref<Engine::CanvasGroup> RecommendedIcon;
    Engine::Ref<BoosterHintView> HintView;
    Engine::Ref<Engine::Image> SelectedBack;
    Engine::Ref<Engine::Object> SelectedIcon;
    Engine::Ref<Zadodir::EndlessBoosterTimer> EndlessBoosterTimer;

    void Setup(Zadodir::BoosterType type, std::shared_ptr<const Zadodir::LevelInfo> levelInfo) override;
    void UpdateView() override;

    static void Describe(Engine::Fields<WindowSelectableBoosterButton>& f);
    void Enabled() override;
    void Disabled() override;

protected:
    void SetupLockedView(bool hideUnlockedView) override;
    void ShowUnlockAnimation() override;

private:
    bool IsRecommended() const;
    void ShowHint();
    void OnUnlockShown();

    Engine::OwnedSequence _unlock;
    bool _isUnlockPlaying = false;
    bool _wasInterrupted = false;
};

// A button on the HUD. Unlike those in windows, it can be pressed while the booster is free.
class SelectableInLevelBoosterButton final : public SelectableBoosterButton {
public:
    Engine::Ref<Engine::Object> EndlessView;  // shown while the booster is free and not active

    void UpdateView() override;

    static void Describe(Engine::Fields<SelectableInLevelBoosterButton>& f);
};

// Sets up the booster buttons below its object, and knows which are selected.
class BoosterLayout final : public Engine::Component, public IActiveBoosters {
public:
    std::vector<BoosterType> BoosterTypes{BoosterType::NoOvercook, BoosterType::DoubleIncome,
                                          BoosterType::InstantCooking};

    void Init(const std::shared_ptr<const LevelInfo>& levelInfo);
    const std::vector<Engine::Ref<SelectableBoosterButton>>& BoosterButtons() const { return _buttons; }
    std::vector<BoosterType> ActiveBoosters() const override;
    void ForceSelectBooster(BoosterType type, bool lockAfter);
    void TryLockBoosters();

    static void Describe(Engine::Fields<BoosterLayout>& f);

private:
    std::vector<Engine::Ref<SelectableBoosterButton>> _buttons;
};

}  // namespace Zadodir
