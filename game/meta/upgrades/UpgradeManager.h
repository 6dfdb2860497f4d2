// The upgrades of a scene's restaurant, as seen from one of its levels.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/upgrades/UpgradesInfo.h"

namespace Zadodir {

struct FoodModel;
struct MachineModel;
struct UpdateProgress;
enum class UpgradesGroup : int32_t;

// Nothing is known of what has no upgrade: there is no record, and it is neither open nor recommended.
class UpgradeManager final : public BaseManager {
public:
    using Info = std::shared_ptr<const UpgradeInfo>;
    using Infos = std::vector<Info>;
    using LevelInfo = std::shared_ptr<const UpgradeLevelInfo>;

    explicit UpgradeManager(const LevelId& targetLevelId);
    void DeInit() override;

    std::string RestaurantName() const { return _targetLevelId.RestaurantName(); }

    // ---- Which there are -----------------------------------------------------------------------------
    Infos GetUpgradesInfo() const;
    Infos GetUpgradesInfo(UpgradesGroup upgradesGroup) const;
    Infos GetUpgradesInfo(const std::string& episodeName) const;
    Info GetUpgradeInfo(const std::string& upgradeName) const;
    Info GetUpgradeInfo(const MachineModel& machine) const;
    std::string GetFoodUpgrade(const std::string& foodName) const;  // empty for a food without one

    bool IsUpgradeOpened(const std::string& upgradeName) const;
    bool IsUpgradeOpened(const Info& upgrade) const;
    bool IsMachineOpened(const std::string& machineName) const;

    // ---- Their levels; a level beyond the last one is the last one -------------------------------------
    int32_t GetCurrentUpgradeLevel(const std::string& upgradeName) const;
    int32_t GetMaxUpgradeLevel(const Info& upgrade) const { return upgrade ? upgrade->MaxLevel() : 0; }
    int32_t GetMaxUpgradeLevel(const std::string& upgradeName) const;
    bool IsMaxUpgradeLevel(const std::string& upgradeName) const;
    LevelInfo GetUpgradeLevelInfo(const Info& upgrade, int32_t level) const;
    LevelInfo GetCurrentUpgradeLevelInfo(const Info& upgrade) const;
    LevelInfo GetCurrentUpgradeLevelInfo(const FoodModel& food) const;
    LevelInfo GetNextUpgradeLevelInfo(const Info& upgrade) const;
    LevelInfo GetMaxUpgradeLevelInfo(const Info& upgrade) const;
    std::string GetLocaleUpgradeName(const std::string& name) const;

    // ---- What to buy next ----------------------------------------------------------------------------
    bool IsRecommended(const Info& upgrade) const;
    bool HaveRecommendedUpgrades() const;
    bool CanShowUpgradeAttention() const;
    bool AreUpgradesUnlocked() const;  // a level before their icon shows
    bool ShowUpgradesIcon() const;
    bool CheckGroup(const Info& upgrade, UpgradesGroup group) const;  // by what its next level brings
    bool IsAllUpgraded(UpgradesGroup group) const { return IsAllUpgraded(GetUpgradesInfo(), group); }
    bool IsAllUpgraded(const Infos& upgrades, UpgradesGroup group) const;
    bool IsEpisodeHasAllUpgrades(const std::string& episodeName) const;

private:
    void OnUpdateProgress(const UpdateProgress& e);

    LevelId _targetLevelId;
};

}  // namespace Zadodir
