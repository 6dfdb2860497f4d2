// Shows what has lost the level: the game stops, all gets dark but the place where it happened, and then the player
// is offered a last chance.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/ui/hud/CommonUIElement.h"

namespace Zadodir {

class HoleScreenView;
class ILoseByLimitFixable;
class LevelLimitView;
struct LevelAttempt_LimitViolated;

class LimitHoleView final : public CommonUIElement {
public:
    bool ShowWhenLimitViolated = true;       // off while a tutorial explains it instead
    Engine::Ref<Engine::Object> CircleRoot;  // goes to the place, with a ring round it

    // The one made last; absent outside of kitchens.
    static Engine::Ref<LimitHoleView> Instance() { return _instance; }

    void Show(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable,
              Engine::Ref<Engine::Object> targetTransform);

    static void Describe(Engine::Fields<LimitHoleView>& f);
    void Init() override;
    void Destroyed() override;

private:
    void OnLimitViolated(const LevelAttempt_LimitViolated& e);
    void Play();
    void MakeWayForWindows();
    void PlayRing();
    void PulseIcon();
    void OnRingCompleted();
    void End();

    static inline Engine::Ref<LimitHoleView> _instance;

    Engine::Ref<HoleScreenView> _holeScreen;
    Engine::Ref<LevelLimitView> _limitView;
    Engine::Sequence _seq;
    LevelLimitType _limitType = LevelLimitType::Unknown;
    Engine::Ref<ILoseByLimitFixable> _limitFixable;
    bool _isShowing = false;  // also while a window lies there
};

}  // namespace Zadodir
