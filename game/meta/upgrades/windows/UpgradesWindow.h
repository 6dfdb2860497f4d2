// The window in which the player buys upgrades.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class ListView;
}

namespace Zadodir {

class UpgradeDialogHandler;
class UpgradeDialogHandlerTutorialView;
class UpgradeItem;
class UpgradePanel;
class UpgradesPuzzle;
class UpgradesPuzzleTab;
struct UpgradeItem_Selected;
struct Upgrade_DeliveryComplete;
struct Upgrade_DeliveryStart;
struct Upgrade_DeliveryTimerComplete;
struct Upgrade_FilterTabSelected;
struct Upgrade_PuzzleChunkClick;

// Chooses the tab and the upgrade that the window selects by itself.
struct UpgradesChoice {
    using Infos = UpgradeManager::Infos;

    static Infos GetList(const UpgradeManager& upgrades);  // sorted by `OpenLevel`
    // The first of `Recommended`, `Money` and `Time` with an opened upgrade below its last level, or else
    // `Money`.
    static UpgradesGroup GetGroup(const UpgradeManager& upgrades, const Infos& list);
    struct Item {
        size_t Index;
        bool CanBeBought;
    };
    // The latest opened upgrade that is below its last level, rather one that isn't ordered yet, or else the
    // first of the list.
    static std::optional<Item> GetItem(const UpgradeManager& upgrades, const Infos& visible);
};

class UpgradeFilterTab final : public BaseTab {
public:
    Zadodir::UpgradesGroup UpgradesGroup{};
    // Shown while an opened upgrade of the tab has never been selected.
    Engine::Ref<Engine::Object> Attention;

    void Select(bool force) override;
    void UpdateTabAttention();

    static void Describe(Engine::Fields<UpgradeFilterTab>& f);
};

class UpgradesWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::ListView> Items;
    Engine::Ref<Zadodir::UpgradePanel> UpgradePanel;
    Engine::Ref<Zadodir::UpgradeDialogHandler> UpgradeDialogHandler;
    Engine::Ref<UpgradeDialogHandlerTutorialView> TutorialUpgradeDialogHandler;  // may be absent
    std::vector<Engine::Ref<UpgradeFilterTab>> UpgradeFilterTabs;
    Engine::Ref<Engine::Object> UpgradesRoot, UpgradesPuzzleRoot;  // only one of them is shown
    Engine::Ref<Zadodir::UpgradesPuzzleTab> UpgradesPuzzleTab;
    Engine::Ref<UpgradesPuzzle> UpgradesPuzzleView;  // null until it is loaded

    Engine::Ref<UpgradeFilterTab> SelectedUpgradeFilterTab() const;
    UpgradesGroup SelectedUpgradesGroup() const;

    void Init() override;
    void DeInit() override;
    void UpdateUiState(bool isShown) override;  // keeps the coins and gems visible

    void TrySelectUpgradeItem(const std::string& upgradeName, bool force);
    void ForceSelectFilterTab(UpgradesGroup group);
    void AutoSelectFilterTab();
    void AutoSelectUpgradeItem();
    void UpdateUpgradeItems();
    void UpdateInfo(const std::string& upgradeName);
    void UpdateDeliveredUpgrade(const std::string& upgradeName);
    void OpenPuzzle();
    void ClosePuzzle();
    void InstantiatePuzzle();
    void InstantiateTabs();

    static void Describe(Engine::Fields<UpgradesWindow>& f);

private:
    std::vector<Engine::Ref<UpgradeItem>> ShownItems() const;
    void ShowItem(UpgradeItem& item, int index);
    void UpdateListEdges();
    void AddPuzzle(const UpgradeManager::TemplateAsset& puzzle);

    void OnFilterTabSelected(const Upgrade_FilterTabSelected& e);
    void OnUpgradeSelected(const UpgradeItem_Selected& e);
    void OnDeliveryStart(const Upgrade_DeliveryStart& e);
    void OnDeliveryComplete(const Upgrade_DeliveryComplete& e);
    void OnDeliveryTimerComplete(const Upgrade_DeliveryTimerComplete& e);
    void OnPuzzleTabSelected();
    void OnPuzzleChunkClick(const Upgrade_PuzzleChunkClick& e);
    void ShowInItsTab(UpgradeManager::Info upgrade, bool force);
    void OnChunksComplete();

    UpgradeManager::Infos _upgrades;  // in the order of the list's rows
};

}  // namespace Zadodir
