// Shows the timer over a cooking place.
#pragma once

#include "game/kitchen/places/CookingPlace.h"

namespace Zadodir {

class CookingTimerView;
class TimerPoolsHolder;

class CookingTimerHolder final : public BaseKitchenComponent {
public:
    Engine::Ref<BaseCookingPlace> Cooking;

    static void Describe(Engine::Fields<CookingTimerHolder>& f);
    void Init(KitchenStarter&) override {}
    void PostInit(KitchenStarter& starter) override;
    void Step() override;

private:
    void OnStarted(Engine::Ref<BaseCookingPlace> place);
    void OnUpdate(const CookingTimerState& state);
    void OnStopped(const CookingStoppedEvent& e);
    void ReturnTimer();

    Engine::Ref<Zadodir::TimerPoolsHolder> _pools;
    TimerType _type{};
    Engine::Ref<CookingTimerView> _view;
    float _time = 0;  // the elapsed time at the last update, to notice a restart
};

}  // namespace Zadodir
