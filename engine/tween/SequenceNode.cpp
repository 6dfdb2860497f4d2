/*
 * Plays parts on a common time line, over one or more passes. Move sets the time; Settle then lets
 * due parts act, starts further passes and calls the callbacks. With an ease or on a way back, the
 * sequence's time no longer matches that of its parts, so Settle moves them itself through Travel.
 * Back and Rewind return to earlier times. `_parts` stays sorted by start, which lets loops over
 * it stop early.
 */
#include "engine/tween/SequenceNode.h"

#include <algorithm>

namespace Engine {

void SequenceNode::Add(double start, std::unique_ptr<TweenNode> part) {
    part->Start = start;
    part->_whole = this;
    _pass = std::max(_pass, start + part->CountedTotal());
    // Parts with equal starts keep the order in which they were added.
    auto after = std::upper_bound(_parts.begin(), _parts.end(), start,
                                  [](double time, const auto& other) { return time < other->Start; });
    _parts.insert(after, std::move(part));
}

double SequenceNode::NextEvent() const {
    if (_done) return Never;
    if (!_begun) return _delay;
    return PassStart() + (HasOwnPace() ? _pass : NextInnerEvent());
}

double SequenceNode::NextInnerEvent() const {
    double next = _pass;
    for (const auto& part : _parts) {
        if (part->Start >= next) break;
        if (!part->IsDone()) next = std::min(next, part->Start + part->NextEvent());
    }
    return next;
}

double SequenceNode::InnerTime() const {
    const double passed = Clamp(_time - PassStart(), 0.0, _pass);
    if (!HasOwnPace()) return passed;
    // A pass without length counts as complete, which avoids dividing by 0. An ease may go beyond
    // 0 and 1, hence the clamp.
    return Clamp(ShownProgress(_passIndex, _pass > 0 ? passed / _pass : 1), 0.0, 1.0) * _pass;
}

void SequenceNode::Move(double time) {
    _time = time;
    if (_begun && !_done && !HasOwnPace()) MoveParts(InnerTime());
}

void SequenceNode::Settle(const Trip& trip) {
    if (_done || _time < _delay - Tiny) return;
    _begun = true;
    for (;;) {
        if (HasOwnPace())
            Travel(InnerTime(), trip);
        else
            SettleParts(trip);
        if (trip.IsOver()) return;
        if (_time < PassStart() + _pass - Tiny) break;

        // With _delay 1, _pass 2 and _loops 3, time 5 ends the pass with index 1; the next one
        // starts at 5, and the loop settles that too.
        const bool wasLast = Total() != Never && _passIndex + 1 >= _loops;
        if (wasLast || !HasTarget()) {
            _done = true;
            break;
        }
        BeginNextPass();
    }
    trip.Call(_onStep);
    // Back clears `_done` but not `_told`, so reaching the end again does not repeat the callback;
    // after Rewind it does.
    if (_done && !trip.IsOver() && !std::exchange(_told, true)) trip.Call(_onComplete);
}

void SequenceNode::BeginNextPass() {
    ++_passIndex;
    if (IsWayBack(_passIndex)) return;
    for (auto part = _parts.rbegin(); part != _parts.rend(); ++part) (*part)->Rewind();
    _inner = 0;
}

void SequenceNode::Travel(double inner, const Trip& trip) {
    if (inner < _inner) return MovePartsBack(inner, trip);
    while (!trip.IsOver()) {
        // Stops at each event on the way, so on a trip from 0 to 5 a callback at 2 runs while the
        // parts are shown at 2.
        const double next = std::min(inner, NextInnerEvent());
        MoveParts(next);
        SettleParts(trip);
        if (next >= inner) return;
    }
}

void SequenceNode::MoveParts(double inner) {
    _inner = inner;
    for (const auto& part : _parts) {
        if (part->Start > inner) break;
        if (!part->IsDone()) part->Move(inner - part->Start);
    }
}

void SequenceNode::SettleParts(const Trip& trip) {
    for (const auto& part : _parts) {
        if (part->Start > _inner + Tiny || trip.IsOver()) break;
        if (!part->IsDone()) part->Settle(trip);
    }
}

void SequenceNode::MovePartsBack(double inner, const Trip& trip) {
    _inner = inner;
    for (auto part = _parts.rbegin(); part != _parts.rend() && !trip.IsOver(); ++part)
        (*part)->Back(inner - (*part)->Start, trip);
}

void SequenceNode::Back(double time, const Trip& trip) {
    if (!_begun || time >= _time) return;
    _time = std::max(time, 0.0);
    _done = false;
    _passIndex = _pass > 0 ? static_cast<int>(std::max(0.0, _time - _delay) / _pass) : 0;
    const double inner = InnerTime();
    // Going back in time within a way-back pass moves the parts forwards; that travel gets
    // trip.Silent().
    Travel(inner, inner < _inner ? trip : trip.Silent());
}

void SequenceNode::Rewind() {
    for (auto part = _parts.rbegin(); part != _parts.rend(); ++part) (*part)->Rewind();
    _inner = _time = 0;
    _passIndex = 0;
    _begun = _done = _told = false;
}

bool SequenceNode::HasTarget() const {
    return _onStep.IsAlive() ||
           std::any_of(_parts.begin(), _parts.end(), [](const auto& part) { return part->HasTarget(); });
}

}  // namespace Engine
