// Tweens, callbacks and other sequences on a common time line.
#pragma once

#include "engine/tween/TweenNode.h"

namespace Engine {

class SequenceNode final : public TweenNode {
public:
    explicit SequenceNode(std::string id) : Id(std::move(id)) { _ease = Ease::Linear; }

    const std::string Id;

    double End() const { return _pass; }
    double LastAppended() const { return _lastAppended; }
    // Appends a pause. With a length of 0 it only notes the place for LastAppended().
    void Append(double length) { _lastAppended = _pass, _pass += length; }
    void Add(double start, std::unique_ptr<TweenNode> part);

    double NextEvent() const override;
    void Move(double time) override;
    void Settle(const Trip& trip) override;
    void Back(double time, const Trip& trip) override;
    void Rewind() override;
    bool HasTarget() const override;

private:
    bool HasOwnPace() const { return HasEase() || IsWayBack(_passIndex); }
    double PassStart() const { return _delay + _pass * _passIndex; }
    // The time at which the parts are shown: `_time` within the pass, eased, and turned round on the way back.
    double InnerTime() const;
    double NextInnerEvent() const;

    void Travel(double inner, const Trip& trip);
    void MoveParts(double inner);
    void SettleParts(const Trip& trip);
    void MovePartsBack(double inner, const Trip& trip);
    void BeginNextPass();

    std::vector<std::unique_ptr<TweenNode>> _parts;  // sorted by start
    double _lastAppended = 0;
    double _inner = 0;
    int _passIndex = 0;
};

class CallNode final : public TweenNode {
public:
    explicit CallNode(Callback<> callback) { _onComplete = std::move(callback); }

    double NextEvent() const override { return _done ? Never : 0; }
    void Move(double time) override { _time = time; }
    void Settle(const Trip& trip) override {
        if (std::exchange(_done, true)) return;
        trip.Call(_onComplete);
    }
    void Back(double, const Trip&) override {}
    void Rewind() override { _done = false; }
    bool HasTarget() const override { return _onComplete.IsAlive(); }
};

}  // namespace Engine
