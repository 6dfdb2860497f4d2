// Follows tutorials: taps in the holes in turn, or anywhere if there are none.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TutorialView;

class TutorialFollower final : public Engine::Component {
public:
    static constexpr float Pause = 0.7f;  // seconds between two taps, also to read the text

    bool IsStubborn = false;  // taps everywhere except in the holes

    bool TriesAll = false;  // sometimes taps several times, or holds
    int TapsAtOnce = 1;     // number of quick taps in a hole
    float HoldsFor = 0;     // seconds until the finger is lifted

    static TutorialFollower& Start();                  // runs until the game ends
    static Engine::Ref<TutorialView> PresentLesson();  // the visible tutorial; may be absent

    void Step() override;

private:
    static std::string PresentStep();
    void TapSomewhere(const Engine::Object& lesson, int tap);
    void TapWhereItPoints(const Engine::Object& lesson, int tap);
    void Press(Engine::Vec2 place);

    float _wait = Pause, _held = 0;
    std::string _step;  // the tutorial step that is being read
    int _taps = 0, _tapsLeft = 0;
    Engine::Vec2 _place;
    bool _isPressing = false;
};

}  // namespace Zadodir
