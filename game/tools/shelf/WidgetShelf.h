// Components of the scene Widgets, which shows the game's shared widgets.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class BaseTab;
class ButtonWrapper;
class CurrencyUI;
class LockView;
class PaginationCreator;
class ProgressBar;
class RadialProgressBar;
class ScrollAreaMask;
class TimerView;
class ToggleSwitch;

// A button that opens another scene.
class ShelfDoor final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfDoor>& f);
    void Started() override;

private:
    void Go();

    std::string _scene;
};

class WidgetShelf final : public Engine::Component {
public:
    static void Describe(Engine::Fields<WidgetShelf>& f);
    void Started() override;
    void Step() override;
    void Destroyed() override;

private:
    void Earn();
    void OpenLock();
    void HideHud();

    std::vector<Engine::Ref<BaseTab>> _tabs;
    std::vector<Engine::Ref<ToggleSwitch>> _switches;
    Engine::Ref<PaginationCreator> _pages;
    Engine::Ref<ProgressBar> _progress;
    Engine::Ref<TimerView> _timer;
    Engine::Ref<ScrollAreaMask> _list;
    Engine::Ref<RadialProgressBar> _cake;
    Engine::Ref<CurrencyUI> _coins;
    Engine::Ref<LockView> _lock;
    Engine::Ref<ButtonWrapper> _earnButton, _openButton, _hideButton;
    float _fill = 0;
};

}  // namespace Zadodir
