// What the standard library says differently. For everything else use its algorithms and ranges.
#pragma once

#include <algorithm>
#include <random>
#include <vector>

// Before position 0 is at the front, beyond the end is at the end.
template <class T> void InsertClamped(std::vector<T>& list, int index, T item) {
    list.insert(list.begin() + std::clamp(index, 0, int(list.size())), std::move(item));
}

// Beyond the end, empty items fill the gap.
template <class T> void InsertPadded(std::vector<T>& list, int index, T item) {
    index = std::max(index, 0);
    if (int(list.size()) < index) list.resize(index);
    list.insert(list.begin() + index, std::move(item));
}

template <class T> void MoveToEnd(std::vector<T>& list, int index) {
    std::rotate(list.begin() + index, list.begin() + index + 1, list.end());
}

template <class T> bool IsValidIndex(const std::vector<T>& list, int index) {
    return index >= 0 && index < int(list.size());
}

// Null for an empty list.
template <class List> auto GetRandomItem(List& list) -> decltype(&list[0]) {
    static std::mt19937 random(std::random_device{}());
    if (list.empty()) return nullptr;
    return &list[std::uniform_int_distribution<std::size_t>(0, list.size() - 1)(random)];
}

// The first of those with the greatest value; NaN is below every number. Null for an empty list.
template <class List, class Value> auto MaxBy(List& list, Value valueOf) -> decltype(&list[0]) {
    decltype(&list[0]) best = nullptr;
    float most = 0;
    for (auto& item : list) {
        const float value = valueOf(item);
        if (best && !(value > most) && !(most != most && value == value)) continue;
        best = &item, most = value;
    }
    return best;
}
