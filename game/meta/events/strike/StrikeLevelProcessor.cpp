#include "game/meta/events/strike/StrikeLevelProcessor.h"

#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"

namespace Zadodir {

static StrikeEventController& Event() {
    return GameState::Instance().Get<StrikeEventController>();
}

bool StrikeLevelProcessor::CanStartLevel(const LevelId&) const {
    return Event().CanStartEvent() && !Event().IsMaxProgress();
}

void StrikeLevelProcessor::StartLevel(const LevelId& levelId, const std::vector<BoosterType>&) {
    const std::string restaurant =
        levelId.RestaurantName().substr(std::string_view(StrikeBalanceInfo::StrikeLevelPrefix).size());
    LevelController& levels = GameState::Instance().Get<LevelController>();
    levels.OpenKitchen(restaurant);
    if (levels.CurLevelId.IsValid()) Event().OnLevelStarted();
}

void StrikeLevelProcessor::OnKitchenOpened() {
    Event().OnLevelOpened();
}

void StrikeLevelProcessor::OnGoalReached() {
    Event().SetIncreaseProgressState();
}
void StrikeLevelProcessor::OnGoalLost() {
    Event().TakeBackIncrease();
}

void StrikeLevelProcessor::FinishLevel(const LevelId& levelId, bool win, LevelFinishReason finishReason,
                                       const RewardItems& additionalReward, LevelLimitType levelLostLimit) {
    const GameState& state = GameState::Instance();
    const UnsaveGroup changes;
    Event().OnLevelLeft();
    if (!win) {
        Event().SetResetProgressState();
        Tarvik::EventManager::Fire(
            StrikeLevelLost{{levelId, false, finishReason, Event().AttemptCount(), levelLostLimit, {}}});
        return;
    }
    state.Get<ProgressController>().FinishLevel(levelId, true, finishReason, levelLostLimit,
                                                additionalReward);
    state.Get<LevelController>().AddStrikeEventLevelRewards(additionalReward);
}

void StrikeLevelProcessor::ReturnFromLevel(const LevelId&) {
    const auto event = StrikeEventManager::Instance();
    if (!event) return;
    Event().UpdateEvent();  // the event's time may have ended during the level
    event->CanStartEvent() ? void(event->TryOpenEventScene()) : event->ReturnFromEventScene();
}

bool StrikeLevelProcessor::ShouldWarnOnFail(const LevelId&) const {
    const auto event = StrikeEventManager::Instance();
    return event && event->IsEventActive() && event->Progress() > 0;
}

bool StrikeLevelProcessor::ShowProgressLoseWindow(BoosterType suggestedBooster,
                                                  Engine::Ref<ILoseByLimitFixable> fixable,
                                                  LevelLimitType limit) {
    const auto event = StrikeEventManager::Instance();
    return event && event->TryShowLeaveLevelWindow(suggestedBooster, fixable, limit);
}

}  // namespace Zadodir
