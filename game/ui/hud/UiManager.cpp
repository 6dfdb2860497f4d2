#include "game/ui/hud/UiManager.h"

#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::AddOnce;
using Tarvik::EventManager;

UiManager::UiManager() {
    EventManager::Fire(UiManager_AddUiElementRequest{});
}

void UiManager::TryAddUi(Ref<BaseUI> ui) {
    if (!ui) return;
    const BaseUI& part = *ui;
    AddOnce(_uiCache[typeid(part)], ui);
}

static void DropDead(std::vector<Ref<BaseUI>>& list) {
    std::erase_if(list, [](const Ref<BaseUI>& ui) { return !ui; });
}

std::vector<Ref<BaseUI>> UiManager::GetAllUi(const std::function<bool(const BaseUI&)>& match) {
    EventManager::Fire(UiManager_AddUiElementRequest{});
    List all;
    for (auto& [type, list] : _uiCache) {
        DropDead(list);
        for (const Ref<BaseUI>& ui : list)
            if (!match || match(*ui)) all.push_back(ui);
    }
    return all;
}

const UiManager::List& UiManager::Listed(std::type_index type, bool (*fits)(BaseUI&)) {
    static const List none;
    EventManager::Fire(UiManager_AddUiElementRequest{});
    List* list = _uiCache.Find(type);
    if (!list) list = _baseUiCache.Find(type);
    if (!list) {
        List found = GetAllUi([&](const BaseUI& ui) { return fits(const_cast<BaseUI&>(ui)); });
        if (found.empty()) return none;
        list = &(_baseUiCache[type] = std::move(found));
    }
    DropDead(*list);
    return *list;
}

std::vector<Ref<FlyingRewardTarget>> UiManager::GetUiForReward(const RewardItemInfo& info) {
    return GetUi<FlyingRewardTarget>([&](const FlyingRewardTarget& target) { return target.IsOfType(info); });
}

void UiManager::ShowOnlyWallet() {
    UiExtensions::Hide(GetAllUi([](const BaseUI& ui) { return !dynamic_cast<const CurrencyUI*>(&ui); }));
    UiExtensions::Show(GetUi<CurrencyUI>(
        [](const CurrencyUI& counter) { return counter.CurrencyType != CurrencyType::Prestige; }));
}

}  // namespace Zadodir
