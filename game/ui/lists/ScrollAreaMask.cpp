#include "game/ui/lists/ScrollAreaMask.h"

#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/lists/ScrollAreaWrapper.h"

namespace Zadodir {

using namespace Engine;

Ref<RectMask> RectMaskWrapper::Mask() const {
    return Value();
}

void ScrollAreaMask::Describe(Fields<ScrollAreaMask>& f) {
    f.Value("ScrollArea", &ScrollAreaMask::ScrollArea);
    f.Value("Mask", &ScrollAreaMask::Mask);
    f.Value("max_padding", &ScrollAreaMask::MaxPadding);
    f.Value("change_padding_speed", &ScrollAreaMask::ChangePaddingSpeed);
    f.Value("UpArrow", &ScrollAreaMask::UpArrow);
    f.Value("DownArrow", &ScrollAreaMask::DownArrow);
    f.Value("min_arrow_appear_padding", &ScrollAreaMask::MinArrowAppearPadding);
    f.Value("max_arrow_appear_padding", &ScrollAreaMask::MaxArrowAppearPadding);
}

float ScrollAreaMask::HiddenHeight() const {
    return ScrollArea->Content()->Size().Y - ScrollArea->Viewport()->Size().Y;
}

void ScrollAreaMask::LateStep() {
    if (!ScrollArea || HiddenHeight() != _scrollDelta) Init();
}

void ScrollAreaMask::Init() {
    if (!ScrollArea) ScrollArea = Get<ScrollView>();
    if (!Mask) Mask = Get<RectMaskWrapper>();
    Ref<RectMask> mask = Mask->Mask();

    // New items must be laid out before the height is measured.
    Layouts::Current().Rebuild(*ScrollArea->Content());
    _scrollDelta = HiddenHeight();
    if (!_softness) _softness = mask->Softness().Y;
    _initialSoftness = _scrollDelta > 0 ? *_softness : 0;
    mask->SetSoftness({mask->Softness().X, _initialSoftness});
    ScrollArea->Changed.Add({this, &ScrollAreaMask::OnScrollAreaValueChanged});
    ScrollAreaWrapper::Setup(ScrollArea);
    AdjustMask(ScrollArea->VerticalPosition());
}

static float Progress(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

void ScrollAreaMask::AdjustMask(float scrollNormalizedPosition) {
    const auto showArrow = [this](const Ref<Image>& arrow, float padding) {
        if (arrow) arrow->SetAlpha(Progress(MinArrowAppearPadding, MaxArrowAppearPadding, padding));
    };
    if (_initialSoftness < 1e-6f) {
        if (UpArrow) UpArrow->SetAlpha(0);
        if (DownArrow) DownArrow->SetAlpha(0);
        return;
    }
    const float limit = MaxPadding + _initialSoftness;
    const float hiddenBelow = _scrollDelta * scrollNormalizedPosition;
    const float above = Clamp((_scrollDelta - hiddenBelow) * ChangePaddingSpeed, 0.f, limit);
    const float below = Clamp(hiddenBelow * ChangePaddingSpeed, 0.f, limit);

    // At the list's end the soft edge lies outside the view, so that nothing is faded.
    Padding padding = Mask->Mask()->GetPadding();
    padding.Bottom = below - _initialSoftness;
    padding.Top = above - _initialSoftness;
    Mask->Mask()->SetPadding(padding);
    showArrow(UpArrow, padding.Top);
    showArrow(DownArrow, padding.Bottom);
}

}  // namespace Zadodir
