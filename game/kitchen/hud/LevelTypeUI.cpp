#include "game/kitchen/hud/LevelTypeUI.h"

#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::ScaleTo;

void LevelTypeUI::Describe(Engine::Fields<LevelTypeUI>& f) {
    f.List("close_to_end", &LevelTypeUI::CloseToEnd);
    PARTS(f, Slider);
}

void LevelTypeUI::Init(CommonKitchenStarter&) {
    auto process = LevelProcessManager::Instance();
    auto level = KitchenLevelManager::Instance();
    if (!process || !level) return;
    _type = level->LevelType();
    _text = Owner().GetBelow<TextWrapper>(Inactive::Include);
    _view = Owner().GetBelow<Zadodir::LevelTypeView>(Inactive::Include);
    if (_view) _view->SetupSpriteByType(_type);
    Tarvik::EventManager::Subscribe<LevelTypeProgress>(this, &LevelTypeUI::OnProgress);
    Tarvik::EventManager::Subscribe<LevelFinished>(this, &LevelTypeUI::OnLevelFinished);
    process->UpdateTypeProgress();
}

void LevelTypeUI::OnProgress(const LevelTypeProgress& e) {
    if (_text) _text->SetupText(e.InfoToDisplay);
    Slider->SetFill(e.MaxValue > 0 ? Engine::Clamp01(e.CurValue / e.MaxValue) : 0);
    if (_type != LevelType::Time) return;
    ShowCloseToEnd(e.CloseToEnd);
    if (e.CloseToEnd && !_pulse.IsAlive()) PulseIcon();
}

// If the level is already won, the warnings stay invisible.
void LevelTypeUI::ShowCloseToEnd(bool isClose) {
    const auto level = LevelProcessManager::Instance();
    const float alpha = level && level->IsWon() ? 0 : 1;
    for (const Engine::Ref<Engine::Object>& sign : CloseToEnd) {
        if (!sign) continue;
        sign->SetActive(isClose);
        if (const auto look = sign->Get<Engine::CanvasGroup>()) look->SetAlpha(alpha);
    }
}

void LevelTypeUI::PulseIcon() {
    if (!_view) return;
    _pulse = TweenHelper::CreateSequence(this)
                 .Append(ScaleTo(&_view->Owner(), 1.1f, 0.5f))
                 .Append(ScaleTo(&_view->Owner(), 1, 0.5f))
                 .Loops(Engine::Endless);
}

}  // namespace Zadodir
