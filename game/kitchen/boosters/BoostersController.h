// The boosters that the player owns, may use, or has for nothing for a while.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/time/KeptAside.h"
#include "game/kitchen/boosters/BoosterInfo.h"

namespace Zadodir {

class RewardItem;
struct LevelFinished;

class BoostersControllerState final : public BaseState {
public:
    using Parts = Engine::OrderedMap<BoosterType, int32_t>;

    Parts BoostersPartsAmount;
    Parts TutorialBoostersPartsAmount;                                       // spent first
    Engine::OrderedMap<BoosterType, Engine::DateTime> EndlessBoostersTimes;  // their ends
    Engine::OrderedMap<BoosterType, Engine::DateTime> EndlessBoostersStarts;
    // As it was by another date.
    Engine::OrderedMap<BoosterType, std::vector<PaidTime>> EndlessBoostersAsides;
    std::vector<BoosterType> UnlockedBoosters;  // each once
    std::vector<BoosterType> ShownBoosterUnlockAnimations;
    BoosterType AvailableAdPreLevelBoost = BoosterType::None;  // from an advert, for one level
    LevelId AdPreLevelBoostLevel;
    LevelId WaiterEndlessLevelId;  // where a booster costs nothing
    LevelId TastyTimeEndlessLevelId;

    static void Describe(Engine::Fields<BoostersControllerState>& f);
};

class BoostersController final : public StateControllerOf<BoostersControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool PostLevelRecommendationEnabled = true;
    BoosterType PreviousAdBoosterType = BoosterType::None;  // so that the next advert gives another one

    // ---- What it is. A booster without a record costs and lasts nothing, and one part is a whole one.
    std::shared_ptr<const BoosterInfo> GetBoosterInfo(BoosterType type) const;  // or none
    int32_t GetBoostTime(BoosterType type) const { return InfoOf(type).Time; }  // in seconds
    int32_t BoosterPartsRequired(BoosterType type) const { return InfoOf(type).PartsCount; }
    int32_t GetWholeBoosterCountFromParts(BoosterType type, int32_t partsCount) const;
    float BoosterPartsToBoosterCount(BoosterType type, int32_t partsCount) const;
    int32_t GetSingleBoosterPrice(BoosterType type) const { return InfoOf(type).GetSinglePrice(); }

    // ---- What the player owns
    int32_t GetBoosterPartsAmount(BoosterType type) const;
    int32_t GetBoosterAmount(BoosterType type) const;  // whole ones
    int32_t GetTutorialPartsAmount(BoosterType type) const;
    bool HasBooster(BoosterType type) const {
        return GetBoosterPartsAmount(type) >= BoosterPartsRequired(type);
    }
    bool TrySpendBoosterParts(BoosterType type);  // those of one booster
    // What was spent for one, so many of it from a tutorial.
    void ReturnBoosterParts(BoosterType type, int32_t tutorialParts);
    void AddBoosterParts(BoosterType type, int32_t addAmount, std::string_view source);
    // So that the player has at least so many for a tutorial.
    void AddBoostersForTutorial(BoosterType type, int32_t amount);
    void SetBoosterPartsAmount(BoosterType type, int32_t partsAmount, std::string_view reason);

    // ---- For nothing, until a moment
    bool IsEndlessBoosterActive(BoosterType type) const;
    bool IsAnyEndlessBoosterActive() const;
    Engine::DateTime GetEndlessBoosterEndTime(BoosterType type) const;
    Tarvik::TimeDelta GetEndlessBoosterTimeDelta(BoosterType type) const;  // that is left
    std::vector<BoosterType> EndlessBoosters() const;                      // also those just run out
    void KeepWithinTime();  // the clock may have been wrong, or is so now
    void AddEndlessBooster(BoosterType type, Tarvik::TimeDelta timeSpan);
    void AddEndlessBoosterForTutorial(BoosterType type, Tarvik::TimeDelta duration);  // at least so long
    void CompleteEndlessBooster(BoosterType type);

    // ---- For nothing, in a level
    void SetInfiniteInLevelBoosterLevel(BoosterType type, const LevelId& level);
    bool IsFreeInLevelBoostActivation(BoosterType type, const LevelId& level) const;

    // ---- Unlocks
    bool IsBoosterUnlocked(BoosterType type) const;
    void UpdateUnlocks();
    void UnlockAllBoosters();
    void UnlockBoostsForReward(const std::vector<std::shared_ptr<RewardItem>>& rewards);
    bool IsBoosterUnlockAnimationShown(BoosterType type) const;
    void ShownBoosterUnlockAnimation(BoosterType type);

    // ---- The one that an advert gives for a level; None takes it back
    BoosterType AvailablePreLevelAdBooster() const { return State->AvailableAdPreLevelBoost; }
    bool HasPreLevelAdBooster(const LevelId& level) const;  // whatever kind of level it has become meanwhile
    void SetPreLevelAdBooster(BoosterType type, const LevelId& targetLevel);

    void PostLoad() override;
    void Reset() override;

private:
    const BoosterInfo& InfoOf(BoosterType type) const;
    Engine::DateTime Now() const;
    PaidTime EndlessBooster(BoosterType type) const;
    void SetEndlessBooster(BoosterType type, const PaidTime& time);
    bool Unlock(BoosterType type);  // true when it was locked
    void TellAmount(BoosterType type, int32_t before, std::string_view reason) const;
    void OnLevelFinished(const LevelFinished& e);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
