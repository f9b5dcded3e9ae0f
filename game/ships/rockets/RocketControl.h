// Steers a rocket: turns what the player asks for into the work of reaction wheels, engine gimbals and thrusters.
// The control point is the part it is flown from: its y axis is the nose.
//
// ControlPoint.cpp chooses that part, RocketControl.cpp reads the modes, Stabilization.cpp holds directions,
// Driving.cpp keeps rovers on their wheels, Steering.cpp moves wheels, gimbals and thrusters. World axes, radians a
// second, kN m.
#pragma once

#include "game/ships/players/PlayerInputs.h"

class Player;
class Rocket;

class RocketControl : public PlayerInputs {
public:
    Ref<Rocket> rocket;

    SceneObject* ControlFrom();
    void RecalculateControlPoint();

    void RunFixedUpdate();                // every physics step, in physics
    void RunRailsUpdate(double seconds);  // every frame, on rails: wheels only

    // What its wheels are asked for in this step: -1 to 1, to the right and ahead
    struct Rover {
        double steering = 0, drive = 0;
    } rover;

private:
    // Modes
    void RunControl();
    void ApplyDirectControl();
    void ApplyAircraftControl();
    void ApplyDockingControl();
    Double3 DockingDirection(const Rocket& target) const;
    void ApplyStabilization(double strength, bool dampInStabilize);
    Double3 StabilizationDirection() const;
    Player* TargetPlayer() const;  // the navigation target, if it can move by itself
    Rocket* TargetRocket() const;  // the same, if it is a rocket

    // Driving
    void ApplyRoverControl();
    bool IsDriving();
    void StayOnWheels();
    bool isDriving = false;
    double lastOnGround = -1e9;  // seconds

    // Steering
    void RotateAroundAxis(const Double3& axis);  // as hard as it can
    void KillRotation(double strength);
    double TimeToFace(double angle, double acceleration) const;  // seconds
    // Until that side of the ship points there
    void TurnTowards(const Double3& side, const Double3& direction, const Double3& translation,
                     double translationStrength, double strength);
    void ChangeAngularVelocity(const Double3& change, double wheelLimit, const Double3& translation,
                               double translationStrength);
    void DriveGimbalsAndThrusters(const Double3& axis, double use, const Double3& translation,
                                  double translationStrength);
    void DriveGimbals(const Double3& torque);
    void DriveThrusters(const Double3& torque, const Double3& translation, double translationStrength);
    void ApplyAngularImpulse(const Double3& localImpulse);
    void UpdateMeasuredAcceleration();
    Double3 AngularVelocity() const;
    Double3 ScaleByInertia(const Double3& v) const;  // into the body's axes

    Ref<SceneObject> controlFrom;
    bool isPhysicsStep = false, driven = false;  // driven: gimbals and thrusters have their orders for this step
    double deltaTime = 0, totalTorque = 0;

    // What gimbals and thrusters are good for is not worked out but measured, from one drive to the next.
    Double3 lastAngularVelocity;
    double lastGimbalUse = 0, lastDeltaTime = 0.05;
    double measuredAcceleration = 0;  // per unit of use
};
