// Shows how many boosters and parts the player has, how long a booster is free, and when it is unlocked.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/ui/controls/LockView.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class SliderWrapper;
class TextWrapper;
struct Booster_AmountChanged;
struct EndlessBooster_Tick;

class BoosterAmountView : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;
    BoosterType Type = BoosterType::None;

    void InitView(BoosterType type);
    int32_t Amount() const { return _amount; }

    static void Describe(Engine::Fields<BoosterAmountView>& f);
    void Created() override;

protected:
    virtual std::string AmountToString(int32_t amount) const;

private:
    void SetAmount(int32_t amount);
    void OnAmountChanged(const Booster_AmountChanged& e);

    int32_t _amount = 0;
};

// Shows the amount as a sentence.
class FullBoosterAmountView final : public BoosterAmountView {
public:
    static constexpr const char* BoosterAmountId = "Windows.BoosterWindow.AmountText";

    bool UseAmountColor = false;
    Engine::Color AmountColor, TextColor;

    static void Describe(Engine::Fields<FullBoosterAmountView>& f);

protected:
    std::string AmountToString(int32_t amount) const override;
};

// Shows how long the booster is still free.
class EndlessBoosterTimer final : public Engine::Component {
public:
    Engine::Ref<Zadodir::TextWrapper> TextWrapper;

    void Setup(BoosterType type);  // hides the timer if the booster isn't free
    static std::string PrettyTimer(Tarvik::TimeDelta time);

    static void Describe(Engine::Fields<EndlessBoosterTimer>& f);

private:
    void OnTick(const EndlessBooster_Tick& e);

    BoosterType _type = BoosterType::None;
};

class BoosterLockView final : public GraphicsLockView {
public:
    Engine::Ref<Engine::CanvasGroup> FadeGroup;
    // How far the player has come towards the level that unlocks the booster.
    Engine::Ref<SliderWrapper> UnlockProgressBar;
    Engine::Ref<TextWrapper> OpensAfter;

    using GraphicsLockView::SetupLockedState;
    void SetupLockedState(BoosterType type);

    static void Describe(Engine::Fields<BoosterLockView>& f);
};

// Shows the parts that the player has collected for the next booster. To animate new parts, call
// SetupPreviousProgress with their number, then GetProgressAnimation.
class BoosterPartProgressBar final : public Engine::Component {
public:
    Engine::Ref<SliderWrapper> ProgressBar;
    Engine::Ref<TextWrapper> ProgressAmount;

    void Init(BoosterType type);
    void SetupPreviousProgress(int32_t deltaParts);
    Engine::Tween GetProgressAnimation(float duration);

    static void Describe(Engine::Fields<BoosterPartProgressBar>& f);

private:
    float Progress() const { return _progress; }
    void SetProgress(float progress);  // above 1, the bar begins again at 0
    void ShowText(int32_t parts);

    int32_t _partsPerBooster = 1, _extraParts = 0;
    float _currentProgress = 0;
    float _progress = 0;
};

}  // namespace Zadodir
