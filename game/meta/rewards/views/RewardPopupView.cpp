/*
 * Runs a bubble of rewards through hidden, appearing, shown and disappearing. `Init` rebuilds the
 * views and sizes the bubble; `Show` and `Hide` animate its scale, while the instant variants jump
 * to the end state through `SetShown`. Enabled bubbles register in a shared list, through which
 * one that is about to show hides the others. While a bubble is animated, `_isInProgress` is true
 * and `_isShown` is false.
 */
#include "game/meta/rewards/views/RewardPopupView.h"

#include "engine/tween/Targets.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using Engine::Ref;

static std::vector<Ref<RewardPopupView>>& Instances() {
    static std::vector<Ref<RewardPopupView>> instances;
    return instances;
}

void RewardPopupView::Describe(Engine::Fields<RewardPopupView>& f) {
    PARTS(f, Layout, Holder);
    f.Value("ItemView", &RewardPopupView::ItemViewFab).Required();
    f.Value("min_size", &RewardPopupView::MinSize);
    f.Value("element_size", &RewardPopupView::ElementSize);
    f.Value("max_col_count", &RewardPopupView::MaxColCount);
}

void RewardPopupView::Enabled() {
    Instances().push_back(this);
}
void RewardPopupView::Disabled() {
    std::erase(Instances(), Ref<RewardPopupView>(this));
    _showHideSequence.Kill();
    _isShown = _isInProgress = false;
    Owner().SetActive(false);  // the bubble must not reappear with its window
}

void RewardPopupView::Init(const std::vector<std::shared_ptr<RewardItem>>& items, bool instantShow) {
    DeInit();
    for (const auto& item : items) {
        _spawnedItems.push_back(&CreateInstance(*ItemViewFab, Layout));
        _spawnedItems.back()->Init(item);
    }
    // Seven items with at most 5 columns give 2 rows and (7 + 1) / 2 = 4 columns. With the default
    // sizes, the bubble is 175 + 3 * 95 = 460 wide and 160 + 115 = 275 high. An empty list is
    // sized like one item.
    const int count = std::max(static_cast<int>(items.size()), 1), most = std::max(MaxColCount, 1);
    const int rows = (count + most - 1) / most, columns = (count + rows - 1) / rows;
    const auto grow = [](float element, int more) {
        return Engine::Clamp(element * static_cast<float>(more), 0.f, 2048.f);
    };
    Holder->SetSize(
        {MinSize.X + grow(ElementSize.X, columns - 1), MinSize.Y + grow(ElementSize.Y, rows - 1)});
    ItemViewFab->Hide();
    if (instantShow)
        InstantShow();
    else
        InstantHide();
}

void RewardPopupView::DeInit() {
    // Empties the list before destroying the views, so that it never holds a view that is going
    // away.
    for (const Ref<RewardItemView>& view : std::exchange(_spawnedItems, {}))
        if (view) view->Owner().Destroy();
    InstantHide();
}

// ---- Showing and hiding ------------------------------------------------------------------------------

void RewardPopupView::SetShown(bool isShown) {
    // Stops a running animation and restores the full scale, so that a bubble interrupted halfway
    // doesn't stay small.
    _showHideSequence.Kill();
    Owner().SetLocalScale({1, 1, 1});
    Owner().SetActive(isShown);
    _isShown = isShown;
    _isInProgress = false;
}

void RewardPopupView::InstantHide() {
    SetShown(false);
}
void RewardPopupView::InstantHideAll() {
    // Walks a copy, because hiding switches the object off, and `Disabled` erases it from the
    // list.
    for (const Ref<RewardPopupView>& popup : std::vector(Instances()))
        if (popup) popup->InstantHide();
}

void RewardPopupView::HideOthers(bool instantly) {
    for (const Ref<RewardPopupView>& popup : std::vector(Instances())) {
        if (!popup || popup.Get() == this) continue;
        // A bubble in the middle of an animation is always hidden instantly, since `Hide` would
        // ignore it.
        if (popup->_isInProgress || (instantly && popup->_isShown))
            popup->InstantHide();
        else
            popup->Hide();
    }
}

void RewardPopupView::InstantShow() {
    HideOthers(true);
    SetShown(true);
}

void RewardPopupView::ScaleFrom(float from, float to, void (RewardPopupView::*end)()) {
    _isShown = false;
    _isInProgress = true;
    Owner().SetLocalScale({from, from, 1});
    // The end state is set by `end`, which runs after the half second of scaling. Appearing
    // overshoots the full size and settles; disappearing swells briefly before it shrinks.
    _showHideSequence = TweenHelper::CreateSequence(this)
                            .Append(Engine::ScaleTo(&Owner(), to, 0.5f)
                                        .Ease(to > 0 ? Engine::Ease::OutBack : Engine::Ease::InBack))
                            .Call({this, end});
}

void RewardPopupView::Show() {
    // A call during either animation is dropped, not queued.
    if (_isShown || _isInProgress) return;
    HideOthers(false);
    // Activates the bubble before scaling it. `ScaleFrom` must come second, because `SetShown`
    // stops the sequence and resets the scale and the flags.
    SetShown(true);
    ScaleFrom(0, 1, &RewardPopupView::EndShow);
}

void RewardPopupView::Hide() {
    // Does nothing while the bubble is still appearing; `InstantHide` works at any stage.
    if (_isShown && !_isInProgress) ScaleFrom(1, 0, &RewardPopupView::EndHide);
}

}  // namespace Zadodir
