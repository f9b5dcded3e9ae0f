// Names the target, and lets go of it. When to leave for it stands on the map.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"

struct HudPlace;
class ISelectable;
class RectTransform;
class TextElement;

class TransferWindowMenu : public Component {
public:
    static TransferWindowMenu& AddTo(RectTransform& hud);  // hidden

    void SetShown(bool on);
    enum class Burn { None, OnMap, Above };  // what leaves little room: its values on the map, or its panel above this
    void DrawMenu(const ISelectable* target, Burn burn);  // every frame while it shows; no target: it hides

private:
    void PutAt(const HudPlace& place);
    Ref<TextElement> infoText_Big;
    const HudPlace* standsAt = nullptr;
};
