// Offers three taps for throwing away to those who lose levels by two.
#pragma once

#include <memory>

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class KitchenWindowsHelper;
struct LevelAttempt_LimitViolated;

class TripleTapManager final : public BaseManager {
public:
    explicit TripleTapManager(std::shared_ptr<KitchenWindowsHelper> windowsHelper);
    void DeInit() override;

    bool ShouldShowTripleTapWindow() const;
    void TryShowTripleTapWindow();

private:
    void OnLimitViolated(const LevelAttempt_LimitViolated& e);

    std::shared_ptr<KitchenWindowsHelper> _windowsHelper;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
