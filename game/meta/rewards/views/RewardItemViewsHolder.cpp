/*
 * Shows rewards in views that are pooled between lists. `Init` returns the active views to their
 * pools, creates the custom and event views once, adds the rewards, appends the active events and
 * scales the result to fit. `AddReward` picks a matching custom container or else the default
 * pool. `_activeItems` holds rewards first and events last, with `_activeEventsAmount` marking the
 * boundary, and the order of the child objects follows it.
 */
#include "game/meta/rewards/views/RewardItemViewsHolder.h"

#include "engine/ui/Lines.h"
#include "game/core/basics/ObjectTools.h"
#include "game/meta/rewards/RewardItems.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

void RewardItemViewsHolder::Describe(Engine::Fields<RewardItemViewsHolder>& f) {
    PARTS(f, ItemView);
    f.List("custom_views", &RewardItemViewsHolder::CustomRewardPrefabs);
    f.List("event_views", &RewardItemViewsHolder::EventRewardPrefabs);
}

void RewardItemViewsHolder::Created() {
    // A template inside the holder would otherwise be seen among the rewards; one from elsewhere
    // is left alone.
    if (ItemView->Owner().IsBelow(Owner())) ItemView->Hide();
}

void RewardItemViewsHolder::PrepareCustomViews() {
    // The views outlive a reset, so a second pass would only create duplicates.
    if (std::exchange(_isPrepared, true)) return;
    for (const Ref<CustomRewardItemView>& prefab : CustomRewardPrefabs) {
        const auto isThere = [&](const auto& container) { return container.IsOfType(*prefab); };
        // If two prefabs serve the same type, the first in the list wins. The null check must come
        // first, because `isThere` dereferences the prefab.
        if (prefab && std::ranges::none_of(_customViews, isThere))
            _customViews.emplace_back(&Owner(), ItemView, prefab);
    }
    for (const Ref<EventRewardItemView>& prefab : EventRewardPrefabs) {
        if (!prefab) {
            Log::TraceError(GameLogTag::Window,
                            "RewardItemViewsHolder.GenerateRewardItems: Cannot spawn event reward view");
            continue;
        }
        _eventViews.push_back(&CreateInstance(*prefab, &Owner()));
        _eventViews.back()->SetupPrefab(ItemView);
    }
}

void RewardItemViewsHolder::Init(const Items& rewardItems) {
    ResetHolderItems();
    PrepareCustomViews();
    for (const auto& item : rewardItems) AddReward(item);
    ShowEvents();
    // `AddReward` has fitted the rewards already, but the events came later, and an empty list
    // never reaches it.
    FitIntoRoom();
}

// Chooses the number of lines for which the holder must be scaled down least, and scales it.
void RewardItemViewsHolder::FitIntoRoom() {
    constexpr int MostLines = 4;
    const Ref<Engine::Lines> lines = Get<Engine::Lines>();
    if (!lines) return;
    // The scale is saved once and multiplied from then on; using the current scale would shrink
    // the holder further with every call.
    if (!_usualScale) _usualScale = Owner().LocalScale();
    const Engine::Vec2 room = Owner().Size();
    float scale = 0;
    int best = 1;
    for (int count = 1; count <= MostLines; ++count) {
        const Engine::Vec2 size = lines->SizeIn(count);
        // The factor is at most 1, so small lists aren't enlarged, and the lower bound of 1
        // prevents a division by zero for an empty list.
        float fits = std::min(room.X / std::max(size.X, 1.f), 1.f);
        if (count > 1) fits = std::min(room.Y / std::max(size.Y, 1.f), fits);
        // On a tie, the smaller number of lines stays.
        if (fits <= scale) continue;
        scale = fits;
        best = count;
    }
    lines->SetCount(best);
    Owner().SetLocalScale(*_usualScale * scale);
}

void RewardItemViewsHolder::ShowEvents() {
    // Event views are filled through the same `Init` as rewards, which takes an item, so they
    // share this one.
    static const auto placeholder = std::make_shared<FakeRewardItem>();
    for (const Ref<EventRewardItemView>& view : _eventViews) {
        view->SetActive(view->IsEventActive());
        if (!view->IsEventActive()) continue;
        view->Owner().SetSiblingIndex(Owner().ChildCount());
        view->Init(placeholder);
        // The list and the counter must change together, since the counter tells where the events
        // begin.
        _activeItems.push_back(view);
        ++_activeEventsAmount;
    }
}

void RewardItemViewsHolder::ResetHolderItems() {
    for (const View& view : _activeItems)
        if (view) view->Hide();
    _activeItems.clear();
    // The default views stay in `_defaultViews`; with the counter at 0, the next reward takes the
    // first of them again.
    _activeDefaultViewsAmount = _activeEventsAmount = 0;
    for (CustomRewardViewsContainer& container : _customViews) container.ResetActiveItems();
}

RewardItemViewsHolder::View RewardItemViewsHolder::AddReward(const std::shared_ptr<RewardItem>& item) {
    const auto fits = [&](const auto& container) { return container.IsOfType(item->ItemInfo()); };
    auto custom = std::ranges::find_if(_customViews, fits);
    View view;
    if (custom != _customViews.end()) {
        view = custom->GetAvailableItem();
    } else {
        // A view is created only when the pool is used up: after a list of 5, a list of 3 takes
        // the first three views and creates none.
        if (_activeDefaultViewsAmount == _defaultViews.size())
            _defaultViews.push_back(&CreateInstance(*ItemView, &Owner()));
        view = _defaultViews[_activeDefaultViewsAmount++];
    }
    view->Owner().SetSiblingIndex(Owner().ChildCount());
    view->Init(item);
    // Inserts before the events. With 3 rewards and 2 events, the new view gets index 3, and the
    // loop below moves the events, now at 4 and 5, behind it among the children.
    _activeItems.insert(_activeItems.end() - static_cast<ptrdiff_t>(_activeEventsAmount), view);
    for (size_t i = _activeItems.size() - _activeEventsAmount; i < _activeItems.size(); ++i)
        _activeItems[i]->Owner().SetSiblingIndex(Owner().ChildCount());
    FitIntoRoom();
    return view;
}

// A reward of the same type and name is refilled in place and keeps its position.
void RewardItemViewsHolder::AddOrUpdateReward(const std::shared_ptr<RewardItem>& item) {
    if (View view = GetCurrentRewardView(item->Type(), item->Name()))
        view->Init(item);
    else
        AddReward(item);
}

void RewardItemViewsHolder::AddOrUpdateReward(const RewardItemInfo& info) {
    // A description that can't be converted is ignored.
    if (auto item = RewardsController::ConvertRewardInfoToRewardItem(info)) AddOrUpdateReward(item);
}

RewardItemViewsHolder::View RewardItemViewsHolder::GetCurrentRewardView(RewardItemType type,
                                                                        const std::string& rewardName) const {
    for (const View& view : _activeItems)
        if (view && view->RewardItemInfo.Type == type && view->RewardItemInfo.Name == rewardName) return view;
    return {};
}

void RewardItemViewsHolder::SortActiveItems(
    const std::function<bool(const BaseRewardItemView&, const BaseRewardItemView&)>& isBefore) {
    // Views that compare equal keep their order. `isBefore` must leave events at the end, because
    // `AddReward` counts them from there.
    std::ranges::stable_sort(_activeItems, [&](const View& a, const View& b) { return isBefore(*a, *b); });
    for (size_t i = 0; i < _activeItems.size(); ++i) _activeItems[i]->Owner().SetSiblingIndex(i);
}

}  // namespace Zadodir
