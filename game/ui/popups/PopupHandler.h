// Base of popups, windows that open by themselves.
//
// Most popups belong to one manager and need no class of their own:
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
    // Makes the handler try again whenever a window has closed, until it has been shown or isn't due any more.
    bool WatchesWindows = false;

    // Fired with the handler itself when the popup becomes due. Only heard if EventTypeFlags contains
    // ByEvent.
    Tarvik::EventBus<Engine::Ref<PopupHandler>> OnEventTrigger;

    virtual PopupEventType EventTypeFlags() const = 0;
    virtual PopupSeverity Severity() const = 0;
    virtual PopupPriority Priority() const = 0;
    virtual int GetTotalPriority() const;  // by default Severity plus Priority

    virtual void Init() {}
    virtual void DeInit() {}
    virtual bool ShouldShow() const = 0;
    virtual bool TryShow() = 0;  // false if the popup wasn't shown; another may be tried then

    static bool TutorialActive();
};

// A popup that isn't shown without the manager M, nor during a tutorial.
template <class M>
class ManagerPopup final : public PopupHandler {
public:
    struct Row {
        PopupEventType Moments;
        PopupSeverity Severity;
        PopupPriority Priority;
        std::function<bool(M&)> IsDue, Show;
        std::function<void(M&)> Tell = {};  // called before each attempt to show the popup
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
