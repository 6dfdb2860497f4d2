// The entry scene: loads the player's progress and decides where the game goes on.
#pragma once

#include "game/core/scenes/CommonStarter.h"

namespace Zadodir {

class EntryPointStarter final : public CommonStarter<EntryPointStarter> {
public:
    static constexpr float Delay = 1;  // seconds from the moment it is ready

    // Where developers want to be, once, in place of where the player left off.
    static inline std::string WantedScene;

    void Init() override;
    void Step() override;

    void LoadGameScene();

private:
    void OnLoadComplete();
    Engine::Task GoOn();

    float _initTime = -1;  // not negative while it waits
};

}  // namespace Zadodir
