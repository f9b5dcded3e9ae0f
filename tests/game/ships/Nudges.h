// Pushes each rocket to and fro a little, so that none falls asleep: what stands costs as much as while something
// goes on there.
#pragma once

#include "tests/game/ships/TestWorld.h"

class Nudges : public Component {
    double push = 0.1;  // m/s²

public:
    void OnPhysicsStep() override {
        push = -push;
        for (const Rocket* rocket : WorldSimulation::main->rockets())
            if (rocket->rb) rocket->rb->AddForce(rocket->transform().right() * push, ForceMode::Acceleration);
    }
};
