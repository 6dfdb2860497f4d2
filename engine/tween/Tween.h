// Tweens: values that change over time, alone or in a Sequence.
//
//     MoveTo(plate, {0, 100}, 0.3f).Ease(Ease::OutBack);
//
//     _seq = Sequence::New()  // an OwnedSequence, which ends with this component
//                .Append(ScaleTo(window, 1.1f, 0.25f))
//                .Append(ScaleTo(window, 1, 0.1f))
//                .Join(FadeTo(group, 1, 0.1f))
//                .Call({this, &Window::OnShown});
//
// A sequence or a single tween plays without a call, from the frame after it was made. Start values are read
// when a tween begins, not when it is made. Targets.h has the tweens for objects and names the headers of the
// others.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/tween/Ease.h"

namespace Engine {

class Curve;
class TweenNode;

enum class Loop { Restart, BackAndForth };
inline constexpr int Endless = -1;

enum class Callbacks { Skip, Run };

// Points at a tween or a sequence, or at none. Calls do nothing when there is none or it was killed.
class TweenHandle {
public:
    // False once the tween was killed. AutoKill, which is on by default, does that at the end.
    bool IsAlive() const;
    bool IsPlaying() const;

    void Play() const;
    void Pause() const;
    // Begins again from the start values that were read the first time. After the end this needs
    // AutoKill(false).
    void Restart() const;
    // Jumps to the end. Does nothing to an endless tween or to a part of a sequence.
    void Complete(Callbacks callbacks = Callbacks::Skip) const;
    void Kill() const;  // stops at the present values, without callbacks

    void SetTimeScale(float scale) const;  // 0 freezes; no effect on a part of a sequence
    void SetAutoKill(bool autoKill) const;
    // Seconds from start to end, with delay and loops; infinite for an endless one.
    float Duration() const;
    float Time() const;

    bool operator==(const TweenHandle&) const = default;

protected:
    TweenHandle() = default;
    explicit TweenHandle(TweenNode& node);

    void SetEase(Engine::Ease ease) const;
    void SetEase(const Curve& curve) const;
    void SetDelay(float seconds) const;
    void SetLoops(int count, Loop mode) const;
    void SetOnStep(Callback<> callback) const;
    void SetOnComplete(Callback<> callback) const;

private:
    friend class Sequence;
    AnyRef _node;
    TweenNode* Node() const;
};

// Settings of a tween or sequence, to be chained where it is made.
template <class Self>
class TweenWords : public TweenHandle {
public:
    // The default is OutQuad, for a sequence Linear. On a sequence the ease applies to the time of each whole pass.
    Self Ease(Engine::Ease ease) const { return SetEase(ease), Me(); }
    Self Ease(const Curve& curve) const { return SetEase(curve), Me(); }
    Self Delay(float seconds) const { return SetDelay(seconds), Me(); }  // once, before the first pass
    // Sets the number of passes, or Endless. On the way back, the parts of a sequence run no callbacks but
    // OnStep.
    Self Loops(int count, Loop mode = Loop::Restart) const { return SetLoops(count, mode), Me(); }
    Self TimeScale(float scale) const { return SetTimeScale(scale), Me(); }
    Self AutoKill(bool autoKill) const { return SetAutoKill(autoKill), Me(); }
    Self OnStep(Callback<> callback) const { return SetOnStep(std::move(callback)), Me(); }
    Self OnComplete(Callback<> callback) const { return SetOnComplete(std::move(callback)), Me(); }

protected:
    using TweenHandle::TweenHandle;

private:
    const Self& Me() const { return static_cast<const Self&>(*this); }
};

class Tween : public TweenWords<Tween> {
public:
    Tween() = default;
    explicit Tween(TweenNode& node) : TweenWords(node) {}
};

// Tweens, pauses, callbacks and other sequences on one time line. Parts can be added until the sequence
// begins or becomes a part itself; later ones are dropped. An endless part is taken to be one pass
// long, and stops with the sequence.
class Sequence : public TweenWords<Sequence> {
public:
    Sequence() = default;
    static Sequence New(std::string id = {});

    Sequence Append(const TweenHandle& tween) const;
    Sequence Join(const TweenHandle& tween) const;  // starts together with what was appended last
    Sequence Insert(float at, const TweenHandle& tween) const;
    Sequence Wait(float seconds) const;
    Sequence Call(Callback<> callback) const;
    Sequence CallAt(float at, Callback<> callback) const;

    const std::string& Id() const;

private:
    explicit Sequence(TweenNode& node) : TweenWords(node) {}
    bool IsOpen() const;
    Sequence Add(double at, const TweenHandle& tween) const;
};

// Fields that own their animation: it ends at its present values when the owner goes, or when another one takes its
// place.
template <class T>
class OwnedAnimation : public T {
public:
    OwnedAnimation() = default;
    OwnedAnimation(const OwnedAnimation&) = delete;
    ~OwnedAnimation() { this->Kill(); }
    OwnedAnimation& operator=(const OwnedAnimation&) = delete;
    OwnedAnimation& operator=(const T& next) {
        if (*this != next) this->Kill();
        T::operator=(next);
        return *this;
    }
};
using OwnedTween = OwnedAnimation<Tween>;
using OwnedSequence = OwnedAnimation<Sequence>;

class Tweens : public Service<Tweens> {
public:
    Tweens();
    ~Tweens();

    void Step();
    bool AnyPlaying() const;  // tweens that have not begun yet don't count
    void KillAll();

    void Add(std::unique_ptr<TweenNode> node);
    // Hands over a tween that has not begun, to become part of a sequence.
    std::unique_ptr<TweenNode> Take(TweenNode& node);

private:
    std::vector<std::unique_ptr<TweenNode>> _nodes;
};

}  // namespace Engine
