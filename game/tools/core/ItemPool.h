// Reuses what a view draws again and again: rows, bars, icons. Reset, then take as many as are needed;
// the same items come back in the same order. Items are made when there were never so many, and stay.
#pragma once

#include <functional>
#include <span>
#include <vector>

template <class T> class ItemPool {
public:
    ItemPool(std::function<T()> factory, std::function<void(T&)> resetAction)
        : factory(std::move(factory)), resetAction(std::move(resetAction)) {}

    // As the last Reset left it, or as the factory made it.
    T& GetNext() {
        if (useIndex == items.size()) items.push_back(factory());
        return items[useIndex++];
    }
    void Reset() {
        for (T& item : GetUsedItems()) resetAction(item);
        useIndex = 0;
    }

    std::vector<T>& AllItems() { return items; }
    std::span<T> GetUsedItems() { return {items.data(), useIndex}; }

private:
    std::function<T()> factory;
    std::function<void(T&)> resetAction;
    std::size_t useIndex = 0;
    std::vector<T> items;
};
