#include "game/tools/TutorialFollower.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "game/tutorial/TutorialView.h"

namespace Zadodir {

using namespace Engine;

TutorialFollower& TutorialFollower::Start() {
    Ref<Object> owner = Object::Create("TutorialFollower");
    owner->SurviveSceneLoads();
    return owner->Add<TutorialFollower>();
}

void TutorialFollower::Step() {
    if (std::exchange(_isPressing, false)) return Input::Current().Release();
    _wait -= Clock::Current().UnscaledDelta();
    Ref<TutorialView> view = Scenes::Current().Get<TutorialView>();
    if (_wait > 0 || !view) return;
    _wait = Pause;
    _isPressing = true;
    const int tap = _taps++;
    const Screen& screen = Screen::Current();
    // Row by row, from the bottom, where a way out may be.
    if (IsStubborn) {
        const Vec2 place{(0.5f + tap % 10) / 10, (0.5f + tap / 10 % 8) / 8};
        const Vec2 point{place.X * screen.Width(), place.Y * screen.Height()};
        const Ref<Object> hit = Input::TopmostAt(point);
        _isPressing = hit && hit->IsBelow(view->Owner());
        if (!_isPressing) _wait = 0;
        return _isPressing ? Input::Current().Press(point) : void();
    }
    const auto gaps = view->Owner().AllBelow<TutorialClickRect>();
    if (gaps.empty()) return Input::Current().Press({screen.Width() * 0.03f, screen.Height() * 0.5f});
    const Object& gap = gaps[tap % gaps.size()]->Owner();
    Input::Current().Press(Canvas::Above(gap)->GetCamera()->WorldToScreen(gap.Position()));
}

}  // namespace Zadodir
