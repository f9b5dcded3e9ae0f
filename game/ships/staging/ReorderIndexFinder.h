// Where something that is dragged would land in a list: at the entry whose middle is nearest.
#pragma once

#include <cmath>
#include <limits>
#include <vector>

// The list as it will look: entries with what they stand for, and gaps between them.
template <class T> struct ReorderItem {
    T value{};
    float size = 0;
    bool isSpacer = false;

    static ReorderItem Object(T value, float size) { return {value, size, false}; }
    static ReorderItem Spacer(float size) { return {{}, size, true}; }
};

// `direction`: -1 for lists that grow downwards from 0, 1 for those that grow upwards. Of two equally near entries the
// later one counts; without any, the answer is an empty value.
template <class T> T FindNearest(const std::vector<ReorderItem<T>>& items, float position, int direction) {
    float start = 0, least = std::numeric_limits<float>::max();
    T nearest{};
    for (const ReorderItem<T>& item : items) {
        const float distance = std::abs(start + item.size * 0.5f * float(direction) - position);
        start += float(direction) * item.size;
        if (item.isSpacer || distance > least) continue;
        nearest = item.value;
        least = distance;
    }
    return nearest;
}
