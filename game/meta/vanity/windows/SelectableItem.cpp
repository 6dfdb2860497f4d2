/*
 * Turns a `SelectableItemState` into the look of a cell: the mark for new items, the selection
 * circle and the lock pictures. `Setup` applies a whole state, while `SetSelected` and
 * `SetupLockState` later change one part and keep the stored state in step. A click doesn't select
 * the cell by itself: it is passed on through `TellClick`.
 */
#include "game/meta/vanity/windows/SelectableItem.h"

#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"

namespace Zadodir {

void BaseVanityWindowSelectableItem::Describe(Engine::Fields<BaseVanityWindowSelectableItem>& f) {
    PARTS(f, NewIcon, SelectedIcon, SelectionCircle, SelectButton);
    f.Value("selected_sprite", &BaseVanityWindowSelectableItem::SelectedSprite);
    f.Value("current_sprite", &BaseVanityWindowSelectableItem::CurrentSprite);
    f.Value("LockIcon", &BaseVanityWindowSelectableItem::LockIcon);
    f.Value("PremiumIcon", &BaseVanityWindowSelectableItem::PremiumIcon);
    f.Value("Back", &BaseVanityWindowSelectableItem::Back);
    f.Value("LockBack", &BaseVanityWindowSelectableItem::LockBack);
}

void BaseVanityWindowSelectableItem::Setup(const SelectableItemState& state) {
    // Must come first, because `SetSelected` reads `Picked` and `IsNew` from the stored state.
    _state = state;
    NewIcon->SetActive(state.IsNew);
    SetSelected(state.Selected);
    SetupLockState(state.Locked);
    SelectButton->RemoveAllAndAddListener({this, &BaseVanityWindowSelectableItem::OnClick});
}

void BaseVanityWindowSelectableItem::SetSelected(bool selected) {
    _state.Selected = selected;
    SelectionCircle->SetSprite(selected ? SelectedSprite : CurrentSprite);
    // An item that is picked but not selected keeps its circle, with `CurrentSprite`.
    SelectionCircle->Owner().SetActive(selected || _state.Picked);
    if (!selected) return;
    NewIcon->SetActive(false);
    // The exchange clears the flag, so the item is reported as viewed just once per `Setup`,
    // however often it is selected.
    if (std::exchange(_state.IsNew, false)) SetItemAsViewed();
}

void BaseVanityWindowSelectableItem::SetupLockState(bool locked) {
    _state.Locked = locked;
    GreyOut(Picture(), locked ? 1 : 0);
    const bool isPremium = locked && IsPremium();
    if (PremiumIcon) PremiumIcon->SetActive(isPremium);
    // A locked premium item shows the ordinary lock only if the cell has no `PremiumIcon`.
    if (LockIcon) LockIcon->SetActive(locked && !(PremiumIcon && isPremium));
    Zadodir::SetActive(Back, !LockBack || !locked);
    if (Back) Zadodir::SetActive(LockBack, locked);
}

// The cell may have shown another item before.
void BaseVanityWindowSelectableItem::SetupBack(const std::shared_ptr<const Engine::Sprite>& special) {
    if (!Back) return;
    // Remembered before the first replacement, since `Back` is the only place that holds the usual
    // sprite.
    if (!_usualBack) _usualBack = Back->GetSprite();
    Back->SetSprite(special ? special : _usualBack);
}

void BaseVanityWindowSelectableItem::OnClick() {
    if (_state.Selected || !_state.Enabled) return;
    NewIcon->SetActive(false);
    TellClick();
}

}  // namespace Zadodir
