#include "engine/physics/WheelVehicle.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

namespace {
constexpr double atRest = 0.4;        // of the travel: how far its share of the weight presses a spring in
constexpr double damping = 0.6;       // of a motion that would not swing at all
constexpr double stiffening = 6;      // once the travel is used up
constexpr double lengthwise = 0.5;    // of its load, for motor and brake: more would turn a high vehicle over
constexpr double rollingOn = 0.3;     // likewise, while it still rolls and nobody brakes
constexpr double sideways = 0.7;      // of its load
constexpr double raised = 0.8;        // of the way up to the centre of mass: there tyres hold sideways
constexpr double slow = 1;            // m/s: below that, whoever doesn't drive stands
constexpr double correction = 0.25;   // of its slip in one step: the body may also turn away under the tyre
constexpr double topSpeed = 20;       // m/s at which the motor has no torque left
constexpr double calmSteering = 0.8;  // of gravity: how hard it may push outwards in a bend, 10 m wide

Double3 VelocityAt(const RigidBody& body, const Collider& ground, const Double3& point) {
    return body.VelocityAt(point) - (ground.body() ? ground.body()->VelocityAt(point) : Double3::zero);
}
}

void WheelVehicle::Step(RigidBody& body, const std::vector<VehicleWheel*>& wheels, const Double3& gravity) {
    double loads = 0;
    for (VehicleWheel* wheel : wheels) {
        FindGround(body, *wheel, gravity.magnitude());
        if (wheel->isGrounded()) Carry(body, *wheel, body.mass() / double(wheels.size()), gravity.magnitude());
        loads += wheel->load;
    }
    for (VehicleWheel* wheel : wheels)
        if (wheel->load > 0) Grip(body, *wheel, wheel->load / loads, gravity);
}

void WheelVehicle::FindGround(const RigidBody& body, VehicleWheel& wheel, double gravity) const {
    wheel.touched = nullptr;
    wheel.load = wheel.lift = wheel.rollingSpeed = 0;
    const double speed = std::abs(Double3::Dot(body.velocity(), wheel.forward));
    const double calm = std::sqrt(calmSteering * gravity * 10);
    const double angle = wheel.steerOn ? steering * wheel.steerAngle / (1 + speed / calm) : 0;
    wheel.turn = wheel.inverseSteer ? -angle : angle;
    const Double3 top = wheel.hub + wheel.up * wheel.travel;
    for (const RayHit& hit : Physics::RayHits(top, -wheel.up, wheel.travel + wheel.radius)) {
        if (hit.collider->body() == &body) continue;
        wheel.touched = hit.collider;
        wheel.ground = hit.point;
        wheel.normal = hit.normal;
        wheel.lift = wheel.travel + wheel.radius - hit.distance;
        return;
    }
}

void WheelVehicle::Carry(RigidBody& body, VehicleWheel& wheel, double mass, double gravity) const {
    const double stiffness = mass * gravity / (atRest * wheel.travel);
    const double hard = std::max(0.0, wheel.lift - wheel.travel);
    const double closing = -Double3::Dot(VelocityAt(body, *wheel.touched, wheel.ground), wheel.normal);
    const double damper = 2 * damping * std::sqrt(stiffness * mass);
    wheel.load = std::max(0.0, stiffness * (wheel.lift + hard * (stiffening - 1)) + damper * closing);
    body.AddForceAt(wheel.normal * wheel.load, wheel.ground);
    if (RigidBody* other = wheel.touched->body()) other->AddForceAt(wheel.normal * -wheel.load, wheel.ground);
}

// The tyre takes its share of the body's slip, and of what gravity is about to add.
void WheelVehicle::Grip(RigidBody& body, VehicleWheel& wheel, double share, const Double3& gravity) const {
    const double mass = body.mass() * share;
    const Double3 ahead =
        Double3::ProjectOnPlane(AngleAxis(wheel.turn, wheel.up) * wheel.forward, wheel.normal).normalized();
    const Double3 aside = Double3::Cross(wheel.normal, ahead);
    const Double3 slip = VelocityAt(body, *wheel.touched, wheel.ground);
    const auto stop = [&](const Double3& way) {
        return -mass * (Double3::Dot(slip, way) * correction / Clock::stepLength + Double3::Dot(gravity, way));
    };
    wheel.rollingSpeed = Double3::Dot(slip, ahead);
    const double wanted = wheel.motorOn ? drive * (wheel.inverseMotor ? -1 : 1) : 0;
    const bool against = wanted * wheel.rollingSpeed < 0 && std::abs(wheel.rollingSpeed) > slow;
    const double most = wheel.load * lengthwise;
    double push;
    if (wanted != 0 && !against && !handbrake) {
        const double left = std::max(0.0, 1 - std::abs(wheel.rollingSpeed) / topSpeed);
        push = std::clamp(wheel.motorTorque / wheel.radius * wanted * left, -most, most);
    } else {
        const bool rolls = drive == 0 && !handbrake && std::abs(wheel.rollingSpeed) > slow;
        const double brake = rolls ? wheel.load * rollingOn : most;
        push = wheel.motorOn || drive == 0 ? std::clamp(stop(ahead), -brake, brake) : 0;
    }
    const double grip = wheel.load * sideways;
    const Double3 along = ahead * push, across = aside * std::clamp(stop(aside), -grip, grip);
    // Held at the ground, a high vehicle would turn over in its first bend. Motor and brake stay there: a vehicle that
    // steers with all wheels would spin.
    const double height = std::max(0.0, Double3::Dot(body.centreOfMass() - wheel.ground, wheel.normal));
    body.AddForceAt(along, wheel.ground);
    body.AddForceAt(across, wheel.ground + wheel.normal * (raised * height));
    if (RigidBody* other = wheel.touched->body()) other->AddForceAt(-(along + across), wheel.ground);
}
