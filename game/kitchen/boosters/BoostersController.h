// The boosters that the player owns, has unlocked, or can use for free for some time.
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
#include "game/kitchen/boosters/BoosterInfo.h"

namespace Zadodir {

class RewardItem;
struct LevelFinished;

class BoostersControllerState final : public BaseState {
public:
    using Parts = Engine::OrderedMap<BoosterType, int32_t>;

    Parts BoostersPartsAmount;
    Parts TutorialBoostersPartsAmount;  // parts given by tutorials; spent before the other parts
    // Until when each booster is free.
    Engine::OrderedMap<BoosterType, Engine::DateTime> EndlessBoostersTimes;
    std::vector<BoosterType> UnlockedBoosters;
    std::vector<BoosterType> ShownBoosterUnlockAnimations;
    // The booster that an advert has given for one level.
    BoosterType AvailableAdPreLevelBoost = BoosterType::None;
    LevelId AdPreLevelBoostLevel;
    LevelId WaiterEndlessLevelId;  // the level in which the Waiter is free
    LevelId TastyTimeEndlessLevelId;

    static void Describe(Engine::Fields<BoostersControllerState>& f);
};

class BoostersController final : public StateControllerOf<BoostersControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool PostLevelRecommendationEnabled = true;
    // The last booster from an advert that the player has used; the next advert prefers another one.
    BoosterType PreviousAdBoosterType = BoosterType::None;

    // ---- Properties. A booster without a config costs 0, lasts 0 seconds and has one part.
    std::shared_ptr<const BoosterInfo> GetBoosterInfo(BoosterType type) const;
    int32_t GetBoostTime(BoosterType type) const { return InfoOf(type).Time; }  // in seconds
    int32_t BoosterPartsRequired(BoosterType type) const { return InfoOf(type).PartsCount; }
    int32_t GetWholeBoosterCountFromParts(BoosterType type, int32_t partsCount) const;
    float BoosterPartsToBoosterCount(BoosterType type, int32_t partsCount) const;
    int32_t GetSingleBoosterPrice(BoosterType type) const { return InfoOf(type).GetSinglePrice(); }

    // ---- What the player owns
    int32_t GetBoosterPartsAmount(BoosterType type) const;
    int32_t GetBoosterAmount(BoosterType type) const;  // whole boosters
    int32_t GetTutorialPartsAmount(BoosterType type) const;
    bool HasBooster(BoosterType type) const {
        return GetBoosterPartsAmount(type) >= BoosterPartsRequired(type);
    }
    bool TrySpendBoosterParts(BoosterType type);  // spends the parts of one booster
    // Gives back the parts of one booster, of which `tutorialParts` were given by a tutorial.
    void ReturnBoosterParts(BoosterType type, int32_t tutorialParts);
    void AddBoosterParts(BoosterType type, int32_t addAmount, std::string_view source);
    // Adds tutorial parts until they make `amount` boosters, whatever else the player owns.
    void AddBoostersForTutorial(BoosterType type, int32_t amount);
    void SetBoosterPartsAmount(BoosterType type, int32_t partsAmount, std::string_view reason);

    // ---- Boosters that are free until a certain time
    bool IsEndlessBoosterActive(BoosterType type) const;
    bool IsAnyEndlessBoosterActive() const;
    Engine::DateTime GetEndlessBoosterEndTime(BoosterType type) const;
    Tarvik::TimeDelta GetEndlessBoosterTimeDelta(BoosterType type) const;  // the remaining time
    // Boosters stay in this list until CompleteEndlessBooster, even if their time is over.
    std::vector<BoosterType> EndlessBoosters() const;
    void AddEndlessBooster(BoosterType type, Tarvik::TimeDelta timeSpan);
    // Makes the booster free for at least `duration`.
    void AddEndlessBoosterForTutorial(BoosterType type, Tarvik::TimeDelta duration);
    void CompleteEndlessBooster(BoosterType type);

    // ---- Boosters that are free in one level
    void SetInfiniteInLevelBoosterLevel(BoosterType type, const LevelId& level);
    bool IsFreeInLevelBoostActivation(BoosterType type, const LevelId& level) const;

    // ---- Unlocks
    bool IsBoosterUnlocked(BoosterType type) const;
    void UpdateUnlocks();
    void UnlockAllBoosters();
    void UnlockBoostsForReward(const std::vector<std::shared_ptr<RewardItem>>& rewards);
    bool IsBoosterUnlockAnimationShown(BoosterType type) const;
    void ShownBoosterUnlockAnimation(BoosterType type);

    // ---- The booster that an advert gives for one level; None removes it
    BoosterType AvailablePreLevelAdBooster() const { return State->AvailableAdPreLevelBoost; }
    // True if the booster is for the restaurant and the number of `level`. The LevelType may differ.
    bool HasPreLevelAdBooster(const LevelId& level) const;
    void SetPreLevelAdBooster(BoosterType type, const LevelId& targetLevel);

    void PostLoad() override;

private:
    const BoosterInfo& InfoOf(BoosterType type) const;
    Engine::DateTime Now() const;
    bool Unlock(BoosterType type);
    void TellAmount(BoosterType type, int32_t before, std::string_view reason) const;
    void OnLevelFinished(const LevelFinished& e);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
