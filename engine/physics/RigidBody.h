// One solid thing made of all active colliders at or below its object.
//
// It stands where its object stands: moving the object moves the body at once and leaves its velocity alone.
// Nothing pulls or brakes it but what it touches and the forces it is given. Any unit of mass will do,
// as long as forces match it. World axes and radians, unless a name says otherwise.
#pragma once

#include <memory>

#include "engine/physics/contacts/Contact.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

struct BodyState;

// A force or acceleration acts over the next step; an impulse or change of velocity acts at once.
enum class ForceMode { Force, Acceleration, Impulse, VelocityChange };

class RigidBody final : public Component {
public:
    RigidBody();
    ~RigidBody() override;
    static const FieldList& Fields();

    // Mass. The inertia follows from the colliders, as if they were evenly filled.
    double mass() const;
    Double3 centreOfMass() const;  // in the world
    Double3 inertia() const;       // about the object's x, y and z axes through the centre of mass; also while hidden
    void SetMass(double mass);
    void SetCentreOfMass(const Double3& local);  // in the object's space. Until then it is the colliders' middle

    // Motion
    Double3 velocity() const;  // of the centre of mass
    Double3 angularVelocity() const;
    Double3 VelocityAt(const Double3& point) const;
    void SetVelocity(const Double3& velocity);
    void SetAngularVelocity(const Double3& velocity);

    // For the eye alone: its object stands where the body will be in so many seconds, and the body stays. 0 puts it
    // back.
    void ShowAhead(double seconds);

    // Forces
    void AddForce(const Double3& force, ForceMode mode = ForceMode::Force);
    void AddForceAt(const Double3& force, const Double3& point, ForceMode mode = ForceMode::Force);
    void AddLocalTorque(const Double3& torque, ForceMode mode = ForceMode::Force);  // in the object's axes

    // Kinematic: moved by code alone. Becoming so ends its velocity and drops waiting forces.
    bool IsKinematic() const;
    void SetKinematic(bool on);
    void SetSolid(bool on);       // off: touches nothing, and no ray or sweep finds it
    void SetTurning(bool free);   // off: keeps its rotation whatever pushes it
    void SetContinuous(bool on);  // off: may pass through thin ground when it moves fast

    // Touching, once for each pair of colliders, after the bodies have moved.
    // Listeners may change velocities, split bodies and destroy them.
    Event<const Contact&> onContactEnter, onContactStay, onContactExit;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void GetReadyFor(ForceMode mode);

    friend struct BodyState;
    std::unique_ptr<BodyState> state;
};
