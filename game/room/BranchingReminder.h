// Shakes a button when a beginner has done nothing for a while: the tasks button if a task can be paid, else
// the Play button.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class BaseUI;
struct Scene_LoadCompleted;

class BranchingReminder final : public Engine::Component {
public:
    int32_t MaxLevelIndex = 9;  // the reminder is off from this level on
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
    Engine::Sequence _seq;
    float _waited = 0;
    bool _isOn = false;
};

}  // namespace Zadodir
