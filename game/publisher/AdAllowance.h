// The adverts that a button offers for a reward. For each kind, the publisher's record keeps how many are
// left.
//
//     AdAllowance Adverts() const { return {AdKind::Double, AdCount, AdPlacementType::DoubleReward}; }
//
//     RewardButton->Owner().SetActive(Adverts().IsOffered());
//     Adverts().Watch(pay, {this, show});
#pragma once

#include <functional>
#include <optional>

#include "engine/core/Callback.h"
#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"
#include "game/ads/AdType.h"

namespace Engine {
class DateTime;
}

namespace Zadodir {

NAMED_ENUM(AdKind, Shop, Task, Energy, Double, Update, Hard, Soft, SkipByAd, GetX2Reward, RandomAdBoost)

class AdAllowance {
public:
    // `most` is the limit for `Left`. While `placement` isn't available, no adverts are offered.
    AdAllowance(AdKind kind, int32_t most, std::optional<AdPlacementType> placement = {})
        : _kind(kind), _most(most), _placement(placement) {}

    bool IsOffered() const;
    // Shows an advert. When it was watched, `pay` grants the reward, perhaps in another scene, and returns
    // whether it could. If so, the advert is counted and `counted` is called.
    void Watch(const std::function<bool()>& pay, const Engine::Callback<>& counted) const;

    int32_t Left() const;
    void Use() const;  // takes one of the adverts that are left
    // Adds the adverts that are due by the publisher's time, and then calls back. If the time can't be
    // fetched, there is no callback.
    void Refresh(const Engine::Callback<>& refreshed) const;
    Tarvik::TimeDelta UntilMore() const;  // zero until the publisher's time is known

private:
    void Fill(Engine::DateTime now) const;

    AdKind _kind;
    int32_t _most;
    std::optional<AdPlacementType> _placement;
};

}  // namespace Zadodir
