// Limited-time events: which ones the player begins, wins and loses.
#pragma once

#include "game/analytics/members/BaseAnalyticsSubController.h"

namespace Zadodir {

struct BaseEventInfo;
enum class SubEventStateEnum : int32_t;

class LiveEventAnalyticsSubController : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }

protected:
    explicit LiveEventAnalyticsSubController(const char* eventType) : EventType(eventType) {}

    virtual void UpdateUserProperties() = 0;  // also after each level
    AnalyticsEvent Describe(const char* eventName, const BaseEventInfo& info) const;
    void LogEnd(const BaseEventInfo& info, bool isWon, float closeness) const;

    const char* const EventType;
};

class SubscribersEventAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    SubscribersEventAnalyticsSubController() : LiveEventAnalyticsSubController("subscribers_event") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
    void OnEventStatusChanged(const SubEventStateEnum& newState);
};

class StrikeEventAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    StrikeEventAnalyticsSubController() : LiveEventAnalyticsSubController("strike_event") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

class TournamentsAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    TournamentsAnalyticsSubController() : LiveEventAnalyticsSubController("tournament") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

// Each week of the star tournament.
class StarTournamentsAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    StarTournamentsAnalyticsSubController() : LiveEventAnalyticsSubController("star_tournament") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

// All of it.
class StarPathAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    StarPathAnalyticsSubController() : LiveEventAnalyticsSubController("star_path") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

}  // namespace Zadodir
