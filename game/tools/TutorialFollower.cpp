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

void TutorialFollower::Start() {
    Ref<Object> owner = Object::Create("TutorialFollower");
    owner->SurviveSceneLoads();
    owner->Add<TutorialFollower>();
}

void TutorialFollower::Step() {
    if (std::exchange(_isPressing, false)) return Input::Current().Release();
    _wait -= Clock::Current().UnscaledDelta();
    Ref<TutorialView> view = Scenes::Current().Get<TutorialView>();
    if (_wait > 0 || !view) return;
    _wait = Pause;
    _isPressing = true;
    Vec2 place{Screen::Current().Width() * 0.5f, Screen::Current().Height() * 0.1f};
    if (Ref<TutorialClickRect> gap = view->Owner().GetBelow<TutorialClickRect>())
        place = Canvas::Above(gap->Owner())->GetCamera()->WorldToScreen(gap->Owner().Position());
    Input::Current().Press(place);
}

}  // namespace Zadodir
