// Plays tutorials as somebody who does what they show: taps in the holes in turn, or anywhere when there is none.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TutorialView;

class TutorialFollower final : public Engine::Component {
public:
    static constexpr float Pause = 0.7f;  // seconds between two taps, and for reading

    bool IsStubborn = false;  // taps all over the screen, but never where it should

    bool TriesAll = false;  // now and then several taps at once, and a long one
    int TapsAtOnce = 1;     // in a hole, as fast as a finger can
    float HoldsFor = 0;     // seconds, and then it lifts the finger

    static TutorialFollower& Start();                  // for as long as the game runs
    static Engine::Ref<TutorialView> PresentLesson();  // what is seen of it, if there is one

    void Step() override;

private:
    static std::string PresentStep();
    void TapSomewhere(const Engine::Object& lesson, int tap);
    void TapWhereItPoints(const Engine::Object& lesson, int tap);
    void Press(Engine::Vec2 place);

    float _wait = Pause, _held = 0;
    std::string _step;  // that it has begun to read
    int _taps = 0, _tapsLeft = 0;
    Engine::Vec2 _place;
    bool _isPressing = false;
};

}  // namespace Zadodir
