// Handles the phone's back key and a computer's Enter key.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class BaseBackButtonManager : public SceneManager<BaseBackButtonManager> {
public:
    BaseBackButtonManager();

    // The base class tries to close the top window, and returns false if no window is open, waiting or
    // loading.
    virtual bool TryGoToBack();

private:
    void Update();

    Tarvik::EveryFrameAsyncUpdater _everyFrameAsyncUpdater{{this, &BaseBackButtonManager::Update}};
};

// If nothing is open, asks whether to leave the game. RoomBackButtonManager does the same.
class StartBackButtonManager final : public BaseBackButtonManager {
public:
    bool TryGoToBack() override;
};
class RoomBackButtonManager final : public BaseBackButtonManager {
public:
    bool TryGoToBack() override;
};
// If no window is open, opens the pause window of a running level.
class KitchenBackButtonManager final : public BaseBackButtonManager {
public:
    bool TryGoToBack() override;
};
class StrikeBackButtonManager final : public BaseBackButtonManager {
public:
    bool TryGoToBack() override;
};

}  // namespace Zadodir
