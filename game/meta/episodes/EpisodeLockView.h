// The padlock on a part of the restaurant that is still closed. It follows the camera to the right, by up to
// `MaxOffset`.
#pragma once

#include "game/ui/controls/LockView.h"

namespace Engine {
class Camera;
}

namespace Zadodir {

class EpisodeLockView final : public AnimationLockView {
public:
    int32_t MaxOffset = 750;
    float TransitionSpeed = 10;
    Engine::Ref<Engine::Object> LockItem;

    void SetupLockedState() override;
    void PlayUnlockAnimation() override;
    void ActivateFog(bool active) { Owner().SetActive(active); }

    static void Describe(Engine::Fields<EpisodeLockView>& f);

    void LateStep() override;

private:
    Engine::Ref<Engine::Camera> WorldCamera();
    Engine::Vec3 LockInitPos();

    bool _isFollowing = false;
    Engine::Ref<Engine::Camera> _worldCamera;
    Engine::Vec3 _maskInitPosition;
};

}  // namespace Zadodir
