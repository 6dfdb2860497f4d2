// Lets tests replace configs and kitchens that ship with the game.
#pragma once

#include "engine/assets/AssetFiles.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenController.h"

inline void ShipConfig(const std::string& path, const std::string& text) {
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "Configs/" + path + ".xml", text);
    Zadodir::BrothwickContext::Instance().ConfigsLoader().ClearEmbeddedConfigs();
}

// Needs the game state. `parts` are the elements inside of "kitchen".
inline void ShipKitchen(const std::string& name, const std::string& parts) {
    ShipConfig("Balance/KitchenBalanceConfig_" + name,
               "<root><kitchen name='" + name + "'>" + parts + "</kitchen></root>");
    Zadodir::GameState::Instance().Get<Zadodir::KitchenController>().ReloadCurrentConfig();
}
