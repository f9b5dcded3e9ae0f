// A sprung foot that needs no leg module: it slides between two marks and looks after itself in every physics step.
// Tonnes, kN, metres.
#pragma once

#include <optional>

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class Collider;
class RigidBody;
struct Contact;
struct ContactCandidates;

class LandingLegSuspension final : public Component, public I_HasRocket {
public:
    Ref<SceneObject> moving;                     // the foot
    std::vector<Ref<Collider>> colliders;        // its own
    Ref<SceneObject> idlePosition, maxPosition;  // marks: all the way out, and pressed in as far as it goes
    Ref<SceneObject> rayStart, forcePoint;       // where it looks for ground, and where it pushes at the rocket
    float minDot = 0;                            // how squarely ground must face the spring
    float maxCompression = 1;                    // share of the spring at which the foot is in, and its colliders bear
    float springLength = 1, springConstant = 1, damperConstant = 0;
    float defaultStaticFriction = 1;  // of ground without a surface of its own

    float compressionRatio = 0;

    void OnStart() override;
    void OnFrame() override { springDirection = GetSpringDirection(); }
    void OnPhysicsStep() override;

    static const FieldList& Fields();

private:
    struct Ground {
        Double3 point, normal;
        double distance;
        Ref<Collider> collider;
        Double3 force;  // of the foot's own touch
    };
    Double3 GetSpringDirection() const;
    std::optional<Ground> TryGetContact();
    Double3 ApplySpringForce(const Ground& ground);
    void ApplyFriction(const Ground& ground, const Double3& load);
    void Push(const Ground& ground, const Double3& force);
    void ModifyContacts(ContactCandidates& candidates) const;
    void NoteCollision(const Contact& collision);
    bool Faces(const Double3& normal) const;

    Double3 springDirection;         // towards the ground
    std::optional<Ground> touching;  // the foot's colliders, in the last step
};
