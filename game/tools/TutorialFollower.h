// Plays tutorials: in each step, taps where hands point and in the middle of the holes in the dark sheet, in turn, or
// the left edge of the screen if there are no holes.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TutorialView;

class TutorialFollower final : public Engine::Component {
public:
    static constexpr float Pause = 0.7f;  // seconds before each tap; `TapsAtOnce` taps count as one

    bool IsStubborn = false;  // taps everywhere except in the holes

    bool TriesAll = false;  // varies TapsAtOnce, HoldsFor and the first place from tap to tap
    int TapsAtOnce = 1;
    float HoldsFor = 0;  // seconds until the finger is lifted

    static TutorialFollower& Start();
    static Engine::Ref<TutorialView> PresentLesson();

    void Step() override;

private:
    static std::string PresentStep();
    void TapSomewhere(const Engine::Object& lesson, int tap);
    void TapWhereItPoints(const Engine::Object& lesson, int tap);
    void Press(Engine::Vec2 place);

    float _wait = Pause, _held = 0;
    std::string _step;
    int _taps = 0, _tapsLeft = 0;
    Engine::Vec2 _place;
    bool _isPressing = false;
};

}  // namespace Zadodir
