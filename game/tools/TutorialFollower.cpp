#include "game/tools/TutorialFollower.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "game/core/state/GameState.h"
#include "game/tutorial/TutorialView.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

using namespace Engine;

TutorialFollower& TutorialFollower::Start() {
    Ref<Object> owner = Object::Create("TutorialFollower");
    owner->SurviveSceneLoads();
    return owner->Add<TutorialFollower>();
}

Ref<TutorialView> TutorialFollower::PresentLesson() {
    const Ref<TutorialView> view =
        GameState::HasInstance() ? TutorialsManager::TutorialView() : Ref<TutorialView>();
    return view && view->Owner().IsActive() ? view : Ref<TutorialView>();
}

void TutorialFollower::Step() {
    if (_isPressing) {
        _held += Clock::Current().UnscaledDelta();
        if (_held < HoldsFor) return;
        _isPressing = false;
        return Input::Current().Release();
    }
    if (_tapsLeft > 0) return --_tapsLeft, Press(_place);
    _wait -= Clock::Current().UnscaledDelta();
    std::string step = PresentStep();
    if (std::exchange(_step, step) != step) _wait = Pause, _taps = TriesAll ? _taps : 0;
    const Ref<TutorialView> view = PresentLesson();
    if (view && view->Get<CanvasGroup>()->Alpha() < 1) _wait = Pause;
    if (_wait > 0 || !view) return;
    _wait = Pause;
    const int tap = _taps++;
    if (TriesAll) TapsAtOnce = tap % 5 == 3 ? 3 : 1, HoldsFor = tap % 5 == 4 ? 2 : 0;
    IsStubborn ? TapSomewhere(view->Owner(), tap) : TapWhereItPoints(view->Owner(), tap);
}

// Taps across the screen, row by row, wherever the tutorial covers the game.
void TutorialFollower::TapSomewhere(const Object& lesson, int tap) {
    const Screen& screen = Screen::Current();
    const Vec2 place{(0.5f + tap % 10) / 10, (0.5f + tap / 10 % 8) / 8};
    const Vec2 point{place.X * screen.Width(), place.Y * screen.Height()};
    const Ref<Object> hit = Input::TopmostAt(point);
    if (hit && hit->IsBelow(lesson)) return Press(point);
    _wait = 0;
}

void TutorialFollower::TapWhereItPoints(const Object& lesson, int tap) {
    const Screen& screen = Screen::Current();
    const auto gaps = lesson.AllBelow<TutorialClickRect>();
    if (gaps.empty()) return Press({screen.Width() * 0.03f, screen.Height() * 0.5f});
    const auto hands = lesson.AllBelow<TutorialCursorView>();
    const size_t first = TriesAll ? 0 : gaps.size(), place = (first + tap) % (gaps.size() + hands.size());
    const Object& aim = place < gaps.size() ? gaps[place]->Owner() : hands[place - gaps.size()]->Owner();
    _tapsLeft = TapsAtOnce - 1;
    Press(Canvas::Above(aim)->GetCamera()->WorldToScreen(aim.Position()));
}

std::string TutorialFollower::PresentStep() {
    const auto tutorials = TutorialsManager::Instance();
    const auto handler = tutorials ? tutorials->ActiveTutorialHandler() : nullptr;
    return handler ? handler->TutorialName() + std::to_string(handler->CurrentStepIndex) : "";
}

void TutorialFollower::Press(Vec2 place) {
    _place = place;
    _isPressing = true;
    _held = 0;
    Input::Current().Press(place);
}

}  // namespace Zadodir
