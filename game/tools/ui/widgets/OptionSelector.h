// Picks one of a few options with an arrow on either side.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/tools/ui/Caption.h"
#include "game/tools/ui/screens/Focus.h"
#include "game/tools/ui/widgets/UIEvent.h"

class TextElement;
class UIButton;

class OptionSelector : public Component, public Selectable {
public:
    Ref<UIButton> previous, next;
    Ref<TextElement> text;
    std::vector<Caption> optionItems;

    void Select(int index);  // the nearest there is; always tells the listeners
    void SelectNext() { Select(selected + 1); }
    void SelectPrevious() { Select(selected - 1); }
    int SelectedIndex() const { return selected; }  // -1 before the first selection
    UIEvent<int> onSelectedChanged;

    void OnCreated() override;
    void OnStart() override;
    void OnDisabled() override { OnDeselect(); }
    void OnSelect() override { SetGlow(true); }
    void OnDeselect() override { SetGlow(false); }
    bool OnMove(Vector2 direction) override;

private:
    void Show();
    void SetGlow(bool on);
    int selected = -1;
};
