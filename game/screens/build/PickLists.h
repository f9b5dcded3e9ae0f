// What the part list offers, and which parts count as side separators: content/building-bay/PickLists.json.
// A text in brackets is a title over the parts that follow it, named by its translation.
#pragma once

#include <string>
#include <vector>

#include "engine/fields/Fields.h"

struct PickList {
    std::string name;  // also the key of its translation
    std::string icon;  // "engine": the icon part-engine
    std::vector<std::string> parts;
    bool showsArrows = false;  // on the pictures: where things go, as in the list for beginners
    FIELDS(PickList, name, icon, parts, showsArrows)

    std::string GetDisplayName() const;
};

struct PickListCollection {
    std::vector<PickList> pickLists;  // the first one is open when the bay opens
    std::vector<std::string> sideSeparators;
    FIELDS(PickListCollection, pickLists, sideSeparators)

    static const PickListCollection& Get();
};
