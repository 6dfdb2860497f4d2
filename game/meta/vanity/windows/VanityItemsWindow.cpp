#include "game/meta/vanity/windows/VanityItemsWindow.h"

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/lists/ScrollAreaWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void BaseVanityItemsSubWindow::Describe(Engine::Fields<BaseVanityItemsSubWindow>& f) {
    f.Value("grid", &BaseVanityItemsSubWindow::ScrollLayoutTransform).Required();
}

// ---- Tabs --------------------------------------------------------------------------------------------

void VanityItemsFilterTab::Describe(Engine::Fields<VanityItemsFilterTab>& f) {
    f.Base<BaseTab>();
    PARTS(f, SubWindow, Attention);
}

void VanityItemsFilterTab::Init(const Action& onSelected) {
    Unselect();
    BaseTab::Init();
    SubWindow->Hide();
    if (!SubWindow->ShouldShowFilterTab()) return DeInit();
    Owner().SetActive(true);
    _onSelected = onSelected;
    _subscriptions.When(SubWindow->OnItemsRefreshed, this, &VanityItemsFilterTab::UpdateAttention);
}

void VanityItemsFilterTab::DeInit() {
    Owner().SetActive(false);
    _onSelected = {};
    _subscriptions.End();
}

void VanityItemsFilterTab::Select(bool force) {
    if (Selected && !force) return;
    BaseTab::Select(force);
    if (_onSelected) _onSelected(this);
}

void VanityItemsFilterTab::UpdateAttention() {
    Attention->SetActive(SubWindow->ShouldShowAttention());
}

// ---- The window --------------------------------------------------------------------------------------

void VanityItemsWindow::Describe(Engine::Fields<VanityItemsWindow>& f) {
    PARTS(f, UpArrow, DownArrow);
    f.Value("List", &VanityItemsWindow::MessageScroll).Required();
    f.List("tabs", &VanityItemsWindow::FilterTabs).Required();
}

void VanityItemsWindow::Init() {
    ScrollAreaWrapper::TrySetupForChildren(Owner());
    for (const Ref<VanityItemsFilterTab>& tab : FilterTabs) {
        tab->Init({this, &VanityItemsWindow::ChangeFilterTab});
        tab->UpdateAttention();
    }
    ChangeFilterTab(FilterTabs.front());
}

void VanityItemsWindow::ShowWindow(const Engine::Callback<>& hideAction) {
    Init();
    if (hideAction) Controller()->Hidden().Then([hideAction] { hideAction(); });
    Controller()->Show();
}

void VanityItemsWindow::ChangeFilterTab(const Ref<VanityItemsFilterTab>& newTab) {
    if (newTab == _currentFilterTab) return;
    _currentFilterTab = newTab;
    newTab->Select(false);
    for (const Ref<VanityItemsFilterTab>& tab : FilterTabs)
        if (tab != newTab) tab->Unselect();
    if (_currentSubWindow) _currentSubWindow->Hide();
    _currentSubWindow = newTab->SubWindow;
    _currentSubWindow->Show();
    _currentSubWindow->Init();
    UpdateScrollViewLayout();
}

void VanityItemsWindow::UpdateScrollViewLayout() {
    const Ref<Engine::Object> grid = _currentSubWindow->ScrollLayoutTransform;
    MessageScroll->StopMoving();
    MessageScroll->SetContent(grid);
    Engine::Layouts::Current().Rebuild(*grid);
    MessageScroll->SetVerticalPosition(1);
}

void VanityItemsWindow::LateStep() {
    if (!_currentSubWindow) return;
    const float content = _currentSubWindow->ScrollLayoutTransform->LocalRect().Height;
    const float viewport = MessageScroll->Viewport()->LocalRect().Height;
    const bool isLonger = viewport < content * 0.95f;
    UpArrow->SetActive(isLonger && MessageScroll->VerticalPosition() < 0.95f);
    DownArrow->SetActive(isLonger && MessageScroll->VerticalPosition() > 0.1f);
}

void VanityItemsWindow::UpdateUiState(bool isShown) {
    const auto hud = UiManager::Instance();
    if (!isShown || !hud) return BaseWindow::UpdateUiState(isShown);
    hud->ShowOnlyWallet();
}

void VanityItemsWindow::DeInit() {
    for (const Ref<VanityItemsFilterTab>& tab : FilterTabs) {
        tab->DeInit();
        tab->SubWindow->DeInit();
    }
    _currentFilterTab = nullptr;
    _currentSubWindow = nullptr;
}

}  // namespace Zadodir
