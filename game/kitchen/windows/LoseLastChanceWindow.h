// The window that offers a booster before a level is lost.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/publisher/AdAllowance.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/GoesBack.h"

namespace Zadodir {

class BoosterView;
class ButtonWrapper;
class DifficultyGradeViewsGroup;
class FullBoosterAmountView;
class ILoseByLimitFixable;
class LevelLimitView;
class LevelTypeView;
class ProgressBar;
class TextWrapper;
struct Booster_AmountChanged;

// Base of the windows that offer a booster before a level is lost.
class LoseBoosterWindow : public BaseManagedWindow {
public:
    Engine::Ref<ButtonWrapper> BoosterButton, GiveUpButton;
    Engine::Ref<TextWrapper> BoosterButtonText;
    Engine::Ref<BoosterView> BoostView;  // may be absent
    // For an advert, AdBoosterButton offers a weaker booster, which GoOnButton then uses. If AdBoosterButton
    // is absent, GoOnButton and AdCountText may be absent, too.
    Engine::Ref<ButtonWrapper> AdBoosterButton, GoOnButton;
    Engine::Ref<TextWrapper> AdCountText;
    Engine::Ref<TextWrapper> Brings, AdBrings;  // what BoosterButton and AdBoosterButton bring; may be absent

    void InitWindow() override;
    void DeInitWindow() override;

    static void Describe(Engine::Fields<LoseBoosterWindow>& f);

protected:
    void OnGiveUp();
    // `action` is called when the booster is used.
    virtual void SetupByBooster(Zadodir::BoosterType boosterType, const Engine::Callback<>& action);
    virtual void TryShowTripleTap();
    virtual void TryShowRecommendation();
    virtual void TryStartCompleteLevel();
    void GoOn();  // closes the window without losing the level
    static std::string Translate(std::string_view id);
    static std::string WhatComesOf(Zadodir::BoosterType type);

    LevelLimitType LimitType = LevelLimitType::nonLimit;
    Zadodir::BoosterType BoosterType = Zadodir::BoosterType::None;

private:
    void OnBoosterClick(const Engine::Callback<>& action);
    void OnAmountChanged(const Booster_AmountChanged& e);
    void ListenToAmount(bool listens);
    void RefreshLabel();
    void ShowUse();

    AdAllowance Adverts() const;
    void SetupAdBooster();
    void RefreshAdBooster();
    void OnAdClick();
    bool OnAdWatched();
    void ApplyAdBooster();

    Engine::Callback<> _hideAction;
    bool _boosterUsed = false;
    bool _adWatched = false;
    Engine::OwnedSequence _boostShown;
};

class LoseLastChanceWindow final : public LoseBoosterWindow, public GoesBack {
public:
    Engine::Ref<TextWrapper> Header, TargetProgress, Reason;
    Engine::Ref<Engine::Object> Bubble;  // in which the cook says Reason; may be absent
    Engine::Ref<TextWrapper> Losses;     // may be absent
    Engine::Ref<ProgressBar> TargetBar;
    Engine::Ref<Zadodir::FullBoosterAmountView> FullBoosterAmountView;  // may be absent
    Engine::Ref<LevelLimitView> BrokenLimit;
    Engine::Ref<LevelTypeView> RunOut;  // shown when the time or the guests have run out
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    // A bubble that asks whether to give up.
    Engine::Ref<Engine::Object> Question;

    void InitWindow() override;
    void DeInitWindow() override;
    void GoBack() override;
    // One of these is called after Init.
    void InitLoseByLimit(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable);
    void InitLoseByTime();
    void InitLoseByVisitor();

    static void Describe(Engine::Fields<LoseLastChanceWindow>& f);

protected:
    void SetupByBooster(Zadodir::BoosterType boosterType, const Engine::Callback<>& action) override;
    void TryStartCompleteLevel() override;

private:
    void ShowProgress();
    void ShowMissing(LevelType runOut);

    Engine::Ref<ILoseByLimitFixable> _fixable;
};

}  // namespace Zadodir
