// The jetpack on an astronaut's back: its fuel, and nozzles that blow against the push.
#pragma once

#include <vector>

#include "game/ships/parts/engines/RcsModule.h"

class Astronaut_EVA;

class JetpackThrusters : public Component {
public:
    static constexpr double fullVelocityChange = 350;  // m/s that a full one gives

    std::vector<Thruster> thrusters;
    double fuelPercent = 1;  // 1 is full

    void Initialize(Astronaut_EVA& astronaut) { owner = astronaut; }

    // m/s of velocity change. False: there is nothing left to push with.
    bool ConsumeFuel(double amount);
    void RunFixedUpdate(const RigidBody& body, const Double3& thrustDirection, float vacuum);  // the flames
    void ClearThrusters();

private:
    void TellFuelLeft(double before) const;

    float lastOutOfFuelMessageTime = -1;  // game time
    Ref<Astronaut_EVA> owner;
};
