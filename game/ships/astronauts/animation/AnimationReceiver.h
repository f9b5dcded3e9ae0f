// Tells what the clips of an astronaut reach: a foot on the ground, the take-off, a hand that lets go.
// Stands beside the animator.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"

class AnimationReceiver : public Component {
public:
    Event<> OnGravityStep, OnHalfStep, OnJump, OnReleaseFlag;
    Event<bool> OnLowGStep;  // whether it is the right foot
    Event<> OnLowGWalkForce;

    void OnCreated() override;
    void Receive(const std::string& event);  // by its name in the clips
};
