// Keeps the name and the saved variables of a part that this game doesn't know, so that nothing is lost.
#pragma once

#include <map>

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class PlaceholderModule final : public Component, public I_PartMenuDrawer, public I_HasPart {
public:
    std::string partName;
    std::map<std::string, std::string> saveVariables;

    void OnStart() override;
    int MenuPriority() const override { return -100; }
    void Draw(PartMenu& menu) override;

    FIELDS(PlaceholderModule, partName, saveVariables)
};
