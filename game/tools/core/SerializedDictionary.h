// A small table that comes with a template or scene: pictures, colours or sounds by kind.
#pragma once

#include <stdexcept>
#include <vector>

#include "engine/fields/Fields.h"

template <class K, class V> class SerializedDictionary {
public:
    struct SerializedKeyPairValue {
        K key{};
        V value{};
        FIELDS(SerializedKeyPairValue, key, value)
    };
    std::vector<SerializedKeyPairValue> items;
    FIELDS(SerializedDictionary, items)

    // The first of that key. Throws when there is none.
    const V& operator[](const K& key) const {
        for (const auto& item : items)
            if (item.key == key) return item.value;
        throw std::out_of_range("there is no entry " + std::to_string(int(key)) + " in the table");
    }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
};
