// Hangs its object's body on another one, like a bone on the next: it turns about its object's place, within limits.
// It begins at the angles that the two bodies have at rest: both unturned.
#pragma once

#include <memory>

#include "engine/scene/ComponentType.h"

class RigidBody;

class BodyJoint final : public Component {
public:
    BodyJoint();
    ~BodyJoint() override;
    static const FieldList& Fields();

    Ref<RigidBody> connectedBody;
    Double3 place;            // of the joint, from the connected body's object
    Double3 lowest, highest;  // degrees about x, y and z; equal ones are stiff

    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct State;
    std::unique_ptr<State> state;
};
