// Activates boosters in a level, ends them when their time is over, and recommends one.
#pragma once

#include <map>

#include "framework/app/AsyncUpdater.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseManager.h"
#include "game/kitchen/boosters/BoostersController.h"

namespace Zadodir {

class CallbackTimer;
class KitchenStarter;
struct LevelInfo;

class BoosterManager final : public SceneManager<BoosterManager> {
public:
    // `currentLevel` is the level for which IsFreeInLevelBoostActivation answers.
    explicit BoosterManager(const LevelId& currentLevel);
    BoosterManager(const LevelId& currentLevel, KitchenStarter& starter);
    ~BoosterManager() override;

    // ---- In the level
    bool IsBoosterActive(BoosterType type) const;
    bool IsInLevelBoost(BoosterType type) const { return IsInLevelBooster(type); }
    bool IsAdditionalBoost(BoosterType type) const { return IsAdditionalBooster(type); }
    bool IsFreeNow(BoosterType type) const;
    // TryUseBooster takes one of the player's boosters, unless it is free now. UseFreeBooster and
    // ActivateBooster take none. All three return false if nothing was activated.
    bool TryUseBooster(BoosterType type);
    bool UseFreeBooster(BoosterType type) { return ActivateBooster(type); }
    bool ActivateBooster(BoosterType type);
    void PauseInGameBooster(BoosterType type) { SetPaused(type, true); }
    void ResumeInGameBooster(BoosterType type) { SetPaused(type, false); }

    // ---- What the player has
    bool HasBooster(BoosterType type) const { return Boosters().HasBooster(type); }
    int32_t GetBoosterAmount(BoosterType type) const { return Boosters().GetBoosterAmount(type); }
    int32_t GetWholeBoosterCountFromParts(BoosterType type, int32_t partsCount) const {
        return Boosters().GetWholeBoosterCountFromParts(type, partsCount);
    }
    bool IsBoosterUnlocked(BoosterType type) const { return Boosters().IsBoosterUnlocked(type); }
    bool IsBoosterUnlockShown(BoosterType type) const {
        return Boosters().IsBoosterUnlockAnimationShown(type);
    }
    void ShownBoosterUnlock(BoosterType type) { Boosters().ShownBoosterUnlockAnimation(type); }
    bool IsEndlessBooster(BoosterType type) const { return Boosters().IsEndlessBoosterActive(type); }
    Tarvik::TimeDelta GetEndlessBoosterTimeDelta(BoosterType type) const {
        return Boosters().GetEndlessBoosterTimeDelta(type);
    }
    void AddEndlessBooster(BoosterType type, Tarvik::TimeDelta timeSpan) {
        Boosters().AddEndlessBooster(type, timeSpan);
    }
    void AddEndlessBoosterForTutorial(BoosterType type, Tarvik::TimeDelta duration) {
        Boosters().AddEndlessBoosterForTutorial(type, duration);
    }
    void SetInfiniteInLevelBoosterLevel(BoosterType type, const LevelId& level) {
        Boosters().SetInfiniteInLevelBoosterLevel(type, level);
    }
    bool IsFreeInLevelBoostActivation(BoosterType type) const {
        return Boosters().IsFreeInLevelBoostActivation(type, _currentLevel);
    }
    BoosterType GetCurrentPreLevelAdBoost() const { return Boosters().AvailablePreLevelAdBooster(); }
    bool HasAdBoosterForLevel(BoosterType type, const LevelId& level) const;

    // ---- Properties
    static bool CanHelpIn(BoosterType type, const LevelId& level);
    int32_t GetInLevelBoosterDuration(BoosterType type) const { return Boosters().GetBoostTime(type); }
    int32_t GetBoosterPackPrice(BoosterType type, bool isMomentOfNeed) const;
    int32_t GetBoosterPackCount(BoosterType type, bool isMomentOfNeed) const;
    int32_t GetBoosterPartsAmountToBuy(BoosterType type, bool isMomentOfNeed) const;
    const std::vector<BoosterInfo>& AllBoosters() const;
    Engine::DateTime CurrentTime() const;

    // ---- Offers
    void ShowBoosterWindow(BoosterType type, bool isMomentOfNeed);
    // Depends on ProgressController::LastLoseReason and on the present level.
    BoosterType GetRecommendedBooster() const;
    // Prefers the booster that the level's config recommends.
    static BoosterType GetRecommendedBooster(const LevelInfo& level);
    bool ShouldShowPostLevelRecommendation() const;
    void TryShowPostLevelRecommendWindow();

private:
    static BoostersController& Boosters();
    void StartInLevelBooster(BoosterType type);
    void EndInLevelBooster(BoosterType type);
    void SetPaused(BoosterType type, bool isPaused);
    void CheckEndlessBoosters();

    LevelId _currentLevel;
    Engine::Ref<KitchenStarter> _starter;
    std::map<BoosterType, Engine::Owned<CallbackTimer>> _timers;
    Tarvik::IntervalAsyncUpdater _endlessCheck;
};

}  // namespace Zadodir
