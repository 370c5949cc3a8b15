#pragma once

#include <algorithm>
#include <map>
#include <ranges>
#include <vector>

namespace game {

// Lists of values by key. A key that is asked for its list must be there.
template <class TKey, class TValue>
class MultiDictionary {
public:
    std::vector<TValue>& operator[](const TKey& key) { return mLists.at(key); }
    const std::vector<TValue>& operator[](const TKey& key) const { return mLists.at(key); }
    void Set(const TKey& key, std::vector<TValue> list) { mLists[key] = std::move(list); }

    std::vector<TKey> Keys() const {
        std::vector<TKey> keys;
        for (const auto& entry : mLists) keys.push_back(entry.first);
        return keys;
    }
    std::vector<std::vector<TValue>> Values() const {  // in the order of their keys
        std::vector<std::vector<TValue>> lists;
        for (const auto& entry : mLists) lists.push_back(entry.second);
        return lists;
    }
    size_t Count() const { return mLists.size(); }  // of keys
    size_t KeyCount(const TKey& key) const { return mLists.at(key).size(); }
    bool ContainsKey(const TKey& key) const { return mLists.contains(key); }
    bool Contains(const TKey& key, const TValue& value) const {
        const auto& list = mLists.at(key);
        return std::find(list.begin(), list.end(), value) != list.end();
    }

    void Add(const TKey& key, TValue value) { mLists[key].push_back(std::move(value)); }
    void Add(const TKey& key, const std::vector<TValue>& values) {
        for (const TValue& value : values) Add(key, value);
    }
    // The first such value. Its key stays, even with nothing left.
    bool Remove(const TKey& key, const TValue& value) {
        auto& list = mLists.at(key);
        auto found = std::find(list.begin(), list.end(), value);
        if (found == list.end()) return false;
        list.erase(found);
        return true;
    }
    bool Remove(const TKey& key) { return mLists.erase(key) > 0; }
    void Clear() { mLists.clear(); }

    // Pairs of key and list.
    auto GetEnumerator() const { return std::views::all(mLists); }
    auto begin() const { return mLists.begin(); }
    auto end() const { return mLists.end(); }

private:
    std::map<TKey, std::vector<TValue>> mLists;
};

}  // namespace game
