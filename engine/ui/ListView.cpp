#include "engine/ui/ListView.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

void ListView::Describe(Fields<ListView>& f) {
    f.Value("item", &ListView::_item);
    f.Value("appears", &ListView::_appears);
    f.Value("beyond", &ListView::_beyond);
}

void ListView::Created() {
    LookRound();
}

// Show calls this, too, because a window may fill its lists before their Created().
void ListView::LookRound() {
    if (_item && _item->GetScene()) _item->SetActive(false);
    _grid = Get<Grid>();
    _scroll = Owner().GetAbove<ScrollView>();
}

void ListView::Enabled() {
    Canvases::Current().PreRender.Add({this, &ListView::FollowScroll});
    FollowScroll();
}

void ListView::Disabled() {
    Canvases::Current().PreRender.Remove({this, &ListView::FollowScroll});
}

void ListView::Show(int count, Fill fill) {
    _count = std::max(count, 0);
    _fill = std::move(fill);
    LookRound();
    Refresh();
    if (_appears > 0) LetAppear();
}

void ListView::LetAppear() {
    constexpr float Seconds = 0.25f, FirstScale = 0.8f;
    _appearing.Complete();  // the last appearance may still run, on the same items
    _appearing = Sequence::New("ListView");
    float at = 0;
    for (const Ref<Object>& item : _items) {
        if (!item) continue;
        const Ref<CanvasGroup> group = item->GetOrAdd<CanvasGroup>();
        group->SetAlpha(0);
        item->SetLocalScale({FirstScale, FirstScale, 1});
        _appearing.Insert(at, FadeTo(group, 1, Seconds));
        _appearing.Insert(at, ScaleTo(item, 1, Seconds).Ease(Ease::OutBack));
        at += _appears;
    }
}

void ListView::Refresh() {
    ShowRange(InSight(), true);
}

void ListView::Refresh(int entry) {
    if (Ref<Object> item = ItemOf(entry)) _fill(*item, entry);
}

Ref<Object> ListView::ItemOf(int entry) const {
    Range shown{_first, _first + static_cast<int>(_items.size())};
    return shown.Has(entry) ? _items[entry - _first] : Ref<Object>();
}

void ListView::ScrollTo(int entry) {
    if (!_scroll || entry < 0 || entry >= _count) return;
    Layouts::Current().Rebuild(*_scroll->Content());  // the list may have been filled just now
    _scroll->ScrollTo(PlaceOf(entry), Owner());
    // A line that the upper edge cuts is shown whole, with the space above it, unless that would move `entry`
    // out at the lower edge.
    const Rect view = _scroll->VisiblePart(Owner());
    for (int i = 0; i < _count; ++i) {
        const Rect place = PlaceOf(i);
        if (place.Top() <= view.Top() || place.Bottom() >= view.Top()) continue;
        const float space = i == 0 ? place.Height : std::max(PlaceOf(i - 1).Bottom() - place.Top(), 0.f);
        const float top = place.Top() + space;
        const Rect whole{view.X, top - view.Height, view.Width, view.Height};
        if (PlaceOf(entry).Bottom() >= whole.Bottom()) _scroll->ScrollTo(whole, Owner());
        return;
    }
}

Rect ListView::PlaceOf(int entry) const {
    if (_grid) return _grid->CellAt(entry);
    const Ref<Object> item = ItemOf(entry);
    if (!item) return {};
    Rect place = item->LocalRect();
    const Vec3 corner = Owner().PointFromWorld(item->PointToWorld({place.X, place.Y, 0}));
    place.X = corner.X, place.Y = corner.Y;
    return place;
}

ListView::Range ListView::InSight() const {
    if (!_grid || !_scroll || _count == 0) return {0, _count};
    Rect view = _scroll->VisiblePart(Owner()), first = _grid->CellAt(0);
    float step = first.Height + _grid->Spacing().Y;
    if (step <= 0) return {0, _count};
    int columns = _grid->PresentColumns(), lines = (_count + columns - 1) / columns;
    // Beyond either end of the list, its nearest line counts.
    auto lineAt = [&](float y) {
        return static_cast<int>(Clamp((first.Top() - y) / step, 0.f, static_cast<float>(lines - 1)));
    };
    const float beyond = static_cast<float>(_beyond) * step;
    return {lineAt(view.Top() + beyond) * columns,
            std::min(_count, (lineAt(view.Bottom() - beyond) + 1) * columns)};
}

void ListView::FollowScroll() {
    Range range = InSight();
    if (range.First != _first || range.End - range.First != static_cast<int>(_items.size()))
        ShowRange(range, false);
}

Ref<Object> ListView::TakeItem() {
    while (!_spare.empty()) {
        Ref<Object> item = _spare.back();
        _spare.pop_back();
        if (item) return item;
    }
    return _item->Copy(&Owner());
}

void ListView::ShowRange(Range range, bool anew) {
    const uint32_t showing = ++_showings;
    std::vector<Ref<Object>> before = std::move(_items);
    _items.assign(range.End - range.First, {});
    for (size_t i = 0; i < before.size(); ++i) {
        const int entry = _first + static_cast<int>(i);
        (range.Has(entry) ? _items[entry - range.First] : _spare.emplace_back()) = before[i];
    }
    _first = range.First;

    std::vector<int> changed;
    for (int entry = range.First; entry < range.End; ++entry) {
        Ref<Object>& item = _items[entry - range.First];
        if (!item)
            item = TakeItem();
        else if (!anew)
            continue;
        changed.push_back(entry);
    }
    for (const Ref<Object>& item : _spare)
        if (item) item->SetActive(false);
    if (_grid) _grid->ShowPart(_first, _count);
    SortItems();

    for (int entry : changed) {
        Ref<Object> item = _items[entry - _first];
        if (item) item->SetActive(true);
        try {
            if (item) _fill(*item, entry);
        } catch (const std::exception& failure) {
            LogListenerFailure(failure);
        }
        // `_fill` may have called Show, or have destroyed the list.
        if (_showings != showing || IsDestroyed()) return;
    }
}

// Brings the items into the order of their entries, because layouts go by the order of the children.
void ListView::SortItems() {
    size_t last = 0;
    for (const Ref<Object>& item : _items) {
        if (!item) continue;
        if (item->SiblingIndex() < last) item->SetSiblingIndex(SIZE_MAX);
        last = item->SiblingIndex();
    }
}

}  // namespace Engine
