// A part of the room that lies in fog until certain tasks are done.
#pragma once

#include "engine/tween/Tween.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Engine {
class SpriteRenderer;
class Text;
}  // namespace Engine

namespace Zadodir {

class LockView;

class LockController final : public BaseImprovementEffect {
public:
    std::vector<std::string> TasksToUnlock;
    std::vector<Engine::Ref<Engine::SpriteRenderer>> Fog;
    Engine::Ref<Engine::SpriteRenderer> TextBack;  // with what it takes to open
    Engine::Ref<Engine::Text> Text;
    bool OpenAfterReward = false;  // when the reward for the last task has been seen
    std::vector<Engine::Ref<SceneSkeletonWrapper>> StartAnimationsWhenUnlocked;
    Engine::Vec2 StartPos;  // where the view goes; not said: here

    bool IsLocked() const;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override;
    void ReInit();  // for the debug panel, after tasks were done or undone there
    void Destroyed() override;

    static void Describe(Engine::Fields<LockController>& f);

private:
    void OnTaskCompleted();
    void OnRewardsSeen();
    void TryUnlock();
    void ShowLocked(bool isLocked);
    void SetAlpha(float alpha);

    Engine::Ref<LockView> _lockView;
    Engine::Sequence _sequence;
    bool _isCanShow = false;
};

}  // namespace Zadodir
