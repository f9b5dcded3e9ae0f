// Taps on the flight world. On a part of the player's own rocket: it is chosen (PartSelection). On anything else that
// can be, or close beside it in the sky: it becomes the selection of the world. On nothing: all is let go of.
#pragma once

#include "engine/math/Ray.h"
#include "engine/scene/ComponentType.h"

class ISelectable;
class Player;
class RectTransform;
struct ClickData;

class WorldPartSelection : public Component {
public:
    static WorldPartSelection& AddTo(RectTransform& hud);

    int clickMask;  // layers that a tap can hit

    void ProcessClicking();  // every frame outside the map
    static void DeselectAll();
    static void ToggleWorldSelection(ISelectable& one);

private:
    bool TrySelectAtTap(const ClickData& tap);
    static bool TrySelectNearRay(Player& player, const Ray& ray);
};
