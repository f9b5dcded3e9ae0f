// The spring and damper in the foot of a landing leg. A ray looks for ground along the spring, and the spring holds the
// rocket off it; the foot's own colliders only touch what the spring can't bear: things at its side, and the ground
// once it is fully pressed in.
//
// Lengths are those of its object's own space.
#pragma once

#include <optional>

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/gear/SuspensionContact.h"

class RigidBody;
struct Contact;
struct ContactCandidates;
struct RayHit;

class SuspensionModule final : public Component, public IInitializePartModule, public I_PartVariables {
public:
    // From the template
    Ref<SceneObject> moving;  // the foot, which the spring pushes out
    std::vector<Ref<Collider>> colliders;
    float maxMass = 0;         // tonnes that the spring is made for
    float minDot = 0;          // how squarely a surface must face the spring to count as ground
    float springStrength = 1;  // pressed in fully, so many times the weight
    float damperStrength = 1;
    float springStart = 0, springLength = 1;  // along the ray
    Vector3 origin{0}, rayDirection{0, -1, 0};
    float rayLength = 1;
    Vector3 extendedPos{0};  // of the foot

    bool isEnabled = false;
    float springCompression = 1;  // 0: all the way out

    float PistonPosition() const { return pistonPosition; }  // 0: in, 1: out
    void SetPistonPosition(float position);
    void MovePiston();
    // From now on it works. It reaches out in about a second: what already stands on the ground is lifted, not thrown.
    void SwitchOn();
    // Lets the rocket down until something else bears it, then works no more. False: it doesn't work.
    bool LetDown();
    bool IsLettingDown() const { return letsDown; }

    // Every physics step, before wheels and legs. World axes, m/s².
    static void RunFixedUpdate_For_Suspensions(Rocket& rocket, const Double3& gravity);
    void ForgetTouch() { pendingContact.reset(); }
    const SuspensionContact* GetContact() const { return hasContact ? &contact : nullptr; }  // of this step

    SavedValues Saved() override;
    void SetValues(const Texts& texts) override;

    void Initialize() override;
    static const FieldList& Fields();

private:
    void ListenTo(RigidBody* body);
    void NoteCollision(const Contact& collision);
    void DropGroundContacts(ContactCandidates& candidates) const;
    bool MayFeelGround(const RigidBody& own) const;
    void UpdateRayGeometry();
    void ReachOut(const RigidBody& own);
    std::optional<SuspensionContact> FindContact(const RigidBody& own, double length) const;
    bool Bears(const RayHit& ship) const;
    void Step(const RigidBody& own, const Double3& gravity, double massOnIt);
    static void ShareTheWork(const RigidBody& own, const std::vector<SuspensionModule*>& standing,
                             const Double3& gravity);

    // In the world, of this step
    Double3 worldRayDirection, up;
    double worldRayLength = 0, worldSpringStart = 0, worldSpringLength = 0;

    float pistonPosition = 0;
    std::optional<double> reach;  // metres along the ray that the foot already comes; none: all the way
    double reachAtStart = 0;
    bool letsDown = false;
    double unburdened = 0;  // seconds that nothing has pressed on it
    bool hasContact = false;
    SuspensionContact contact;
    std::optional<SuspensionContact> pendingContact;  // the foot's collider touched something in the last step
    double push = 0, slope = 0;                       // of the spring now; how much less for each m/s that it opens
    double giving = 0;                                // how fast a ship below it moves off for each kN
    double force = 0;                                 // what it comes to
    Ref<RigidBody> heard;                             // whose collisions it is told of
};
