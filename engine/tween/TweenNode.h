// The tweens behind the handles, and TweenTo, which tweens a number, vector or colour through its getter and
// setter.
#pragma once

#include <functional>
#include <limits>
#include <memory>

#include "engine/core/Math.h"
#include "engine/tween/Tween.h"

namespace Engine {

// Times count from the node's own start. The delay comes first, then the passes.
class TweenNode : public Referable {
public:
    static constexpr double Never = std::numeric_limits<double>::infinity();
    // Times closer than this count as equal, because sums of frame lengths are rounded.
    static constexpr double Tiny = 1e-6;

    // One advance of the time of a root, a node that is no part of a sequence. The trip is over as soon as a
    // callback pauses, kills, completes or restarts the root.
    class Trip {
    public:
        Trip(TweenNode& root, Callbacks callbacks)
            : _root(root), _number(root._trip), _callbacks(callbacks) {}
        Trip Silent() const { return {*this, Callbacks::Skip}; }
        bool IsOver() const { return _root._trip != _number; }
        void Call(const Callback<>& callback) const;

    private:
        Trip(const Trip& o, Callbacks callbacks)
            : _root(o._root), _number(o._number), _callbacks(callbacks) {}
        TweenNode& _root;
        uint32_t _number;
        Callbacks _callbacks;
    };

    TweenNode();
    ~TweenNode() override;

    // ---- For the frame loop or a sequence, which steps this node. Up to the next event only Move is needed.
    virtual double NextEvent() const = 0;       // when something begins or calls back next, or Never
    virtual void Move(double time) = 0;         // brings the values that are under way to this time
    virtual void Settle(const Trip& trip) = 0;  // after Move: begins, calls and ends what is due by now
    virtual void Back(double time, const Trip& trip) = 0;  // to an earlier time; nothing is called but OnStep
    virtual void Rewind() = 0;
    virtual bool HasTarget() const = 0;

    // Delay, loops and parts can change until the node begins or becomes a part of a sequence.
    bool IsBeingWritten() const { return !_begun && !_whole; }
    bool IsDone() const { return _done || ReferencesEnded(); }
    // Seconds from start to end. An endless node never ends; sequences count one pass of it.
    double Total() const { return _loops < 0 && _pass > Tiny ? Never : CountedTotal(); }
    double CountedTotal() const { return _delay + _pass * std::max(_loops, 1); }

    double Start = 0;  // start time within the sequence that contains this node

protected:
    bool IsWayBack(int pass) const { return _loopMode == Loop::BackAndForth && pass % 2 == 1; }
    bool HasEase() const { return _curve || _ease != Ease::Linear; }
    // The progress to show at this part of a pass: eased, and turned round on the way back.
    double ShownProgress(int pass, double progress) const;

    double _delay = 0;
    double _pass = 0;  // length of one pass, in seconds
    int _loops = 1;
    Loop _loopMode = Loop::Restart;
    Ease _ease = Ease::OutQuad;
    std::unique_ptr<Curve> _curve;
    Callback<> _onStep, _onComplete;

    double _time = 0;
    bool _begun = false;
    bool _done = false;
    bool _told = false;  // `_onComplete` had its turn and is not called again before Rewind()

private:
    friend class TweenHandle;
    friend class Tweens;
    friend class SequenceNode;

    void Run(double until, Callbacks callbacks);
    void Stop() { ++_trip; }

    TweenNode* _whole = nullptr;  // the sequence that contains this node
    int64_t _madeIn;              // the frame in which the node was made or restarted
    uint32_t _trip = 0;
    float _timeScale = 1;
    bool _paused = false;
    bool _autoKill = true;
};

// Moves one value; V is float, Vec2, Vec3 or Color.
template <class V>
class ValueNode : public TweenNode {
public:
    // Returns the value at an eased progress, which may be below 0 or above 1.
    using Way = std::function<V(const V& start, float progress)>;

    ValueNode(V end, float seconds) : _end(end) { _pass = std::max(0.f, seconds); }
    ValueNode(Way way, float seconds) : _way(std::move(way)) { _pass = std::max(0.f, seconds); }

    double NextEvent() const override;
    void Move(double time) override;
    void Settle(const Trip& trip) override;
    void Back(double time, const Trip& trip) override;
    void Rewind() override;
    bool HasTarget() const override { return !_gone && IsThere(); }

protected:
    virtual bool IsThere() const = 0;
    virtual V Read() const = 0;
    virtual void Write(const V& value) = 0;

private:
    void Begin();
    void Show(double time);
    void Put(const V& value);

    V _start{}, _end{};
    Way _way;
    bool _startIsKnown = false;
    bool _stepped = false;
    bool _gone = false;
};

extern template class ValueNode<float>;
extern template class ValueNode<Vec2>;
extern template class ValueNode<Vec3>;
extern template class ValueNode<Color>;

// Moves a value of its target, which is read and written through two members or closures, as long as the
// target lives.
template <class T, class V, class Get, class Set>
class PropertyNode final : public ValueNode<V> {
public:
    template <class Goal>
    PropertyNode(Ref<T> target, Get get, Set set, Goal goal, float seconds)
        : ValueNode<V>(std::move(goal), seconds),
          _target(std::move(target)),
          _get(std::move(get)),
          _set(std::move(set)) {}

private:
    bool IsThere() const override { return _target.IsAlive(); }
    V Read() const override { return std::invoke(_get, *_target); }
    void Write(const V& value) override { std::invoke(_set, *_target, value); }

    Ref<T> _target;
    Get _get;
    Set _set;
};

template <class T, class Get>
using PropertyOf = std::decay_t<std::invoke_result_t<Get, T&>>;

// For example TweenTo(image, &Image::Fill, &Image::SetFill, 0.5f, 0.3f);
template <class T, class Get, class Set, class V = PropertyOf<T, Get>>
Tween TweenTo(Ref<T> target, Get get, Set set, std::type_identity_t<V> end, float seconds) {
    auto node = std::make_unique<PropertyNode<T, V, Get, Set>>(std::move(target), get, set, end, seconds);
    Tween tween(*node);
    Tweens::Current().Add(std::move(node));
    return tween;
}
// Tweens a value along a way of its own; see ValueNode::Way.
template <class T, class Get, class Set, class V = PropertyOf<T, Get>>
Tween TweenAlong(Ref<T> target, Get get, Set set, std::type_identity_t<typename ValueNode<V>::Way> way,
                 float seconds) {
    auto node =
        std::make_unique<PropertyNode<T, V, Get, Set>>(std::move(target), get, set, std::move(way), seconds);
    Tween tween(*node);
    Tweens::Current().Add(std::move(node));
    return tween;
}

}  // namespace Engine
