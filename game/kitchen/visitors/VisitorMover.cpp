#include "game/kitchen/visitors/VisitorMover.h"

#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using Engine::Ref;

void BaseVisitorMover::Init(int stepCount, float moveYDistance, float distance,
                            const Engine::Curve& walkEase) {
    StepCount = static_cast<float>(stepCount);
    MoveYDistance = moveYDistance;
    Distance = distance;
    WalkEase = walkEase;
}

void BaseVisitorMover::SetupTimeScale(float timeScale) {
    WalkSequence.SetTimeScale(timeScale);
    StepSequence.SetTimeScale(timeScale);
}
void BaseVisitorMover::Pause() {
    WalkSequence.Pause();
    StepSequence.Pause();
}
void BaseVisitorMover::Play() {
    WalkSequence.Play();
    StepSequence.Play();
}

void BaseVisitorMover::Stop() {
    WalkSequence.Kill();
    StepSequence.Kill();
}

void BaseVisitorMover::Begin(const Walk& walk) {
    // Comes before SetLocalPosition, as ending the old walk also moves this object.
    TweenHelper::ReplaceSequence(this, WalkSequence);
    TweenHelper::ReplaceSequence(this, StepSequence);
    Owner().SetLocalPosition(walk.StartLocalPosition);
    walk.Visitor->Owner().SetParent(&Owner());
}

void BaseVisitorMover::AddSteps(const Ref<Engine::Object>& visitor, float first, float second,
                                float duration) {
    const float half = duration / StepCount * 0.5f;
    for (int step = 0; static_cast<float>(step) < StepCount; ++step)
        StepSequence.Append(Engine::MoveLocalYTo(visitor, first, half))
            .Append(Engine::MoveLocalYTo(visitor, second, half).Ease(Engine::Ease::InQuad));
}

void BaseVisitorMover::SetSortingOrder(const Ref<VisitorViewPoolItem>& visitor, int order) {
    if (visitor && visitor->View()) visitor->View()->SetupSortingOrder(order);
}

void VisitorComeInMover::Play(const Walk& walk) {
    Begin(walk);
    AddSteps(&walk.Visitor->Owner(), MoveYDistance, 0, walk.Duration);
    WalkSequence
        .Call({this,
               [visitor = walk.Visitor, isLeft = walk.IsLeft] {
                   if (!visitor) return;
                   visitor->Owner().SetActive(true);
                   if (visitor->View()) visitor->View()->ShowEmotion(VisitorEmotionType::idle, isLeft);
                   SetSortingOrder(visitor, -100);
               }})
        .Append(Engine::MoveLocalXTo(&Owner(), 0, walk.Duration).Ease(WalkEase))
        .Call({this, [visitor = walk.Visitor] { SetSortingOrder(visitor, 0); }})
        .Call(walk.Complete);
}

void VisitorComeOutMover::Play(const Walk& walk) {
    Begin(walk);
    constexpr float Delay = 1.5f, Landing = 0.2f;
    const Ref<Engine::Object> visitor = &walk.Visitor->Owner();
    StepSequence.Append(Engine::MoveLocalYTo(visitor, 0, Landing)).Wait(Delay - Landing);
    AddSteps(visitor, 0, -MoveYDistance, walk.Duration);
    Owner().SetActive(true);
    const float goal = walk.StartLocalPosition.X + (walk.IsLeft ? Distance : -Distance);
    WalkSequence.Wait(Delay)
        .Call({this, [visitor = walk.Visitor] { SetSortingOrder(visitor, -101); }})
        .Append(Engine::MoveLocalXTo(&Owner(), goal, walk.Duration).Ease(WalkEase))
        .Call({this, [visitor = walk.Visitor] { SetSortingOrder(visitor, 0); }})
        .Call(walk.Complete)
        .Call({this, [this] { Owner().SetActive(false); }});
}

}  // namespace Zadodir
