// Guides the player through digging up a treasure, tap by tap.
#pragma once

#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class TreasureGameViewController;

class TreasureGameTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr int32_t MaxTapsAmount = 7;
    static constexpr int32_t TutorialSteps[] = {2, 5, 6};  // the taps after which the next step begins

    TreasureGameTutorialHandler() : BaseTutorialHandler("TreasureGame", "SandTerrace") {}

protected:
    void Init() override;

private:
    Engine::Ref<Engine::Object> Target() const;  // the object to tap next
    void OnTap();

    Engine::Ref<TreasureGameViewController> _viewController;
    Engine::Ref<Engine::Object> _curTarget;
    int32_t _tapsAmount = 0;
};

}  // namespace Zadodir
