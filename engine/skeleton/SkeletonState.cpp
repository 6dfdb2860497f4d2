/*
 * Moves the animations on a skeleton's tracks through time and turns their present times into bone
 * and slot poses that can be drawn. Step and the setters only mark the pose as old; Apply
 * calculates it later, when Paint, Clear or the start of a blend needs it. Apply starts from the
 * pose at rest, lets the tracks write over it in order, then mixes in the bones saved when the
 * last blend began. Listeners run in the middle of Step and may destroy the state, so a Ref to it
 * is checked after they return.
 */
#include "engine/skeleton/SkeletonState.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"

namespace Engine {

static constexpr float Tiny = 1e-5f;  // seconds; sums of frame lengths are not exact

void PlayedAnimation::SetTime(float time) {
    _time = Clamp(time, 0.f, End());
    // The animation counts as running again, so even after a jump to the end the next step forward
    // reaches that end and fires Completed.
    _completed = false;
    _wasSet = true;
}

// The data needs at least one skin. _data is declared before _skin and so is set before _skin
// points into it.
SkeletonState::SkeletonState(std::shared_ptr<const SkeletonData> data, Ref<Drawable> view)
    : _data(std::move(data)), _skin(&_data->Skins.front()), _view(std::move(view)) {
    ResetBones();
    ResetSlots();
}

// ---- Tracks ------------------------------------------------------------------------------------------

const SkeletonData::Animation* SkeletonState::Find(std::string_view name) const {
    const SkeletonData::Animation* found = _data->FindAnimation(name);
    if (!found)
        Console::Error("The skeleton " + _data->Name + " has no animation \"" + std::string(name) + "\"");
    return found;
}

// Makes missing tracks up to this number; negative numbers count as 0. Growing a deque at its end
// keeps references to its elements valid, so a listener may play on a new track while Advance
// still holds its own.
SkeletonState::Track& SkeletonState::TrackAt(int track) {
    while (_tracks.size() <= static_cast<size_t>(std::max(track, 0))) _tracks.emplace_back();
    return _tracks[std::max(track, 0)];
}

Ref<PlayedAnimation> SkeletonState::Play(std::string_view name, bool loop, int index) {
    const SkeletonData::Animation* animation = Find(name);
    if (!animation) return {};
    Track& track = TrackAt(index);
    // The blend must begin while the old animation is still on the track, since BeginBlend may
    // have to calculate its pose first.
    if (track.Now) BeginBlend(animation->Blend);
    track = {};
    track.Now = MakeOwned<PlayedAnimation>(*animation, loop, 0.f);
    MarkMoved();
    return track.Now.get();
}

Ref<PlayedAnimation> SkeletonState::Queue(std::string_view name, bool loop, int index, float delay) {
    Track& track = TrackAt(index);
    if (!track.Now) return Play(name, loop, index);
    const SkeletonData::Animation* animation = Find(name);
    if (!animation) return {};
    track.Next.push_back(MakeOwned<PlayedAnimation>(*animation, loop, std::max(0.f, delay)));
    // A completed animation does not reach its end again, so Advance would not call Leave for it;
    // the pause begins here instead.
    if (track.Now->_completed) Leave(track);
    return track.Next.back().get();
}

void SkeletonState::Clear() {
    // Brings the pose up to date while the animations are still there. On empty tracks Apply
    // changes nothing, so this is the pose that stays.
    if (_poseIsOld) Apply();
    _blendLeft = 0;
    for (Track& track : _tracks) track = {};
}

Ref<PlayedAnimation> SkeletonState::Current(int track) const {
    if (track < 0 || static_cast<size_t>(track) >= _tracks.size()) return {};
    return _tracks[track].Now.get();
}

void SkeletonState::Step(float seconds) {
    const Ref<SkeletonState> me = this;  // a listener may destroy this state
    seconds *= _timeScale;
    if (_blendLeft > 0 && seconds != 0) {
        _blendLeft -= std::abs(seconds);
        MarkMoved();
    }
    for (size_t i = 0; me && i < _tracks.size(); ++i) {
        Track& track = _tracks[i];
        if (track.Now && std::exchange(track.Now->_wasSet, false)) MarkMoved();
        if (track.Now && seconds != 0) Advance(track, seconds);
    }
}

void SkeletonState::Leave(Track& track) {
    // A pause that has begun is not started afresh, so a short loop may end several times while a
    // long pause runs out.
    if (track.Next.empty() || std::exchange(track.IsLeaving, true)) return;
    track.Pause = track.Next.front()->_delay;
}

// Spends `seconds` in parts, each up to the next event. Take a loop of 1 s at 0.9, a follower with
// a delay of 0.05 and a step of 0.3: the first part, 0.1, ends the round, the second, 0.05, ends
// the pause, and the follower gets the remaining 0.15.
void SkeletonState::Advance(Track& track, float seconds) {
    const Ref<SkeletonState> me = this;
    if (seconds < 0) track.Now->_completed = false;  // the animation runs backwards
    if (!track.Now->_completed || track.IsLeaving) MarkMoved();
    if (seconds < 0) {
        track.Now->_time = std::max(0.f, track.Now->_time + seconds);
        return;
    }
    while (seconds > 0) {
        PlayedAnimation& now = *track.Now;
        if (now._completed && !track.IsLeaving) return;

        // Goes at most to the end of this animation or the beginning of the next.
        float part = track.IsLeaving ? std::min(seconds, track.Pause) : seconds;
        bool ends = false;
        if (!now._completed) {
            const float left = now.End() - now._time;
            ends = left <= part + Tiny;
            if (ends) part = std::min(part, left);
            now._time = ends ? now.End() : now._time + part;
        }
        seconds -= part;
        // Comes before Leave, so that time spent before the end is not taken from a pause that
        // begins there.
        track.Pause -= part;

        if (ends) {
            const bool isInstant = now.End() <= Tiny;
            now._completed = !now._loops;
            if (now._loops && !isInstant) now._time = 0;
            Leave(track);
            if (isInstant && track.IsLeaving) now._completed = true;  // otherwise the pause would never pass
            Completed.Fire(now);
            // A listener may have destroyed this state or removed the animation.
            if (!me || track.Now.get() != &now) return;
            // A loop without length uses up no time and would spin here for ever; it fires once in
            // a step instead.
            if (isInstant && !track.IsLeaving) return;
        }
        if (track.IsLeaving && track.Pause <= Tiny) {
            BeginBlend(track.Next.front()->_animation.Blend);
            track.Now = std::move(track.Next.front());
            track.Next.pop_front();
            track.IsLeaving = false;
            MarkMoved();
        }
    }
}

// ---- Skins and poses ---------------------------------------------------------------------------------

void SkeletonState::SetSkin(std::string_view name) {
    const SkeletonData::Skin* skin = _data->FindSkin(name);
    if (!skin) {
        Console::Error("The skeleton " + _data->Name + " has no skin \"" + std::string(name) + "\"");
        return;
    }
    // Skins may share one list of bones, which its address shows. With another list the bones
    // return to rest here, because Apply leaves them alone while no animation plays.
    const bool isBuiltAlike = &_data->BonesOf(*_skin) == &_data->BonesOf(*skin);
    _skin = skin;
    if (!isBuiltAlike) ResetBones();
    MarkMoved();
}

void SkeletonState::ShowOnly(const std::vector<std::string>& slots) {
    // An empty `slots` hides every slot, whereas an empty _isLeftOut draws them all. Names that
    // match no slot have no effect.
    _isLeftOut.clear();
    for (const SkeletonData::Slot& slot : _data->Slots)
        _isLeftOut.push_back(std::find(slots.begin(), slots.end(), slot.Name) == slots.end());
    if (_view) _view->MarkChanged();
}

void SkeletonState::MarkMoved() {
    _poseIsOld = true;
    if (_view) _view->MarkChanged();
}

void SkeletonState::ResetBones() {
    _bones.clear();
    for (const SkeletonData::Bone& bone : _data->BonesOf(*_skin))
        _bones.push_back({bone.At, bone.Turn, bone.Scale, {}});
}

void SkeletonState::ResetSlots() {
    _slots.clear();
    for (const SkeletonData::Slot& slot : _data->Slots) _slots.push_back({slot.Shown, slot.Tint, 0});
    if (_view) _view->MarkChanged();
}

void SkeletonState::Apply() {
    _poseIsOld = false;
    const bool isEmpty =
        std::none_of(_tracks.begin(), _tracks.end(), [](const Track& track) { return !!track.Now; });
    if (isEmpty) return;
    // Animations write only what they move. The rest must go back first, or it would keep values
    // from an animation that has gone.
    ResetBones();
    ResetSlots();
    for (const Track& track : _tracks)
        if (track.Now) Pose(*track.Now);
    if (_blendLeft > 0) Blend();
}

void SkeletonState::BeginBlend(float seconds) {
    if (seconds <= 0 || !_wasSeen) return;
    // A blend that still runs is part of this pose, so the new one starts from the mixture and the
    // bones do not jump.
    if (_poseIsOld) Apply();
    _before = _bones;
    _blend = _blendLeft = seconds;
}

// Mixes bones only; the slots' pictures, tints and order change at once. With a blend of 0.2 s and
// 0.05 s left, `now` is 0.75, three quarters of the new pose.
void SkeletonState::Blend() {
    const float now = 1 - _blendLeft / _blend;
    for (size_t i = 0; i < _bones.size(); ++i) {
        BonePose& bone = _bones[i];
        const BonePose& before = _before[i];
        bone = {Lerp(before.At, bone.At, now), Lerp(before.Turn, bone.Turn, now),
                Lerp(before.Scale, bone.Scale, now), Lerp(before.Look, bone.Look, now)};
    }
}

// Values are relative to the pose at rest, not to what an earlier track wrote, so where two
// animations move the same property the later track replaces the earlier.
void SkeletonState::Pose(const PlayedAnimation& played) {
    using Property = SkeletonData::Property;
    for (const SkeletonData::Track& track : played._animation.Tracks) {
        const float time = track.Period > 0 ? std::fmod(played._time, track.Period) : played._time;
        if (track.Moves == Property::Show) {
            _slots[track.Target].Shown = track.StepAt(time);
        } else if (track.Moves == Property::Order) {
            _slots[track.Target].Order = track.StepAt(time);
        } else {
            const KeyTrack::Numbers value = track.Numbers.At(time);
            if (track.Moves == Property::Color) {
                const Color tint{value[0], value[1], value[2], value[3]};
                _slots[track.Target].Tint = _data->Slots[track.Target].Tint * tint;
                continue;
            }
            const SkeletonData::Bone& rest = _data->BonesOf(*_skin)[track.Target];
            BonePose& bone = _bones[track.Target];
            if (track.Moves == Property::Turn)
                bone.Turn = rest.Turn + value[0];
            else if (track.Moves == Property::Move)
                bone.At = rest.At + Vec2{value[0], value[1]};
            else if (track.Moves == Property::Look)
                bone.Look = {value[0], value[1]};
            else
                bone.Scale = rest.Scale * Vec2{value[0], value[1]};
        }
    }
}

namespace {

// A transform in the plane: what the x and y axes become, and where the origin lies.
struct Place {
    Vec2 X{1, 0}, Y{0, 1}, Origin;

    static Place From(Vec2 at, float degrees, Vec2 scale) {
        const float sine = degrees == 0 ? 0 : std::sin(degrees * DegreesToRadians);
        const float cosine = degrees == 0 ? 1 : std::cos(degrees * DegreesToRadians);
        return {{cosine * scale.X, sine * scale.X}, {-sine * scale.Y, cosine * scale.Y}, at};
    }
    Vec2 Direction(Vec2 v) const { return X * v.X + Y * v.Y; }
    Place operator*(const Place& inner) const {
        return {Direction(inner.X), Direction(inner.Y), Point(inner.Origin)};
    }
    Vec2 Point(Vec2 v) const { return Direction(v) + Origin; }
};

// Moves a point as if it lay on a ball that turns: by `look` times the radii in the middle, and less towards
// the edges.
Vec2 OnBall(Vec2 point, Vec2 ball, Vec2 look) {
    // With radii of 10 and a look of {0.5, 0}, the middle moves by 5, the point {8, 0} by 0.36 of
    // that, and a point at the edge or beyond stays. Each factor is cut at 0 by itself, because
    // two negative ones would give a positive product.
    const Vec2 out{point.X / ball.X, point.Y / ball.Y};
    const float front = std::max(0.f, 1 - out.X * out.X) * std::max(0.f, 1 - out.Y * out.Y);
    return point + ball * look * front;
}

}  // namespace

const SkeletonData::Attachment* SkeletonState::SeenIn(int slot) const {
    const int shown = _slots[slot].Shown, with = _data->Slots[slot].With;
    if (shown == SkeletonData::Nothing || (!_isLeftOut.empty() && _isLeftOut[slot])) return nullptr;
    if (with >= 0 && _slots[with].Shown != _data->Slots[with].Shown) return nullptr;
    const SkeletonData::Attachment* attachment = _skin->Find(slot, shown);
    if (!attachment) attachment = _data->Skins.front().Find(slot, shown);
    return attachment && attachment->Picture ? attachment : nullptr;
}

// The slots from back to front, each with the number by which it was sorted.
const std::vector<std::pair<float, int>>& SkeletonState::SortSlots() const {
    static std::vector<std::pair<float, int>> order;  // static to save allocations
    order.clear();
    for (size_t i = 0; i < _slots.size(); ++i) {
        // A slot that moves two places forward stands just in front of the slot that was there.
        const int moved = _slots[i].Order;
        // Slot 2 moved by 2 gets 4.5 and lands just in front of 4; slot 3 moved by -1 gets 1.5 and
        // lands just behind 2. For equal numbers the pairs compare the slot.
        order.emplace_back(static_cast<float>(i) + moved + (moved > 0 ? 0.5f : moved < 0 ? -0.5f : 0), i);
    }
    if (!std::is_sorted(order.begin(), order.end())) std::sort(order.begin(), order.end());
    return order;
}

void SkeletonState::Paint(Geometry& geometry, const Matrix& toWorld, Color color) {
    if (_poseIsOld) Apply();
    _wasSeen = true;

    static std::vector<Place> places;  // static to save allocations
    places.clear();
    const auto own = [this](int bone) {
        return Place::From(_bones[bone].At, _bones[bone].Turn, _bones[bone].Scale);
    };
    for (size_t i = 0; i < _bones.size(); ++i) {
        const int parent = _data->Bones[i].Parent;
        // Parents must come before their children in the data, since the parent's place is read
        // while the list is being filled.
        places.push_back(parent < 0 ? own(i) : places[parent] * own(i));
    }

    for (const auto& [rank, slot] : SortSlots()) {
        const SkeletonData::Attachment* attachment = SeenIn(slot);
        if (!attachment) continue;
        Place place = Place::From(attachment->At, attachment->Turn, attachment->Scale);
        const Vec2 size = attachment->Picture->UnitSize(), corner = -(size * attachment->Picture->Pivot);
        const Rect rect{corner.X, corner.Y, size.X, size.Y};
        const Color tint = color * _slots[slot].Tint * attachment->Tint;

        int ball = _data->Slots[slot].Bone;
        while (ball >= 0 && _bones[ball].Look == Vec2{}) ball = _data->Bones[ball].Parent;
        if (ball >= 0) {
            // Carries the picture through the bones below the ball into the ball's own space,
            // where the radii apply; places[ball] takes it on from there.
            for (int i = _data->Slots[slot].Bone; i != ball; i = _data->Bones[i].Parent)
                place = own(i) * place;
            const auto bend = [&](Vec2 point) {
                const Vec2 bent =
                    OnBall(place.Point(point), _data->BonesOf(*_skin)[ball].Ball, _bones[ball].Look);
                return toWorld.Point(Vec3(places[ball].Point(bent))).XY();
            };
            // A bend shows only at the corners of cells, so each full 40 units of length give one:
            // 100 gives 2, and 400 reaches the limit of 8.
            const auto cells = [](float length) { return Clamp(static_cast<int>(length / 40), 1, 8); };
            // `bend` is passed by reference, because a copy would allocate.
            geometry.AddBent(*attachment->Picture, rect, cells(size.X), cells(size.Y), std::ref(bend), tint);
            continue;
        }
        place = places[_data->Slots[slot].Bone] * place;
        const Matrix matrix{toWorld.Direction(Vec3(place.X)), toWorld.Direction(Vec3(place.Y)), toWorld.AxisZ,
                            toWorld.Point(Vec3(place.Origin))};
        geometry.AddSprite(*attachment->Picture, matrix, rect, tint);
    }
}

}  // namespace Engine
