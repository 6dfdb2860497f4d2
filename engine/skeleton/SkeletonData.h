// What a `.skeleton` file holds: bones, the pictures that hang on them, and how both are animated.
//
//     bones                                # each is placed on the bone that it is indented under
//       hips
//         body  at=0,10
//           head  at=0,170 turn=2 ball=130,200   # what hangs on it lies on a ball with these radii
//     slots                                # from back to front; each hangs on the bone of its name, or on `bone`
//       body
//       head
//       mouth  bone=head show=smile        # shows smile at rest; without `show`, the picture named mouth
//       tooth  bone=head with=mouth        # seen only while mouth shows smile, its picture at rest
//     skins
//       common                             # lends its pictures to skins that lack them
//         mouth                            # several pictures for one slot
//           smile  sprite=mouth-happy at=0,40
//           grin   sprite=mouth-laugh at=0,40
//       guests  names=[farmer singer]      # one skin for each name, which replaces the $
//         body  sprite=body-$
//         head  sprite=head-$
//         bones                            # the bones that differ in this skin
//           head  at=0,150 scale=1.1
//       farmer-in-red  like=farmer         # the same, except for what follows
//         body  sprite=body-red
//     animations  blend=0.15               # seconds to blend into each animation, unless it sets its own
//       # With turn 0, move 0,0 and scale 1 a bone is as at rest.
//       nod  length=1.5
//         head   turn=[0:0 0.2:-8 0.5:5:OutBack 1:0]
//         body   scale=[0:1 0.4:1,1.03 0.8:1] repeat=true      # again and again until the animation ends
//         head   look=[0:0 0.4:0.3,0 1:0]                      # turns the ball: its front moves right by 0.3 radii
//         mouth  show=[0:smile 0.2:grin 1:smile] color=[0:#fff] order=[0:0 0.5:2]
//       bow  like=nod blend=0.4            # the same, but blends in for longer
//       seated-nod  like=[sit nod]         # both at once; where they change the same thing, nod counts
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/KeyTrack.h"
#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

namespace Engine {

class Sprite;
struct AssetFile;
template <class T>
class Fields;

class SkeletonData final : public Asset {
public:
    static constexpr int Nothing = -1;

    struct Bone {
        std::string Name;
        int Parent = -1;
        Vec2 At;
        float Turn = 0;
        Vec2 Scale{1, 1};
        Vec2 Ball;
        static void Describe(Fields<Bone>& f);
    };
    struct Slot {
        std::string Name;
        int Bone = 0;
        int Shown = Nothing;  // what the slot shows at rest, as an index in Words
        Color Tint;
        int With = -1;  // index of the slot that `with` names in the file; -1: none
    };
    struct Attachment {
        std::shared_ptr<const Sprite> Picture;
        Vec2 At;  // place of the sprite's pivot on the bone
        float Turn = 0;
        Vec2 Scale{1, 1};
        Color Tint;
        static void Describe(Fields<Attachment>& f);
    };
    struct Skin {
        std::string Name;
        // For each slot, its attachments with their indices in Words.
        std::vector<std::vector<std::pair<int, Attachment>>> Slots;
        std::vector<Bone> Bones;  // empty: the same as SkeletonData::Bones
        const Attachment* Find(int slot, int word) const;
    };

    enum class Property { Turn, Move, Scale, Look, Color, Show, Order };
    struct Track {
        Property Moves = Property::Turn;
        int Target = 0;  // index of a bone or slot
        KeyTrack Numbers;
        std::vector<std::pair<float, int>> Steps;  // times and values for Show and Order
        float Period = 0;  // seconds after which the track repeats within the animation; 0: it doesn't

        int StepAt(float time) const;
    };
    struct Animation {
        std::string Name;
        float Length = 0;
        float Blend = 0;  // seconds to blend into the animation
        std::vector<Track> Tracks;
    };

    std::vector<Bone> Bones;  // each after its parent
    std::vector<Slot> Slots;  // back to front
    std::vector<Skin> Skins;  // the first is "common"
    std::vector<Animation> Animations;
    float Blend = 0;                 // default of Animation::Blend, in seconds
    std::vector<std::string> Words;  // names of what slots show

    const Animation* FindAnimation(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    const std::vector<Bone>& BonesOf(const Skin& skin) const {
        return skin.Bones.empty() ? Bones : skin.Bones;
    }

    // Throws when the file can't be parsed or has no bones; other faults are logged.
    static std::shared_ptr<const Asset> Read(const AssetFile& file);
};

}  // namespace Engine
