// For players who lose levels by throwing food away: suggests three taps for it instead of two.
#pragma once

#include <memory>

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

struct LevelAttempt_LimitViolated;

class TripleTapManager final : public SceneManager<TripleTapManager> {
public:
    TripleTapManager();

    bool ShouldShowTripleTapWindow() const;
    void TryShowTripleTapWindow();

private:
    void OnLimitViolated(const LevelAttempt_LimitViolated& e);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
