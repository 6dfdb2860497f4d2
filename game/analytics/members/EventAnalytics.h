// Controllers that report on limited-time events, such as tournaments.
#pragma once

#include "game/analytics/members/BaseAnalyticsSubController.h"

namespace Zadodir {

enum class StarTournamentStateEnum : int32_t;
enum class StrikeEventStateEnum : int32_t;
enum class SubEventStateEnum : int32_t;
enum class TournamentStateEnum : int32_t;

class LiveEventAnalyticsSubController : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }

protected:
    explicit LiveEventAnalyticsSubController(const char* eventType) : EventType(eventType) {}

    virtual void UpdateUserProperties() = 0;
    void LogStart(const std::string& eventId, Engine::DateTime startTime) const;
    void LogEnd(const std::string& eventId, Engine::DateTime startTime, bool isWon, float closeness) const;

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
    void OnEventStatusChanged(const StrikeEventStateEnum& newState);
};

class TournamentsAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    TournamentsAnalyticsSubController() : LiveEventAnalyticsSubController("tournament") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
    void OnEventStatusChanged(const TournamentStateEnum& newState);
};

// Reports the short tournaments within a star tournament.
class StarTournamentsAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    StarTournamentsAnalyticsSubController() : LiveEventAnalyticsSubController("star_tournament") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
    void OnEventStatusChanged(const TournamentStateEnum& newState);
};

// Reports a star tournament as a whole.
class StarPathAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    StarPathAnalyticsSubController() : LiveEventAnalyticsSubController("star_path") {}
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
    void OnEventStatusChanged(const StarTournamentStateEnum& newState);
};

}  // namespace Zadodir
