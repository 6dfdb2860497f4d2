// Flies its own object along a path, such as a reward to its counter in the HUD.
#pragma once

#include <vector>

#include "engine/core/Curve.h"
#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "engine/tween/Targets.h"

namespace Zadodir {

class FlyingRewardTarget;

class FlyingRewardBehaviour final : public Engine::Component {
public:
    using Path = std::vector<Engine::Vec3>;

    float RewardMoveDuration = 0.7f;
    Engine::Curve MovementEase = Engine::Curve::Line();
    Engine::Curve ScaleEase = Engine::Curve::Line();
    // How much of the vertical way is covered at each part of the horizontal way, both from 0 to 1.
    Engine::Curve PathCurve = Engine::Curve::Line();
    Engine::PathType PathType = Engine::PathType::CatmullRom;
    bool RandomizePath = false;  // uses a random arc instead of `PathCurve`
    float Variation = 0.05f;     // how far the random arc may bend, as a share of the distance

    Engine::Sequence GetFlyingAnimation(Engine::Ref<FlyingRewardTarget> target);
    Engine::Sequence GetFlyingAnimation(Engine::Ref<Engine::Object> target);
    Engine::Sequence CreateFlyingSequence(const Path& path);

    Path ConstructPath(const FlyingRewardTarget& target) const;
    Path ConstructPath(Engine::Vec3 start, Engine::Vec3 target) const;

    void ImportSettings(const FlyingRewardBehaviour& other);

    static void Describe(Engine::Fields<FlyingRewardBehaviour>& f);

private:
    Engine::OwnedSequence _flyingSeq;
};

}  // namespace Zadodir
