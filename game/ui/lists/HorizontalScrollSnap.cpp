#include "game/ui/lists/HorizontalScrollSnap.h"

#include "engine/tween/TweenNode.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/core/basics/TweenHelper.h"
#include "game/ui/lists/PaginationCreator.h"

namespace Zadodir {

using Engine::Ref;

void HorizontalScrollSnap::Describe(Engine::Fields<HorizontalScrollSnap>& f) {
    f.Value("dots", &HorizontalScrollSnap::Dots);
}

void HorizontalScrollSnap::Created() {
    _view = Get<Engine::ScrollView>();
}

void HorizontalScrollSnap::Disabled() {
    TweenHelper::ResetSequence(_seq);
}

int HorizontalScrollSnap::PageCount() const {
    if (!_view || !_view->Content()) return 0;
    return static_cast<int>(std::ranges::count_if(_view->Content()->Children(),
                                                  [](const auto& page) { return page->IsActiveSelf(); }));
}

void HorizontalScrollSnap::UpdateLayout() {
    if (!_view || !_view->Content()) return;
    Engine::Layouts::Current().Rebuild(*_view->Content());
    _view->SetEnabled(IsEnabled() && PageCount() > 1);
    GoToPage(_page, true);
}

float HorizontalScrollSnap::Place() const {
    return _view->NormalizedPosition().X * static_cast<float>(PageCount() - 1);
}
void HorizontalScrollSnap::SetPlace(float place) {
    const int last = PageCount() - 1;
    _view->SetNormalizedPosition({last > 0 ? place / static_cast<float>(last) : 0, 1});
}

void HorizontalScrollSnap::GoToPage(int page, bool force) {
    if (!_view) return;
    _page = std::clamp(page, 0, std::max(PageCount() - 1, 0));
    _seq.Kill();
    const auto goal = static_cast<float>(_page);
    if (force)
        SetPlace(goal);
    else
        _seq = TweenHelper::CreateSequence(this).Append(
            Engine::TweenTo(Ref<HorizontalScrollSnap>(this), &HorizontalScrollSnap::Place,
                            &HorizontalScrollSnap::SetPlace, goal, 0.25f));
    if (!Dots) return;
    for (size_t i = 0; i < Dots->Toggles().size(); ++i)
        if (Ref<Engine::Toggle> dot = Dots->Toggles()[i]) dot->SetOn(static_cast<int>(i) == _page);
}

void HorizontalScrollSnap::DragStarted(const Engine::Pointer&) {
    _seq.Kill();
}

// A page needn't be pulled by half its width to turn.
void HorizontalScrollSnap::DragEnded(const Engine::Pointer&) {
    if (!_view) return;
    constexpr float Enough = 0.12f;
    const float pulled = Place() - static_cast<float>(_page);
    const int turned = static_cast<int>(std::round(pulled));
    GoToPage(_page + (turned != 0 ? turned : pulled > Enough ? 1 : pulled < -Enough ? -1 : 0));
}

void HorizontalScrollSnap::WheelTurned(const Engine::Pointer& pointer) {
    const float way = pointer.Wheel.X != 0 ? pointer.Wheel.X : -pointer.Wheel.Y;
    if (way != 0) GoToPage(_page + (way > 0 ? 1 : -1));
}

}  // namespace Zadodir
