// Tells shortly before a level ends that no more guests come, or that the time is nearly up.
#pragma once

#include "engine/ui/Canvas.h"
#include "game/core/time/KitchenMotion.h"

namespace Zadodir {

struct LevelTypeProgress;

class RestaurantClosedSign final : public Engine::Component {
public:
    // Where it is drawn when it hangs above the guests' orders, so that they don't hide it.
    std::string TopSortingLayer = "UI/Front";
    int32_t TopSortingOrder = 0;

    static void Describe(Engine::Fields<RestaurantClosedSign>& f);
    void Started() override;

private:
    void FindItsPlace();
    void OnProgress(const LevelTypeProgress& e);
    void OnLevelFinished() { ScaleTo(0); }
    void SayWhy();
    void ScaleTo(float scale);

    bool _isClosed = false;
    KitchenMotion _motion;
    Engine::Sequence _seq;
};

}  // namespace Zadodir
