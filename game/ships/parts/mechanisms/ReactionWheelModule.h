// Turns the rocket without fuel. The rocket's control adds up the strength of all wheels.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class ReactionWheelModule final : public Component, public I_PartMenuDrawer {
public:
    float torqueAmount = 20;  // kN m

    int MenuPriority() const override { return -100; }
    void Draw(PartMenu& menu) override;

    FIELDS(ReactionWheelModule, torqueAmount)
};
