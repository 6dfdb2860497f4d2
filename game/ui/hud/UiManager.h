// Finds the parts of a scene's HUD by their class.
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
    // Of this class or derived from it. Who asks for a base class a second time gets the elements of the first
    // time, as far as they still live.
    template <class T>
    std::vector<Engine::Ref<T>> GetUi(const std::function<bool(const T&)>& match = {}) {
        std::vector<Engine::Ref<T>> found;
        for (const Engine::Ref<BaseUI>& ui :
             Listed(typeid(T), [](BaseUI& each) { return each.As<T>() != nullptr; }))
            if (T* fit = ui->template As<T>(); !match || match(*fit)) found.push_back(fit);
        return found;
    }
    // The first of them in the scene that is open, or none.
    template <class T>
    static Engine::Ref<T> FindUi() {
        const Engine::Ref<UiManager> hud = UiManager::Instance();
        const std::vector<Engine::Ref<T>> found = hud ? hud->GetUi<T>() : std::vector<Engine::Ref<T>>();
        return found.empty() ? nullptr : found.front();
    }
    // Where such a reward may land.
    std::vector<Engine::Ref<FlyingRewardTarget>> GetUiForReward(const RewardItemInfo& info);

    void ShowOnlyWallet();  // coins and gems, for windows that sell something

    void TryAddUi(Engine::Ref<BaseUI> ui);  // for the elements themselves

    void DeInit() override;

private:
    using List = std::vector<Engine::Ref<BaseUI>>;

    const List& Listed(std::type_index type, bool (*fits)(BaseUI&));

    Engine::OrderedMap<std::type_index, List> _uiCache;      // by the elements' own classes
    Engine::OrderedMap<std::type_index, List> _baseUiCache;  // by the classes that were asked for
};

// The same for many elements at once; those that are gone are left out.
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
    // One that is gone counts as none.
    template <class T>
    static bool Contains(const List<T>& list, const Engine::AnyRef& otherUi) {
        return std::any_of(list.begin(), list.end(), [&](const Engine::AnyRef& ui) { return ui == otherUi; });
    }
};

}  // namespace Zadodir
