// Rows and columns in the HUD whose elements can slide off the screen.
#pragma once

#include "game/ui/hud/BaseUI.h"

namespace Engine {
class ContentSizeFitter;
class LayoutGroup;
}  // namespace Engine

namespace Zadodir {

class ScrollAreaMask;

class BaseLayoutUI : public CommonUIElement {
public:
    Engine::Ref<Engine::LayoutGroup> Layout;
    Engine::Ref<Engine::ContentSizeFitter> SizeFitter;

    virtual void UpdateLayout();
    void UpdateUiPositions();  // takes the elements' current positions as their shown positions

    static void Describe(Engine::Fields<BaseLayoutUI>& f);

    void Created() override;
    void Started() override { UpdateLayout(); }
};

class ScrollLayoutUI : public BaseLayoutUI {
public:
    Engine::Ref<ScrollAreaMask> ScrollMask;

    void UpdateLayout() override;

    static void Describe(Engine::Fields<ScrollLayoutUI>& f);
};

// An element of a row or column in the HUD.
class BaseLayoutElementUI : public BaseUI {
public:
    void Init() override;
    void AttachTo(BaseLayoutUI& layoutUI);

    void Enabled() override;
    void Disabled() override;

private:
    Engine::Ref<BaseLayoutUI> Group();

    Engine::Ref<BaseLayoutUI> _baseLayoutUI;
};

}  // namespace Zadodir
