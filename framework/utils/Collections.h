// Small helpers for lists, sets and maps, Engine::OrderedMap included.
#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <unordered_set>

#include "engine/core/Error.h"

namespace Tarvik {

template <class M>
using ValueOf = typename M::mapped_type;

namespace Detail {
template <class M, class K>
auto* FindValue(M& map, const K& key) {
    if constexpr (requires { map.Find(key); }) {
        return map.Find(key);
    } else {
        auto found = map.find(key);
        return found == map.end() ? nullptr : &found->second;
    }
}
}  // namespace Detail

// ---- Maps

template <class M, class K>
ValueOf<M> GetOrElse(const M& map, const K& key, ValueOf<M> otherwise) {
    const auto* found = Detail::FindValue(map, key);
    return found ? *found : std::move(otherwise);
}
template <class M, class K>
ValueOf<M> GetOrDefault(const M& map, const K& key) {
    return GetOrElse(map, key, {});
}
template <class M, class K, class F>
ValueOf<M>& GetOrCreate(M& map, const K& key, F&& factory) {
    if (auto* found = Detail::FindValue(map, key)) return *found;
    auto made = factory();
    return map[key] = std::move(made);
}
template <class M, class K>
void Increment(M& map, const K& key, int32_t count) {
    map[key] += count;
}
// Throws at the first key that the map already has; entries that were added before it stay in the map.
template <class M, class Added>
requires requires {
    typename M::mapped_type;
}
void AddRange(M& map, const Added& added) {
    for (const auto& [key, value] : added) {
        if (Detail::FindValue(map, key))
            throw Engine::Error("A key of the added range is in the map already");
        map[key] = value;
    }
}

// ---- Lists and sets

template <class L>
using ItemOf = typename L::value_type;

template <class L>
ItemOf<L> GetAtOrElse(const L& items, int index, ItemOf<L> otherwise) {
    return index >= 0 && index < int(items.size()) ? items[size_t(index)] : std::move(otherwise);
}
template <class L>
ItemOf<L> GetAtOrDefault(const L& items, int index) {
    return GetAtOrElse(items, index, {});
}
// Whether an item equals the value. With a projection such as &UpgradeInfo::Name, that field of the items is
// compared.
template <class C, class T, class P = std::identity>
bool Contains(const C& items, const T& value, P projection = {}) {
    return std::ranges::find(items, value, projection) != std::ranges::end(items);
}
template <class C>
void AddOnce(C& items, const ItemOf<C>& item) {
    if (!Contains(items, item)) items.push_back(item);
}

// The item at `index`, which is first clamped to `min` and `max`. Throws for an empty list.
template <class L>
auto& FindByClampIndex(L& source, int index, int min, int max) {
    return source.at(size_t(index < min ? min : index > max ? max : index));
}
template <class L>
auto& FindByClampIndex(L& source, int index) {
    return FindByClampIndex(source, index, 0, int(source.size()) - 1);
}
template <class C>
ItemOf<C> FirstOrDef(const C& source) {
    return source.empty() ? ItemOf<C>() : *source.begin();
}
template <class L, class Condition>
void AddOrReplace(L& items, const Condition& condition, ItemOf<L> element) {
    auto found = std::find_if(items.begin(), items.end(), condition);
    if (found == items.end())
        items.push_back(std::move(element));
    else
        *found = std::move(element);
}
template <class S>
bool AddIfNotEmpty(S& texts, const std::string& text) {
    return !text.empty() && texts.insert(text).second;
}
template <class L>
bool HasDuplicates(const L& items) {
    std::unordered_set<ItemOf<L>> seen;
    return !std::all_of(items.begin(), items.end(),
                        [&](const auto& item) { return seen.insert(item).second; });
}

}  // namespace Tarvik
