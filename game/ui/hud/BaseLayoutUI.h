// Rows and columns in the HUD. They place their elements only when something comes or goes and are switched
// off otherwise, so that the elements can slide.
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
    Engine::Ref<Engine::ContentSizeFitter> SizeFitter;  // may be absent

    virtual void UpdateLayout();
    void UpdateUiPositions();  // the elements are shown where they stand now

    static void Describe(Engine::Fields<BaseLayoutUI>& f);

    void Created() override;
    void Started() override { UpdateLayout(); }
};

// One that can be scrolled.
class ScrollLayoutUI : public BaseLayoutUI {
public:
    Engine::Ref<ScrollAreaMask> ScrollMask;  // may be absent

    void UpdateLayout() override;

    static void Describe(Engine::Fields<ScrollLayoutUI>& f);
};

// An element of such a group. One that comes while a window is open comes hidden.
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
