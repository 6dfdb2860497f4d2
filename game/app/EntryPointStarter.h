// The entry scene. It looks for new configs and chooses the next scene.
#pragma once

#include "game/core/scenes/CommonStarter.h"

namespace Zadodir {

class EntryPointStarter final : public CommonStarter<EntryPointStarter> {
public:
    static constexpr float Delay = 1;  // seconds for which this scene stays at least

    // A room or kitchen that a developer wants to open first.
    static inline std::string WantedScene;

    void Init() override;
    void Step() override;

    void LoadGameScene();

private:
    void OnLoadComplete();
    Engine::Task GoOn();

    float _initTime = -1;  // when `Delay` began to run; negative while it isn't running
};

}  // namespace Zadodir
