/*
 * Lists rewards in rows inside a bubble, and keeps one bubble per tapped object. `ShowRewardHint`
 * hides the other bubbles, finds or creates the one for the tapped object, fills it if its rewards
 * differ, and then places and shows it. The bubble takes its views from the base holder and moves
 * them into rows, so they must go back to the bubble's own object before the base uses them again.
 */
#include "game/meta/rewards/views/RewardHint.h"

#include "engine/object/Object.h"
#include "engine/ui/Layout.h"
#include "game/core/basics/ObjectTools.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;

// ---- RewardHint

void RewardHint::Describe(Engine::Fields<RewardHint>& f) {
    f.Base<RewardItemViewsHolder>();
    f.Value("Row", &RewardHint::RewardRawPrefab).Required();
    f.Value("Rows", &RewardHint::RawsParent).Required();
    PARTS(f, HintView);
}

void RewardHint::Init(const Items& rewardItems) {
    constexpr size_t MostInRow = 5;
    _rewards = rewardItems;
    HintView->Init();
    // Calls the overridden `ResetHolderItems` first, which takes the old views out of their rows.
    RewardItemViewsHolder::Init(rewardItems);
    RewardRawPrefab->SetActive(false);
    const size_t count = ActiveItems().size();
    // Rows are added but never removed, and there is at least one, so the division below has no
    // zero divisor.
    while (_rewardRaws.size() * MostInRow < count || _rewardRaws.empty()) {
        Ref<Object> row = RewardRawPrefab->Copy(RawsParent);
        row->SetActive(true);
        _rewardRaws.push_back(row);
    }
    // Rounds up to spread the views evenly: 7 views need 2 rows, and (7 + 2 - 1) / 2 = 4 gives
    // rows of 4 and 3, not 5 and 2.
    const size_t inRow = (count + _rewardRaws.size() - 1) / _rewardRaws.size();
    for (size_t i = 0; i < count; ++i)
        ActiveItems()[i]->Owner().SetParent(_rewardRaws[i / inRow], Engine::Keep::Local);
}

void RewardHint::ResetHolderItems() {
    // Must run before the base method, which clears the list of active views.
    for (const View& view : ActiveItems())
        if (view) view->Owner().SetParent(&Owner(), Engine::Keep::Local);
    RewardItemViewsHolder::ResetHolderItems();
}

// ---- RewardHintsHolder

void RewardHintsHolder::Describe(Engine::Fields<RewardHintsHolder>& f) {
    f.Value("RewardHint", &RewardHintsHolder::RewardHintPrefab).Required();
    f.Value("in_front", &RewardHintsHolder::InFront);
    f.Value("Within", &RewardHintsHolder::Within);
}

void RewardHintsHolder::ShowRewardHint(Ref<Object> rewardView, const RewardHint::Items& rewards) {
    if (!rewardView) return;
    Ref<RewardHint> hint;
    for (const auto& [tapped, its] : _rewardHints)
        if (tapped == rewardView)
            hint = its;
        else if (its)
            its->Hide(false);
    if (!hint) {
        hint = &CreateInstance(*RewardHintPrefab, &Owner());
        _rewardHints.emplace_back(rewardView, hint);
        // The comparison below is by pointer: equal rewards in new objects still fill the hint
        // again.
        hint->Init(rewards);
    } else if (hint->Rewards() != rewards) {
        hint->Init(rewards);
    }
    if (InFront) Owner().SetSiblingIndex(Owner().Parent() ? Owner().Parent()->ChildCount() : 0);
    const Engine::Vec3 place = rewardView->Position();
    hint->Owner().SetPosition({place.X, place.Y, hint->Owner().Position().Z});
    hint->Show();
    if (Within) KeepWithin(hint->Owner());
}

// Moves the hint's pivot, but not its position, so that the hint stays between the left and right edges of
// `Within`.
void RewardHintsHolder::KeepWithin(Object& hint) const {
    // The width read below must already include the new rewards.
    Engine::Layouts::Current().Rebuild(hint);
    const Engine::Rect room = Within->LocalRect();
    const float place = Within->PointFromWorld(hint.Position()).X, width = hint.Size().X;
    // Starts from the prefab's pivot, so that an earlier shift doesn't carry over.
    Engine::Vec2 pivot = RewardHintPrefab->Owner().GetAnchors().Pivot;
    // The left edge is at place - pivot * width. In a room from -500 to 500, a hint 200 wide at
    // 450 needs a pivot of at least (450 + 200 - 500) / 200 = 0.75; a pivot of 0.5 becomes 0.75,
    // and the hint spans 300 to 500.
    pivot.X = Engine::Clamp(pivot.X, (place + width - room.Right()) / width, (place - room.Left()) / width);
    hint.SetPivot(pivot);
}

void RewardHintsHolder::Hide(bool force) {
    for (const auto& [tapped, hint] : _rewardHints)
        if (hint) hint->Hide(force);
}

}  // namespace Zadodir
