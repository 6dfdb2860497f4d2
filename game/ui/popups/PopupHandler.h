// A window that a feature offers by itself: when it is due, how much it matters, and how it opens.
//
// Most belong to one manager and need no class of their own:
//
//     ManagerPopup<DailyRewardManager>({.Moments = PopupEventType::SceneOpen,
//                                       .Severity = PopupSeverity::Important,
//                                       .Priority = PopupPriority::DailyReward,
//                                       .IsDue = [](auto& daily) { return daily.CanClaimDailyReward(); },
//                                       .Show = [](auto& daily) { return daily.ShowWindow(); }})
#pragma once

#include <functional>

#include "framework/events/EventBus.h"
#include "game/core/state/GameState.h"
#include "game/ui/UiTypes.h"

namespace Zadodir {

class PopupHandler : public Engine::Referable {
public:
    // Tries again whenever a window has closed, until it isn't due any more or has been shown.
    bool WatchesWindows = false;

    // Fired with itself when it has become due between the moments at which everybody is asked.
    Tarvik::EventBus<Engine::Ref<PopupHandler>> OnEventTrigger;

    virtual PopupEventType EventTypeFlags() const = 0;
    virtual PopupSeverity Severity() const = 0;
    virtual PopupPriority Priority() const = 0;
    virtual int GetTotalPriority() const;  // the highest comes first

    virtual void Init() {}
    virtual void DeInit() {}
    virtual bool ShouldShow() const = 0;
    virtual bool TryShow() = 0;  // whether it counts as shown; if not, the next one has its turn

    static bool TutorialActive();
};

// Never due in a scene without that manager, and never shown over a tutorial.
template <class M>
class ManagerPopup final : public PopupHandler {
public:
    struct Row {
        PopupEventType Moments;
        PopupSeverity Severity;
        PopupPriority Priority;
        std::function<bool(M&)> IsDue, Show;
        std::function<void(M&)> Tell;  // the publisher's statistics of each try
    };
    explicit ManagerPopup(const Row& row) : _row(row) {}

    PopupEventType EventTypeFlags() const override { return _row.Moments; }
    PopupSeverity Severity() const override { return _row.Severity; }
    PopupPriority Priority() const override { return _row.Priority; }
    bool ShouldShow() const override {
        Engine::Ref<M> manager = GameState::TryGetManager<M>(true);
        return manager && _row.IsDue(*manager);
    }
    bool TryShow() override {
        Engine::Ref<M> manager = GameState::TryGetManager<M>(true);
        if (manager && _row.Tell) _row.Tell(*manager);
        return manager && !TutorialActive() && _row.Show(*manager);
    }

private:
    const Row _row;
};

}  // namespace Zadodir
