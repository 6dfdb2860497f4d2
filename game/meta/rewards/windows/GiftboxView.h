// Gifts in the windows of tournaments. Each shows whether it is still to be earned, ready to be opened, or
// opened.
#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Enum.h"
#include "engine/object/Component.h"

namespace Zadodir {

class ButtonWrapper;
class UiSkeletonWrapper;

NAMED_ENUM(GiftboxState, Unavailable = 0, Available = 1, Opened = 2)

class BaseGiftboxView : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> Button;

    GiftboxState State() const { return _state; }
    virtual void Setup(GiftboxState state, Engine::Callback<> onClickAction);

    static void Describe(Engine::Fields<BaseGiftboxView>& f);

private:
    Engine::Callback<> _onClickAction;
    GiftboxState _state = GiftboxState::Unavailable;
};

class AnimatedGiftboxView final : public BaseGiftboxView {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;
    std::string IdleState, AvailableState;  // names of animations
    bool PlayIdleAnimation = false;         // false: the animation stands still until the gift can be opened
    Engine::Ref<Engine::Object> EarnedMark;
    Engine::Ref<Engine::Object> ReceivedStateObject;

    void Setup(GiftboxState state, Engine::Callback<> onClickAction) override;

    static void Describe(Engine::Fields<AnimatedGiftboxView>& f);
};

class StaticGiftBoxView final : public BaseGiftboxView {
public:
    Engine::Ref<Engine::Object> UnavailableView, AvailableView, OpenedView;

    void Setup(GiftboxState state, Engine::Callback<> onClickAction) override;

    static void Describe(Engine::Fields<StaticGiftBoxView>& f);
};

}  // namespace Zadodir
