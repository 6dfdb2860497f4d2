// States that an Animator plays: what changes on an object and those below it, key by key.
//
//     appear  length=0.6                                  # the last key says the length, unless it stands here
//       self   scale=[0:0 0.4:1.15 0.6:1]                 # the animator's own object
//       Lid    turn=[0:0 0.3:60:OutBack] move=[0:0 0.3:0,12]
//       Lid/Shine  alpha=[0:0 0.5:1] active=[0:false 0.3:true]
//     burn  loop=true length=0.3
//       Flame  sprite=[0:flame-1 0.1:flame-2 0.2:flame-3]
//
// Moves and turns are added to what the object had when the animator first changed it; scales, colours and alphas
// are multiplied with it.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/KeyTrack.h"
#include "engine/assets/Asset.h"

namespace Engine {

class Sprite;
struct AssetFile;

class AnimatorData final : public Asset {
public:
    enum class Property { Move, Turn, Scale, Color, Alpha, Sprite, Active };
    struct Track {
        Property Changes = Property::Move;
        std::string Path;  // empty for the animator's own object
        KeyTrack Numbers;
        std::vector<std::pair<float, std::shared_ptr<const Sprite>>> Sprites;
        std::vector<std::pair<float, bool>> Flags;
    };
    struct State {
        std::string Name;
        float Length = 0;
        bool Loops = false;
        std::vector<Track> Tracks;
    };

    std::vector<State> States;

    const State* Find(std::string_view name) const;
    static std::shared_ptr<const Asset> Read(const AssetFile& file);
};

}  // namespace Engine
