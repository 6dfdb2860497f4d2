/*
 * Feeds the HUD's counters and the announcement of a reached goal from level events. The
 * components don't call each other: they listen to EventManager and, where the event isn't enough,
 * ask the level managers for the current state. GoalReachedView is the one with a course over
 * time, a task that shows one or two texts in turn and that the end of the level cuts short.
 */
#include "game/kitchen/hud/GoalUI.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/object/Scene.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/hud/ComboView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;
using Tarvik::EventManager;

// ---- GoalUI

void GoalUI::Describe(Engine::Fields<GoalUI>& f) {
    PARTS(f, ProgressBarSprite);
}

void GoalUI::Created() {
    _text = Owner().GetBelow<TextWrapper>(Inactive::Include);
    EventManager::Subscribe<LevelTargetProgressChanged>(this, &GoalUI::OnProgressChanged);
}

void GoalUI::SetGoal(int32_t goal) {
    _goal = goal;
    Refresh();
}
void GoalUI::SetCurrentProgress(int32_t progress) {
    _progress = progress;
    Refresh();
}

void GoalUI::Refresh() {
    if (_text) _text->SetupText(Engine::Format("{0}/{1}", _progress, _goal));
    // The text may show 25/20, but the bar stops at full. 7 of 20 fills 0.35 of it, for which the
    // cast is needed, as integers would divide to 0. A goal of 0 leaves the bar empty instead of
    // dividing by it.
    ProgressBarSprite->SetFill(_goal > 0 ? Engine::Clamp01(static_cast<float>(_progress) / _goal) : 0);
}

void GoalUI::OnProgressChanged(const LevelTargetProgressChanged& e) {
    SetCurrentProgress(e.Progress);
    // Sent after the new value is stored, so that listeners who read CurrentProgress get it.
    // SetCurrentProgress alone doesn't send it.
    EventManager::Fire(Kitchen_ProgressChanged{});
}

// ---- GoalReachedView

void GoalReachedView::Describe(Engine::Fields<GoalReachedView>& f) {
    PARTS(f, Mark, News, Headline, More);
    f.Value("Title", &GoalReachedView::Title);
}

void GoalReachedView::Started() {
    Mark->Owner().SetActive(false);
    News->SetAlpha(0);
    SoundHelper::Prepare(Sound);
    EventManager::Subscribe<LevelTargetProgressChanged>(this, &GoalReachedView::OnProgressChanged);
    EventManager::Subscribe<LevelFinished>(this, &GoalReachedView::OnLevelFinished);
}

void GoalReachedView::OnProgressChanged() {
    auto level = LevelProcessManager::Instance();
    if (!level || !level->IsCompleteLevelTarget()) return;
    // Progress can go on rising past the goal. Without this, each further change would play the
    // mark and the sound again and start another announcement.
    EventManager::Unsubscribe<LevelTargetProgressChanged>(this, &GoalReachedView::OnProgressChanged);
    Mark->Owner().SetActive(true);
    Mark->PlayFirstAnimation(false);
    SoundHelper::PlaySound(Sound);
    _announcement = Run(Announce());
}

Engine::Task GoalReachedView::Announce() {
    // Checked once per frame. Without a Title the announcement begins at once.
    while (Title && Title->Alpha() > 0) {
        co_await Engine::NextFrame();
    }
    // The text moves to the middle if the level has no combo beside it.
    if (!Engine::Scenes::Current().Get<ComboView>()) {
        const Engine::Vec2 place = News->Owner().AnchoredPosition();
        News->Owner().SetAnchoredPosition({0, place.Y});
    }
    co_await Say(Headline);
    // The last guest may have been served while Headline was shown.
    const auto guests = KitchenVisitorsManager::Instance();
    if (!guests || !guests->IsAnybodyLeftToServe()) co_return;
    co_await Say(More);
}

// Shows one of the two texts and finishes when it has faded out. Both share the News group, so the
// other text is switched off first. The fade-in and the growth run together, so the whole takes
// 0.35 + 1.5 + 0.3 = 2.15 seconds.
Engine::Task GoalReachedView::Say(Ref<Engine::Object> words) {
    Headline->SetActive(words == Headline);
    More->SetActive(words == More);
    words->SetLocalScale({0.85f, 0.85f, 1});
    _news = TweenHelper::CreateSequence(this)
                .Append(FadeTo(News, 1, 0.25f))
                .Join(ScaleTo(words, 1, 0.35f).Ease(Engine::Ease::OutBack))
                .Wait(1.5f)
                .Append(FadeTo(News, 0, 0.3f));
    _motion.Hold(_news);
    // The sequence is no longer alive once it has played to its end, which lets the task go on.
    while (_news.IsAlive()) {
        co_await Engine::NextFrame();
    }
}

// Hides the text, which would otherwise move over the guests with the HUD.
void GoalReachedView::OnLevelFinished() {
    // The task must stop before `_news` is replaced. Otherwise Say would take the end of this
    // short fade for the end of its own text, and Announce could go on to show More.
    _announcement.Stop();
    _news = TweenHelper::CreateSequence(this).Append(FadeTo(News, 0, 0.15f));
}

// ---- OrdersUI

void OrdersUI::Created() {
    _text = Owner().GetBelow<TextWrapper>(Inactive::Include);
    EventManager::Subscribe<LevelOrdersAmountChanged>(this, &OrdersUI::OnOrdersChanged);
}

// OrdersLeft can grow, as the list of orders begins anew after its end.
void OrdersUI::OnOrdersChanged(const LevelOrdersAmountChanged& e) {
    const auto level = KitchenLevelManager::Instance();
    // `_left` starts at the highest int32_t, so the first event never counts as growth. After a
    // restart it is held at 0: with 2, 1, 12, 11 the text shows 2 and 1, then stays empty, as 12
    // and 11 are both above the stored value.
    const bool isSameAgain = (level && level->LevelType() == LevelType::Time) || e.OrdersLeft > _left;
    _left = isSameAgain ? 0 : e.OrdersLeft;
    if (_text)
        _text->SetupText(isSameAgain ? ""
                                     : LocaleController::TranslateFormat("UI.Kitchen.OrdersLeft", _left));
}

// ---- EarnedMoneyUI

void EarnedMoneyUI::Started() {
    auto level = KitchenLevelManager::Instance();
    auto target = level ? level->TargetInfo() : nullptr;
    const bool isPaid = level && !level->CurrentLevelId.IsPrestigeLevel();
    // Returns before subscribing, so a hidden counter never refreshes. A level without a target
    // still shows its money.
    if (!isPaid || (target && target->Type == LevelTarget::money)) return Owner().SetActive(false);
    _text = Owner().GetBelow<TextWrapper>(Inactive::Include);
    EventManager::Subscribe<Order_CompleteOrderItem>(this, &EarnedMoneyUI::Refresh);
    EventManager::Subscribe<Combo_StepChanged>(this, &EarnedMoneyUI::Refresh);
}

void EarnedMoneyUI::Refresh() {
    auto level = LevelProcessManager::Instance();
    // Two events lead here, and either may come without a change in the money. The comparison
    // keeps the text from bouncing for nothing. It also means that the text isn't set here before
    // the first money is earned.
    if (!level || level->EarnedMoney() == _money) return;
    _money = level->EarnedMoney();
    if (!_text) return;
    _text->SetupText(_money);
    // Money can come in faster than the 0.5 seconds of a bounce, so the previous sequence is reset
    // before a new one is added.
    _text->ResetSequence();
    _text->CreateSequence().Append(Engine::PunchScale(&_text->Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 3}));
}

}  // namespace Zadodir
