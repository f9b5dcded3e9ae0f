// Wheels that a body rolls on. Each one is a ray with a spring, a tyre, a motor and a brake; together they carry,
// drive, steer and hold the body. Any unit of mass, as long as torques match it.
//
//   vehicle.drive = 1;                    // ahead
//   vehicle.Step(body, wheels, gravity);  // in every physics step
#pragma once

#include <vector>

#include "engine/math/Rotation.h"
#include "engine/scene/Ref.h"

class BodyMotion;
class Collider;
class RigidBody;

struct VehicleWheel {
    // Measures
    double radius = 0.4, travel = 0.1;  // how far the spring lets it up
    double motorTorque = 1;             // at most
    double steerAngle = 25;             // degrees

    // What it takes part in
    bool motorOn = true, steerOn = true, inverseMotor = false, inverseSteer = false;

    // Where it is: its hub hanging free, and its axes when it doesn't steer
    Double3 hub, up, forward;

    // What came of the last step
    Ref<Collider> touched;    // none: it is in the air
    double rollingSpeed = 0;  // along its own forward axis
    double lift = 0;          // of the hub, against hanging free
    double turn = 0;          // degrees to the right
    double load = 0;
    bool isGrounded() const { return bool(touched); }

private:
    friend struct WheelVehicle;
    // The tyre's grip along one way
    struct Hold {
        Double3 way, point;           // where it acts
        double push = 0, damper = 0;  // on what stands; how much less for each m/s of slip
        double most = 0;
        double force = 0;  // what it comes to
    };
    Double3 ground, normal;
    Hold ahead, aside;
};

struct WheelVehicle {
    double steering = 0, drive = 0;  // -1 to 1: to the right, ahead
    bool handbrake = false;

    void Step(RigidBody& body, const std::vector<VehicleWheel*>& wheels, const Double3& gravity);

private:
    void FindGround(const RigidBody& body, VehicleWheel& wheel, double gravity) const;
    void Carry(RigidBody& body, VehicleWheel& wheel, double mass, double gravity) const;  // its share
    void Grip(const RigidBody& body, VehicleWheel& wheel, double share, const Double3& gravity) const;
    static void ShareTheWork(BodyMotion motion, const std::vector<VehicleWheel*>& wheels);
};
