#include "game/core/sound/AtmosphereSoundPlayer.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/object/Object.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/sound/SoundManager.h"

namespace Zadodir {

using Engine::Bounds;
using Engine::Clamp;
using Engine::Vec3;

void AtmosphereSoundPlayer::Describe(Engine::Fields<AtmosphereSoundPlayer>& f) {
    f.Value("sound", &AtmosphereSoundPlayer::SoundId);
    f.Value("min_distance", &AtmosphereSoundPlayer::MinDistance);
    f.Value("max_distance", &AtmosphereSoundPlayer::MaxDistance);
    f.Value("balance", &AtmosphereSoundPlayer::BalanceSoundCurve);
}

void AtmosphereSoundPlayer::Created() {
    SoundHelper::Prepare(SoundId);
    if (!Owner().IsRect()) return;
    _soundBounds = {Vec3(Owner().Position().XY()), Vec3(Owner().Size())};
    if (Engine::Ref<SoundManager> manager = SoundManager::Instance())
        _audioSource = manager->AtmosphereAudioSource;
    SoundHelper::PlayAtmosphericSound(SoundId);
}

void AtmosphereSoundPlayer::Started() {
    if (Engine::Ref<DefaultCamera> holder = DefaultCamera::Instance()) _defaultCamera = holder->Camera();
}

void AtmosphereSoundPlayer::Destroyed() {
    if (Engine::Ref<SoundManager> manager = SoundManager::Instance()) manager->StopAtmosphereSound();
}

void AtmosphereSoundPlayer::Step() {
    if (!_defaultCamera || !_audioSource) return;
    const Bounds view = GetCameraBounds();
    if (_lastCameraPosition == view.Center) return;
    _lastCameraPosition = view.Center;
    const float distance = GetSignedDistanceToSound(view);
    _audioSource->SetAtmosphereVolume(
        GetSoundVolume(std::abs(distance)),
        BalanceSoundCurve.At(GetSoundLeftRightBalance(distance, view.Extents().X)));
}

Bounds AtmosphereSoundPlayer::GetCameraBounds() const {
    const Engine::Screen& screen = Engine::Screen::Current();
    const float height = 2 * _defaultCamera->Size;
    return {Vec3(_defaultCamera->Owner().Position().XY()),
            {height * float(screen.Width()) / float(screen.Height()), height}};
}

float AtmosphereSoundPlayer::GetSignedDistanceToSound(const Bounds& cameraBounds) const {
    const float left = _soundBounds.Min().X, right = _soundBounds.Max().X;
    const float viewLeft = cameraBounds.Min().X, viewRight = cameraBounds.Max().X;
    float nearest = right <= viewLeft ? right : left;
    if (cameraBounds.Intersects(_soundBounds))
        nearest = (std::max(left, viewLeft) + std::min(right, viewRight)) / 2;
    return nearest - cameraBounds.Center.X;
}

float AtmosphereSoundPlayer::GetSoundLeftRightBalance(float signedDistance, float camExtent) const {
    return Clamp(signedDistance / camExtent, -1.f, 1.f);
}

float AtmosphereSoundPlayer::GetSoundVolume(float distance) const {
    return Engine::Clamp01(1 - (distance - MinDistance) / (MaxDistance - MinDistance));
}

}  // namespace Zadodir
