// Finds where rewards fly to and which way, and makes pictures that fly by themselves. Sits beside a
// RewardItemViewsHolder.
#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Zadodir {

class BaseRewardItemView;
class FlyingRewardTarget;
class RewardItemViewsHolder;
struct RewardItemInfo;

class FlyingRewardsHelper final : public Engine::Component {
public:
    // The first place in the HUD that takes it, if there is any.
    static Engine::Ref<FlyingRewardTarget> GetRewardTarget(const RewardItemInfo& info);
    // Past a point of chance near the middle.
    static std::vector<Engine::Vec3> GetRandomizedPath(Engine::Vec3 start, Engine::Vec3 end, float variation);

    // A picture of its own near this place of the world, up to `maxVariation` away.
    Engine::Ref<BaseRewardItemView> SpawnFlyIcon(const RewardItemInfo& info, Engine::Vec3 basePosition,
                                                 float maxVariation);

private:
    Engine::Ref<RewardItemViewsHolder> _viewsHolder;
};

}  // namespace Zadodir
