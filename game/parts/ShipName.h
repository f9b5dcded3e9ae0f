// The name of the ship that a command part or port belongs to, kept while that ship is docked.
// Rocket::KeepName writes it, Rocket::TakeOwnName gives it back.
#pragma once

#include <optional>

#include "engine/scene/ComponentType.h"
#include "game/parts/PartModules.h"

class ShipName final : public Component, public I_PartVariables {
public:
    std::optional<std::string> kept;  // empty: that ship has no name. None: it isn't docked

    SavedValues Saved() override;

    FIELDS(ShipName)
};
