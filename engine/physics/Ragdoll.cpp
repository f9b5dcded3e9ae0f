#include "engine/physics/Ragdoll.h"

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
    for (std::size_t i = 0; i < bodies.size(); ++i) bones[i]->transform.SetRotation(bodies[i]->transform().rotation());
}

void Ragdoll::SetDamping(double linear, double angular) {
    for (const Ref<RigidBody>& body : bodies) BodyState::Of(*body).solved.setDamping(linear, angular);
}
