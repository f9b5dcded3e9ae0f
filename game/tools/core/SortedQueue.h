// Values that wait in the order of their keys, the smallest first. Each is there at most once, and may leave at any
// time.
#pragma once

#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

#include "game/tools/core/SortedSearch.h"

template <class Value, class Key> class SortedQueue {
public:
    std::size_t Count() const { return values.size(); }
    bool Contains(const Value& value) const { return keyOf.contains(value); }
    std::pair<Value, Key> GetAt(std::size_t index) const { return {values.at(index), keys.at(index)}; }

    void Add(const Value& value, const Key& key) {
        if (!keyOf.emplace(value, key).second) throw std::logic_error("It waits there already.");
        const std::ptrdiff_t place = SortedSearch::FindInsertIndex(keys, key);
        keys.insert(keys.begin() + place, key);
        values.insert(values.begin() + place, value);
    }
    void Remove(const Value& value) {  // throws if it isn't there
        const auto first = values.begin() + SortedSearch::FindInsertIndex(keys, keyOf.at(value));
        const auto place = std::find(first, values.end(), value);
        keys.erase(keys.begin() + (place - values.begin()));
        values.erase(place);
        keyOf.erase(value);
    }
    void RemoveFirst() { Remove(Value(values.at(0))); }

private:
    std::vector<Value> values;
    std::vector<Key> keys;  // of each
    std::unordered_map<Value, Key> keyOf;
};
