// Shakes the tasks button or the Play button when the player has done nothing for a while.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class BaseUI;
struct Scene_LoadCompleted;

class BranchingReminder final : public Engine::Component {
public:
    int32_t MaxLevelIndex = 9;  // the reminder works while the next level's index is below this
    float Interval = 5, AnimDuration = 0.5f;

    static void Describe(Engine::Fields<BranchingReminder>& f);

    void Created() override;
    void Step() override;
    void Destroyed() override { SwitchOff(); }

private:
    void OnSceneLoaded(const Scene_LoadCompleted& e);
    void Remind();
    void Reset();
    void SwitchOff();

    Engine::Ref<BaseUI> _shaken;
    Engine::OwnedSequence _seq;
    float _waited = 0;
    bool _isOn = false;
};

}  // namespace Zadodir
