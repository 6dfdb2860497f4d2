// A part of the room that is covered by fog until certain tasks are completed.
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
    Engine::Ref<Engine::SpriteRenderer> TextBack;
    Engine::Ref<Engine::Text> Text;
    // true: opens when the player collects a reward after the last of `TasksToUnlock`
    bool OpenAfterReward = false;
    std::vector<Engine::Ref<SceneSkeletonWrapper>> StartAnimationsWhenUnlocked;
    Engine::Vec2 StartPos;  // where the view moves for the opening; default: to this object

    bool IsLocked() const;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override;
    void ReInit();  // for the debug panel, after it has changed the tasks

    static void Describe(Engine::Fields<LockController>& f);

private:
    void OnTaskCompleted();
    void OnRewardsSeen();
    void TryUnlock();
    void ShowLocked(bool isLocked);
    void SetAlpha(float alpha);

    Engine::Ref<LockView> _lockView;
    Engine::OwnedSequence _sequence;
    bool _isCanShow = false;
};

}  // namespace Zadodir
