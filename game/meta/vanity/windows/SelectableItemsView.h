// The grid of things to choose from. What the player has comes first, in the order in which it came.
#pragma once

#include "engine/object/Object.h"
#include "game/core/basics/ObjectTools.h"
#include "game/meta/vanity/windows/SelectableItem.h"

namespace Zadodir {

template <class TCell>
class SelectableItemsView : public GameComponent {
public:
    using Key = typename TCell::Key;
    using Action = typename TCell::Action;

    Engine::Ref<TCell> ItemFab;  // is copied for each

    // The cells stay until DeInit; only their order changes with each opening of the tab.
    void Setup(const std::vector<Key>& items, const Key& current, const Action& onItemClick) {
        if (_createdItems.empty()) {
            _onItemClick = onItemClick;
            Zadodir::SetActive(ItemFab, false);
            for (const Key& item : items) AddItem(item, current);
        }
        SortItems();
    }
    void RefreshItemsSelection(const Key& current) {
        for (const Engine::Ref<TCell>& cell : _createdItems) cell->SetSelected(cell->Item() == current);
    }
    void RefreshItems(const Key& current) {
        for (const Engine::Ref<TCell>& cell : _createdItems) SetupItem(*cell, Key(cell->Item()), current);
    }
    void DeInit() {
        for (const Engine::Ref<TCell>& cell : std::exchange(_createdItems, {}))
            if (cell) cell->Owner().Destroy();
    }

    static void Describe(Engine::Fields<SelectableItemsView>& f) {
        f.Value("item", &SelectableItemsView::ItemFab).Required();
    }

protected:
    virtual SelectableItemState StateOf(const Key& item, const Key& current) const = 0;
    virtual int32_t UnlockIndexOf(const Key& item) const = 0;  // -1 while it is locked
    virtual void SetupItem(TCell& cell, const Key& item, const Key& current) {
        cell.Setup(item, StateOf(item, current), _onItemClick);
    }

private:
    void AddItem(const Key& item, const Key& current) {
        TCell& cell = CreateInstance(*ItemFab, &Owner());
        cell.Owner().SetActive(true);
        SetupItem(cell, item, current);
        _createdItems.push_back(&cell);
    }
    void SortItems() {
        const auto place = [this](const Engine::Ref<TCell>& cell) {
            const int32_t index = UnlockIndexOf(cell->Item());
            return index < 0 ? std::numeric_limits<int32_t>::max() : index;
        };
        std::ranges::stable_sort(_createdItems, {}, place);
        for (const Engine::Ref<TCell>& cell : _createdItems)
            cell->Owner().SetSiblingIndex(Owner().ChildCount());
    }

    std::vector<Engine::Ref<TCell>> _createdItems;
    Action _onItemClick;
};

}  // namespace Zadodir
