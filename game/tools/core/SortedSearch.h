// Finds places in lists that are in order.
#pragma once

#include <algorithm>
#include <functional>

struct SortedSearch {
    // Where a value belongs: in front of its equals.
    template <class List, class Value, class Compare = std::less<>>
    static std::ptrdiff_t FindInsertIndex(const List& list, const Value& value, Compare comesBefore = {}) {
        return std::lower_bound(list.begin(), list.end(), value, comesBefore) - list.begin();
    }
};
