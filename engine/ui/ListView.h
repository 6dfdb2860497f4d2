// Shows the entries of a list in items, which are copies of one object. Beside a Grid in a scroll view, a few items
// are enough for any number of entries.
//
//     Letters : LongList  item=Letter cell=860,160 columns=1
//
//     Letters->Show(count, this, &InboxWindow::ShowLetter);  // void ShowLetter(InboxMessageItem& row, int entry)
#pragma once

#include "engine/core/Callback.h"
#include "engine/object/Object.h"
#include "engine/tween/Tween.h"

namespace Engine {

class Grid;
class ScrollView;

class ListView : public Component {
public:
    using Fill = Callback<Object&, int>;

    void SetItem(Ref<Object> original) { _item = original; }
    // The seconds between two items: with more than 0 they appear one after the other at each call of Show.
    void SetAppears(float delay) { _appears = delay; }
    // Shows `count` entries. `fill` is called for each entry that gets an item, now or when it comes in
    // sight.
    void Show(int count, Fill fill);
    // The same, but `fill` gets the component `Row` of each item.
    template <class Row, class Watcher>
    void Show(int count, Watcher* watcher, void (Watcher::*fill)(Row&, int)) {
        Show(count, {watcher, [watcher, fill](Object& item, int entry) {
                         if (const Ref<Row> row = item.Get<Row>()) (watcher->*fill)(*row, entry);
                     }});
    }
    void Refresh();
    void Refresh(int entry);   // does nothing if no item shows the entry now
    void ScrollTo(int entry);  // brings the entry into sight, near the middle if possible
    int Count() const { return _count; }
    Ref<Object> ItemOf(int entry) const;  // absent if no item shows the entry now
    template <class Row>
    std::vector<Ref<Row>> Rows() const {  // one for each entry that has an item now, in order
        std::vector<Ref<Row>> rows;
        for (const Ref<Object>& item : _items)
            if (const Ref<Row> row = item ? item->Get<Row>() : nullptr) rows.push_back(row);
        return rows;
    }

    static void Describe(Fields<ListView>& f);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    struct Range {
        int First = 0, End = 0;
        bool Has(int entry) const { return entry >= First && entry < End; }
    };

    void LookRound();
    Rect PlaceOf(int entry) const;
    Range InSight() const;
    void FollowScroll();
    void ShowRange(Range range, bool anew);
    Ref<Object> TakeItem();
    void SortItems();
    void LetAppear();

    Ref<Object> _item;  // each item is a copy of it
    Ref<Grid> _grid;
    Ref<ScrollView> _scroll;
    float _appears = 0;
    int32_t _beyond = 0;  // how many lines above and below the visible ones get items, too
    Sequence _appearing;
    int _count = 0;
    Fill _fill;
    int _first = 0;  // the entry of the first item
    std::vector<Ref<Object>> _items;
    std::vector<Ref<Object>> _spare;
    uint32_t _showings = 0;
};

}  // namespace Engine
