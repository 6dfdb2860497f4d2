// A map that keeps its entries in the order in which they were added.
#pragma once

#include <unordered_map>
#include <utility>
#include <vector>

namespace Engine {

// Keeps the entries in a vector in the order of first insertion, and a hash map from each key to
// its position there. Both must agree: a key changed through an iterator would no longer be found.
// Setting a known key keeps its place.
template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;
    using key_type = K;
    using mapped_type = V;

    size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    // The pointer holds only until an entry is added or erased, since the vector may move its
    // entries.
    V* Find(const K& key) {
        auto at = _index.find(key);
        return at == _index.end() ? nullptr : &_entries[at->second].second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const K& key) const { return _index.contains(key); }

    V& operator[](const K& key) {
        auto [at, added] = _index.try_emplace(key, _entries.size());
        if (added) _entries.emplace_back(key, V());
        return _entries[at->second].second;
    }
    void Set(const K& key, V value) { (*this)[key] = std::move(value); }

    bool Erase(const K& key) {
        auto at = _index.find(key);
        if (at == _index.end()) return false;
        _entries.erase(_entries.begin() + at->second);
        // Entries behind the erased one have moved down, so all positions are counted anew.
        _index.clear();
        for (size_t i = 0; i < _entries.size(); ++i) _index.emplace(_entries[i].first, i);
        return true;
    }
    void clear() {
        _entries.clear();
        _index.clear();
    }

private:
    std::vector<Entry> _entries;
    std::unordered_map<K, size_t> _index;
};

}  // namespace Engine
