// Managers that know the scene's present level: the one that is played, or the next one to play.
#pragma once

#include <memory>
#include <vector>

#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class ILoseByLimitFixable;
struct KitchenBalance;
struct LevelInfo;
struct LevelTargetInfo;
struct PrestigeLevelChanged;
struct RewardItemInfo;
struct UpdateProgress;

class BaseLevelManager : public SceneManager<BaseLevelManager> {
public:
    LevelId CurrentLevelId;

    explicit BaseLevelManager(const LevelId& currentLevel);

    std::shared_ptr<const LevelInfo> CurrentLevelInfo() const { return GetLevelInfoById(CurrentLevelId); }
    std::shared_ptr<const LevelInfo> GetLevelInfoById(const LevelId& levelId) const;
    std::shared_ptr<const Zadodir::KitchenBalance> KitchenBalance() const;

    virtual void StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters);
    bool CanStartLevel(const LevelId& level) const;
    bool IsLevelHasUserControlledUpgrades(const LevelId& level) const;
    bool ShouldWarnOnLeave() const;

    void ShowStartLevelWindow();
    void ShowStartLevelWindowWithRecommendation(BoosterType boosterType);
    void ShowSettingsWindow();

protected:
    virtual void OnUpdateProgress(const UpdateProgress& e);

    Tarvik::Subscriptions _subscriptions;
};

class KitchenLevelManager : public BaseLevelManager {
public:
    static Engine::Ref<KitchenLevelManager> Instance() { return FindManager<KitchenLevelManager>(); }

    LevelId PreviousLevelId;  // the level that was just won, if the current level is already the next one

    using BaseLevelManager::BaseLevelManager;

    std::shared_ptr<const LevelTargetInfo> TargetInfo() const;
    Zadodir::LevelType LevelType() const;
    int32_t VisitorsAmount() const;
    bool IsLevelLimitActive(LevelLimitType type) const;
    bool CanContinue() const;
    int32_t TaskPoints() const;
    std::shared_ptr<const LevelInfo> PreviousLevelInfo() const { return GetLevelInfoById(PreviousLevelId); }

    bool TryShowLeaveWarning(const LevelId& level, BoosterType suggestedBooster,
                             Engine::Ref<ILoseByLimitFixable> fixable, LevelLimitType limit);
    void ExitLevel();
    void ReplayLevel(const std::vector<BoosterType>& activeBoosters) {
        StartLevel(CurrentLevelId, activeBoosters);
    }

protected:
    void OnUpdateProgress(const UpdateProgress& e) override;
};

class PrestigeKitchenLevelManager final : public KitchenLevelManager {
public:
    static Engine::Ref<PrestigeKitchenLevelManager> Instance() {
        return FindManager<PrestigeKitchenLevelManager>();
    }

    explicit PrestigeKitchenLevelManager(const LevelId& currentLevel);

    const std::vector<RewardItemInfo>& WinRewards() const;
    int32_t ConvertDishesToScore(int32_t dishes) const;
    void OnPrestigeLevelCompleted(const LevelId& level, int32_t score);

private:
    void OnPrestigeLevelChanged(const PrestigeLevelChanged& e);
};

}  // namespace Zadodir
