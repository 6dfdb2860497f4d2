// The adverts that a button offers for a reward. There is a limited number for each kind. The number left,
// and the time from which it fills up again, are saved in the publisher's record.
//
//     AdAllowance Adverts() const { return {AdKind::Double, AdCount, AdPlacementType::DoubleReward}; }
//
//     RewardButton->SetActive(Adverts().IsOffered());
//     Adverts().Watch(pay, {this, &DoubleRewardButton::ShowPaid});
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
    // `most` is the limit. With a `placement`, its rules decide whether the player is offered adverts at all.
    AdAllowance(AdKind kind, int32_t most, std::optional<AdPlacementType> placement = {})
        : _kind(kind), _most(most), _placement(placement) {}

    bool IsOffered() const;
    // Shows an advert. When it was watched, `pay` grants the reward, perhaps in another scene, and returns
    // whether it could. If so, the advert is counted and `counted` is called.
    void Watch(const std::function<bool()>& pay, const Engine::Callback<>& counted) const;

    int32_t Left() const;
    void Use() const;  // takes one of the adverts that are left
    // Asks the publisher for the time, adds the adverts that are due, and calls back. Without an answer,
    // there is no callback. For energy and upgrades one advert is added every three hours, for all others the
    // limit is restored each day.
    void Refresh(const Engine::Callback<>& refreshed) const;
    Tarvik::TimeDelta UntilMore() const;  // zero until the publisher's time is known

private:
    void Fill(Engine::DateTime now) const;

    AdKind _kind;
    int32_t _most;
    std::optional<AdPlacementType> _placement;
};

}  // namespace Zadodir
