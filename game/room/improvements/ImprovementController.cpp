#include "game/room/improvements/ImprovementController.h"

#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/cloud/PlayerStateController.h"
#include "game/messages/RoomEvents.h"

namespace Zadodir {

using Tarvik::Contains;
using Tarvik::Log;

void ImprovementItemState::Describe(Engine::Fields<ImprovementItemState>& f) {
    f.Value("Name", &ImprovementItemState::Name);
    f.Value("SelectedVariant", &ImprovementItemState::SelectedVariant);
    f.List("BoughtPremiumVariants", &ImprovementItemState::BoughtPremiumVariants);
}
void ImprovementRestaurantState::Describe(Engine::Fields<ImprovementRestaurantState>& f) {
    f.List("ImprovementItems", &ImprovementRestaurantState::ImprovementItems);
}

void ImprovementController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
}

ImprovementController::Infos ImprovementController::GetImprovementsInfos(
    const std::string& restaurantName) const {
    if (restaurantName.empty()) {
        Log::TraceError(GameLogTag::State,
                        "ImprovementController.GetImprovementsInfos: can't get task infos: input is invalid");
        return {};
    }
    Infos infos;
    if (Config config = TryGetImprovementsConfig(restaurantName))
        for (const ImprovementInfo& info : config->ImprovementInfo) infos.emplace_back(config, &info);
    return infos;
}

ImprovementController::Config ImprovementController::TryGetImprovementsConfig(
    const std::string& restaurantName) const {
    Config config = _configs.Find(restaurantName);
    if (!config)
        Log::TraceErrorFormat(
            GameLogTag::State,
            "ImprovementController.TryGetImprovementsConfig: Improvements for \"{0}\" not found",
            restaurantName);
    return config;
}

ImprovementRestaurantState* ImprovementController::GetRestaurantState(const std::string& restaurantName) {
    return State->GetOrCreateState(restaurantName);
}

template <class Items>
static auto* FindItem(Items& items, const std::string& name) {
    const auto found = std::ranges::find(items, name, &ImprovementItemState::Name);
    return found == items.end() ? nullptr : &*found;
}

const ImprovementItemState* ImprovementController::GetImprovementState(const std::string& restaurantName,
                                                                       const std::string& name) const {
    const auto* state = State->RestaurantStatesByName.Find(restaurantName);
    return state ? FindItem((*state)->ImprovementItems, name) : nullptr;
}

void ImprovementController::SetupImprovementState(const std::string& restaurantName, const std::string& name,
                                                  const std::string& variant) {
    ImprovementRestaurantState* state = GetRestaurantState(restaurantName);
    if (!state) return;
    ImprovementItemState* item = FindItem(state->ImprovementItems, name);
    const bool isFirst = !item;
    if (isFirst) {
        state->ImprovementItems.push_back({.Name = name, .SelectedVariant = variant});
        Owner().Save(true);
    } else if (item->SelectedVariant != variant) {
        item->SelectedVariant = variant;
        Owner().Get<PlayerStateController>().CountChoice();
        Owner().Save(false);
    }
    Tarvik::EventManager::Fire(ImprovementChanged{name, variant, restaurantName, isFirst});
}

// ---- Premium looks -----------------------------------------------------------------------------------

bool ImprovementController::IsPremiumItemBought(const std::string& restaurantName, const std::string& name,
                                                const std::string& variant) const {
    if (variant.empty()) return false;
    const ImprovementItemState* item = GetImprovementState(restaurantName, name);
    return item && Contains(item->BoughtPremiumVariants, variant);
}

void ImprovementController::PurchasePremiumImprovement(const std::string& restaurantName,
                                                       const std::string& name, const std::string& variant) {
    if (restaurantName.empty() || name.empty() || variant.empty() ||
        IsPremiumItemBought(restaurantName, name, variant))
        return;
    std::vector<ImprovementItemState>& items = GetRestaurantState(restaurantName)->ImprovementItems;
    ImprovementItemState* item = FindItem(items, name);
    if (!item) item = &items.emplace_back(ImprovementItemState{.Name = name});
    item->BoughtPremiumVariants.push_back(variant);
    Owner().Save(true);
}

}  // namespace Zadodir
