#include "game/core/player/PrestigeLevelController.h"

#include "engine/core/Random.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"

namespace Zadodir {

using Tarvik::Contains;

void PrestigeLevelControllerState::Describe(Engine::Fields<PrestigeLevelControllerState>& f) {
    f.Base<BaseState>();
    f.Value("PrestigeLevels", &PrestigeLevelControllerState::PrestigeLevels);
    f.List("ShownEpisodes", &PrestigeLevelControllerState::ShownEpisodes);
}

const EndlessGameplayInfo& PrestigeLevelController::Config() const {
    return Owner().Get<DefsController>().PrestigeLevelsInfo();
}

// ---- Levels ------------------------------------------------------------------------------------------

LevelId PrestigeLevelController::GetCurrentPrestigeLevelForEpisode(const std::string& episodeName) {
    if (episodeName.empty()) return LevelId::Empty;
    const LevelId* current = LocalState->PrestigeLevels.Find(episodeName);
    // An update may have removed the level.
    if (current && Owner().Get<KitchenController>().GetLevelInfoById(*current)) return *current;
    return GenerateNewPrestigeLevel(episodeName);
}

LevelId PrestigeLevelController::GenerateNewPrestigeLevel(const std::string& episodeName) {
    if (episodeName.empty()) return LevelId::Empty;
    const auto kitchen =
        Owner().Get<KitchenController>().TryGetKitchenConfig(episodeName, LevelHandlerType::Prestige);
    if (!kitchen || kitchen->Levels.empty()) return LevelId::Empty;

    const std::vector<LevelInfo>& levels = kitchen->Levels;
    const auto count = static_cast<int32_t>(levels.size());
    const int32_t first = std::clamp(count - Config().UseLastLevels, 0, count);
    const DifficultyGrade wanted = GetRandomDifficultyGrade();
    int32_t chosen = count - 1;
    for (int32_t tries = 0; tries < Config().UseLastLevels; ++tries) {
        const int32_t drawn = Engine::Random::Current().Int(first, count);
        if (levels[drawn].DifficultyGrade != wanted) continue;
        chosen = drawn;
        break;
    }

    const LevelId level(levels[chosen].Id.KitchenId, levels[chosen].Id.LevelIndex,
                        LevelHandlerType::Prestige);
    LocalState->PrestigeLevels.Set(episodeName, level);
    Owner().Save(false);
    Tarvik::EventManager::Fire(PrestigeLevelChanged{level});
    return level;
}

DifficultyGrade PrestigeLevelController::GetRandomDifficultyGrade() const {
    using enum DifficultyGrade;
    const EndlessGameplayInfo& config = Config();
    const std::pair<DifficultyGrade, int32_t> weights[] = {{Easy, config.EasyLevelWeight},
                                                           {Normal, config.NormalLevelWeight},
                                                           {Hard, config.HardLevelWeight},
                                                           {SuperHard, config.SuperHardLevelWeight}};
    int32_t total = 0, passed = 0;
    for (const auto& [grade, weight] : weights) total += weight;
    const int32_t drawn = Engine::Random::Current().Int(0, total);
    for (const auto& [grade, weight] : weights)
        if ((passed += weight) > drawn) return grade;
    return Normal;
}

// ---- Scores ------------------------------------------------------------------------------------------

float PrestigeLevelController::ScoreConvertCoeff() const {
    return Config().DishConvertCoeff;
}

int32_t PrestigeLevelController::ConvertServedDishesToScore(const LevelId& level,
                                                            int32_t servedDishes) const {
    const float score = std::ceil(ScoreConvertCoeff() * static_cast<float>(servedDishes));
    return static_cast<int32_t>(
        std::ceil(Owner().Get<StarTournamentController>().GetPrestigeScoreMultiplier(level) * score));
}

// ---- The end of all content --------------------------------------------------------------------------

bool PrestigeLevelController::NeedToShowEndOfContentWindow(const std::string& episodeName) const {
    const auto& shown = LocalState->ShownEpisodes;
    return !episodeName.empty() && !Contains(shown, episodeName) &&
           Owner().Get<ProgressController>().IsAllEpisodesCompleted();
}

void PrestigeLevelController::SetEndlessGameplayWindowAsShown(const std::string& episodeName) {
    if (episodeName.empty() || Contains(LocalState->ShownEpisodes, episodeName)) return;
    LocalState->ShownEpisodes.push_back(episodeName);
    Owner().Save(false);
}

}  // namespace Zadodir
