// Says how many boosters, parts and minutes of one the player has, and how far its unlocking is.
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

// In words.
class FullBoosterAmountView final : public BoosterAmountView {
public:
    static constexpr const char* BoosterAmountId = "Windows.BoosterWindow.AmountText";

    bool UseAmountColor = false;  // the number has a colour of its own
    Engine::Color AmountColor, TextColor;

    static void Describe(Engine::Fields<FullBoosterAmountView>& f);

protected:
    std::string AmountToString(int32_t amount) const override;
};

// How long the booster still costs nothing.
class EndlessBoosterTimer final : public Engine::Component {
public:
    Engine::Ref<Zadodir::TextWrapper> TextWrapper;

    void Setup(BoosterType type);  // hidden when it has its price
    static std::string PrettyTimer(Tarvik::TimeDelta time);

    static void Describe(Engine::Fields<EndlessBoosterTimer>& f);

private:
    void OnTick(const EndlessBooster_Tick& e);

    BoosterType _type = BoosterType::None;
};

class BoosterLockView final : public GraphicsLockView {
public:
    Engine::Ref<Engine::CanvasGroup> FadeGroup;
    Engine::Ref<SliderWrapper> UnlockProgressBar;  // how many of the levels before it are won
    Engine::Ref<TextWrapper> OpensAfter;           // and which one is the last of them

    using GraphicsLockView::SetupLockedState;
    void SetupLockedState(BoosterType type);

    static void Describe(Engine::Fields<BoosterLockView>& f);
};

// The parts on the way to the next whole booster. To show how some have just come, set the bar back by them and play
// its animation.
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
    void SetProgress(float progress);  // beyond 1 it begins anew
    void ShowText(int32_t parts);

    int32_t _partsPerBooster = 1, _extraParts = 0;
    float _currentProgress = 0;
    float _progress = 0;
};

}  // namespace Zadodir
