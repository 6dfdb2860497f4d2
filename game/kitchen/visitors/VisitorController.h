// The guests at one seat: one walks in, shows emotions, and walks out while the next one may already come.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/visitors/VisitorMover.h"

namespace Zadodir {

class VisitorController final : public BaseKitchenComponent {
public:
    static constexpr int DistanceStart = 1700;
    static constexpr float DistanceEnd = 3000;  // how far a leaving guest walks before he disappears

    float MoveYDistance = 50;
    int32_t ComeInStepCount = 2, ComeOutStepCount = 2;
    Engine::Curve WalkEase = Engine::Curve::Line();
    float WalkDuration = 3;
    bool Left = false;  // the guest comes from the left and looks to the right

    Engine::Promise<> SpawnPromise = Engine::Promise<>::Resolved();  // pending while the guest walks in

    // With `force`, the guest appears at the seat without walking in.
    Engine::Promise<> SpawnVisitor(PoolVisitorView& pool, bool force);
    void ReturnBack();
    void ShowEmotion(VisitorEmotionType type);
    void Sulk();
    std::string VisitorName() const { return _currentVisitor ? _currentVisitor->VisitorName : ""; }
    bool HasVisitor() const { return _currentVisitor.IsAlive(); }

    void PauseWalkAnimation();
    void ResumeWalkAnimation();

    static void Describe(Engine::Fields<VisitorController>& f);
    void Init(KitchenStarter&) override {}
    void PostInit(KitchenStarter&) override { Hide(); }
    void Step() override;

private:
    VisitorComeInMover& ComeInMover();
    VisitorComeOutMover& ComeOutMover();
    void ResetCurrentVisitor();

    Engine::Ref<VisitorViewPoolItem> _currentVisitor;
    Engine::Ref<VisitorComeInMover> _comeInMover;
    std::vector<Engine::Ref<VisitorComeOutMover>> _comeOutMovers;
    KitchenMotion _motion;
};

}  // namespace Zadodir
