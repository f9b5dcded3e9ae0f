/*
 * Eases an opening around the astronaut being played whenever something blocks the camera's line
 * to him. The late frame casts the rays, settles how wide the opening is and whom to leave whole;
 * the callback before drawing sets its place, so that it fits where he is drawn. Both write to the
 * camera's one Opening.
 */
#include "game/ships/cameras/WalkerInSight.h"

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Motion.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"

COMPONENT(WalkerInSight)

namespace {
constexpr double soles = 1, face = 0.65;  // metres below and above his middle
constexpr double back = 0.1;              // below it when he lies
constexpr double reach = 2.2;             // metres: of the opening
constexpr double farthest = 40;           // metres: who steps back further wants to see the ship
constexpr float gentle = 0.2f;            // seconds

const Astronaut_EVA* Walker() {
    const auto* walker = dynamic_cast<const Astronaut_EVA*>(PlayerController::ActivePlayer());
    return walker && walker->IsLoaded() ? walker : nullptr;
}

// Limp and touching nothing he has no up: zero then makes face, middle and foot one point.
Double3 UpOf(const Astronaut_EVA& walker) {
    if (!walker.IsLimp()) return walker.rb->transform().up();
    return walker.IsTouching() ? walker.Up() : Double3::zero;
}
}

void WalkerInSight::OnCreated() { object().Get<Camera>()->beforeDrawing.Add(this, &WalkerInSight::FollowWalker); }

// His face, or his middle
bool WalkerInSight::IsHidden(const Astronaut_EVA& walker) const {
    // The ray's mask is the inverse of this, so terrain doesn't count as hiding him.
    constexpr int seenThrough = Layer::Mask(Layer::TerrainCollider) | Layer::Mask(Layer::IgnoreRays);
    for (const double height : {face, 0.0}) {
        const Double3 from = walker.Position() + UpOf(walker) * height, way = transform().position() - from;
        if (Physics::FirstRayHit(from, way.normalized(), way.magnitude(), ~seenThrough)) return true;
    }
    return false;
}

void WalkerInSight::OnLateFrame() {
    const Astronaut_EVA* walker = Walker();
    // Without a walker this is false, which also guards the dereference below.
    const bool isNear = walker && Double3::Distance(walker->Position(), transform().position()) < farthest;
    const float goal = isNear && IsHidden(*walker);
    open = SmoothDamp(open, goal, speed, gentle, float(Clock::unscaledFrameStep));
    // The easing only creeps towards 0, so the last hundredth is cut off and the opening really
    // shuts.
    if (open < 0.01f && goal == 0) open = speed = 0;
    Opening& opening = object().Get<Camera>()->opening;
    opening.thing = walker ? &walker->object() : nullptr;
    opening.reach = open * reach;
    // Emptied even when shut, so nobody stays listed from an earlier frame.
    opening.whole.clear();
    if (!opening.IsOpen()) return;
    for (Astronaut_EVA* other : WorldSimulation::main->astronauts()) opening.whole.push_back(other->object());
}

void WalkerInSight::FollowWalker() {
    Opening& opening = object().Get<Camera>()->opening;
    const Astronaut_EVA* walker = opening.IsOpen() ? Walker() : nullptr;
    if (!walker) return;
    opening.middle = walker->Position();
    opening.up = UpOf(*walker);
    // Standing, the foot is 1 m below his middle; limp, 0.1 m.
    opening.foot = opening.middle - opening.up * (walker->IsLimp() ? back : soles);
}
