// Buttons with which the player chooses boosters: in the windows before and within a level, and in the level itself.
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
    Engine::Ref<Engine::Object> PlusIcon;  // when there is none to choose
    bool HideAmountWhenSelected = true;
    Engine::Ref<Engine::Object> LockBack;  // while it is locked,
    Engine::Ref<Engine::Object> Back;      // and after; may be absent
    SoundId ActivationSound, DeactivationSound;

    bool IsUnlocked() const { return _isUnlocked; }
    bool IsEndless() const { return _isEndless; }
    bool Selected() const { return _isSelected; }
    void SetSelected(bool selected);

    // The level of its window, if there is one.
    virtual void Setup(Zadodir::BoosterType type, std::shared_ptr<const LevelInfo> levelInfo);
    virtual void UpdateView();
    void ForceSelect(Zadodir::BoosterType type);  // if it is this one, and there is one
    void TryLockBooster();                        // what is selected stays so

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
    bool _isSettled = false;  // taps can't change it any more
};

class WindowSelectableBoosterButton final : public SelectableBoosterButton {
public:
    Engine::Ref<BoosterLockView> LockView;
    Engine::Ref<Engine::CanvasGroup> RecommendedIcon;  // may be absent
    Engine::Ref<BoosterHintView> HintView;
    Engine::Ref<Engine::Image> SelectedBack;
    Engine::Ref<Engine::Object> SelectedIcon;
    Engine::Ref<Zadodir::EndlessBoosterTimer> EndlessBoosterTimer;  // may be absent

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

    Engine::Sequence _unlock;
    bool _isUnlockPlaying = false;
    bool _wasInterrupted = false;
};

// On the HUD. It can be pressed whenever it doesn't work yet.
class SelectableInLevelBoosterButton final : public SelectableBoosterButton {
public:
    Engine::Ref<Engine::Object> EndlessView;  // while it costs nothing

    void UpdateView() override;

    static void Describe(Engine::Fields<SelectableInLevelBoosterButton>& f);
};

// The booster buttons of a window.
class BoosterLayout final : public Engine::Component, public IActiveBoosters {
public:
    std::vector<BoosterType> BoosterTypes{BoosterType::NoOvercook, BoosterType::DoubleIncome,
                                          BoosterType::InstantCooking};

    void Init(const std::shared_ptr<const LevelInfo>& levelInfo);
    const std::vector<Engine::Ref<SelectableBoosterButton>>& BoosterButtons() const { return _buttons; }
    std::vector<BoosterType> ActiveBoosters() const override;  // the selected ones
    void ForceSelectBooster(BoosterType type, bool lockAfter);
    void TryLockBoosters();

    static void Describe(Engine::Fields<BoosterLayout>& f);

private:
    std::vector<Engine::Ref<SelectableBoosterButton>> _buttons;
};

}  // namespace Zadodir
