/*
 * Writes into the shared Clearing::now where the active rocket stands, how large it is and how far
 * the clearing is open. The opening glides towards 1 while the rocket is loaded and touching,
 * otherwise towards 0.
 */
#include "game/ships/cameras/ShipInSight.h"

#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "engine/physics/RigidBody.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/terrain/scatter/Clearing.h"

COMPONENT(ShipInSight)

namespace {
constexpr float gentle = 0.4f;  // seconds
}

void ShipInSight::OnLateFrame() {
    const auto* ship = dynamic_cast<const Rocket*>(PlayerController::ActivePlayer());
    const bool stands = ship && ship->IsLoaded() && ship->IsTouching();
    auto& [middle, radius, open] = Clearing::now;
    open = SmoothDamp(open, stands, speed, gentle, float(Clock::unscaledFrameStep));
    // Ends the glide, which would otherwise only creep towards zero.
    if (open < 0.01f && !stands) open = speed = 0;
    // Without a loaded rocket the last middle and radius stay, so the clearing closes where it
    // was.
    if (!ship || !ship->IsLoaded()) return;
    middle = ship->rb->centreOfMass();
    radius = ship->radius;
}

void ShipInSight::OnDestroyed() { Clearing::now = {}; }
