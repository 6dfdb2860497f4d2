// What an object of the kitchen moves: all of it stands still while the game is paused.
//
//     _motion.Hold(TweenHelper::ReplaceSequence(this, _seq).Append(…));  // until it ends
//     _motion.HoldBelow(Owner());                                              // skeletons, sparks, frames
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

    // Played at this speed while the game runs. One that is begun during a pause waits for its end.
    void Hold(const Engine::TweenHandle& tween, float timeScale = 1);
    void Hold(Engine::Ref<Engine::Component> animated);  // a skeleton, particle effect or animator
    void HoldBelow(Engine::Object& object);              // all of these, the object's own included
    void LetGo();                                        // they run on whatever happens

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

// Time by the kitchen's clock, for tasks.
struct KitchenSeconds final : Engine::WaitBase {
    explicit KitchenSeconds(float seconds);
    bool IsOver() override;

private:
    double _end;
};

}  // namespace Zadodir
