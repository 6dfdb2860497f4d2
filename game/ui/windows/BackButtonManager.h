// The phone's back key: one step out of where the player is, in each kind of scene. On a desk, Return goes on.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class BaseBackButtonManager : public SceneManager<BaseBackButtonManager> {
public:
    BaseBackButtonManager();

    // Closes the top window. False when there is no step back.
    virtual bool TryGoToBack();

    void DeInit() override;

private:
    void Update();

    Tarvik::EveryFrameAsyncUpdater _everyFrameAsyncUpdater{{this, &BaseBackButtonManager::Update}};
};

// Where the way back leads out of the game, it asks first.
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
// Halts the level.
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
