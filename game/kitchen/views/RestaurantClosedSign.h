// A sign shortly before the level's end: no more guests are coming, or the time is nearly over.
#pragma once

#include "engine/ui/Canvas.h"
#include "game/core/time/KitchenMotion.h"

namespace Zadodir {

struct LevelTypeProgress;

class RestaurantClosedSign final : public Engine::Component {
public:
    // The sorting of a sign that hangs above the guests' orders.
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
    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
