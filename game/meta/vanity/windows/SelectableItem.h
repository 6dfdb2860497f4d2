// A selectable cell for an avatar, a frame or a visitor.
#pragma once

#include "engine/core/Callback.h"
#include "game/core/basics/GameComponent.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;

struct SelectableItemState {
    bool Picked = false;  // worn by the player, or invited as a visitor
    bool IsNew = false;
    bool Selected = false;  // chosen in the window; another item may be `Picked`
    bool Locked = false;
    bool Enabled = true;
};

class BaseVanityWindowSelectableItem : public Engine::Component {
public:
    Engine::Ref<Engine::Object> NewIcon, SelectedIcon;
    Engine::Ref<Engine::Image> SelectionCircle;
    std::shared_ptr<const Engine::Sprite> SelectedSprite, CurrentSprite;  // for `SelectionCircle`
    Engine::Ref<ButtonWrapper> SelectButton;
    Engine::Ref<Engine::Object> LockIcon, PremiumIcon;
    Engine::Ref<Engine::Image> Back, LockBack;

    const SelectableItemState& State() const { return _state; }
    virtual void SetSelected(bool selected);
    virtual void SetupLockState(bool locked);

    static void Describe(Engine::Fields<BaseVanityWindowSelectableItem>& f);

protected:
    void Setup(const SelectableItemState& state);
    void SetupBack(const std::shared_ptr<const Engine::Sprite>& special);  // null: the sprite of the template
    virtual void OnClick();

    virtual bool IsPremium() const = 0;
    virtual void SetItemAsViewed() = 0;
    virtual Engine::Image& Picture() const = 0;
    virtual void TellClick() = 0;

private:
    SelectableItemState _state;
    std::shared_ptr<const Engine::Sprite> _usualBack;
};

template <class T>
class SelectableItemOf : public BaseVanityWindowSelectableItem {
public:
    using Key = T;
    using Action = Engine::Callback<const T&>;

    const T& Item() const { return _item; }
    virtual void Setup(const T& item, const SelectableItemState& state, const Action& onClick) {
        _item = item;
        if (onClick) _onClick = onClick;
        BaseVanityWindowSelectableItem::Setup(state);
    }

private:
    void TellClick() override {
        if (_onClick) _onClick(_item);
    }

    T _item{};
    Action _onClick;
};

}  // namespace Zadodir
