#include "game/meta/rewards/views/HintView.h"

#include "engine/input/Input.h"
#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::ScaleTo;
using Engine::Vec2;

void HintView::Describe(Engine::Fields<HintView>& f) {
    f.Value("no_auto_hide", &HintView::NoAutoHide);
    f.Value("hide_on_pointer_up", &HintView::HideOnPointerUp);
}

void HintView::Init() {
    if (!std::exchange(_init, true)) {
        _initScale = Owner().LocalScale();
        if (_initScale.X == 0) _initScale = {1, 1, 1};
        Owner().SetActive(false);
    }
    Owner().SetLocalScale(_initScale);
}

void HintView::Show() {
    if (_isShown) return;
    Init();
    Owner().SetActive(true);
    _isShown = true;
    const Vec2 size = _initScale.XY();
    Owner().SetLocalScale({0, 0, 1});
    _seq = TweenHelper::CreateSequence(this)
               .Wait(0.1f)
               .Append(ScaleTo(&Owner(), size, 0.15f))
               .Append(Engine::PunchScale(&Owner(), size * 0.1f, 0.5f, {.Swings = 7}));
}

void HintView::Hide(bool force) {
    if (force) {
        _seq.Kill();
        Owner().SetActive(false);
        _isShown = false;
        return TellHidden();
    }
    if (!std::exchange(_isShown, false)) return;
    _seq = TweenHelper::CreateSequence(this)
               .Append(ScaleTo(&Owner(), 0, 0.15f))
               .Call({this, [this] { Owner().SetActive(false); }})
               .Wait(0.1f)
               .Call({this, &HintView::TellHidden});
}

void HintView::TellHidden() {
    const Engine::Callback<> hidden = OnHidden;
    hidden();
}

void HintView::LateStep() {
    const Engine::Input& finger = Engine::Input::Current();
    if (!NoAutoHide && _isShown && (HideOnPointerUp ? finger.IsPointerReleased() : finger.IsPointerPressed()))
        Hide(false);
}

// ---- BoosterHintView

void BoosterHintView::Describe(Engine::Fields<BoosterHintView>& f) {
    f.Base<HintView>();
    f.Value("Description", &BoosterHintView::BoosterDescription).Required();
}

void BoosterHintView::SetupText(BoosterType boosterType) {
    BoosterDescription->SetupText(LocaleController::Translate(
        "Windows.ShopWindow.Boosters." + Engine::EnumName(boosterType) + ".Description"));
}

}  // namespace Zadodir
