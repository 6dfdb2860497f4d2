#include "game/kitchen/hud/KitchenVersion.h"

#include "engine/text/Text.h"
#include "framework/configs/IConfigsLoader.h"
#include "game/core/configs/Configs.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"

namespace Zadodir {

void KitchenVersion::Init() {
    BaseUI::Init();
    if (Configs::IsProd()) return Owner().SetActive(false);
    // The restaurant's name comes from the scene, as the ids of event levels have a prefix before it.
    const std::string restaurant =
        GameState::Instance().Get<SceneController>().GetCurrentScene().GetRestaurantName();
    const auto config = Tarvik::IConfigsLoader::Current().GetLatest<KitchenBalanceConfig>(restaurant);
    Get<Engine::Text>()->SetText(config ? config->Version.ToString() : "Not found");
}

}  // namespace Zadodir
