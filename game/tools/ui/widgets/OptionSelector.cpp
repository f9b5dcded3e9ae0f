/*
 * Steps through the options by arrow buttons or sideways moves. Both end in Select, which limits
 * the index, shows the caption, disables the arrow at either end and tells the listeners. A change
 * of language only runs Show, so listeners hear nothing of it.
 */
#include "game/tools/ui/widgets/OptionSelector.h"

#include <algorithm>

#include "engine/canvas/TextElement.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/ui/Look.h"
#include "game/tools/ui/widgets/UIButton.h"

COMPONENT(OptionSelector)

void OptionSelector::OnCreated() { LanguageManager::OnLanguageChanged.Add(this, &OptionSelector::Show); }

void OptionSelector::OnStart() {
    previous->onClick.Add(this, &OptionSelector::SelectPrevious);
    next->onClick.Add(this, &OptionSelector::SelectNext);
    if (selected < 0) Select(0);
}

void OptionSelector::Select(int index) {
    // Of three options, index 3 becomes 2. Without options it becomes 0, and Show leaves the text
    // alone.
    selected = std::clamp(index, 0, std::max(int(optionItems.size()) - 1, 0));
    Show();
    previous->SetEnabled(selected > 0);
    next->SetEnabled(selected < int(optionItems.size()) - 1);
    onSelectedChanged(selected);
}

void OptionSelector::Show() {
    if (selected >= 0 && selected < int(optionItems.size())) text->text = optionItems[selected].ToString();
}

void OptionSelector::SetGlow(bool on) { UIButton::ShowGlow(object(), on ? Look::hovered : 0, on); }

bool OptionSelector::OnMove(Vector2 direction) {
    if (direction.x == 0) return false;
    Select(selected + (direction.x > 0 ? 1 : -1));
    return true;
}
