// What a kitchen has beside cooking, when it first comes up.
#pragma once

#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

// The time of a level runs.
class TimerLevelTutorialHandler final : public BaseCookingTutorialHandler {
public:
    TimerLevelTutorialHandler() : BaseCookingTutorialHandler("TimerLevel", "Daybreak") {}
    void OnTutorialScreenTap() override { TryCompleteTutorial(false); }

protected:
    void InitTutorial() override;
};

}  // namespace Zadodir
