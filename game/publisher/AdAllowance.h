// How many adverts of one kind the player may still watch for their reward. The count, and the time from which it fills
// again, are kept in the publisher's record.
#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"

namespace Engine {
class DateTime;
}

namespace Zadodir {

NAMED_ENUM(AdKind, Shop, Task, Energy, Double, Update, Hard, Soft, SkipByAd, GetX2Reward, RandomAdBoost)

class AdAllowance {
public:
    AdAllowance(AdKind kind, int32_t most) : _kind(kind), _most(most) {}  // at most so many at a time

    int32_t Left() const;
    void Use();  // one was watched
    // Asks the publisher for the time and adds what is due; calls back when that is known, if ever. Energy and upgrades
    // get one more every three hours, the others all of them with a new day.
    void Refresh(const Engine::Callback<>& refreshed) const;
    Tarvik::TimeDelta UntilMore() const;  // zero until the publisher's time is known

private:
    void Fill(Engine::DateTime now) const;

    AdKind _kind;
    int32_t _most;
};

}  // namespace Zadodir
