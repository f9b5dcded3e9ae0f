// Entries of which one is chosen by a click. Its child "Outline" shows it.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/tools/ui/widgets/UIEvent.h"

class RectTransform;

class SelectionGroup : public Component {
public:
    static const FieldList& Fields();
    std::vector<Ref<RectTransform>> elements;  // known at the start, in order of their index
    bool selectAtStart = true;                 // the first one
    bool toggleOnClick = false;                // a click on the chosen one lets go of it

    void Add(RectTransform& element);  // one more, without an index
    void Select(RectTransform* element);
    void Select(int index);  // no such index: nothing is chosen
    void ToggleSelect(RectTransform* element);
    void Deselect() { Select(nullptr); }

    struct Selection {
        RectTransform* element;
        int index;  // -1: none
    };
    Selection selection() const;
    UIEvent<Selection> onSelectedChanged;  // also when the same is chosen again

    void OnStart() override;

private:
    Ref<RectTransform> selected;
};
