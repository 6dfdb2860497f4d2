/*
 * Points out the limits of a level, and shows how to throw burnt food away. A limit handler starts
 * at once if the level has its limit and a view for it, or tries again when another tutorial
 * completes. The other handler waits for food to burn, pauses the level and the cooking timers,
 * and finishes when food is thrown away or the level ends. Both take the limits from the target
 * info of the current level.
 */
#include "game/tutorial/handlers/LimitTutorials.h"

#include "engine/core/Text.h"
#include "engine/object/Scene.h"
#include "framework/utils/Collections.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/hud/KitchenTopUI.h"
#include "game/kitchen/hud/LimitsUI.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Contains;

// An empty optional means that no level target is known, while an empty list means a level without
// limits. The throwing-away tutorial may run in the second case but not in the first.
static std::optional<std::vector<LevelLimitType>> LevelLimits() {
    const Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    const auto target = level ? level->TargetInfo() : nullptr;
    if (!target) return {};
    return DifficultyDataUtil::GetDiffEffLimitsList(*target);
}

void BaseLimitTutorialHandler::InitTutorial() {
    const Ref<KitchenTopUI> hud = Engine::Scenes::Current().Get<KitchenTopUI>();
    const Ref<LimitView> view = hud && hud->LimitsUi ? hud->LimitsUi->GetLimitView(LimitType) : nullptr;
    const auto limits = LevelLimits();
    if (!limits || !Contains(*limits, LimitType) || !view) return;
    if (TryExplain(view)) {
        FinishVisitors();
        return;
    }
    // Another tutorial may be active now.
    When<Tutorial_Complete>([this, view] {
        // Time has passed since the subscription, so the view and the level are tested again
        // before the step starts.
        const Ref<LevelProcessManager> level = LevelProcessManager::Instance();
        return view && level && level->IsLevelActive() && TryExplain(view);
    });
}

bool BaseLimitTutorialHandler::TryExplain(const Ref<LimitView>& view) {
    if (!TryStartStep(0, At(view))) return false;
    PauseLevel();
    UpdateNextFrame(At(view));
    WhenTapped([this] { TryCompleteTutorial(false); });
    return true;
}

// ---- Throwing food away ------------------------------------------------------------------------------

std::string ThrowingAwayTutorialHandler::GetTextForBubble() {
    const bool isTriple = GameState::Instance().Get<TripleTapController>().Enabled();
    return LocaleController::Translate(
        Engine::Format("Tutorials.Common.ThrowingAway.Step_0_{0}", isTriple ? "TripleTap" : "DoubleTap"));
}

void ThrowingAwayTutorialHandler::InitTutorial() {
    When<Kitchen_BurnFood>([this](const Kitchen_BurnFood& e) {
        const auto limits = LevelLimits();
        if (!limits || IsLevelAlmostFinished() || Contains(*limits, LevelLimitType::burn) ||
            Contains(*limits, LevelLimitType::trash))
            return false;
        return TryStartFirstStep(&e.PlaceBase->Owner());
    });
    When<LevelFinished>([this] { LetGo(); });
}

bool ThrowingAwayTutorialHandler::TryStartFirstStep(const Ref<Engine::Object>& burnt) {
    if (!TryStartStep(0, At(burnt))) return false;
    PauseLevelProgress();
    // A window that opens over the tutorial hides its view, and the tutorial itself stays active.
    When<Window_Appear>([this] {
        if (IsTutorialActive()) HideTutorialView();
    });
    When<Window_Hide>([this] {
        if (!IsTutorialActive() || WindowManager::Current().CurrentWindow()) return;
        // Runs when no window is left. The pause is renewed before the view returns, because the
        // level may have been resumed along with the closing window.
        PauseLevelProgress();
        ShowTutorialView();
    });
    When<Kitchen_TrashFood>([this] { return TryCompleteTutorial(false), true; });
    return true;
}

void ThrowingAwayTutorialHandler::PauseLevelProgress() {
    PauseLevel();
    PauseAllCookingTimers();
}

bool ThrowingAwayTutorialHandler::IsLevelAlmostFinished() {
    const Ref<LevelProcessManager> level = LevelProcessManager::Instance();
    // A missing manager counts as almost finished, which keeps the tutorial from starting.
    if (!level) return true;
    const Ref<BaseLevelTypeHandler> type = level->CurLevelTypeHandler();
    // With 0.5 seconds left the level is almost finished, with 1 second or more it isn't.
    if (const auto byTime = type.As<TimeLevelTypeHandler>()) return byTime->LevelTimeLeft().Sec() < 1;
    const auto byVisitors = type.As<VisitorsLevelTypeHandler>();
    if (!byVisitors) return !level->IsLevelActive();
    const Ref<KitchenVisitorsManager> visitors = KitchenVisitorsManager::Instance();
    if (!visitors) return true;
    const bool isEmpty = std::ranges::all_of(visitors->VisitorsHolder()->VisitorOrderControllers(),
                                             [](const auto& seat) { return seat->IsFreeOrder(); });
    // All three conditions are needed: free seats, no guests left to come, and no spawning under
    // way. One guest who is still seated makes the result false.
    return isEmpty && byVisitors->VisitorsAmount() < 1 && !visitors->SpawnActive();
}

}  // namespace Zadodir
