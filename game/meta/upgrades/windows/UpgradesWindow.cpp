#include "game/meta/upgrades/windows/UpgradesWindow.h"

#include "engine/assets/Template.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeDialogHandler.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/windows/UpgradeItem.h"
#include "game/meta/upgrades/windows/UpgradePanel.h"
#include "game/meta/upgrades/windows/UpgradeViews.h"
#include "game/meta/upgrades/windows/UpgradesPuzzle.h"
#include "game/publisher/VelkManager.h"
#include "game/tutorial/CustomTutorialViews.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/lists/ScrollAreaWrapper.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;
using Tarvik::EventManager;

// ---- UpgradesChoice ----------------------------------------------------------------------------------

UpgradeManager::Infos UpgradesChoice::GetList(const UpgradeManager& upgrades) {
    Infos list = upgrades.GetUpgradesInfo();
    // Of upgrades with the same `OpenLevel`, those of the group `Time` come first.
    std::ranges::stable_sort(list, {}, [&](const UpgradeManager::Info& each) {
        return std::pair(each->OpenLevel, !upgrades.CheckGroup(each, UpgradesGroup::Time));
    });
    return list;
}

static bool CanBeBought(const UpgradeManager& upgrades, const UpgradeManager::Info& upgrade) {
    return upgrades.IsUpgradeOpened(upgrade) && !upgrades.IsMaxUpgradeLevel(upgrade->Name);
}

UpgradesGroup UpgradesChoice::GetGroup(const UpgradeManager& upgrades, const Infos& list) {
    using enum UpgradesGroup;
    for (UpgradesGroup group : {Recommended, Money, Time})
        for (const UpgradeManager::Info& upgrade : list)
            if (upgrades.CheckGroup(upgrade, group) && CanBeBought(upgrades, upgrade)) return group;
    return Money;
}

std::optional<UpgradesChoice::Item> UpgradesChoice::GetItem(const UpgradeManager& upgrades,
                                                            const Infos& visible) {
    if (visible.empty()) return {};
    // What is already on its way comes last.
    const auto rank = [&](size_t i) {
        return std::pair(upgrades.IsCompleteDelivery(visible[i]->Name), visible[i]->OpenLevel);
    };
    std::optional<size_t> best;
    for (size_t i = 0; i < visible.size(); ++i)
        if (CanBeBought(upgrades, visible[i]) && (!best || rank(i) > rank(*best))) best = i;
    return Item{best.value_or(0), best.has_value()};
}

// ---- Tabs --------------------------------------------------------------------------------------------

void UpgradeFilterTab::Describe(Engine::Fields<UpgradeFilterTab>& f) {
    f.Base<BaseTab>();
    f.Value("group", &UpgradeFilterTab::UpgradesGroup);
    PARTS(f, Attention);
}

void UpgradeFilterTab::Select(bool force) {
    if (Selected && !force) return;
    BaseTab::Select(force);
    EventManager::Fire(Upgrade_FilterTabSelected{UpgradesGroup});
}

void UpgradeFilterTab::UpdateTabAttention() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    Attention->SetActive(std::ranges::any_of(
        upgrades->GetUpgradesInfo(UpgradesGroup), [&](const UpgradeManager::Info& upgrade) {
            return upgrades->IsUpgradeOpened(upgrade) &&
                   !upgrades->IsShown(UpgradeMark::UpgradeInWindow, upgrade->Name);
        }));
}

// ---- UpgradesWindow ----------------------------------------------------------------------------------

void UpgradesWindow::Describe(Engine::Fields<UpgradesWindow>& f) {
    PARTS(f, Items, UpgradePanel, UpgradeDialogHandler, UpgradesRoot, UpgradesPuzzleRoot, UpgradesPuzzleTab);
    f.Value("TutorialDialog", &UpgradesWindow::TutorialUpgradeDialogHandler);
    f.List("tabs", &UpgradesWindow::UpgradeFilterTabs).Required();
}

Ref<UpgradeFilterTab> UpgradesWindow::SelectedUpgradeFilterTab() const {
    for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs)
        if (tab->Selected) return tab;
    return {};
}
UpgradesGroup UpgradesWindow::SelectedUpgradesGroup() const {
    Ref<UpgradeFilterTab> tab = SelectedUpgradeFilterTab();
    return tab ? tab->UpgradesGroup : UpgradesGroup::None;
}

void UpgradesWindow::Init() {
    Zadodir::SetActive(UpgradePanel, false);
    for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs) tab->Unselect();
    UpdateUpgradeItems();
    ClosePuzzle();
    InstantiatePuzzle();
    InstantiateTabs();
    _subscriptions.When<Upgrade_FilterTabSelected>(this, &UpgradesWindow::OnFilterTabSelected);
    _subscriptions.When<UpgradeItem_Selected>(this, &UpgradesWindow::OnUpgradeSelected);
    _subscriptions.When<Upgrade_DeliveryStart>(this, &UpgradesWindow::OnDeliveryStart);
    _subscriptions.When<Upgrade_DeliveryComplete>(this, &UpgradesWindow::OnDeliveryComplete);
    _subscriptions.When<Upgrade_DeliveryTimerComplete>(this, &UpgradesWindow::OnDeliveryTimerComplete);
    _subscriptions.When<Upgrade_PuzzleTabSelected>(this, &UpgradesWindow::OnPuzzleTabSelected);
    _subscriptions.When<Upgrade_PuzzleChunkClick>(this, &UpgradesWindow::OnPuzzleChunkClick);
    _subscriptions.When<Upgrade_CompleteChunksAnimation>(this, &UpgradesWindow::OnChunksComplete);
    UpgradesPuzzleTab->Init();
    UpgradesPuzzleTab->UpdatePuzzleAttention();
    UpgradeDialogHandler->Init();
    AutoSelectFilterTab();
    ScrollAreaWrapper::TrySetupForChildren(Owner());
}

void UpgradesWindow::DeInit() {
    if (Ref<VelkManager> publisher = VelkManager::Instance()) publisher->OnShowAdPlaque("level_up", false);
    UpgradeDialogHandler->DeInit();
    UpgradePanel->DeInit();
}

void UpgradesWindow::UpdateUiState(bool isShown) {
    auto hud = UiManager::Instance();
    if (!isShown || !hud) return BaseWindow::UpdateUiState(isShown);
    hud->ShowOnlyWallet();
}

// ---- The list ----------------------------------------------------------------------------------------

void UpgradesWindow::UpdateUpgradeItems() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    _upgrades = UpgradesChoice::GetList(*upgrades);
    const UpgradesGroup group = SelectedUpgradesGroup();
    std::erase_if(_upgrades, [&](const auto& info) { return !upgrades->CheckGroup(info, group); });
    Items->Show(static_cast<int>(_upgrades.size()), this, &UpgradesWindow::ShowItem);
}
void UpgradesWindow::ShowItem(UpgradeItem& item, int index) {
    item.Init(_upgrades[static_cast<size_t>(index)]);
}
std::vector<Ref<UpgradeItem>> UpgradesWindow::ShownItems() const {
    return Items->Rows<UpgradeItem>();
}

void UpgradesWindow::AutoSelectFilterTab() {
    if (Ref<UpgradeManager> upgrades = UpgradeManager::Instance())
        ForceSelectFilterTab(UpgradesChoice::GetGroup(*upgrades, UpgradesChoice::GetList(*upgrades)));
}

void UpgradesWindow::ForceSelectFilterTab(UpgradesGroup group) {
    const auto tab = std::ranges::find(UpgradeFilterTabs, group,
                                       [](const Ref<UpgradeFilterTab>& each) { return each->UpgradesGroup; });
    if (tab != UpgradeFilterTabs.end()) (*tab)->Select(true);
}

// Updates the soft edges that show where the list goes on.
void UpgradesWindow::UpdateListEdges() {
    if (auto edges = Items->Owner().GetAbove<ScrollAreaMask>()) edges->Init();
}

void UpgradesWindow::AutoSelectUpgradeItem() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    const std::optional<UpgradesChoice::Item> chosen = UpgradesChoice::GetItem(*upgrades, _upgrades);
    if (!chosen) return;
    const std::vector<Ref<UpgradeItem>> items = ShownItems();
    items[chosen->Index]->Select(chosen->CanBeBought);
    Items->ScrollTo(static_cast<int>(chosen->Index));
    for (const Ref<UpgradeItem>& item : items) item->LockView->TryPlayOpeningAnimation();
}

void UpgradesWindow::TrySelectUpgradeItem(const std::string& upgradeName, bool force) {
    const auto wanted =
        std::ranges::find_if(_upgrades, [&](const auto& info) { return info->Equals(upgradeName); });
    if (wanted == _upgrades.end()) return;
    const auto index = static_cast<int>(wanted - _upgrades.begin());
    Items->ItemOf(index)->Get<UpgradeItem>()->Select(force);
    Items->ScrollTo(index);
}

void UpgradesWindow::OnUpgradeSelected(const UpgradeItem_Selected& e) {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    for (const Ref<UpgradeItem>& item : ShownItems()) {
        if (item != e.UpgradeItem) {
            item->Unselect();
            continue;
        }
        upgrades->AddShown(UpgradeMark::UpgradeInWindow, item->Info->Name);
        item->UpdateItem();
        Zadodir::SetActive(UpgradePanel, true);
        UpgradePanel->Setup(item->Info);
        for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs) tab->UpdateTabAttention();
    }
}

// ---- Tabs --------------------------------------------------------------------------------------------

void UpgradesWindow::InstantiateTabs() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs) {
        tab->Init();
        tab->UpdateTabAttention();
        if (upgrades && tab->UpgradesGroup == UpgradesGroup::Recommended)
            Zadodir::SetActive(tab, upgrades->HaveRecommendedUpgrades());
    }
}

void UpgradesWindow::OnFilterTabSelected(const Upgrade_FilterTabSelected& e) {
    for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs)
        if (tab->UpgradesGroup != e.UpgradesGroup) tab->Unselect();
    ClosePuzzle();
    UpdateUpgradeItems();
    UpdateListEdges();
    AutoSelectUpgradeItem();
}

// ---- Deliveries --------------------------------------------------------------------------------------

void UpgradesWindow::OnDeliveryStart(const Upgrade_DeliveryStart& e) {
    UpdateInfo(e.UpgradeInfo->Name);
}
void UpgradesWindow::OnDeliveryComplete(const Upgrade_DeliveryComplete& e) {
    UpdateDeliveredUpgrade(e.UpgradeInfo->Name);
}

// While this window is open, upgrades arrive without the delivery window.
void UpgradesWindow::OnDeliveryTimerComplete(const Upgrade_DeliveryTimerComplete& e) {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    if (upgrades->IsCompleteDelivery(e.UpgradeInfo->Name)) return UpdateDeliveredUpgrade(e.UpgradeInfo->Name);
    upgrades->CompleteDelivery(e.UpgradeInfo, 0);
}

void UpgradesWindow::UpdateInfo(const std::string& upgradeName) {
    for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs) tab->UpdateTabAttention();
    for (const Ref<UpgradeItem>& item : ShownItems())
        if (item->Info && item->Info->Equals(upgradeName)) item->UpdateItem();
    if (UpgradePanel->Info && UpgradePanel->Info->Equals(upgradeName)) UpgradePanel->UpdatePanel();
}

void UpgradesWindow::UpdateDeliveredUpgrade(const std::string& upgradeName) {
    UpdateInfo(upgradeName);
    UpgradesPuzzleTab->UpdatePuzzleAttention();
    InstantiateTabs();
    // The tab of the recommended upgrades leaves with the last of them.
    const Ref<UpgradeFilterTab> tab = SelectedUpgradeFilterTab();
    if (tab && !tab->Owner().IsActiveSelf() && UpgradePanel->Info) ShowInItsTab(UpgradePanel->Info, true);
}

// ---- The puzzle --------------------------------------------------------------------------------------

void UpgradesWindow::InstantiatePuzzle() {
    if (UpgradesPuzzleView && UpgradesPuzzleView->IsValid()) return UpgradesPuzzleView->Init();
    if (UpgradesPuzzleView) UpgradesPuzzleView->Owner().Destroy();
    UpgradesPuzzleView = nullptr;
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    Ref<UpgradesWindow> self = this;
    auto add = [self](const UpgradeManager::TemplateAsset& puzzle) {
        if (self) self->AddPuzzle(puzzle);
    };
    upgrades->GetUpgradesPuzzlePrefabAsync().Then(add);
}

// Called twice if the window was closed and opened again while the puzzle was loading.
void UpgradesWindow::AddPuzzle(const UpgradeManager::TemplateAsset& puzzle) {
    if (!puzzle || UpgradesPuzzleView) return;
    UpgradesPuzzleView = puzzle->Copy(UpgradesPuzzleRoot)->GetBelow<UpgradesPuzzle>(Inactive::Include);
    if (!UpgradesPuzzleView) return;
    UpgradesPuzzleView->Init();
    if (UpgradesPuzzleTab->Selected) OpenPuzzle();
}

void UpgradesWindow::OnPuzzleTabSelected() {
    for (const Ref<UpgradeFilterTab>& tab : UpgradeFilterTabs) tab->Unselect();
    OpenPuzzle();
}

void UpgradesWindow::OpenPuzzle() {
    UpgradesRoot->SetActive(false);
    UpgradesPuzzleRoot->SetActive(true);
    if (UpgradesPuzzleView) UpgradesPuzzleView->ShowPuzzle();
    UpgradesPuzzleTab->UpdatePuzzleAttention();
}

void UpgradesWindow::ClosePuzzle() {
    UpgradesRoot->SetActive(true);
    UpgradesPuzzleRoot->SetActive(false);
    UpgradesPuzzleTab->Unselect();
}

void UpgradesWindow::OnChunksComplete() {
    UpgradesPuzzleTab->UpdatePuzzleAttention();
}

// A tap on a piece that can't be turned leads to its upgrade in the list.
void UpgradesWindow::OnPuzzleChunkClick(const Upgrade_PuzzleChunkClick& e) {
    if (!e.IsPuzzleChunkUnlocked) ShowInItsTab(e.Info, false);
}

void UpgradesWindow::ShowInItsTab(UpgradeManager::Info upgrade, bool force) {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    const bool savesTime = upgrades->CheckGroup(upgrade, UpgradesGroup::Time);
    // No tab lists an upgrade with a single level, such as the plates.
    if (!savesTime && !upgrades->CheckGroup(upgrade, UpgradesGroup::Money)) return;
    UpgradeDialogHandler->Enabled = false;
    ForceSelectFilterTab(savesTime ? UpgradesGroup::Time : UpgradesGroup::Money);
    UpgradeDialogHandler->Enabled = true;
    TrySelectUpgradeItem(upgrade->Name, force);
}

}  // namespace Zadodir
