#include "game/core/scenes/SceneName.h"

#include "engine/core/Error.h"

namespace Zadodir {

std::string SceneName::GetRestaurantName() const {
    switch (Type) {
        case SceneType::Kitchen:
            return Value.substr(std::string_view(KitchenScenePrefix).size());
        case SceneType::Room:
            return Value.substr(std::string_view(RoomScenePrefix).size());
        case SceneType::Unknown:
        case SceneType::EntryPoint:
        case SceneType::Start:
        case SceneType::Loading:
        case SceneType::Common:
        case SceneType::StrikeEvent:
        case SceneType::EpisodeLoading:
            return "";
    }
    throw Engine::Error("No scene has the type " + std::to_string(int(Type)));
}

MusicSceneType ToMusicSceneType(SceneType type) {
    switch (type) {
        case SceneType::Start:
            return MusicSceneType::Start;
        case SceneType::Kitchen:
            return MusicSceneType::Kitchen;
        case SceneType::Room:
            return MusicSceneType::Room;
        default:
            return MusicSceneType::NotSupported;
    }
}

}  // namespace Zadodir
