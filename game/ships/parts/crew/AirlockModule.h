// A door for everybody who can walk to it: out through its hatch, and in to the first free seat behind it.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class CrewModule;
class HatchModule;

class AirlockModule final : public Component, public I_PartMenuDrawer {
public:
    Ref<HatchModule> hatch;

    std::vector<CrewModule*> GetAccessibleCrewModules() const;  // the nearest first
    void Board();

    int MenuPriority() const override { return 0; }
    void Draw(PartMenu& menu) override;

    static const FieldList& Fields();
};
