#include "game/meta/upgrades/UpgradesController.h"

#include "framework/utils/Collections.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/upgrades/UpgradeTypes.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::Contains;
using Tarvik::TimeDelta;

// ---- The saved state ---------------------------------------------------------------------------------

void UpgradesRestaurantState::Describe(Engine::Fields<UpgradesRestaurantState>& f) {
    f.Value("UpgradeLevels", &UpgradesRestaurantState::UpgradeLevels);
    f.Value("StartDeliveryTimes", &UpgradesRestaurantState::StartDeliveryTimes);
    f.Value("DeliveryTimes", &UpgradesRestaurantState::DeliveryTimes);
    f.List("ShownPuzzleChunks", &UpgradesRestaurantState::ShownPuzzleChunks);
    f.List("ShownUpgradeInRestaurant", &UpgradesRestaurantState::ShownUpgradeInRestaurant);
    f.List("ShownUpgradeInWindow", &UpgradesRestaurantState::ShownUpgradeInWindow);
    f.List("ShownUnlockInUpgradeItem", &UpgradesRestaurantState::ShownUnlockInUpgradeItem);
    f.List("ShownUnlockInPuzzle", &UpgradesRestaurantState::ShownUnlockInPuzzle);
    f.List("ShownStateChangingInUpgradePanel", &UpgradesRestaurantState::ShownStateChangingInUpgradePanel);
    f.List("ShownStateChangingInPuzzle", &UpgradesRestaurantState::ShownStateChangingInPuzzle);
}

UpgradesRestaurantState::Names& UpgradesRestaurantState::Shown(UpgradeMark mark) {
    switch (mark) {
        case UpgradeMark::PuzzleChunk:
            return ShownPuzzleChunks;
        case UpgradeMark::UpgradeInRestaurant:
            return ShownUpgradeInRestaurant;
        case UpgradeMark::UpgradeInWindow:
            return ShownUpgradeInWindow;
        case UpgradeMark::UnlockInUpgradeItem:
            return ShownUnlockInUpgradeItem;
        case UpgradeMark::UnlockInPuzzle:
            return ShownUnlockInPuzzle;
        case UpgradeMark::StateChangingInPuzzle:
            return ShownStateChangingInPuzzle;
        case UpgradeMark::StateChangingInUpgradePanel:
            return ShownStateChangingInUpgradePanel;
    }
    throw Engine::Error("There is no such mark");
}

// ---- Levels ------------------------------------------------------------------------------------------

int32_t UpgradesController::GetUpgradeLevel(const std::string& upgradeName, const LevelId& targetLevel) {
    if (upgradeName.empty() || !targetLevel.IsValid()) return 0;
    if (targetLevel.IsEventLevel())
        return Owner().Get<StrikeEventController>().GetUpgradeLevel(upgradeName, targetLevel.LevelIndex);
    const int32_t* level =
        State->GetOrCreateState(targetLevel.RestaurantName())->UpgradeLevels.Find(upgradeName);
    return level ? *level : 0;
}

void UpgradesController::ResetUpgradeLevel(const std::string& upgradeName,
                                           const std::string& restaurantName) {
    if (UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName)) {
        state->UpgradeLevels.Erase(upgradeName);
        Owner().Save(true);
    }
}

void UpgradesController::ResetRestaurantState(const std::string& restaurantName) {
    State->TryRemoveState(restaurantName);
    Owner().Save(true);
}

// ---- Deliveries --------------------------------------------------------------------------------------

static DateTime TimeOf(const UpgradesRestaurantState::Times& times, const std::string& upgradeName) {
    const DateTime* time = times.Find(upgradeName);
    return time ? *time : DateTime();
}

DateTime UpgradesController::GetStartDeliveryTime(const std::string& upgradeName,
                                                  const std::string& restaurantName) {
    const UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    return state ? TimeOf(state->StartDeliveryTimes, upgradeName) : DateTime();
}
DateTime UpgradesController::GetDeliveryTime(const std::string& upgradeName,
                                             const std::string& restaurantName) {
    const UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    return state ? TimeOf(state->DeliveryTimes, upgradeName) : DateTime();
}
bool UpgradesController::IsCompleteDelivery(const std::string& upgradeName,
                                            const std::string& restaurantName) {
    const UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    return !state || !state->DeliveryTimes.Contains(upgradeName);
}

void UpgradesController::StartDelivery(const std::string& upgradeName, const std::string& restaurantName,
                                       DateTime dateTime, DateTime startTime) {
    UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    state->DeliveryTimes.Set(upgradeName, dateTime);
    state->StartDeliveryTimes.Set(upgradeName, startTime);
    Owner().Save(false);
}

void UpgradesController::ChangeDeliveryTime(const std::string& upgradeName, const std::string& restaurantName,
                                            DateTime newTime) {
    UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state || upgradeName.empty())
        return Tarvik::Log::TraceError(
            GameLogTag::Gameplay,
            "UpgradesController.ReduceDeliveryTime: restaurant state is null or upgradeName is null");
    DateTime* time = state->DeliveryTimes.Find(upgradeName);
    if (!time) return;
    *time = newTime;
    Owner().Save(false);
}

void UpgradesController::ShortenDelivery(const std::string& upgradeName, const std::string& restaurantName) {
    const DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    const int64_t left = std::max<int64_t>(GetDeliveryTime(upgradeName, restaurantName) - now, 0);
    const TimeDelta threshold = Owner().Get<DefsController>().CommonInfo().UpgradeAdSkipThreshold;
    ChangeDeliveryTime(upgradeName, restaurantName, now + (left < threshold.Span ? 0 : left / 2));
}

void UpgradesController::CompleteDelivery(const std::string& upgradeName, const std::string& restaurantName) {
    UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    ++state->UpgradeLevels[upgradeName];
    state->DeliveryTimes.Erase(upgradeName);
    state->StartDeliveryTimes.Erase(upgradeName);
    std::erase(state->ShownUpgradeInRestaurant, upgradeName);
    std::erase(state->ShownStateChangingInPuzzle, upgradeName);
    std::erase(state->ShownStateChangingInUpgradePanel, upgradeName);
    Owner().Save(false);
}

TimeDelta UpgradesController::NearestDelivery(const UpgradesRestaurantState& state) const {
    const DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    int64_t nearest = 0;
    for (const auto& [name, end] : state.DeliveryTimes) {
        int64_t left = end - now;
        if (left > 0 && (nearest == 0 || left < nearest)) nearest = left;
    }
    return TimeDelta::FromSpan(nearest);
}

TimeDelta UpgradesController::GetNearestDeliveryTime(const std::string& restaurantName) {
    const UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    return state ? NearestDelivery(*state) : TimeDelta::Zero;
}

TimeDelta UpgradesController::GetNearestDeliveryTime() const {
    TimeDelta nearest;
    for (const auto& [name, state] : State->RestaurantStatesByName) {
        TimeDelta time = state ? NearestDelivery(*state) : TimeDelta::Zero;
        if (!time.IsZero() && (nearest.IsZero() || time < nearest)) nearest = time;
    }
    return nearest;
}

// ---- What the player has seen ------------------------------------------------------------------------

std::vector<std::string> UpgradesController::GetShown(UpgradeMark mark, const std::string& restaurantName) {
    UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    return state ? state->Shown(mark) : std::vector<std::string>();
}

bool UpgradesController::IsShown(UpgradeMark mark, const std::string& upgradeName,
                                 const std::string& restaurantName) {
    return Contains(GetShown(mark, restaurantName), upgradeName);
}

void UpgradesController::AddShown(UpgradeMark mark, const std::string& upgradeName,
                                  const std::string& restaurantName) {
    UpgradesRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state || IsShown(mark, upgradeName, restaurantName)) return;
    state->Shown(mark).push_back(upgradeName);
    Owner().Save(false);
}

}  // namespace Zadodir
