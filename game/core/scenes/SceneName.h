// The name of a scene with its type. Names of kitchens and rooms end with their restaurant: "Room_Daybreak".
#pragma once

#include <string>

#include "game/core/basics/CoreTypes.h"

namespace Zadodir {

struct SceneName {
    SceneType Type = SceneType::Unknown;
    std::string Value;

    static const SceneName Empty;

    static constexpr const char *CommonSceneFormat = "{0}_Common", *KitchenSceneFormat = "Kitchen_{0}",
                                *RoomSceneFormat = "Room_{0}", *LoadingSceneFormat = "Loading_{0}";
    static constexpr const char *KitchenScenePrefix = "Kitchen_", *RoomScenePrefix = "Room_",
                                *LoadingScenePrefix = "Loading_", *CommonSceneSuffix = "_Common",
                                *StartScenePrefix = "Start_", *EventScenePrefix = "Event_";

    bool IsValid() const { return !Value.empty() && Type != SceneType::Unknown; }
    std::string ToString() const { return IsValid() ? Value : "none"; }
    std::string GetRestaurantName() const;  // empty for all but kitchens and rooms

    bool operator==(const SceneName&) const = default;
};

inline const SceneName SceneName::Empty;

MusicSceneType ToMusicSceneType(SceneType type);

}  // namespace Zadodir
