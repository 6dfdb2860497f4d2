// What the phone's back key does in each kind of scene.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

// The key asks whether to leave the game, whatever is open.
class BaseBackButtonManager : public BaseManager {
public:
    BaseBackButtonManager();

    // For a "back" on the screen: one step out of where the player is. False when there is no such step.
    virtual bool TryGoToBack();

    void DeInit() override;

private:
    void Update();

    Tarvik::EveryFrameAsyncUpdater _everyFrameAsyncUpdater{{this, &BaseBackButtonManager::Update}};
};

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
class KitchenBackButtonManager final : public BaseBackButtonManager {
public:
    KitchenBackButtonManager() { Name = "KitchenBackButtonManager"; }
};
class StrikeBackButtonManager final : public BaseBackButtonManager {
public:
    StrikeBackButtonManager() { Name = "StrikeBackButtonManager"; }
    bool TryGoToBack() override;
};

}  // namespace Zadodir
