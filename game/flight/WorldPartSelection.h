// Taps on the flight world. On a part of the player's own rocket: the part is outlined, and its menu opens. On anything
// else that can be chosen, or close beside it in the sky: it becomes the selection of the world. On nothing: all is let
// go of.
#pragma once

#include <functional>

#include "engine/math/Ray.h"
#include "engine/scene/ComponentType.h"
#include "game/ui/screens/PopupManager.h"

class ISelectable;
class Part;
class PartMenu;
class Player;
class RectTransform;
struct ClickData;

class WorldPartSelection : public Component, public IPopup {
public:
    static WorldPartSelection& AddTo(RectTransform& hud);
    static WorldPartSelection* OfScene();  // none outside the flight

    int clickMask;  // layers that a tap can hit
    Ref<PartMenu> partMenu;
    Ref<Part> selectedPart;

    void ProcessClicking();                                          // every frame outside the map
    void ToggleSelectedPart(Part* part, bool controllingAstronaut);  // again, or none: lets go
    void DeselectAll();
    void Close() override;  // the part menu, and whatever it asked for
    bool IsOpen() const override;
    static void UpdateSelectedPartOwnership();  // lets go of a part that the player's rocket lost
    static void ToggleWorldSelection(ISelectable& one);

    // While it is set, it gets every choice instead. See PartPicker.h.
    std::function<void(Part*)> interceptSetSelectedPart;

private:
    bool TrySelectAtTap(const ClickData& tap);
    static bool TrySelectNearRay(Player& player, const Ray& ray);
};
