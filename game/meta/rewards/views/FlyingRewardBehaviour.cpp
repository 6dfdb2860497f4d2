#include "game/meta/rewards/views/FlyingRewardBehaviour.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
#include "game/core/basics/TweenHelper.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

using namespace Engine;

void FlyingRewardBehaviour::Describe(Fields<FlyingRewardBehaviour>& f) {
    f.Value("duration", &FlyingRewardBehaviour::RewardMoveDuration);
    f.Value("movement_ease", &FlyingRewardBehaviour::MovementEase);
    f.Value("scale_ease", &FlyingRewardBehaviour::ScaleEase);
    f.Value("path_curve", &FlyingRewardBehaviour::PathCurve);
    f.Value("path_type", &FlyingRewardBehaviour::PathType);
    f.Value("randomize_path", &FlyingRewardBehaviour::RandomizePath);
    f.Value("variation", &FlyingRewardBehaviour::Variation);
}

void FlyingRewardBehaviour::ImportSettings(const FlyingRewardBehaviour& other) {
    RewardMoveDuration = other.RewardMoveDuration;
    MovementEase = other.MovementEase;
    RandomizePath = other.RandomizePath;
    Variation = other.Variation;
    PathCurve = other.PathCurve;
    ScaleEase = other.ScaleEase;
}

FlyingRewardBehaviour::Path FlyingRewardBehaviour::ConstructPath(Vec3 start, Vec3 target) const {
    if (RandomizePath) return FlyingRewardsHelper::GetRandomizedPath(start, target, Variation);
    constexpr int Steps = 10;
    Path path;
    for (int i = 0; i <= Steps; ++i) {
        const float x = static_cast<float>(i) / Steps, y = PathCurve.At(x);
        path.push_back({start.X + (target.X - start.X) * x, start.Y + (target.Y - start.Y) * y, start.Z});
    }
    return path;
}

FlyingRewardBehaviour::Path FlyingRewardBehaviour::ConstructPath(const FlyingRewardTarget& target) const {
    return ConstructPath(Owner().Position(),
                         Canvas::PlaceOver(target.RewardTargetPosition(), target.Owner(), Owner()));
}

Sequence FlyingRewardBehaviour::CreateFlyingSequence(const Path& path) {
    TweenHelper::ReplaceSequence(this, _flyingSeq);
    Ref<Object> picture = &Owner();
    return _flyingSeq.Call({this,
                            [picture] {
                                picture->SetLocalScale({0, 0, 1});
                            }})
        .Append(MoveAlong(picture, path, RewardMoveDuration, 5, PathType).Ease(MovementEase))
        .Join(ScaleTo(picture, 1, RewardMoveDuration).Ease(ScaleEase));
}

Sequence FlyingRewardBehaviour::GetFlyingAnimation(Ref<FlyingRewardTarget> target) {
    if (!target) return {};
    return CreateFlyingSequence(ConstructPath(*target)).Call({target.Get(), [target] {
                                                                  target->OnFlyingItemAcquired();
                                                              }});
}

Sequence FlyingRewardBehaviour::GetFlyingAnimation(Ref<Object> target) {
    if (!target) return {};
    return CreateFlyingSequence(
        ConstructPath(Owner().Position(), Canvas::PlaceOver(target->Position(), *target, Owner())));
}

}  // namespace Zadodir
