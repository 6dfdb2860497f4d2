/*
 * Lays out HUD groups whose elements also slide by themselves. The layout components work only
 * during UpdateLayout; afterwards each element remembers its new place as its shown position and
 * goes back to its hide offset. Elements find their group above them, or get it from AttachTo, and
 * ask it for a new layout when they are enabled or disabled.
 */
#include "game/ui/hud/BaseLayoutUI.h"

#include "engine/platform/Console.h"
#include "engine/ui/Layout.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using namespace Engine;

// ---- Groups ------------------------------------------------------------------------------------------

void BaseLayoutUI::Describe(Fields<BaseLayoutUI>& f) {
    f.Value("layout", &BaseLayoutUI::Layout);
    f.Value("size_fitter", &BaseLayoutUI::SizeFitter);
}

void BaseLayoutUI::Created() {
    CommonUIElement::Created();
    if (!Layout) Layout = Get<LayoutGroup>();
    if (!SizeFitter && Layout) SizeFitter = Layout->Get<ContentSizeFitter>();
}

void BaseLayoutUI::UpdateLayout() {
    if (!Layout) return Console::Error("A HUD group has no layout", Owner().Path());
    if (!IsActive()) return;
    const auto enable = [this](bool enabled) {
        Layout->SetEnabled(enabled);
        if (SizeFitter) SizeFitter->SetEnabled(enabled);
    };
    // Otherwise a hidden element that the layout doesn't place would take its hidden position as the shown
    // one in UpdateUiPositions.
    for (const Ref<BaseUI>& ui : Layout->Owner().AllBelow<BaseUI>()) ui->StandAsShown();
    // The layout stays off between updates, so that it doesn't pull sliding elements back into
    // their places.
    enable(true);
    Layouts::Current().Rebuild(Layout->Owner());
    // Has to follow the rebuild and precede the next slide step, as it takes the positions the
    // layout has just given.
    UpdateUiPositions();
    enable(false);
}

void BaseLayoutUI::UpdateUiPositions() {
    for (const Ref<BaseUI>& ui : Layout->Owner().AllBelow<BaseUI>()) ui->ResetStartLocalPosition();
}

void ScrollLayoutUI::Describe(Fields<ScrollLayoutUI>& f) {
    f.Base<BaseLayoutUI>();
    f.Value("scroll_mask", &ScrollLayoutUI::ScrollMask);
}

void ScrollLayoutUI::UpdateLayout() {
    BaseLayoutUI::UpdateLayout();
    if (ScrollMask) ScrollMask->Init();
}

// ---- Elements ----------------------------------------------------------------------------------------

Ref<BaseLayoutUI> BaseLayoutElementUI::Group() {
    if (!_baseLayoutUI) _baseLayoutUI = Owner().GetAbove<BaseLayoutUI>();
    return _baseLayoutUI;
}

void BaseLayoutElementUI::Init() {
    Group();
    BaseUI::Init();
}

void BaseLayoutElementUI::AttachTo(BaseLayoutUI& layoutUI) {
    // Set before Init and Enabled, which would otherwise search the parents for a group.
    _baseLayoutUI = &layoutUI;
    Owner().SetParent(&layoutUI.Layout->Owner());
    Init();
    if (IsShown()) Enabled();
}

void BaseLayoutElementUI::Enabled() {
    if (!Group()) return Hide(true);
    // An element that appears while a window is open starts hidden. It still takes part in the
    // layout below, so its place is ready when it slides in.
    if (WindowManager::Exists() && WindowManager::Current().CurrentWindow()) Hide(true);
    _baseLayoutUI->UpdateLayout();
}

void BaseLayoutElementUI::Disabled() {
    // Uses only a group already found; the others close the gap.
    if (_baseLayoutUI) _baseLayoutUI->UpdateLayout();
}

}  // namespace Zadodir
