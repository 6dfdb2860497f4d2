// Controllers that report on kitchen levels, boosters and energy.
#pragma once

#include "game/analytics/members/BaseAnalyticsSubController.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

struct LevelInfo;

struct UsedBoosterInfo {
    int32_t ActivatedBoostersAmount = 0;
    int32_t EndlessBoostersAmount = 0;  // uses while the booster was endless

    int32_t TotalBoostersAmount() const { return ActivatedBoostersAmount + EndlessBoostersAmount; }
};

// Reports how levels start and end, and how far the player has come.
class ProgressAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }
    void OnAppPause(bool inPause) override;
    void OnAppQuit() override;

private:
    struct Level {
        LevelId Id;
        bool IsStarted = false;
        bool IsQuitEventSent = false;  // the level was reported as left when the app was paused or closed
        bool HasAdBoost = false;
        int32_t GlobalIndex = 0;  // how many normal levels the player had finished when this one started
        int32_t PreLevelBoosts = 0;
        // How many last chances the player took: `LimitLoseBoosters` after breaking a limit of the level,
        // `LoseBoosters` in all other cases.
        int32_t LoseBoosters = 0, LimitLoseBoosters = 0;
        Engine::OrderedMap<BoosterType, UsedBoosterInfo> UsedBoosters;
    };

    void OnLevelStarted(const LevelStarted& e);
    void OnLevelFinished(const LevelFinished& e);
    void IncreaseUsedBoosterAmount(BoosterType type);
    void UpdateUserProperties();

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
