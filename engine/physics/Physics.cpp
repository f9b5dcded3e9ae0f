/*
 * Hooks the physics step and the contact reports into the frame, and lets pairs of colliders
 * ignore each other.
 */
#include "engine/physics/Physics.h"

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/physics/solver/World.h"

void Physics::Start() {
    Frame::services.moveBodies = [] { World::Get().Step(Clock::stepLength); };
    Frame::services.reportContacts = [] { World::Get().solver.contacts.Report(); };
}

void Physics::Stop() {
    Frame::services.moveBodies = nullptr;
    Frame::services.reportContacts = nullptr;
}

void Physics::IgnoreContact(Collider& a, Collider& b) {
    for (const auto& [one, other] : {std::pair{&a, &b}, std::pair{&b, &a}}) {
        auto& ignored = ColliderState::Of(*one).ignored;
        // Erasing first keeps a repeated call from listing the same id twice. Both colliders note
        // each other.
        std::erase(ignored, other->id());
        ignored.push_back(other->id());
        if (RigidBody* body = one->body()) BodyState::Of(*body).solved.activate();
    }
}
