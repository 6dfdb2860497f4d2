#include "engine/animation/Animator.h"

#include <cmath>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/platform/Console.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Engine {

void Animator::Describe(Fields<Animator>& f) {
    f.Value("data", &Animator::_data);
    f.Value("state", &Animator::_first);
}

void Animator::Created() {
    if (!_first.empty()) Play(_first);
}

void Animator::Play(std::string_view name, float from) {
    const AnimatorData::State* state = _data ? _data->Find(name) : nullptr;
    if (!state) {
        Console::Error("The animator has no state \"" + std::string(name) + "\"", Owner().Path());
        return;
    }
    _state = state;
    _time = Clamp01(from) * state->Length;
    _settled = false;
}

void Animator::Stop() {
    _state = nullptr;
}

const std::string& Animator::State() const {
    static const std::string none;
    return _state ? _state->Name : none;
}

float Animator::Progress() const {
    return _state && _state->Length > 0 ? _time / _state->Length : _state ? 1 : 0;
}

void Animator::Animate(float seconds) {
    if (!_state || _settled) return;
    _time += seconds;
    if (_time >= _state->Length) {
        _settled = !_state->Loops || _state->Length <= 0;
        _time = _settled ? _state->Length : std::fmod(_time, _state->Length);
    }
    for (const AnimatorData::Track& track : _state->Tracks) {
        Part& part = PartAt(track.Path);
        if (part.Target) Apply(track, part);
    }
}

namespace {

template <class Use>
void WithLook(Object& object, const Use& use) {
    if (Ref<Graphic> graphic = object.Get<Graphic>())
        use(*graphic);
    else if (Ref<SpriteRenderer> sprite = object.Get<SpriteRenderer>())
        use(*sprite);
}

template <class Steps>
const auto& StepAt(const Steps& steps, float time) {
    size_t at = 0;
    while (at + 1 < steps.size() && steps[at + 1].first <= time) ++at;
    return steps[at].second;
}

}  // namespace

Animator::Part& Animator::PartAt(const std::string& path) {
    for (Part& part : _parts)
        if (part.Path == path) return part;
    Part& part = _parts.emplace_back();
    part.Path = path;
    part.Target = path.empty() ? Ref<Object>(&Owner()) : Owner().Find(path);
    if (!part.Target) {
        Console::Error("The animator finds no object \"" + path + "\"", Owner().Path());
        return part;
    }
    Object& object = *part.Target;
    part.Position = object.LocalPosition();
    part.Scale = object.LocalScale();
    part.Turn = object.LocalRotation().Z;
    WithLook(object, [&](auto& look) { part.Tint = look.GetColor(); });
    if (Ref<CanvasGroup> group = object.Get<CanvasGroup>())
        part.Alpha = group->Alpha();
    else
        part.Alpha = part.Tint.A;
    return part;
}

void Animator::Apply(const AnimatorData::Track& track, Part& part) {
    using Property = AnimatorData::Property;
    Object& object = *part.Target;
    const KeyTrack::Numbers value = track.Numbers.At(_time);
    switch (track.Changes) {
        case Property::Move:
            return object.SetLocalPosition(part.Position + Vec3(value[0], value[1]));
        case Property::Turn: {
            Vec3 rotation = object.LocalRotation();
            rotation.Z = part.Turn + value[0];
            return object.SetLocalRotation(rotation);
        }
        case Property::Scale:
            return object.SetLocalScale(part.Scale * Vec3(value[0], value[1], 1));
        case Property::Color:
            return WithLook(object, [&](auto& look) {
                look.SetColor(part.Tint * Color{value[0], value[1], value[2], value[3]});
            });
        case Property::Alpha:
            if (Ref<CanvasGroup> group = object.Get<CanvasGroup>())
                return group->SetAlpha(part.Alpha * value[0]);
            return WithLook(object, [&](auto& look) { look.SetAlpha(part.Alpha * value[0]); });
        case Property::Sprite: {
            if (track.Sprites.empty()) return;
            const auto& sprite = StepAt(track.Sprites, _time);
            if (Ref<Image> image = object.Get<Image>())
                image->SetSprite(sprite);
            else if (Ref<SpriteRenderer> renderer = object.Get<SpriteRenderer>())
                renderer->SetSprite(sprite);
            return;
        }
        case Property::Active:
            if (!track.Flags.empty()) object.SetActive(StepAt(track.Flags, _time));
    }
}

}  // namespace Engine
