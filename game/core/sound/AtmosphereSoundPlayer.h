// Lets a place in the room be heard: the nearer the camera is to its rectangle, the louder, and from the side on which
// it lies.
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
    float MinDistance = 100;   // up to here it has its full volume
    float MaxDistance = 2000;  // and from here on it is silent
    // From its side of the view, -1 to 1, to the stereo side.
    Engine::Curve BalanceSoundCurve{{{-1, -1}, {1, 1}}};

    Engine::Bounds GetCameraBounds() const;
    // Sideways from the middle of the view to the middle of what is seen of it, or else to its nearer edge.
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
