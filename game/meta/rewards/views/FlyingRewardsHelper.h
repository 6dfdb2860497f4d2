// Finds the targets and paths of flying rewards. `SpawnFlyIcon` needs a `RewardItemViewsHolder` on the same
// object.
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
    static Engine::Ref<FlyingRewardTarget> GetRewardTarget(const RewardItemInfo& info);
    static std::vector<Engine::Vec3> GetRandomizedPath(Engine::Vec3 start, Engine::Vec3 end, float variation);

    Engine::Ref<BaseRewardItemView> SpawnFlyIcon(const RewardItemInfo& info, Engine::Vec3 basePosition,
                                                 float maxVariation);

private:
    Engine::Ref<RewardItemViewsHolder> _viewsHolder;
};

}  // namespace Zadodir
