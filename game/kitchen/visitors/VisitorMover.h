// Moves a walking guest: the mover slides sideways, and the guest bobs up and down on it.
#pragma once

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "game/kitchen/visitors/VisitorView.h"

namespace Zadodir {

class BaseVisitorMover : public Engine::Component {
public:
    struct Walk {
        Engine::Vec3 StartLocalPosition;
        Engine::Ref<VisitorViewPoolItem> Visitor;
        bool IsLeft = false;  // the guest came from the left
        float Duration = 0;   // in seconds
        Engine::Callback<> Complete;
    };

    void Init(int stepCount, float moveYDistance, float distance, const Engine::Curve& walkEase);
    virtual void Play(const Walk& walk) = 0;

    bool IsPlaying() const { return WalkSequence.IsAlive(); }  // also true while the walk is paused
    void SetupTimeScale(float timeScale);
    void Pause();
    void Play();
    void Stop();  // stays at the present position, without calling Complete

protected:
    void Begin(const Walk& walk);
    void AddSteps(const Engine::Ref<Engine::Object>& visitor, float first, float second, float duration);
    static void SetSortingOrder(const Engine::Ref<VisitorViewPoolItem>& visitor, int order);

    float StepCount = 0;
    float MoveYDistance = 0, Distance = 0;
    Engine::Curve WalkEase;
    Engine::OwnedSequence WalkSequence, StepSequence;
};

// Walks to the seat, where the mover's local x is 0.
class VisitorComeInMover final : public BaseVisitorMover {
public:
    using BaseVisitorMover::Play;
    void Play(const Walk& walk) override;
};

// Walks out on the side opposite to where the guest came from.
class VisitorComeOutMover final : public BaseVisitorMover {
public:
    using BaseVisitorMover::Play;
    void Play(const Walk& walk) override;
};

}  // namespace Zadodir
