#include "game/kitchen/windows/StartLevelWindowViews.h"

#include "engine/input/Input.h"
#include "framework/utils/Collections.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;
using Tarvik::Contains;

// ---- ExplainedIcon

void ExplainedIcon::Describe(Engine::Fields<ExplainedIcon>& f) {
    PARTS(f, Text);
}

void ExplainedIcon::Created() {
    GameComponent::Created();
    Get<ButtonWrapper>()->AddListener({this, &ExplainedIcon::OnClick});
}

void ExplainedIcon::Explain(bool isClick) {
    Text->Owner().Parent()->SetActive(isClick);
}
void ExplainedIcon::OnClick() {
    Explain(!Text->Owner().Parent()->IsActiveSelf());
}

void LoneBubble::LateStep() {
    Engine::Input& input = Engine::Input::Current();
    if (!input.IsPointerPressed()) return;
    const Ref<Engine::Object> touched = input.PointerAt(0).Pressed;
    if (!touched || !touched->IsBelow(*Owner().Parent())) Owner().SetActive(false);
}

// ---- StartLevelWindowTimerView

void StartLevelWindowTimerView::Describe(Engine::Fields<StartLevelWindowTimerView>& f) {
    f.Base<ExplainedIcon>();
    PARTS(f, Length);
}

static std::string LengthOf(const LevelInfo& info) {
    const auto level = BaseLevelManager::Instance();
    const auto time = AutobalanceManager::TimerOfNext(level ? level->CurrentLevelId : info.Id);
    const auto effect = GameState::Instance().Get<DifficultyIntegralController>().GetCurDiffcultyEffect();
    return TextFormatHelper::PrettyKitchenTimer(Tarvik::TimeDelta::FromSec(effect.GetGameTime(time.Sec())));
}

void StartLevelWindowTimerView::Init(const LevelInfo& info) {
    Explain(false);
    SetActive(info.HasClock());
    Length->Owner().SetActive(info.HasClock());
    if (info.HasClock()) Length->SetupText(LengthOf(info));
}

void WindowLevelLimits::Describe(Engine::Fields<WindowLevelLimits>& f) {
    f.Base<ExplainedIcon>();
    f.Value("type", &WindowLevelLimits::Type);
}

static std::string WordsOf(LevelLimitType limit) {
    return LocaleController::Translate("Windows.StartLevelWindow.Limits." + Engine::EnumName(limit));
}

void WindowLevelLimits::Enabled() {
    Explain(false);  // closes a bubble that is still open
    if (Type == LevelLimitType::nonLimit) return Text->SetupText("");
    if (Type != LevelLimitType::Unknown) Text->SetupText(WordsOf(Type));
}

// ---- StartLevelWindowLevelGoalsView

void StartLevelWindowLevelGoalsView::Describe(Engine::Fields<StartLevelWindowLevelGoalsView>& f) {
    PARTS(f, LevelTargetText);
    f.Value("LimitsText", &StartLevelWindowLevelGoalsView::LimitsText);
}

void StartLevelWindowLevelGoalsView::Init(const LevelInfo& info) {
    const LevelTargetInfo target = info.TargetInfo.value_or(LevelTargetInfo());
    if (Ref<LevelTargetView> view = Owner().GetBelow<LevelTargetView>(Inactive::Include))
        view->SetupSpriteByType(target.Type);
    if (auto timer = Owner().GetBelow<StartLevelWindowTimerView>(Inactive::Include)) timer->Init(info);
    LevelTargetText->SetupText(DifficultyDataUtil::GetDiffEffGoalNum(target));
    const std::vector<LevelLimitType> limits = DifficultyDataUtil::GetDiffEffLimitsList(target);
    std::string words;
    for (const Ref<WindowLevelLimits>& limit : Owner().AllBelow<WindowLevelLimits>(Inactive::Include)) {
        const bool counts = Contains(limits, limit->Type);
        limit->SetActive(counts);
        if (counts) words += (words.empty() ? "" : "  ·  ") + WordsOf(limit->Type);
    }
    if (LimitsText) LimitsText->SetupText(words);
}

// ---- StartLevelWindowWidgetsHolder

void StartLevelWindowWidgetsHolder::Describe(Engine::Fields<StartLevelWindowWidgetsHolder>& f) {
    f.Value("WidgetsBalancer", &StartLevelWindowWidgetsHolder::WidgetsBalancer);
    f.List("Widgets", &StartLevelWindowWidgetsHolder::Widgets);
}

void StartLevelWindowWidgetsHolder::Init(const std::shared_ptr<const LevelInfo>& info) {
    bool isAnyShown = false;
    for (const Ref<BaseStartLevelWindowWidget>& widget : Widgets) isAnyShown |= widget && widget->TryInit();
    const bool isSimple = info && (info->DifficultyGrade == DifficultyGrade::Easy ||
                                   info->DifficultyGrade == DifficultyGrade::Normal);
    if (WidgetsBalancer) WidgetsBalancer->SetActive(isAnyShown && isSimple);
}

}  // namespace Zadodir
