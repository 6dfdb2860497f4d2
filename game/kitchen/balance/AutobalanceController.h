// Adapts the difficulty of generated levels to the player.
#pragma once

#include <map>

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/balance/generators/AutobalanceSettings.h"

namespace Zadodir {

class AutobalanceInfoProvider;
class BalanceConfigProvider;
class BaseDifficultyProcessor;
enum class BoosterType : int32_t;
struct Booster_Activated;
struct LevelFinished;
struct LevelStarted;

// What AutobalanceController::OverrideDifficulty, which testers set, replaces. Fixed: the difficulty of
// generated levels. PerLevelOnly: the average of SavedDifficulty.
NAMED_ENUM(DifficultyMode, Normal = 0, Fixed = 1, PerLevelOnly = 2)

struct AutobalanceState {
    std::vector<float> SavedDifficulty;  // calculated from levels that were won, the oldest first

    bool HasValidDifficulty() const { return !SavedDifficulty.empty(); }
    float GetDifficulty(float initDifficulty) const;  // the average, or `initDifficulty` if none is saved
    void SaveDifficultyValue(float value, int32_t maxCount);  // keeps at most `maxCount` values
    void OverrideDifficultyValue(float value, int32_t maxCount);

    static void Describe(Engine::Fields<AutobalanceState>& f);
};

class AutobalanceControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, std::unique_ptr<AutobalanceState>> AutobalanceStates;

    static void Describe(Engine::Fields<AutobalanceControllerState>& f);
};

class AutobalanceController final : public StateControllerOf<AutobalanceControllerState, BaseState> {
public:
    explicit AutobalanceController(GameState& owner);
    ~AutobalanceController() override;

    // ---- For the level that opens --------------------------------------------------------------------
    std::unique_ptr<BalanceConfigProvider> GetBalanceConfigProvider(const LevelId& level);
    AutobalanceSettingsProvider GetSettings(const LevelId& level);
    std::optional<DifficultyGenResult> GetDifficultyForLevel(const LevelId& level, int32_t addAttempt);
    // The random seed of a generated level, kept until ForgetChance is called or another level needs one.
    uint64_t GetChance(const LevelId& level);
    void ForgetChance() { _chance.reset(); }

    // ---- For the processors --------------------------------------------------------------------------
    std::shared_ptr<const AutobalanceInfoProvider> GetAutobalanceInfo(const std::string& restaurantName,
                                                                      LevelHandlerType levelType);
    float GetInitDifficulty();  // stands in for the average while SavedDifficulty is empty
    float GetInitDifficultyFromConfig(LevelHandlerType handlerType, const std::string& episodeName) const;
    static std::string GetStateKey(const LevelId& level);
    AutobalanceState* GetState(const std::string& stateKey) const;
    AutobalanceState* GetOrCreateState(const std::string& stateKey);
    BaseDifficultyProcessor* GetProcessor(LevelHandlerType type) const;

    // ---- For testers ---------------------------------------------------------------------------------
    float OverrideDifficulty = -1;
    Zadodir::DifficultyMode DifficultyMode = Zadodir::DifficultyMode::Normal;
    void Cheat_SetDifficulty(float difficulty, const LevelId& level);
    void Cheat_SetDifficultyMode(Zadodir::DifficultyMode mode) { DifficultyMode = mode; }

    void PostLoad() override;
    void TryRefreshConfig() override;

private:
    void OnLevelStarted(const LevelStarted& e);
    void OnLevelFinished(const LevelFinished& e);
    void OnBoosterUsed(const Booster_Activated& e);

    std::map<LevelHandlerType, std::unique_ptr<BaseDifficultyProcessor>> _difficultyProcessors;
    std::map<std::pair<std::string, LevelHandlerType>, std::shared_ptr<const AutobalanceInfoProvider>>
        _autobalanceInfoCache;
    std::optional<std::pair<LevelId, uint64_t>> _chance;
    std::map<BoosterType, int32_t> _usedBoosters;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
