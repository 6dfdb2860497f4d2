// Kitchen levels and what they are played with.
#pragma once

#include "game/analytics/members/BaseAnalyticsSubController.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

struct LevelInfo;

// How often a booster was used in a level.
struct UsedBoosterInfo {
    int32_t ActivatedBoostersAmount = 0;
    int32_t EndlessBoostersAmount = 0;  // for nothing

    int32_t TotalBoostersAmount() const { return ActivatedBoostersAmount + EndlessBoostersAmount; }
};

// Reports each level at its start and its end, with all that made it hard or easy.
class ProgressAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }
    void OnAppPause(bool inPause) override;
    void OnAppQuit() override;

private:
    // The level that runs.
    struct Level {
        LevelId Id;
        bool IsStarted = false;
        bool IsQuitEventSent = false;  // the game was left in its midst, and it may still go on
        bool HasAdBoost = false;
        int32_t GlobalIndex = 0;  // levels finished before it
        int32_t PreLevelBoosts = 0;
        int32_t LoseBoosters = 0, LimitLoseBoosters = 0;  // last chances, after the end and after a limit
        Engine::OrderedMap<BoosterType, UsedBoosterInfo> UsedBoosters;
    };

    void OnLevelStarted(const LevelStarted& e);
    void OnLevelFinished(const LevelFinished& e);
    void IncreaseUsedBoosterAmount(BoosterType type);
    void UpdateUserProperties();

    // What is reported at its end
    void Report(const LevelFinished& e, const LevelInfo& info) const;
    void AddBoosters(AnalyticsEvent::Properties& properties) const;
    void AddUpgrades(AnalyticsEvent::Properties& properties) const;
    void AddOutcome(AnalyticsEvent& event, const LevelFinished& e, const LevelInfo& info) const;

    Level _level;
};

class BoostersAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }

private:
    void UpdateUserProperties();

    bool _levelStarted = false;
};

class EnergyAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }

private:
    void UpdateUserProperties();
    void OnEnergyChanged(const EnergyChanged& e);
    void OnLevelFinished();
};

}  // namespace Zadodir
