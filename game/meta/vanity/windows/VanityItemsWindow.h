// Where the player looks through avatars, frames and visitors: a tab for each, a grid, and more about the chosen one.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

// What is behind a tab.
class BaseVanityItemsSubWindow : public GameComponent {
public:
    Engine::Ref<Engine::Object> ScrollLayoutTransform;  // its grid, which the window's list moves
    Tarvik::EventBus<> OnItemsRefreshed;

    virtual void Init() = 0;
    virtual void DeInit() = 0;
    virtual bool ShouldShowFilterTab() const = 0;
    virtual bool ShouldShowAttention() const = 0;  // there is something new

    static void Describe(Engine::Fields<BaseVanityItemsSubWindow>& f);
};

class VanityItemsFilterTab final : public BaseTab {
public:
    using Action = Engine::Callback<const Engine::Ref<VanityItemsFilterTab>&>;

    Engine::Ref<BaseVanityItemsSubWindow> SubWindow;
    Engine::Ref<Engine::Object> Attention;

    void Init(const Action& onSelected);  // stays away when there is nothing behind it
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
    std::vector<Engine::Ref<VanityItemsFilterTab>> FilterTabs;  // it opens with the first

    void Init() override;
    void ShowWindow(const Engine::Callback<>& hideAction);  // which runs when it has hidden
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
