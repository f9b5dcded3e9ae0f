/*
 * Turns the named events of the Animator on the same object into typed ones that others can
 * subscribe to. The animator is looked up once, on creation, and a name that isn't listed is
 * passed over silently.
 */
#include "game/ships/astronauts/animation/AnimationReceiver.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

COMPONENT(AnimationReceiver)

void AnimationReceiver::OnCreated() {
    if (auto* animator = object().Get<Animator>()) animator->onEvent.Add(this, &AnimationReceiver::Receive);
}

void AnimationReceiver::Receive(const std::string& event) {
    if (event == "Step") OnGravityStep();
    else if (event == "HalfStep") OnHalfStep();
    else if (event == "Jump") OnJump();
    else if (event == "ReleaseFlag") OnReleaseFlag();
    else if (event == "LowGStepRight") OnLowGStep(true);
    else if (event == "LowGStepLeft") OnLowGStep(false);
    else if (event == "LowGWalkForce") OnLowGWalkForce();
}
