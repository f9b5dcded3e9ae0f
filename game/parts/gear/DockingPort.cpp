/*
 * Tells whether a port may dock: its magnet must be free and its rest over. Initialize restarts
 * that rest too, so a port just set up also waits 5 seconds.
 */
#include "game/parts/gear/DockingPort.h"

#include "engine/frame/Clock.h"
#include "game/parts/Part.h"

COMPONENT(DockingPort)

namespace {
constexpr double rest = 5;  // seconds from coming free to docking again
}

bool DockingPort::isOccupied() const {
    const Magnet* magnet = part->GetMagnetByRef(magnetRef);
    return magnet && magnet->occupied;
}

bool DockingPort::canDock() const { return !isOccupied() && Clock::unscaledTime > lastResetTime + rest; }
std::vector<Renderer*> DockingPort::renderers() const { return part->visualMeshes(); }
void DockingPort::AttachedPartsChanged() { lastResetTime = Clock::unscaledTime; }
