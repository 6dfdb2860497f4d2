#include "game/app/SceneOpener.h"

#include "engine/core/Text.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void SceneOpener::Describe(Engine::Fields<SceneOpener>& f) {
    f.Value("scene", &SceneOpener::Scene).Required();
}

void SceneOpener::Started() {
    Get<ButtonWrapper>()->AddListener({this, &SceneOpener::Open});
}

void SceneOpener::Open() {
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    const std::string restaurant =
        GameState::Instance().Get<ProgressController>().CurrentEpisode().KitchenName;
    const std::string scene = Engine::Format(Scene, restaurant);
    const bool isOnTheWay = loading.LoadingInProcess() && loading.LastTargetScene().Value == scene;
    if (!isOnTheWay) loading.LoadScene(scene);
}

}  // namespace Zadodir
