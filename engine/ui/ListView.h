// Fills a list with copies of one object and uses them again. Beside a Grid in a scroll view it makes only those
// that can be seen, however many entries there are; beside other layouts it makes one for each.
//
//     Letters : LongList  item=Letter cell=860,160 columns=1
//
//     _letters->Show(count, {this, &InboxWindow::ShowLetter});  // void ShowLetter(Object& item, int entry)
#pragma once

#include "engine/core/Callback.h"
#include "engine/object/Object.h"

namespace Engine {

class Grid;
class ScrollView;

class ListView : public Component {
public:
    using Fill = Callback<Object&, int>;

    void SetItem(Ref<Object> original) { _item = original; }
    // Called for an item whenever it comes to stand for an entry. An entry in sight keeps its item.
    void Show(int count, Fill fill);
    void Refresh();           // fills all items anew
    void Refresh(int entry);  // nothing happens while it is out of sight
    void ScrollTo(int entry);
    int Count() const { return _count; }
    Ref<Object> ItemOf(int entry) const;  // absent while the entry is out of sight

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
    Range InSight() const;
    void FollowScroll();
    void ShowRange(Range range, bool anew);
    Ref<Object> TakeItem();
    void SortItems();

    Ref<Object> _item;  // the original; to be there before anything is shown
    Ref<Grid> _grid;
    Ref<ScrollView> _scroll;
    int _count = 0;
    Fill _fill;
    int _first = 0;                   // the entry of the first item
    std::vector<Ref<Object>> _items;  // in their entries' order
    std::vector<Ref<Object>> _spare;
    uint32_t _showings = 0;
};

}  // namespace Engine
