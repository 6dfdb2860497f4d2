// The icon of the subscribers event in the room, and its progress in StartLevelWindow.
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

// The position of the icon's timer while a gift of this `Type` can be collected.
struct SubsEventUiTextPositionInfo {
    GiftBoxType Type = GiftBoxType::Small;
    Engine::Vec3 Position;

    static void Describe(Engine::Fields<SubsEventUiTextPositionInfo>& f);
};

class SubscribersEventUI final : public BaseEventIconView {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<TimerView> Timer;
    // `RewardIcon` is shown while a gift can be collected.
    Engine::Ref<Engine::Image> DefaultIcon, RewardIcon;
    std::shared_ptr<const SubscribersEventAssetsHolder> AssetsHolder;
    std::vector<SubsEventUiTextPositionInfo> TextPositions;

    void Init() override;
    void SetupStartTime() override;
    void InitIcon();
    void InitTimer();

    static void Describe(Engine::Fields<SubscribersEventUI>& f);

private:
    void UpdateView();
    void ShowTimer();

    std::optional<Engine::Vec3> _initialTimerPosition;
    Tarvik::Subscriptions _subscriptions;
};

// Marks the icon when the event is new, or when the player has reached a step and not opened the event's
// window since.
class SubscribersEventUIAttention final : public Engine::Component {
public:
    void Created() override;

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

private:
    void Deinit();

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
