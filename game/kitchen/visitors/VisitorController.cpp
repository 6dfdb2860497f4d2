#include "game/kitchen/visitors/VisitorController.h"

#include "game/core/time/PauseController.h"

namespace Zadodir {

using Engine::Object;
using Engine::Promise;
using Engine::Ref;

void VisitorController::Describe(Engine::Fields<VisitorController>& f) {
    f.Value("move_y_distance", &VisitorController::MoveYDistance);
    f.Value("come_in_step_count", &VisitorController::ComeInStepCount);
    f.Value("come_out_step_count", &VisitorController::ComeOutStepCount);
    f.Value("walk_ease", &VisitorController::WalkEase);
    f.Value("walk_duration", &VisitorController::WalkDuration);
}

template <class T>
static T& MakeMover(VisitorController& seat, const char* name) {
    Ref<Object> object = Object::Create(name, &seat.Owner());
    object->SetLocalPosition({});
    return object->Add<T>();
}

VisitorComeInMover& VisitorController::ComeInMover() {
    if (!_comeInMover) {
        _comeInMover = &MakeMover<VisitorComeInMover>(*this, "[ComeInMover]");
        _comeInMover->Init(ComeInStepCount, MoveYDistance, DistanceStart, WalkEase);
    }
    return *_comeInMover;
}

VisitorComeOutMover& VisitorController::ComeOutMover() {
    for (const Ref<VisitorComeOutMover>& mover : _comeOutMovers)
        if (!mover->IsPlaying()) return *mover;
    VisitorComeOutMover& mover = MakeMover<VisitorComeOutMover>(*this, "[ComeOutMover]");
    mover.Init(ComeOutStepCount, MoveYDistance, DistanceEnd, WalkEase);
    _comeOutMovers.push_back(&mover);
    return mover;
}

void VisitorController::ResetCurrentVisitor() {
    if (_currentVisitor) _currentVisitor->ReturnToPool();
    _currentVisitor = nullptr;
}

Promise<> VisitorController::SpawnVisitor(PoolVisitorView& pool, bool force) {
    SpawnPromise = Promise<>();
    ResetCurrentVisitor();
    VisitorComeInMover& mover = ComeInMover();
    _currentVisitor = pool.GetItem(&mover.Owner(), true);
    Promise<> arrived = SpawnPromise;
    Show();
    if (!_currentVisitor) {  // an invisible guest can still order
        arrived.Resolve();
        return arrived;
    }
    _motion.HoldBelow(_currentVisitor->Owner());
    _currentVisitor->Owner().SetActive(false);
    const float start = Owner().LocalPosition().X + static_cast<float>(Left ? -DistanceStart : DistanceStart);
    Engine::Callback<> complete{this, [arrived] { arrived.Resolve(); }};
    mover.Play({{start, 0, 0}, _currentVisitor, Left, force ? 0 : WalkDuration, complete});
    return arrived;
}

void VisitorController::ReturnBack() {
    if (!_currentVisitor) return;
    Ref<VisitorViewPoolItem> leaving = std::exchange(_currentVisitor, nullptr);
    Engine::Callback<> complete{this, [leaving] {
                                    if (leaving) leaving->ReturnToPool();
                                }};
    ComeInMover().Stop();  // the guest may be sent away while he is still walking in
    ComeOutMover().Play({ComeInMover().Owner().LocalPosition(), leaving, Left, WalkDuration, complete});
}

void VisitorController::ShowEmotion(VisitorEmotionType type) {
    if (_currentVisitor && _currentVisitor->View()) _currentVisitor->View()->ShowEmotion(type, Left);
}

void VisitorController::Sulk() {
    if (_currentVisitor && _currentVisitor->View()) _currentVisitor->View()->Sulk();
}

void VisitorController::PauseWalkAnimation() {
    if (_comeInMover) _comeInMover->Pause();
    for (const Ref<VisitorComeOutMover>& mover : _comeOutMovers) mover->Pause();
}
void VisitorController::ResumeWalkAnimation() {
    if (_comeInMover) _comeInMover->Play();
    for (const Ref<VisitorComeOutMover>& mover : _comeOutMovers) mover->Play();
}

void VisitorController::Step() {
    Ref<PauseController> pause = PauseController::Instance();
    const float timeScale = pause ? pause->CurTimeScale() : 1;
    if (_comeInMover) _comeInMover->SetupTimeScale(timeScale);
    // Whoever leaves hurries if the next guest is on his way, so that they don't meet at the seat.
    const float hurry = SpawnPromise.IsPending() ? 1.4f : 1;
    for (const Ref<VisitorComeOutMover>& mover : _comeOutMovers) mover->SetupTimeScale(timeScale * hurry);
}

}  // namespace Zadodir
