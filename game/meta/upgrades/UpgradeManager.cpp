#include "game/meta/upgrades/UpgradeManager.h"

#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/events/LevelEvents.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/food/FoodModel.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/UpgradesController.h"

namespace Zadodir {

using Tarvik::EventManager;
using Info = UpgradeManager::Info;
using Infos = UpgradeManager::Infos;

UpgradeManager::UpgradeManager(const LevelId& targetLevelId) : _targetLevelId(targetLevelId) {
    Name = "UpgradeManager: " + RestaurantName();
    EventManager::Subscribe<UpdateProgress>(this, &UpgradeManager::OnUpdateProgress);
}

void UpgradeManager::DeInit() {
    BaseManager::DeInit();
    EventManager::Unsubscribe<UpdateProgress>(this, &UpgradeManager::OnUpdateProgress);
}

void UpgradeManager::OnUpdateProgress(const UpdateProgress& e) {
    _targetLevelId = e.NextLevel;
}

// ---- Which there are ---------------------------------------------------------------------------------

static Infos ListOf(const LevelId& level) {
    Infos infos;
    if (auto upgrades = GameState::Instance().KitchenController().GetUpgradesInfo(level))
        for (const UpgradeInfo& upgrade : upgrades->Upgrades) infos.emplace_back(upgrades, &upgrade);
    return infos;
}

Infos UpgradeManager::GetUpgradesInfo() const {
    return ListOf(_targetLevelId);
}
Infos UpgradeManager::GetUpgradesInfo(const std::string& episodeName) const {
    return episodeName.empty() ? Infos() : ListOf(LevelId(episodeName, 0));
}
Infos UpgradeManager::GetUpgradesInfo(UpgradesGroup upgradesGroup) const {
    Infos infos = GetUpgradesInfo();
    std::erase_if(infos, [&](const Info& info) { return !CheckGroup(info, upgradesGroup); });
    return infos;
}

Info UpgradeManager::GetUpgradeInfo(const std::string& upgradeName) const {
    if (upgradeName.empty()) {
        Tarvik::Log::TraceError(GameLogTag::State,
                                "UpgradeManager.GetUpgradeInfo: can't get upgrade info: input is invalid");
        return nullptr;
    }
    auto upgrades = GameState::Instance().KitchenController().GetUpgradesInfo(_targetLevelId);
    const UpgradeInfo* upgrade = upgrades ? upgrades->GetUpgradeByName(upgradeName) : nullptr;
    return upgrade ? Info(upgrades, upgrade) : nullptr;
}

static bool IsNone(const std::string& name) {
    return name.empty() || name == FoodInfo::NoneString;
}

Info UpgradeManager::GetUpgradeInfo(const MachineModel& machine) const {
    auto info = GameState::Instance().KitchenController().GetMachineInfo(machine.Name, _targetLevelId);
    return info && !IsNone(info->Upgrade) ? GetUpgradeInfo(info->Upgrade) : nullptr;
}

std::string UpgradeManager::GetFoodUpgrade(const std::string& foodName) const {
    auto info = GameState::Instance().KitchenController().GetFoodInfo(foodName, _targetLevelId);
    return info && !IsNone(info->Upgrade) ? info->Upgrade : "";
}

bool UpgradeManager::IsUpgradeOpened(const Info& upgrade) const {
    return upgrade && (_targetLevelId.IsPrestigeLevel() || _targetLevelId.LevelIndex >= upgrade->OpenLevel);
}
bool UpgradeManager::IsUpgradeOpened(const std::string& upgradeName) const {
    return IsUpgradeOpened(GetUpgradeInfo(upgradeName));
}
bool UpgradeManager::IsMachineOpened(const std::string& machineName) const {
    return IsUpgradeOpened(GetUpgradeInfo(MachineModel(machineName)));
}

// ---- Their levels ------------------------------------------------------------------------------------

int32_t UpgradeManager::GetCurrentUpgradeLevel(const std::string& upgradeName) const {
    return GameState::Instance().UpgradesController().GetUpgradeLevel(upgradeName, _targetLevelId);
}
int32_t UpgradeManager::GetMaxUpgradeLevel(const std::string& upgradeName) const {
    return GetMaxUpgradeLevel(GetUpgradeInfo(upgradeName));
}
bool UpgradeManager::IsMaxUpgradeLevel(const std::string& upgradeName) const {
    return GetCurrentUpgradeLevel(upgradeName) >= GetMaxUpgradeLevel(upgradeName);
}

UpgradeManager::LevelInfo UpgradeManager::GetUpgradeLevelInfo(const Info& upgrade, int32_t level) const {
    if (!upgrade || upgrade->Levels.empty()) return nullptr;
    return {upgrade, &upgrade->Levels[std::clamp(level, 0, upgrade->MaxLevel())]};
}
UpgradeManager::LevelInfo UpgradeManager::GetCurrentUpgradeLevelInfo(const Info& upgrade) const {
    return upgrade ? GetUpgradeLevelInfo(upgrade, GetCurrentUpgradeLevel(upgrade->Name)) : nullptr;
}
UpgradeManager::LevelInfo UpgradeManager::GetCurrentUpgradeLevelInfo(const FoodModel& food) const {
    std::string upgrade = GetFoodUpgrade(food.Name);
    return upgrade.empty() ? nullptr : GetCurrentUpgradeLevelInfo(GetUpgradeInfo(upgrade));
}
UpgradeManager::LevelInfo UpgradeManager::GetNextUpgradeLevelInfo(const Info& upgrade) const {
    return upgrade ? GetUpgradeLevelInfo(upgrade, GetCurrentUpgradeLevel(upgrade->Name) + 1) : nullptr;
}
UpgradeManager::LevelInfo UpgradeManager::GetMaxUpgradeLevelInfo(const Info& upgrade) const {
    return GetUpgradeLevelInfo(upgrade, GetMaxUpgradeLevel(upgrade));
}

std::string UpgradeManager::GetLocaleUpgradeName(const std::string& name) const {
    return LocaleController::Translate(
        Engine::Format("Restaurants.{0}.Upgrades.{1}", RestaurantName(), name));
}

// ---- What to buy next --------------------------------------------------------------------------------

bool UpgradeManager::IsRecommended(const Info& upgrade) const {
    int32_t next = upgrade ? GetCurrentUpgradeLevel(upgrade->Name) + 1 : 0;
    if (next <= 0 || next > GetMaxUpgradeLevel(upgrade)) return false;
    int32_t from = upgrade->Levels[next].RecommendationLevel;
    return from >= 0 && _targetLevelId.LevelIndex >= from;
}

bool UpgradeManager::HaveRecommendedUpgrades() const {
    const Infos upgrades = GetUpgradesInfo();
    return std::any_of(upgrades.begin(), upgrades.end(),
                       [&](const Info& each) { return IsRecommended(each); });
}

bool UpgradeManager::CanShowUpgradeAttention() const {
    UpgradesController& saved = GameState::Instance().UpgradesController();
    const Infos upgrades = GetUpgradesInfo();
    return std::any_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        return IsUpgradeOpened(each) && IsRecommended(each) &&
               saved.IsCompleteDelivery(each->Name, RestaurantName());
    });
}

// Levels of the restaurant where upgrades are introduced, from there on.
static int32_t LevelsSinceUnlock() {
    const FtueUnlockInfo& unlock = GameState::Instance().DefsController().FtueInfo().UpgradesUnlockInfo;
    return GameState::Instance().ProgressController().GetCurrentEpisodeLevel(unlock.Restaurant).LevelIndex -
           unlock.FromLevel;
}
bool UpgradeManager::AreUpgradesUnlocked() const {
    return LevelsSinceUnlock() >= -1;
}
bool UpgradeManager::ShowUpgradesIcon() const {
    return LevelsSinceUnlock() >= 0;
}

bool UpgradeManager::CheckGroup(const Info& upgrade, UpgradesGroup group) const {
    const LevelInfo next = GetNextUpgradeLevelInfo(upgrade);
    if (!next) return false;
    switch (group) {
        case UpgradesGroup::Recommended:
            return IsRecommended(upgrade);
        case UpgradesGroup::Money:
            return next->FoodPrice > 0;
        case UpgradesGroup::Time:
            return !next->CookingTime.IsZero();
        case UpgradesGroup::None:
            break;
    }
    return false;
}

bool UpgradeManager::IsAllUpgraded(const Infos& upgrades, UpgradesGroup group) const {
    return std::all_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        if (GetCurrentUpgradeLevel(each->Name) >= GetMaxUpgradeLevel(each)) return true;
        return group != UpgradesGroup::None && !CheckGroup(each, group);
    });
}

// Of a restaurant that need not be this scene's.
bool UpgradeManager::IsEpisodeHasAllUpgrades(const std::string& episodeName) const {
    GameState& state = GameState::Instance();
    if (!state.ProgressController().IsEpisodeStarted(episodeName)) return false;
    const Infos upgrades = GetUpgradesInfo(episodeName);
    return std::all_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        return state.UpgradesController().GetUpgradeLevel(each->Name, LevelId(episodeName, 0)) >=
               each->MaxLevel();
    });
}

}  // namespace Zadodir
