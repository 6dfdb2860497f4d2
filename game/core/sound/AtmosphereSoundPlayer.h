// Plays the noise of a place, such as the street outside a room. Its volume and stereo pan follow the camera.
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
    // Maps where the sound lies in the view, from -1 (left edge) to 1 (right edge), to the stereo pan.
    Engine::Curve BalanceSoundCurve{{{-1, -1}, {1, 1}}};

    Engine::Bounds GetCameraBounds() const;
    // The horizontal distance from the middle of the view to the sound, negative to the left.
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
