/*
 * Shares out the loud look among the marks of one HUD. Whenever a mark is shown, enabled or
 * disabled, it ranks all marks found below the canvas and sets each one's look, not just its own.
 */
#include "game/ui/hud/AttentionMark.h"

#include "game/ui/windows/UICanvas.h"

namespace Zadodir {

using Engine::Ref;

void AttentionMark::Describe(Engine::Fields<AttentionMark>& f) {
    f.Value("call", &AttentionMark::Call);
    PARTS(f, Loud, Quiet);
}

void AttentionMark::Show(bool isShown, AttentionCall call) {
    // Set before SetActive, because Enabled may run ChooseLoud, which reads it.
    Call = call;
    Owner().SetActive(isShown);
    ChooseLoud();
}

void AttentionMark::SetLoud(bool isLoud) {
    if (!Loud || !Quiet) return;  // both are gone when the mark is being destroyed
    Loud->SetActive(isLoud);
    Quiet->SetActive(!isLoud);
}

void AttentionMark::ChooseLoud() {
    const Ref<UICanvas> hud = Owner().GetAbove<UICanvas>();
    if (!hud) return SetLoud(false);
    std::vector<Ref<AttentionMark>> marks = hud->Owner().AllBelow<AttentionMark>();
    // The enum's order is the rank: of Upgrade, Gift, Repair, the last two become loud. Equal
    // calls keep their order.
    std::ranges::stable_sort(marks, {}, [](const Ref<AttentionMark>& mark) { return mark->Call; });
    for (size_t i = 0; i < marks.size(); i++)
        marks[i]->SetLoud(i < MostLoud && marks[i]->Call != AttentionCall::None);
}

}  // namespace Zadodir
