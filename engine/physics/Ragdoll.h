// Lets a figure fall: jointed bodies stand in for its bones. Off, they are gone and the bones belong to whoever
// moves them. On, the bones follow the bodies: each takes its body's turn, and the first one its place too, so that
// no arm grows when a hard fall pulls the joints apart.
#pragma once

#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class RigidBody;

class Ragdoll : public Component {
public:
    static const FieldList& Fields();
    static constexpr int callOrder = -800;  // first, so that all others see the bones of this frame

    Ref<SceneObject> holder;  // of the bodies: inactive while they are off
    // Side by side, depth first, the hips first. Saves count on this order.
    std::vector<Ref<SceneObject>> bones;
    std::vector<Ref<RigidBody>> bodies;

    // On: the bodies start where the bones are, at rest. They pass through each other.
    void SetOn(bool wanted);
    void MoveBodiesToBones();  // after a pose was brought back
    void MoveBonesToBodies();  // by itself in every step and frame
    Double3 MiddleVelocity() const;
    // In every step: shares of their spin, and of their speed against what carries them, that bodies lose in a second.
    void Damp(const Double3& carrierVelocity, double linear, double angular);

    void OnPhysicsStep() override { MoveBonesToBodies(); }
    void OnLateFrame() override { MoveBonesToBodies(); }

private:
    void IgnoreItself();
    bool on = false, knowsItself = false;
};
