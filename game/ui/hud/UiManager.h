// Finds the elements of a scene's HUD by their class.
//
//     for (Ref<CurrencyUI>& counter : manager->GetUi<CurrencyUI>()) …
#pragma once

#include <functional>

#include "engine/core/OrderedMap.h"
#include "game/core/state/BaseManager.h"
#include "game/core/state/GameState.h"
#include "game/ui/hud/BaseUI.h"

namespace Zadodir {

class FlyingRewardTarget;
struct RewardItemInfo;

class UiManager final : public SceneManager<UiManager> {
public:
    UiManager();

    std::vector<Engine::Ref<BaseUI>> GetAllUi(const std::function<bool(const BaseUI&)>& match = {});
    // The elements whose class is exactly T or, if there has been none, is derived from T. Derived ones that
    // were added after the first search may be missing.
    template <class T>
    std::vector<Engine::Ref<T>> GetUi(const std::function<bool(const T&)>& match = {}) {
        std::vector<Engine::Ref<T>> found;
        for (const Engine::Ref<BaseUI>& ui :
             Listed(typeid(T), [](BaseUI& each) { return each.As<T>() != nullptr; }))
            if (T* fit = ui->template As<T>(); !match || match(*fit)) found.push_back(fit);
        return found;
    }
    template <class T>
    static Engine::Ref<T> FindUi() {
        const Engine::Ref<UiManager> hud = UiManager::Instance();
        const std::vector<Engine::Ref<T>> found = hud ? hud->GetUi<T>() : std::vector<Engine::Ref<T>>();
        return found.empty() ? nullptr : found.front();
    }
    std::vector<Engine::Ref<FlyingRewardTarget>> GetUiForReward(const RewardItemInfo& info);

    void ShowOnlyWallet();  // shows coins and gems, and hides all that is no currency

    void TryAddUi(Engine::Ref<BaseUI> ui);

private:
    using List = std::vector<Engine::Ref<BaseUI>>;

    const List& Listed(std::type_index type, bool (*fits)(BaseUI&));

    Engine::OrderedMap<std::type_index, List> _uiCache;  // elements by their exact class
    // Elements by the base class that GetUi was called for.
    Engine::OrderedMap<std::type_index, List> _baseUiCache;
};

// Helpers for lists of HUD elements.
struct UiExtensions {
    template <class T>
    using List = std::vector<Engine::Ref<T>>;

    template <class T>
    static void Show(const List<T>& list, bool force = false) {
        for (const Engine::Ref<T>& ui : list)
            if (ui) ui->Show(force);
    }
    template <class T>
    static void Hide(const List<T>& list, bool force = false) {
        for (const Engine::Ref<T>& ui : list)
            if (ui) ui->Hide(force);
    }
    template <class T>
    static void SetInteractable(const List<T>& list, bool enable) {
        for (const Engine::Ref<T>& ui : list)
            if (ui) ui->SetInteractable(enable);
    }
    template <class T>
    static void OnWindowHidden(const List<T>& list) {
        for (const Engine::Ref<T>& ui : list)
            if (ui) ui->OnWindowHidden();
    }
    template <class T>
    static bool IsAnyShown(const List<T>& list) {
        return std::any_of(list.begin(), list.end(),
                           [](const Engine::Ref<T>& ui) { return ui && ui->IsShown(); });
    }
    // If `otherUi` is absent, a destroyed element of the list counts as equal.
    template <class T>
    static bool Contains(const List<T>& list, const Engine::AnyRef& otherUi) {
        return std::any_of(list.begin(), list.end(), [&](const Engine::AnyRef& ui) { return ui == otherUi; });
    }
};

}  // namespace Zadodir
