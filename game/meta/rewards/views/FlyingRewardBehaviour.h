// Lets the picture of a reward fly in a bow to where it counts. It grows on the way, to its own size or, by its curve, to
// that of the picture there.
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
    Engine::Curve PathCurve = Engine::Curve::Line();  // how far up the way it is, from side to side
    Engine::PathType PathType = Engine::PathType::CatmullRom;
    bool RandomizePath = false;  // a bow of chance instead
    float Variation = 0.05f;     // its height, as a part of the way

    // None without a target.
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
