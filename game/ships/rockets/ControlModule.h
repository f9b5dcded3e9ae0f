// Marks a command part, and remembers whether the player flies the rocket from it.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class ControlModule : public Component, public I_HasRocket, public I_PartVariables {
public:
    int controlFromHerePriority = 0;  // higher is preferred while the player has chosen none
    bool controlFromHere = false, controlledFromHereBeforeDocking = false;

    bool HasActiveControlModule() const;  // somebody is there to fly it
    // From which of them a rocket is flown; none for none.
    static ControlModule* Best(std::vector<ControlModule*> modules);

    SavedValues Saved() override;

    FIELDS(ControlModule, controlFromHerePriority)
};
