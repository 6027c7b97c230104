#pragma once
#include <algorithm>
#include <vector>

#include "engine/Contains.h"

// A few values by their keys, in the order of their coming, which settings can keep: two lists in step. STORED_MEMBERS
// takes `keys, values` of it.
template <class TKey, class TValue>
struct SerializableDictionary {
    std::vector<TKey> keys;
    std::vector<TValue> values;

    std::size_t Count() const { return keys.size(); }
    bool ContainsKey(const TKey& key) const { return Find(key) < keys.size(); }
    bool ContainsValue(const TValue& value) const { return Contains(values, value); }
    void Add(const TKey& key, const TValue& value) {  // a key that is there keeps its value
        if (ContainsKey(key))
            return;
        keys.push_back(key);
        values.push_back(value);
    }
    void Remove(const TKey& key) {
        const auto place = static_cast<std::ptrdiff_t>(Find(key));
        if (!ContainsKey(key))
            return;
        keys.erase(keys.begin() + place);
        values.erase(values.begin() + place);
    }
    // An empty value when there is none.
    TValue GetKeyAccessValue(const TKey& key) const { return GetElementAccessValue(Find(key)); }
    TValue GetElementAccessValue(std::size_t index) const { return index < values.size() ? values[index] : TValue(); }
    TKey GetElementAccessKey(std::size_t index) const { return index < keys.size() ? keys[index] : TKey(); }
    void Clear() {
        keys.clear();
        values.clear();
    }

private:
    std::size_t Find(const TKey& key) const {
        return static_cast<std::size_t>(std::find(keys.begin(), keys.end(), key) - keys.begin());
    }
};
