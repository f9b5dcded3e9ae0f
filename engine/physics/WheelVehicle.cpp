#include "engine/physics/WheelVehicle.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/physics/BodyMotion.h"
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
    BodyMotion motion(body, gravity);
    std::vector<VehicleWheel*> rolling;
    double loads = 0;
    for (VehicleWheel* wheel : wheels) {
        FindGround(body, *wheel, gravity.magnitude());
        if (wheel->isGrounded()) Carry(body, *wheel, body.mass() / double(wheels.size()), gravity.magnitude());
        if (wheel->load == 0) continue;
        rolling.push_back(wheel);
        motion.Push(wheel->normal * wheel->load, wheel->ground);
        loads += wheel->load;
    }
    for (VehicleWheel* wheel : rolling) Grip(body, *wheel, wheel->load / loads, gravity);
    ShareTheWork(motion, rolling);
    for (VehicleWheel* wheel : rolling) {
        const VehicleWheel::Hold &ahead = wheel->ahead, &aside = wheel->aside;
        body.AddForceAt(ahead.way * ahead.force, ahead.point);
        body.AddForceAt(aside.way * aside.force, aside.point);
        if (RigidBody* other = wheel->touched->body())
            other->AddForceAt(-(ahead.way * ahead.force + aside.way * aside.force), wheel->ground);
    }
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

// The tyre holds its share of what gravity is about to add, and takes away its share of the slip.
void WheelVehicle::Grip(const RigidBody& body, VehicleWheel& wheel, double share, const Double3& gravity) const {
    const double mass = body.mass() * share;
    const Double3 ahead =
        Double3::ProjectOnPlane(AngleAxis(wheel.turn, wheel.up) * wheel.forward, wheel.normal).normalized();
    const auto stop = [&](const Double3& way, const Double3& point, double most) {
        return VehicleWheel::Hold{.way = way,
                                  .point = point,
                                  .push = -mass * Double3::Dot(gravity, way),
                                  .damper = mass * correction / Clock::stepLength,
                                  .most = most};
    };
    // Held at the ground, a high vehicle would turn over in its first bend. Motor and brake stay there: a vehicle that
    // steers with all wheels would spin. What stands is held at one height both ways, or it would turn on a slope.
    const double height = std::max(0.0, Double3::Dot(body.centreOfMass() - wheel.ground, wheel.normal));
    const Double3 above = wheel.ground + wheel.normal * (raised * height);
    wheel.aside = stop(Double3::Cross(wheel.normal, ahead), above, wheel.load * sideways);

    wheel.rollingSpeed = Double3::Dot(VelocityAt(body, *wheel.touched, wheel.ground), ahead);
    const double speed = std::abs(wheel.rollingSpeed), most = wheel.load * lengthwise;
    const double wanted = wheel.motorOn ? drive * (wheel.inverseMotor ? -1 : 1) : 0;
    const bool against = wanted * wheel.rollingSpeed < 0 && speed > slow;
    if (wanted != 0 && !against && !handbrake) {
        const double left = std::max(0.0, 1 - speed / topSpeed);
        wheel.ahead = {.way = ahead,
                       .point = wheel.ground,
                       .push = wheel.motorTorque / wheel.radius * wanted * left,
                       .most = most};
    } else if (drive != 0 && !wheel.motorOn) {
        wheel.ahead = {};
    } else {
        const bool rolls = drive == 0 && !handbrake && speed > slow, stands = drive == 0 && speed <= slow;
        wheel.ahead = stop(ahead, stands ? above : wheel.ground, rolls ? wheel.load * rollingOn : most);
    }
}

// Tyres answer to the motion that they leave together, not to the one they find: each for itself would turn a slender
// vehicle too far, and back in the next step.
void WheelVehicle::ShareTheWork(BodyMotion motion, const std::vector<VehicleWheel*>& wheels) {
    constexpr int rounds = 12;
    for (int round = 0; round < rounds; ++round)
        for (VehicleWheel* wheel : wheels)
            for (VehicleWheel::Hold* hold : {&wheel->ahead, &wheel->aside}) {
                const RigidBody* other = wheel->touched->body();
                const Double3 ground = other ? other->VelocityAt(wheel->ground) : Double3::zero;
                const double yield = motion.Yield(hold->way, hold->point);
                const double slip = Double3::Dot(hold->way, motion.At(hold->point) - ground) - yield * hold->force;
                const double force = std::clamp((hold->push - hold->damper * slip) / (1 + hold->damper * yield),
                                                -hold->most, hold->most);
                motion.Push(hold->way * (force - hold->force), hold->point);
                hold->force = force;
            }
}
