// Controllers that report what the player owns, buys and achieves.
#pragma once

#include "game/analytics/members/BaseAnalyticsSubController.h"
#include "game/messages/EconomyEvents.h"

namespace Zadodir {

class BalanceAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    // If `Enabled` is set, each change of coins and gems is sent as an event, except those from the ignored
    // sources.
    static inline bool Enabled = false;
    static inline std::vector<std::string> SoftReceivedIgnoreSources, HardReceivedIgnoreSources;

    void Init(AnalyticsController& owner) override;
    void PostInit() override;

private:
    void UpdateUserProperties();
    void OnBalanceChanged(const CurrencyChanged& e);
};

class UpgradesAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
};

class EpisodeProgressAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
};

class BlogAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
};

class PurchasesAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override;
};

class VanityAnalyticsSubController final : public BaseAnalyticsSubController {
public:
    void Init(AnalyticsController& owner) override;
    void PostInit() override {}
};

}  // namespace Zadodir
