// Handlers that end a level after a time or a number of guests.
#pragma once

#include <optional>

#include "engine/core/Referable.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/sound/SoundId.h"

namespace Zadodir {

struct Booster_Activated;
struct Visitor_Spawned;

class BaseLevelTypeHandler : public Engine::Referable {
public:
    virtual void DeInit() = 0;  // can be called more than once
    virtual void Update() {}
    virtual void FireStatus() = 0;
    virtual bool IsLevelActive() const = 0;
};

class TimeLevelTypeHandler final : public BaseLevelTypeHandler {
public:
    static constexpr float StartClockSound = 10;  // seconds before the end

    // No new guests come when less than `visitorsBlockTime` is left. Both times are in seconds.
    TimeLevelTypeHandler(float levelTime, float visitorsBlockTime);

    Tarvik::TimeDelta LevelTimeLeft() const;
    float LevelTime() const { return _levelTime; }
    void DebugSetupLevelTime(float seconds) { _levelTimer.emplace(seconds); }

    void DeInit() override;
    void Update() override;
    void FireStatus() override { PublishStatus(); }
    bool IsLevelActive() const override { return _isLevelActive; }

private:
    float PublishStatus() const;  // returns the seconds left
    void PlayClockSound();
    void StopClockSound();
    void OnBoosterActivated(const Booster_Activated& e);

    const SoundId _clockSound{"Clock"};
    const float _levelTime;
    float _spawnVisitorsBlockTime;
    std::optional<Tarvik::CustomTimer> _levelTimer;
    bool _clockSoundPlaying = false;
    bool _isLevelActive = true;
    Tarvik::Subscriptions _subscriptions;
};

class VisitorsLevelTypeHandler final : public BaseLevelTypeHandler {
public:
    explicit VisitorsLevelTypeHandler(int32_t visitorsAmount);

    int32_t VisitorsAmount() const { return _visitorsAmount; }  // guests who have not ordered yet
    void DebugFreeVisitors();

    void DeInit() override;
    void FireStatus() override;
    bool IsLevelActive() const override { return true; }

private:
    void OnVisitorSpawned(const Visitor_Spawned& e);
    void OnLastVisitorLeft();
    void OnBoosterActivated(const Booster_Activated& e);

    int32_t _visitorsAmount;
    int32_t _initAmount;
    Tarvik::Subscriptions _subscriptions, _lastVisitor;
};

}  // namespace Zadodir
