#include "game/meta/rewards/views/FlyingRewardsHelper.h"

#include <cmath>

#include "engine/core/Random.h"
#include "game/core/state/GameState.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/ui/hud/FlyingRewardTarget.h"
#include "game/ui/hud/UiManager.h"

namespace Zadodir {

using namespace Engine;

Ref<FlyingRewardTarget> FlyingRewardsHelper::GetRewardTarget(const RewardItemInfo& info) {
    Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return {};
    const auto targets = hud->GetUiForReward(info);
    return targets.empty() ? Ref<FlyingRewardTarget>() : targets.front();
}

// A random point with an even distribution in the circle.
static Vec3 PointInCircle(float radius) {
    const float angle = Random::Current().Float(0, 2 * Pi);
    const float distance = radius * std::sqrt(Random::Current().Float(0, 1));
    return {std::cos(angle) * distance, std::sin(angle) * distance, 0};
}

std::vector<Vec3> FlyingRewardsHelper::GetRandomizedPath(Vec3 start, Vec3 end, float variation) {
    const Vec2 way = end.XY() - start.XY();
    return {start, (start + end) * 0.5f + PointInCircle(variation * way.Length()), end};
}

Ref<BaseRewardItemView> FlyingRewardsHelper::SpawnFlyIcon(const RewardItemInfo& info, Vec3 basePosition,
                                                          float maxVariation) {
    if (!_viewsHolder) _viewsHolder = Get<RewardItemViewsHolder>();
    auto item = RewardsController::ConvertRewardInfoToRewardItem(info);
    if (!item || !_viewsHolder) return {};
    // `Init` hides the holder's views, so it is skipped while one of them is in use.
    const auto& views = _viewsHolder->ActiveItems();
    if (std::ranges::none_of(views, [](const auto& view) { return view && view->ActiveInHierarchy(); }))
        _viewsHolder->Init();
    Ref<BaseRewardItemView> view = _viewsHolder->AddReward(item);
    const Vec3 place = basePosition + PointInCircle(maxVariation);
    view->Owner().SetLocalScale({1, 1, 1});  // an earlier flight may have scaled it down
    view->Owner().SetPosition({place.X, place.Y, Owner().Position().Z});
    return view;
}

}  // namespace Zadodir
