// The names of a scene and of its restaurant, which `KitchenStarter` and `RoomStarter` keep.
#pragma once

#include "engine/object/Scene.h"
#include "game/core/scenes/SceneController.h"

namespace Zadodir {

struct BaseSceneInfo {
    std::string SceneName;
    std::string RestaurantName;

    BaseSceneInfo() = default;
    explicit BaseSceneInfo(const Engine::Component& starter)
        : SceneName(starter.Owner().GetScene()->Name()),
          RestaurantName(SceneController::GetRestaurantName(SceneName)) {}
};
using KitchenSceneInfo = BaseSceneInfo;
using RoomSceneInfo = BaseSceneInfo;

}  // namespace Zadodir
