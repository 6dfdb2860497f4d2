// Starts levels from a restaurant's room.
#pragma once

#include "game/kitchen/level/KitchenLevelManager.h"

namespace Zadodir {

class RoomCompleteController;

class RoomLevelManager : public BaseLevelManager {
public:
    static Engine::Ref<RoomLevelManager> Instance() { return FindManager<RoomLevelManager>(); }

    explicit RoomLevelManager(const LevelId& currentLevel);

    const std::string RestaurantName;

    void StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) override;

    void TryShowEndWindow(RoomCompleteController& controller);
    void GrantLoginReward();
    // True once the levels of all restaurants are won, until the end-of-content window was shown in this
    // restaurant.
    bool IsNeedToShowEndOfContentWindow() const;
    void TryShowEndOfContentWindow();
};

// The level manager of a room whose normal levels are all won.
class PrestigeRoomLevelManager final : public RoomLevelManager {
public:
    static Engine::Ref<PrestigeRoomLevelManager> Instance() {
        return FindManager<PrestigeRoomLevelManager>();
    }

    explicit PrestigeRoomLevelManager(const LevelId& currentLevel);

    void Cheat_GenerateNewPrestigeLevel();

private:
    void OnUpdateProgress(const UpdateProgress&) override {}
    void OnPrestigeLevelChanged(const PrestigeLevelChanged& e);
};

}  // namespace Zadodir
