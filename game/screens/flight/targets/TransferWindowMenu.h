// Names the target, and lets go of it. When to leave for it stands on the map.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"

class ISelectable;
class RectTransform;
class TextElement;

class TransferWindowMenu : public Component {
public:
    static TransferWindowMenu& AddTo(RectTransform& hud);  // hidden

    void SetShown(bool on);
    void DrawMenu(const ISelectable* target, bool isBelowBurn);  // every frame while it shows; no target: it hides
    static std::string NameOf(const ISelectable& target);

private:
    Ref<TextElement> infoText_Big;
    bool standsBelow = false;
};
