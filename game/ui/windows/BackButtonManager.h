// Handles the phone's back key, which goes one step back in each kind of scene, and the Enter key of a
// computer, which presses the window's button.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class BaseBackButtonManager : public SceneManager<BaseBackButtonManager> {
public:
    BaseBackButtonManager();

    // Tries to close the top window, and returns false if there is no window. Then the derived classes go
    // back in their scene's own way.
    virtual bool TryGoToBack();

    void DeInit() override;

private:
    void Update();

    Tarvik::EveryFrameAsyncUpdater _everyFrameAsyncUpdater{{this, &BaseBackButtonManager::Update}};
};

// On the title screen and in rooms, the back key asks whether to leave the game when there is nothing to
// close.
class StartBackButtonManager final : public BaseBackButtonManager {
public:
    StartBackButtonManager() { Name = "StartBackButtonManager"; }
    bool TryGoToBack() override;
};
class RoomBackButtonManager final : public BaseBackButtonManager {
public:
    RoomBackButtonManager() { Name = "RoomBackButtonManager"; }
    bool TryGoToBack() override;
};
// Opens the pause window when no window is open.
class KitchenBackButtonManager final : public BaseBackButtonManager {
public:
    KitchenBackButtonManager() { Name = "KitchenBackButtonManager"; }
    bool TryGoToBack() override;
};
class StrikeBackButtonManager final : public BaseBackButtonManager {
public:
    StrikeBackButtonManager() { Name = "StrikeBackButtonManager"; }
    bool TryGoToBack() override;
};

}  // namespace Zadodir
