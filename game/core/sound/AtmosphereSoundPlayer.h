// Plays the sound of a place in the room: the nearer the camera is to the object's rectangle, the louder. The sound is
// panned to the side on which the rectangle lies.
#pragma once

#include "engine/core/Curve.h"
#include "engine/object/Component.h"
#include "game/core/sound/SoundId.h"

namespace Engine {
class Camera;
}

namespace Zadodir {

class AtmosphereAudioSourceWrapper;

class AtmosphereSoundPlayer final : public Engine::Component {
public:
    Zadodir::SoundId SoundId{"Atmosphere_Street"};
    float MinDistance = 100;   // full volume up to this distance
    float MaxDistance = 2000;  // silent from this distance on
    // Maps the place's position in the view, from -1 to 1, to the stereo pan.
    Engine::Curve BalanceSoundCurve{{{-1, -1}, {1, 1}}};

    Engine::Bounds GetCameraBounds() const;
    // The horizontal distance from the middle of the view to the middle of the rectangle's visible part, or to its
    // nearer edge when none is visible.
    float GetSignedDistanceToSound(const Engine::Bounds& cameraBounds) const;
    float GetSoundLeftRightBalance(float signedDistance, float camExtent) const;
    float GetSoundVolume(float distance) const;

    static void Describe(Engine::Fields<AtmosphereSoundPlayer>& f);

    void Created() override;
    void Started() override;
    void Step() override;
    void Destroyed() override;

private:
    Engine::Ref<AtmosphereAudioSourceWrapper> _audioSource;
    Engine::Bounds _soundBounds;
    Engine::Ref<Engine::Camera> _defaultCamera;
    std::optional<Engine::Vec3> _lastCameraPosition;
};

}  // namespace Zadodir
