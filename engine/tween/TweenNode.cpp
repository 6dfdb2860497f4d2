#include "engine/tween/TweenNode.h"

#include "engine/core/Curve.h"
#include "engine/time/Clock.h"

namespace Engine {

TweenNode::TweenNode() : _madeIn(Clock::Current().Frame()) {}
TweenNode::~TweenNode() = default;

void TweenNode::Trip::Call(const Callback<>& callback) const {
    if (_callbacks == Callbacks::Skip || !callback) return;
    try {
        callback();
    } catch (const std::exception& failure) {
        LogListenerFailure(failure);
    }
}

double TweenNode::ShownProgress(int pass, double progress) const {
    if (IsWayBack(pass)) progress = 1 - progress;
    return _curve ? _curve->At(static_cast<float>(progress)) : Evaluate(_ease, static_cast<float>(progress));
}

void TweenNode::Run(double until, Callbacks callbacks) {
    ++_trip;
    const Trip trip(*this, callbacks);
    double reached = 0;
    do {
        reached = std::min(until, NextEvent());
        Move(reached);
        Settle(trip);
        if (trip.IsOver()) return;
    } while (reached < until && !_done);
    if (_done && (_autoKill || !HasTarget())) EndReferences();
}

// ---- Values ------------------------------------------------------------------------------------------

static float Mix(float a, float b, float t) {
    return a + (b - a) * t;
}
static Vec2 Mix(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * t;
}
static Vec3 Mix(Vec3 a, Vec3 b, float t) {
    return a + (b - a) * t;
}
static Color Mix(Color a, Color b, float t) {
    return Lerp(a, b, t);
}

template <class V>
double ValueNode<V>::NextEvent() const {
    if (_done) return Never;
    if (!_begun) return _delay;
    return _onComplete ? Total() : Never;
}

template <class V>
void ValueNode<V>::Move(double time) {
    _time = time;
    if (_begun && !_done) Show(time);
}

template <class V>
void ValueNode<V>::Settle(const Trip& trip) {
    if (_done || _time < _delay - Tiny) return;
    if (!_begun) Begin();
    if (std::exchange(_stepped, false)) trip.Call(_onStep);
    if (trip.IsOver()) return;

    if (!HasTarget()) {
        _done = true;
    } else if (_time >= Total() - Tiny) {
        _done = true;
        if (!std::exchange(_told, true)) trip.Call(_onComplete);
    }
}

template <class V>
void ValueNode<V>::Begin() {
    _begun = true;
    if (!std::exchange(_startIsKnown, true)) try {
            if (IsThere()) _start = Read();
        } catch (const std::exception& failure) {
            LogListenerFailure(failure);
            _gone = true;
        }
    if (_time > _delay + Tiny || _pass <= Tiny) Show(_time);
}

template <class V>
void ValueNode<V>::Show(double time) {
    const double passed = std::max(0.0, time - _delay);
    int pass = std::max(_loops, 1) - 1;
    double progress = 1;
    if (time < Total() - Tiny) {
        pass = static_cast<int>(passed / _pass);
        progress = passed / _pass - pass;
    }
    const float shown = static_cast<float>(ShownProgress(pass, progress));
    if (_way)
        Put(_way(_start, shown));
    else
        Put(shown == 1 ? _end : Mix(_start, _end, shown));
}

template <class V>
void ValueNode<V>::Put(const V& value) {
    if (!HasTarget()) return;
    try {
        Write(value);
        _stepped = true;
    } catch (const std::exception& failure) {
        LogListenerFailure(failure);
        _gone = true;
    }
}

template <class V>
void ValueNode<V>::Back(double time, const Trip& trip) {
    if (!_begun || time >= Total()) return;
    _time = std::max(time, 0.0);
    _done = false;
    _begun = time > _delay + Tiny;
    if (_begun)
        Show(time);
    else
        Put(_start);
    if (std::exchange(_stepped, false)) trip.Call(_onStep);
}

template <class V>
void ValueNode<V>::Rewind() {
    if (_begun) Put(_start);
    _time = 0;
    _begun = _done = _told = _stepped = false;
}

template class ValueNode<float>;
template class ValueNode<Vec2>;
template class ValueNode<Vec3>;
template class ValueNode<Color>;

}  // namespace Engine
