// Flies a reward's picture along an arc to its counter. On the way it grows to its own size, or with
// `ScaleEase` to that of the counter's picture.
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
    Engine::Curve PathCurve = Engine::Curve::Line();  // the sideways offset along the path
    Engine::PathType PathType = Engine::PathType::CatmullRom;
    bool RandomizePath = false;  // uses a random arc instead of `PathCurve`
    float Variation = 0.05f;     // the height of the random arc, as a share of the distance

    // Empty if `target` is null.
    Engine::Sequence GetFlyingAnimation(Engine::Ref<FlyingRewardTarget> target);
    Engine::Sequence GetFlyingAnimation(Engine::Ref<Engine::Object> target);
    Engine::Sequence CreateFlyingSequence(const Path& path);

    Path ConstructPath(const FlyingRewardTarget& target) const;
    Path ConstructPath(Engine::Vec3 start, Engine::Vec3 target) const;

    void ImportSettings(const FlyingRewardBehaviour& other);

    static void Describe(Engine::Fields<FlyingRewardBehaviour>& f);

    void Destroyed() override;

private:
    Engine::Sequence _flyingSeq;
};

}  // namespace Zadodir
