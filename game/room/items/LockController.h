// A part of the room that lies in fog until certain tasks are done.
#pragma once

#include "engine/tween/Tween.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Engine {
class SpriteRenderer;
}

namespace Zadodir {

class LockView;

class LockController final : public BaseImprovementEffect {
public:
    std::vector<std::string> TasksToUnlock;
    std::vector<Engine::Ref<Engine::SpriteRenderer>> Fog;  // all that fades with it
    bool OpenAfterReward = false;                          // when the reward for the last task has been seen
    std::vector<Engine::Ref<SceneSkeletonWrapper>> StartAnimationsWhenUnlocked;
    Engine::Vec2 StartPos;  // where the view goes; not said: here

    bool IsLocked() const;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override;
    void Destroyed() override;

    static void Describe(Engine::Fields<LockController>& f);

private:
    void OnTaskCompleted();
    void OnRewardsSeen();
    void TryUnlock();
    void ShowLocked(bool isLocked);

    Engine::Ref<LockView> _lockView;
    Engine::Sequence _sequence;
    bool _isCanShow = false;
};

}  // namespace Zadodir
