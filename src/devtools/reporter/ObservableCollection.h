#pragma once

#include <vector>

#include "base/Game.h"

namespace game {

// A list that tells of each change, once it is made. Whoever has it as const can only follow it.
template <class Item>
class ObservableCollection {
public:
    const std::vector<Item>& items() const { return mItems; }

    void Add(Item item) {
        mItems.push_back(item);
        added.raise(mItems.size() - 1, item);
        countChanged.raise(mItems.size());
    }
    void Move(size_t from, size_t to) {
        Item item = mItems.at(from);
        mItems.erase(mItems.begin() + from);
        mItems.insert(mItems.begin() + std::min(to, mItems.size()), item);
        moved.raise(from, to, item);
    }
    void Replace(size_t index, Item item) {
        Item old = std::exchange(mItems.at(index), item);
        replaced.raise(index, old, item);
    }
    void Clear() {
        bool hadAny = !std::exchange(mItems, {}).empty();
        reset.raise();
        if (hadAny) countChanged.raise(0);
    }

    mutable Signal<size_t, const Item&> added;
    mutable Signal<size_t, size_t, const Item&> moved;
    mutable Signal<size_t, const Item&, const Item&> replaced;  // the old one, then the new
    mutable Signal<size_t> countChanged;
    mutable Signal<> reset;

private:
    std::vector<Item> mItems;
};

}  // namespace game
