#include "game/tutorial/ComesWithTutorial.h"

#include "engine/object/Object.h"
#include "game/core/state/GameState.h"
#include "game/tutorial/TutorialsController.h"

namespace Zadodir {

void ComesWithTutorial::Describe(Engine::Fields<ComesWithTutorial>& f) {
    f.Value("tutorial", &ComesWithTutorial::Tutorial).Required();
    f.Value("restaurant", &ComesWithTutorial::Restaurant);
}

void ComesWithTutorial::Refresh() {
    const TutorialsController& tutorials = GameState::Instance().Get<TutorialsController>();
    const auto isStillToCome = [&](const TutorialInfo& info) {
        return info.Name == Tutorial && !tutorials.IsShownTutorial(info) &&
               !tutorials.IsRequiredLevelReached(info);
    };
    Owner().SetActive(!tutorials.Enabled() ||
                      std::ranges::none_of(tutorials.GetTutorials(Restaurant), isStillToCome));
}

}  // namespace Zadodir
