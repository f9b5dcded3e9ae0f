// Which part is chosen in flight: it is outlined, and its menu stands open.
#pragma once

#include <functional>

#include "engine/scene/ComponentType.h"
#include "game/tools/ui/screens/PopupManager.h"

class Part;
class PartMenu;
class RectTransform;

class PartSelection : public Component, public IPopup {
public:
    static inline Ref<PartSelection> main;  // of the flight
    static PartSelection& AddTo(RectTransform& hud);

    Ref<PartMenu> partMenu;
    Ref<Part> selectedPart;

    void Toggle(Part* part, bool controllingAstronaut);  // again, or none: lets go
    void Close() override;                               // the part menu, and whatever it asked for
    bool IsOpen() const override;

    // Outside the flight these do nothing.
    static void LetGo();
    static void UpdateOwnership();  // lets go of a part that the player's rocket lost

    static bool CanBoard(const Part& part);  // whoever is outside chooses hatches and seats of any rocket

    // While it is set, it gets every choice instead. See PartPicker.h.
    std::function<void(Part*)> interceptSetSelectedPart;
};
