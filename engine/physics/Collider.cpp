/*
 * Reports a collider to the physics world when it is enabled or reshaped and takes it out when
 * disabled. Questions bring the state up to date first: body() through the world, box and closest
 * point through the solid alone.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/ClosestPoint.h"
#include "engine/physics/solver/World.h"

Collider::Collider() : state(std::make_unique<ColliderState>(*this)) {}
Collider::~Collider() = default;

void Collider::OnEnabled() {
    transform().Listen(*state);
    World::Get().Note(*state);
}

void Collider::OnDisabled() {
    transform().StopListening(*state);
    World::Get().Remove(*state);
}

void Collider::Reshape() {
    // Marked even while disabled; the world then hears of it from OnEnabled.
    state->stale = true;
    if (IsRunning()) World::Get().Note(*state);
}

RigidBody* Collider::body() const {
    if (IsRunning()) World::Get().Update();
    return state->body ? &state->body->owner : nullptr;
}

Bounds Collider::worldBox() const {
    state->RefreshSolid();
    return BoxAround(*state);
}

Double3 Collider::ClosestPoint(const Double3& point) const {
    state->RefreshSolid();
    return ClosestPointOn(*state, point);
}
