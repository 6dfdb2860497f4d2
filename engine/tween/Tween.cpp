#include "engine/tween/Tween.h"

#include <algorithm>

#include "engine/core/Curve.h"
#include "engine/time/Clock.h"
#include "engine/tween/SequenceNode.h"

namespace Engine {

// ---- Handles -----------------------------------------------------------------------------------------

TweenHandle::TweenHandle(TweenNode& node) : _node(&node) {}

TweenNode* TweenHandle::Node() const {
    auto* node = static_cast<TweenNode*>(_node.Target());
    for (TweenNode* whole = node; whole; whole = whole->_whole)
        if (whole->ReferencesEnded()) return nullptr;
    return node;
}

bool TweenHandle::IsAlive() const {
    return Node();
}

bool TweenHandle::IsPlaying() const {
    TweenNode* node = Node();
    if (!node || node->_done) return false;
    while (node->_whole) node = node->_whole;
    return !node->_paused && !node->_done;
}

void TweenHandle::Play() const {
    if (TweenNode* node = Node()) node->_paused = false;
}

void TweenHandle::Pause() const {
    TweenNode* node = Node();
    if (!node || node->_whole) return;
    node->_paused = true;
    node->Stop();
}

void TweenHandle::Restart() const {
    TweenNode* node = Node();
    if (!node || node->_whole) return;
    node->Stop();
    node->Rewind();
    node->_paused = false;
    node->_madeIn = Clock::Current().Frame();
}

void TweenHandle::Complete(Callbacks callbacks) const {
    TweenNode* node = Node();
    if (!node || node->_whole || node->_done || node->Total() == TweenNode::Never) return;
    node->Run(node->Total(), callbacks);
}

void TweenHandle::Kill() const {
    TweenNode* node = Node();
    if (!node) return;
    node->Stop();
    node->EndReferences();
}

void TweenHandle::SetTimeScale(float scale) const {
    if (TweenNode* node = Node()) node->_timeScale = std::max(0.f, scale);
}

void TweenHandle::SetAutoKill(bool autoKill) const {
    if (TweenNode* node = Node()) node->_autoKill = autoKill;
}

float TweenHandle::Duration() const {
    TweenNode* node = Node();
    return node ? static_cast<float>(node->Total()) : 0;
}

float TweenHandle::Time() const {
    TweenNode* node = Node();
    return node ? static_cast<float>(std::min(node->_time, node->Total())) : 0;
}

void TweenHandle::SetEase(Engine::Ease ease) const {
    TweenNode* node = Node();
    if (!node || node->_begun) return;
    node->_ease = ease;
    node->_curve = nullptr;
}

void TweenHandle::SetEase(const Curve& curve) const {
    TweenNode* node = Node();
    if (node && !node->_begun) node->_curve = std::make_unique<Curve>(curve);
}

void TweenHandle::SetDelay(float seconds) const {
    TweenNode* node = Node();
    if (node && node->IsBeingWritten()) node->_delay = std::max(0.f, seconds);
}

void TweenHandle::SetLoops(int count, Loop mode) const {
    TweenNode* node = Node();
    if (!node || !node->IsBeingWritten()) return;
    node->_loops = count < 0 ? Endless : std::max(count, 1);
    node->_loopMode = mode;
}

void TweenHandle::SetOnStep(Callback<> callback) const {
    if (TweenNode* node = Node()) node->_onStep = std::move(callback);
}

void TweenHandle::SetOnComplete(Callback<> callback) const {
    if (TweenNode* node = Node()) node->_onComplete = std::move(callback);
}

// ---- Sequences ---------------------------------------------------------------------------------------

Sequence Sequence::New(std::string id) {
    auto node = std::make_unique<SequenceNode>(std::move(id));
    Sequence made(*node);
    Tweens::Current().Add(std::move(node));
    return made;
}

const std::string& Sequence::Id() const {
    static const std::string none;
    auto* node = static_cast<SequenceNode*>(Node());
    return node ? node->Id : none;
}

// Moves `tween` into this sequence, unless it has begun or is a part already. If this sequence takes no more
// parts, it kills the tween instead.
Sequence Sequence::Add(double at, const TweenHandle& tween) const {
    TweenNode *whole = Node(), *part = tween.Node();
    if (!part || part == whole || !part->IsBeingWritten()) return *this;
    if (IsOpen())
        static_cast<SequenceNode*>(whole)->Add(std::max(at, 0.0), Tweens::Current().Take(*part));
    else
        tween.Kill();
    return *this;
}

bool Sequence::IsOpen() const {
    TweenNode* node = Node();
    return node && node->IsBeingWritten();
}

Sequence Sequence::Append(const TweenHandle& tween) const {
    if (!IsOpen()) return Add(0, tween);
    auto* me = static_cast<SequenceNode*>(Node());
    me->Append(0);
    return Add(me->End(), tween);
}

Sequence Sequence::Join(const TweenHandle& tween) const {
    return Add(IsOpen() ? static_cast<SequenceNode*>(Node())->LastAppended() : 0, tween);
}

Sequence Sequence::Insert(float at, const TweenHandle& tween) const {
    return Add(at, tween);
}

Sequence Sequence::Wait(float seconds) const {
    if (IsOpen()) static_cast<SequenceNode*>(Node())->Append(std::max(0.f, seconds));
    return *this;
}

Sequence Sequence::Call(Callback<> callback) const {
    if (!IsOpen()) return *this;
    auto* me = static_cast<SequenceNode*>(Node());
    me->Append(0);
    me->Add(me->End(), std::make_unique<CallNode>(std::move(callback)));
    return *this;
}

Sequence Sequence::CallAt(float at, Callback<> callback) const {
    if (IsOpen())
        static_cast<SequenceNode*>(Node())->Add(std::max(at, 0.f),
                                                std::make_unique<CallNode>(std::move(callback)));
    return *this;
}

// ---- The frame ---------------------------------------------------------------------------------------

Tweens::Tweens() = default;
Tweens::~Tweens() = default;

void Tweens::Step() {
    const int64_t frame = Clock::Current().Frame();
    const double seconds = Clock::Current().Delta();
    for (size_t i = 0, count = _nodes.size(); i < count; ++i) {
        TweenNode* node = _nodes[i].get();
        if (!node || node->IsDone() || node->_paused || node->_timeScale == 0 || node->_madeIn >= frame)
            continue;
        node->Run(node->_time + seconds * node->_timeScale, Callbacks::Run);
    }
    std::erase_if(_nodes, [](const auto& node) { return !node || node->ReferencesEnded(); });
}

bool Tweens::AnyPlaying() const {
    return std::any_of(_nodes.begin(), _nodes.end(), [](const auto& node) {
        return node && !node->IsDone() && !node->_paused && node->_begun;
    });
}

void Tweens::KillAll() {
    for (const auto& node : _nodes) {
        if (!node) continue;
        node->Stop();
        node->EndReferences();
    }
}

void Tweens::Add(std::unique_ptr<TweenNode> node) {
    _nodes.push_back(std::move(node));
}

std::unique_ptr<TweenNode> Tweens::Take(TweenNode& node) {
    // Searches from the newest on, because most tweens that are taken were just made.
    for (auto place = _nodes.rbegin(); place != _nodes.rend(); ++place)
        if (place->get() == &node) return std::move(*place);
    throw Error("This tween already belongs to a sequence");
}

}  // namespace Engine
