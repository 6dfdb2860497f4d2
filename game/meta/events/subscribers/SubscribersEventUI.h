// The subscribers event outside of its own window: its icon in the room, and its progress in the window
// before a level.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/kitchen/windows/StartLevelWindowViews.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/ui/hud/EventIconsScrollView.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Zadodir {

struct Window_Hide;
class ButtonWrapper;
class ProgressBar;
class SubscribersEventAssetsHolder;
class TimerView;

// The countdown's position beside a gift box of this `Type`.
struct SubsEventUiTextPositionInfo {
    GiftBoxType Type = GiftBoxType::Small;
    Engine::Vec3 Position;

    static void Describe(Engine::Fields<SubsEventUiTextPositionInfo>& f);
};

class SubscribersEventUI final : public BaseEventIconView {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<TimerView> Timer;
    Engine::Ref<Engine::Image> DefaultIcon, RewardIcon;  // `RewardIcon` is shown while a gift waits
    std::shared_ptr<const SubscribersEventAssetsHolder> AssetsHolder;
    std::vector<SubsEventUiTextPositionInfo> TextPositions;

    void Init() override;
    void SetupStartTime() override;
    void InitIcon();  // for the present step
    void InitTimer();

    static void Describe(Engine::Fields<SubscribersEventUI>& f);

    void Destroyed() override;

private:
    void UpdateView();

    std::optional<Engine::Vec3> _initialTimerPosition;
    Tarvik::Subscriptions _subscriptions;
};

// A mark on the icon while the player hasn't seen the latest step in the event's window.
class SubscribersEventUIAttention final : public Engine::Component {
public:
    void Created() override;
    void Destroyed() override { _subscriptions.End(); }

private:
    void InitAttention();
    void OnEventWindowHidden(const Window_Hide& e);

    Tarvik::Subscriptions _subscriptions;
};

class SubscribersEventProgressWidget final : public BaseStartLevelWindowWidget {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Zadodir::ProgressBar> ProgressBar;
    Engine::Ref<Engine::Text> ProgressBarText;
    Engine::Ref<Zadodir::TimerView> TimerView;
    Engine::Ref<Engine::Image> SubscriberView, RewardView;
    std::shared_ptr<const SubscribersEventAssetsHolder> AssetsHolder;

    bool TryInit() override;

    static void Describe(Engine::Fields<SubscribersEventProgressWidget>& f);

    void Destroyed() override { _subscriptions.End(); }

private:
    void Deinit();

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
