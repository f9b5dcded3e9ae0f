/*
 * Keeps one chosen entry for a group and tells listeners of each choice. Clicks come through
 * ToggleSelect, and both kinds of Select end in the one that moves the outline and raises the
 * event.
 */
#include "game/tools/ui/widgets/SelectionGroup.h"

#include <algorithm>
#include <stdexcept>

#include "engine/canvas/RectTransform.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(SelectionGroup, elements, selectAtStart, toggleOnClick, selected)
COMPONENT(SelectionGroup)

namespace {
void SetOutline(const RectTransform& element, bool on) {
    SceneObject* outline = element.object().FindChild("Outline");
    if (!outline) throw std::runtime_error("No outline on " + element.object().name);
    outline->SetActive(on);
}
}

void SelectionGroup::OnStart() {
    for (const auto& element : elements) Add(*element);
    Select(selectAtStart && !elements.empty() ? elements.front().get() : selected.get());
}

void SelectionGroup::Add(RectTransform& element) {
    element.object().Get<UIButton>()->onClick.Add(this, [this, &element] { ToggleSelect(&element); });
    SetOutline(element, &element == selected);
}

void SelectionGroup::Select(RectTransform* element) {
    if (selected) SetOutline(*selected, false);
    selected = element;
    // selected is already the new entry when listeners run, and it is read again afterwards, so a
    // listener that chooses another entry gets the outline there.
    onSelectedChanged(selection());
    if (selected) SetOutline(*selected, true);
}

void SelectionGroup::Select(int index) {
    Select(index >= 0 && index < int(elements.size()) ? elements[index].get() : nullptr);
}

void SelectionGroup::ToggleSelect(RectTransform* element) {
    Select(toggleOnClick && selected == element ? nullptr : element);
}

SelectionGroup::Selection SelectionGroup::selection() const {
    const auto found = std::find(elements.begin(), elements.end(), selected);
    // An entry that came by Add alone gets the index -1 although element is set.
    const bool isKnown = selected && found != elements.end();
    return {selected.get(), isKnown ? int(found - elements.begin()) : -1};
}
