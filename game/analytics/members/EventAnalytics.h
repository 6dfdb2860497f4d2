// Limited-time events: which ones the player begins, wins and loses.
#pragma once

#include "game/analytics/members/BaseAnalyticsSubController.h"

namespace Zadodir {

class LiveEventAnalyticsSubController : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override { UpdateUserProperties(); }

protected:
    virtual void UpdateUserProperties() = 0;  // also after each level
};

class SubscribersEventAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

class StrikeEventAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

class TournamentsAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

// Each week of the star tournament.
class StarTournamentsAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

// All of it.
class StarPathAnalyticsSubController final : public LiveEventAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;

private:
    void UpdateUserProperties() override;
};

}  // namespace Zadodir
