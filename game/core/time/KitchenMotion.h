// Lets animations in the kitchen stand still while the game is paused.
//
//     _motion.Hold(TweenHelper::ReplaceSequence(this, _seq).Append(…));  // until it ends
//     _motion.HoldBelow(Owner());
//     co_await KitchenSeconds(0.5f);
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

struct OnPauseChanged;

class KitchenMotion final : public Engine::Referable {
public:
    KitchenMotion();

    // `timeScale` is the tween's speed while the game runs.
    void Hold(const Engine::TweenHandle& tween, float timeScale = 1);
    // The component is a skeleton, particle effect or animator.
    void Hold(Engine::Ref<Engine::Component> animated);
    // Holds all skeletons, particle effects and animators of the object and of those below it.
    void HoldBelow(Engine::Object& object);
    void LetGo();  // the animations go on, even during a pause

    bool IsPaused() const { return _paused; }

private:
    void OnPause(const OnPauseChanged& change);
    void SetPaused(bool paused);
    void OnCleared() { SetPaused(false); }

    struct HeldTween {
        Engine::TweenHandle Tween;
        float TimeScale;
    };
    std::vector<HeldTween> _tweens;
    std::vector<Engine::Ref<Engine::Component>> _animated;
    bool _paused;
};

// Lets a task wait for some seconds of the kitchen's clock, which stands still while the game is paused.
struct KitchenSeconds final : Engine::WaitBase {
    explicit KitchenSeconds(float seconds);
    bool IsOver() override;

private:
    double _end;
};

}  // namespace Zadodir
