// The present state of a skeleton: the animations on its tracks, its skin and its pose.
#pragma once

#include <deque>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/skeleton/SkeletonData.h"

namespace Engine {

class Drawable;
class Geometry;

// One animation that plays on a track, or waits there for its turn.
class PlayedAnimation final : public Referable {
public:
    const std::string& Name() const { return _animation.Name; }
    float Start() const { return 0; }
    float End() const { return _animation.Length; }
    bool Loops() const { return _loops; }
    float Time() const { return _time; }
    // The pose of a playing animation follows with the next step at the latest.
    void SetTime(float time);

private:
    friend class SkeletonState;
    template <class T, class... A>
    friend Owned<T> MakeOwned(A&&...);
    PlayedAnimation(const SkeletonData::Animation& animation, bool loops, float delay)
        : _animation(animation), _loops(loops), _delay(delay) {}

    const SkeletonData::Animation& _animation;
    const bool _loops;
    const float _delay;  // pause before the animation, in seconds
    float _time = 0;
    bool _completed = false;
    bool _wasSet = false;
};

class SkeletonState final : public Referable {
public:
    // `view` is marked as changed whenever it has to be drawn anew.
    explicit SkeletonState(std::shared_ptr<const SkeletonData> data, Ref<Drawable> view = {});

    const SkeletonData& Data() const { return *_data; }

    // Replaces the track's animation at once, and removes those that wait. An unknown name is logged and
    // changes nothing.
    Ref<PlayedAnimation> Play(std::string_view animation, bool loop, int track = 0);
    // Plays the animation after those on the track, but waits only for the present round of a loop. `delay`
    // seconds pass in between.
    Ref<PlayedAnimation> Queue(std::string_view animation, bool loop, int track = 0, float delay = 0);
    // Removes the animations of every track; the pose stays.
    void Clear();
    Ref<PlayedAnimation> Current(int track = 0) const;

    // Fires whenever an animation comes to its end, and at the end of every loop.
    Listeners<PlayedAnimation&> Completed;

    float TimeScale() const { return _timeScale; }  // multiplied with Skeleton::TimeScale()
    void SetTimeScale(float scale) { _timeScale = scale; }

    void SetSkin(std::string_view skin);  // an unknown name is logged and changes nothing
    const std::string& Skin() const { return _skin->Name; }
    // Draws only these slots from now on. So two skeletons can show a person behind a table and his arm in
    // front of it.
    void ShowOnly(const std::vector<std::string>& slots);
    void ResetSlots();  // back to the slots' pictures, colours and order at rest
    void Apply();       // sets the pose for the present times of the animations

    void Step(float seconds);
    void Paint(Geometry& geometry, const Matrix& toWorld, Color color);

private:
    struct Track {
        Owned<PlayedAnimation> Now;
        std::deque<Owned<PlayedAnimation>> Next;
        bool IsLeaving = false;  // the present animation has ended once; the next one starts after `Pause`
        float Pause = 0;
    };
    struct BonePose {
        Vec2 At;
        float Turn;
        Vec2 Scale;
        Vec2 Look;
    };
    struct SlotPose {
        int Shown;
        Color Tint;
        int Order;
    };

    const SkeletonData::Animation* Find(std::string_view animation) const;
    Track& TrackAt(int track);
    void Advance(Track& track, float seconds);
    void Leave(Track& track);
    void MarkMoved();
    void ResetBones();
    void BeginBlend(float seconds);
    void Blend();
    void Pose(const PlayedAnimation& played);
    const SkeletonData::Attachment* SeenIn(int slot) const;
    const std::vector<std::pair<float, int>>& SortSlots() const;

    std::shared_ptr<const SkeletonData> _data;
    const SkeletonData::Skin* _skin;
    std::deque<Track> _tracks;
    float _timeScale = 1;
    std::vector<BonePose> _bones;
    std::vector<BonePose> _before;  // the bones' poses when the last blend began
    float _blend = 0, _blendLeft = 0;
    bool _wasSeen = false;  // set once the skeleton was drawn; before that nothing is blended
    std::vector<SlotPose> _slots;
    std::vector<bool> _isLeftOut;  // slots that are not drawn; empty: all are drawn
    bool _poseIsOld = false;
    Ref<Drawable> _view;
};

}  // namespace Engine
