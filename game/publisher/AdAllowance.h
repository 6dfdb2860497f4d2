// The adverts that one button offers for a reward. Of each kind the player may watch a few; how many are left, and the
// time from which they fill again, are kept in the publisher's record.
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
    // At most so many at a time. The placement's rules say who is offered any; without one, everybody is.
    AdAllowance(AdKind kind, int32_t most, std::optional<AdPlacementType> placement = {})
        : _kind(kind), _most(most), _placement(placement) {}

    bool IsOffered() const;  // to this player, and there is one to be watched now
    // Shows one. When it was watched, `pay` gives what was promised for it, wherever the player is by then, and answers
    // whether it did: only then it counts, and `counted` hears of it.
    void Watch(const std::function<bool()>& pay, const Engine::Callback<>& counted) const;

    int32_t Left() const;
    void Use() const;  // one was watched and paid for
    // Asks the publisher for the time and adds what is due; calls back when that is known, if ever. Energy and upgrades
    // get one more every three hours, the others all of them with a new day.
    void Refresh(const Engine::Callback<>& refreshed) const;
    Tarvik::TimeDelta UntilMore() const;  // zero until the publisher's time is known

private:
    void Fill(Engine::DateTime now) const;

    AdKind _kind;
    int32_t _most;
    std::optional<AdPlacementType> _placement;
};

}  // namespace Zadodir
