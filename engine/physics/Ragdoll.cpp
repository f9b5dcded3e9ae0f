/*
 * Switches a figure between bones moved by others and bones that follow jointed bodies. SetOn
 * places the bodies at the bones and wakes their holder; from then on each physics step and late
 * frame copies the bodies' turns back. Bones and bodies are matched by index, so both lists need
 * the same order and length.
 */
#include "engine/physics/Ragdoll.h"

#include <utility>

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/solver/BodyState.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(Ragdoll, holder, bones, bodies)
COMPONENT(Ragdoll)

void Ragdoll::SetOn(bool wanted) {
    if (on == wanted) return;
    on = wanted;
    if (on) {
        if (!std::exchange(knowsItself, true)) IgnoreItself();
        // Before the holder becomes active, so that the bodies enter at the pose of the bones.
        MoveBodiesToBones();
    }
    holder->SetActive(on);
    for (const Ref<RigidBody>& body : bodies) {
        body->SetVelocity(Double3::zero);
        body->SetAngularVelocity(Double3::zero);
    }
}

void Ragdoll::IgnoreItself() {
    const std::vector<Collider*> own = holder->GetAllBelow<Collider>(true);
    // Visits each pair once, as IgnoreContact works both ways: 4 colliders make 6 pairs.
    for (std::size_t i = 0; i < own.size(); ++i)
        for (std::size_t j = 0; j < i; ++j) Physics::IgnoreContact(*own[i], *own[j]);
}

void Ragdoll::MoveBodiesToBones() {
    for (std::size_t i = 0; i < bodies.size(); ++i)
        bodies[i]->transform().SetPose(bones[i]->transform.position(), bones[i]->transform.rotation());
}

void Ragdoll::MoveBonesToBodies() {
    if (!on || bodies.empty()) return;
    bones.front()->transform.SetPosition(bodies.front()->transform().position());
    // Depth first matters here: a parent turned after its child would carry the child along.
    for (std::size_t i = 0; i < bodies.size(); ++i) bones[i]->transform.SetRotation(bodies[i]->transform().rotation());
}

Double3 Ragdoll::MiddleVelocity() const {
    Double3 momentum;
    double mass = 0;
    // Weighted by mass, so 3 at speed 2 and 1 at rest give 1.5. Needs at least one body.
    for (const Ref<RigidBody>& body : bodies) momentum += body->velocity() * body->mass(), mass += body->mass();
    return momentum / mass;
}

void Ragdoll::Damp(const Double3& carrierVelocity, double linear, double angular) {
    // The loss is per second whatever the step: with 0.75 and steps of 0.5 s, half is left after
    // one step and a quarter after two.
    const double left = std::pow(1 - linear, Clock::stepLength);
    for (const Ref<RigidBody>& body : bodies) {
        body->SetVelocity(carrierVelocity + (body->velocity() - carrierVelocity) * left);
        // Linear damping in Bullet would brake against the world instead of the carrier, so it
        // stays 0.
        BodyState::Of(*body).solved.setDamping(0, angular);
    }
}
