#include "game/tools/Cheats.h"

#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/tutorial/TutorialsController.h"

namespace Zadodir {

static constexpr const char* Source = "cheat";

void Cheats::ChangeEnergy(int32_t amount) {
    EnergyController& energy = GameState::Instance().Get<EnergyController>();
    if (amount < 0) return energy.DecreaseEnergyAmount(-amount);
    energy.AddEnergyAmount(amount, false, false, 0);
}

void Cheats::AddCurrency(CurrencyType type, int32_t amount) {
    GameState::Instance().Get<CurrencyController>().AddCurrency(type, amount, Source);
}

void Cheats::AddBoosterParts(BoosterType type, int32_t parts) {
    GameState::Instance().Get<BoostersController>().AddBoosterParts(type, parts, Source);
}

bool Cheats::AddStars(int32_t amount) {
    const Engine::Ref<TaskManager> tasks = TaskManager::Instance();
    if (tasks) tasks->AddTaskPoints(amount);
    return tasks.IsAlive();
}

bool Cheats::AddSubscribersProgress(int32_t count) {
    const Engine::Ref<SubscribersEventManager> event = SubscribersEventManager::Instance();
    if (event) event->Cheat_TryAddProgress(count);
    return event.IsAlive();
}

void Cheats::SetTutorialsEnabled(bool enabled) {
    GameState::Instance().Get<TutorialsController>().SetEnabled(enabled);
}

void Cheats::CompleteEpisode(const std::string& name) {
    const GameState& state = GameState::Instance();
    state.Get<ProgressController>().Cheat_CompleteEpisode(name);
    state.Get<BoostersController>().UpdateUnlocks();
    state.Get<BlogController>().UpdateAvailability();
}

}  // namespace Zadodir
