// Shows where a limit was broken: pauses the game, darkens everything except that place, and then opens the window with
// the last chance.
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
    bool ShowWhenLimitViolated = true;  // false if a tutorial explains the broken limit instead
    // The ring's parent, which is moved to where the limit was broken.
    Engine::Ref<Engine::Object> CircleRoot;

    // Absent outside kitchens.
    static Engine::Ref<LimitHoleView> Instance() { return _instance; }

    void Show(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable,
              Engine::Ref<Engine::Object> targetTransform);

    static void Describe(Engine::Fields<LimitHoleView>& f);
    void Init() override;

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
    Engine::OwnedSequence _seq;
    LevelLimitType _limitType = LevelLimitType::Unknown;
    Engine::Ref<ILoseByLimitFixable> _limitFixable;
    bool _isShowing = false;  // stays true while a window hides this view
};

}  // namespace Zadodir
