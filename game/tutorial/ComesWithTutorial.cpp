#include "game/tutorial/ComesWithTutorial.h"

#include "engine/object/Object.h"
#include "game/core/state/GameState.h"
#include "game/tutorial/TutorialsController.h"

namespace Zadodir {

void ComesWithTutorial::Describe(Engine::Fields<ComesWithTutorial>& f) {
    f.Value("tutorial", &ComesWithTutorial::Tutorial).Required();
    f.Value("restaurant", &ComesWithTutorial::Restaurant);
}

void ComesWithTutorial::Started() {
    const TutorialsController& tutorials = GameState::Instance().Get<TutorialsController>();
    if (!tutorials.Enabled()) return;
    for (const TutorialInfo& info : tutorials.GetTutorials(Restaurant))
        if (info.Name == Tutorial && !tutorials.IsShownTutorial(info) &&
            !tutorials.IsRequiredLevelReached(info))
            Owner().SetActive(false);
}

}  // namespace Zadodir
