// Fills the grid of a `ListView` with items to select: first the unlocked ones in the order in which the
// player got them, then the locked ones.
#pragma once

#include "engine/ui/ListView.h"
#include "game/meta/vanity/windows/SelectableItem.h"

namespace Zadodir {

// Sorts the items once in `Setup`, then creates their cells through `ShowItem`, which asks the
// subclass for the state of each item. `current` is the selected item, which need not be the one
// in use.
template <class TCell>
class SelectableItemsView : public GameComponent {
public:
    using Key = typename TCell::Key;
    using Action = typename TCell::Action;

    void Setup(std::vector<Key> items, const Key& current, const Action& onItemClick) {
        // Locked items have index -1 and would come first, so they get the largest number instead.
        // Indices -1, 1, 0 put the third item first, then the second, then the first. The stable
        // sort leaves locked items in the order in which they were passed.
        const auto place = [this](const Key& item) {
            const int32_t index = UnlockIndexOf(item);
            return index < 0 ? std::numeric_limits<int32_t>::max() : index;
        };
        std::ranges::stable_sort(items, {}, place);
        _items = std::move(items);
        _current = current;
        _onItemClick = onItemClick;
        Cells().Show(static_cast<int>(_items.size()), this, &SelectableItemsView::ShowItem);
    }
    // Changes only the selection of the cells; `Picked` and `Locked` stay as they were at the last
    // setup of the cell.
    void RefreshItemsSelection(const Key& current) {
        _current = current;
        for (const Engine::Ref<TCell>& cell : Cells().template Rows<TCell>())
            cell->SetSelected(cell->Item() == current);
    }
    // Doesn't sort again, so an item that has just been unlocked keeps its place until the next
    // `Setup`.
    void RefreshItems(const Key& current) {
        _current = current;
        Cells().Refresh();
    }

protected:
    virtual SelectableItemState StateOf(const Key& item, const Key& current) const = 0;
    virtual int32_t UnlockIndexOf(const Key& item) const = 0;  // -1 for a locked item
    virtual void SetupItem(TCell& cell, const Key& item, const Key& current) {
        cell.Setup(item, StateOf(item, current), _onItemClick);
    }

private:
    Engine::ListView& Cells() const { return *Get<Engine::ListView>(); }
    void ShowItem(TCell& cell, int index) { SetupItem(cell, _items[static_cast<size_t>(index)], _current); }

    std::vector<Key> _items;
    Key _current{};
    Action _onItemClick;
};

}  // namespace Zadodir
