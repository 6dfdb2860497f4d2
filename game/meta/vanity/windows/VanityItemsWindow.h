// The window for avatars, frames and visitors: a tab and a grid for each, and details of the selected item.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

// The page of a tab.
class BaseVanityItemsSubWindow : public GameComponent {
public:
    Engine::Ref<Engine::Object> ScrollLayoutTransform;  // the page's grid, which `MessageScroll` scrolls
    Tarvik::EventBus<> OnItemsRefreshed;

    virtual void Init() = 0;
    virtual void DeInit() = 0;
    virtual bool ShouldShowFilterTab() const = 0;
    virtual bool ShouldShowAttention() const = 0;  // true if there are new items

    static void Describe(Engine::Fields<BaseVanityItemsSubWindow>& f);
};

class VanityItemsFilterTab final : public BaseTab {
public:
    using Action = Engine::Callback<const Engine::Ref<VanityItemsFilterTab>&>;

    Engine::Ref<BaseVanityItemsSubWindow> SubWindow;
    Engine::Ref<Engine::Object> Attention;

    void Init(const Action& onSelected);  // hides the tab if `ShouldShowFilterTab` of its page is false
    void DeInit();
    void Select(bool force = false) override;
    void UpdateAttention();

    static void Describe(Engine::Fields<VanityItemsFilterTab>& f);

private:
    Action _onSelected;
    Tarvik::Subscriptions _subscriptions;
};

class VanityItemsWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> UpArrow, DownArrow;
    Engine::Ref<Engine::ScrollView> MessageScroll;
    // The first one is selected when the window opens.
    std::vector<Engine::Ref<VanityItemsFilterTab>> FilterTabs;

    void Init() override;
    void ShowWindow(const Engine::Callback<>& hideAction);
    void ChangeFilterTab(const Engine::Ref<VanityItemsFilterTab>& newTab);
    void DeInit() override;
    void UpdateUiState(bool isShown) override;

    static void Describe(Engine::Fields<VanityItemsWindow>& f);

    void LateStep() override;

private:
    void UpdateScrollViewLayout();

    Engine::Ref<VanityItemsFilterTab> _currentFilterTab;
    Engine::Ref<BaseVanityItemsSubWindow> _currentSubWindow;
};

}  // namespace Zadodir
