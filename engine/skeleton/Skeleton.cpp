/*
 * Connects a skeleton's described fields with the SkeletonState that plays and draws it.
 * Initialize builds the state from the data, skin, slots and animation; Animate then advances it
 * and Paint draws it in the owner's place. Without data there is no state, and playing, animating
 * and painting do nothing.
 */
#include "engine/skeleton/Skeleton.h"

namespace Engine {

void Skeleton::Describe(Fields<Skeleton>& f) {
    f.Base<Graphic>();
    f.Value("data", &Skeleton::_data);
    f.Value("skin", &Skeleton::_skin);
    f.Value("animation", &Skeleton::_animation);
    f.List("only", &Skeleton::_only);
    f.Value("loop", &Skeleton::_loop);
    f.Value("from", &Skeleton::_from);
    f.Value("speed", &Skeleton::_timeScale);
}

void Skeleton::Initialize(bool overwrite) {
    if (_state && !overwrite) return;
    _state = _data ? MakeOwned<SkeletonState>(_data, Ref<Drawable>(this)) : nullptr;
    // Also needed when no new state was made, since an old one may just have gone.
    MarkChanged();
    if (!_state) return;
    if (!_skin.empty()) _state->SetSkin(_skin);
    if (!_only.empty()) _state->ShowOnly(_only);
    if (_animation.empty()) return;
    const Ref<PlayedAnimation> played = _state->Play(_animation, _loop);
    if (played && _from > 0) played->SetTime(_from);
}

Ref<PlayedAnimation> Skeleton::Play(std::string_view animation, bool loop) {
    Initialize();
    return _state ? _state->Play(animation, loop) : nullptr;
}

void Skeleton::Enabled() {
    Graphic::Enabled();
    StartAnimating();
}

void Skeleton::Disabled() {
    StopAnimating();
    Graphic::Disabled();
}

void Skeleton::Animate(float seconds) {
    // At speed 0.5, a frame of 0.2 seconds advances the state by 0.1.
    if (_state) _state->Step(seconds * _timeScale);
}

void Skeleton::SetMaterial(std::shared_ptr<const Material> material) {
    if (_material == material) return;
    _material = std::move(material);
    MarkChanged();
}

void Skeleton::Paint(Geometry& geometry) {
    if (!_state) return;
    _state->Paint(geometry, Owner().ToWorld(), PaintColor());
    // A material of its own replaces the look of the parts in `geometry`.
    if (_material)
        for (GeometryPart& part : geometry.Parts) part.Look = _material;
}

}  // namespace Engine
