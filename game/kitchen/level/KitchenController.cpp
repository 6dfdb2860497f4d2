#include "game/kitchen/level/KitchenController.h"

#include "game/core/bundles/BundleConfig.h"
#include "game/core/scenes/SceneName.h"

namespace Zadodir {

void KitchenController::Init() {
    const std::string prefix = SceneName::KitchenScenePrefix;
    const std::shared_ptr<const BundleConfig> config = BundleConfig::GetLatest();
    for (const auto& [name, bundle] : config->Bundles)
        for (const std::string& scene : bundle.Scenes)
            if (scene.starts_with(prefix) && !scene.ends_with(SceneName::CommonSceneSuffix) &&
                scene != "Kitchen_Loading")
                SetLevelsAmount(scene.substr(prefix.size()), PlannedLevels);
}

}  // namespace Zadodir
