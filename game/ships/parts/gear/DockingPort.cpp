/*
 * Finds free ports of other rockets near this one, pulls its own rocket towards them, and merges
 * the two rockets once ports of equal size are close enough. Pull and TryDock both start from
 * canDock and PortsInRange. A docking first lines the other rocket up, then merges it into this
 * one. Any change of attached parts restarts the rest time, which holds a port back after ships
 * part.
 */
#include "game/ships/parts/gear/DockingPort.h"

#include "engine/frame/Clock.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/parts/Part.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(DockingPort)

namespace {
constexpr double rest = 5;            // seconds from coming free to docking again
constexpr double dockDistance = 0.1;  // metres
constexpr double messagePause = 10;   // seconds
}

// How it stands

bool DockingPort::isOccupied() const {
    // A port whose magnet isn't found counts as free.
    const Magnet* magnet = part->GetMagnetByRef(magnetRef);
    return magnet && magnet->occupied;
}

bool DockingPort::canDock() const { return !isOccupied() && Clock::unscaledTime > lastResetTime + rest; }
std::vector<Renderer*> DockingPort::renderers() const { return part->visualMeshes(); }
// Initialize comes through here too, so a newly set up port also waits out its rest.
void DockingPort::AttachedPartsChanged() { lastResetTime = Clock::unscaledTime; }
double DockingPort::Reach() const { return pullDistance * transform().scale().x; }

// Two unscaled ports with a pullDistance of 20 find each other below 40 m. Resting ports and ports
// of another size are in the list too; TryDock sorts them out.
std::vector<DockingPort*> DockingPort::PortsInRange() const {
    std::vector<DockingPort*> near;
    for (const Rocket* other : WorldSimulation::main->rockets()) {
        if (rocket == other || !other->PhysicsMode()) continue;
        for (DockingPort* port : other->GetModules<DockingPort>())
            if (!port->isOccupied() &&
                (port->transform().position() - transform().position()).IsShorterThan(Reach() + port->Reach()))
                near.push_back(port);
    }
    return near;
}

// Coming together

void DockingPort::Pull() {
    if (!canDock()) return;
    const Double3 here = transform().position();
    // Moves only its own rocket; the other one is pulled by its own port's call. The force doesn't
    // grow or fade with distance: 0.1 * 1 * 2 = 0.2 for each port in range by default.
    for (const DockingPort* port : PortsInRange())
        SafeForce::AddForceAtPosition(
            *rocket->rb, (port->transform().position() - here).normalized() * (pullForce * forceMultiplier * 2), here);
}

bool DockingPort::TryDock() {
    if (!canDock()) return false;
    for (DockingPort* port : PortsInRange()) {
        const Double3 way = port->transform().position() - transform().position();
        if (!port->canDock() || !way.IsShorterThan(dockDistance)) continue;
        // The search ends with the first match, whatever Dock answers: the list was made before
        // the merge and may not hold after it.
        if (port->size == size) return Dock(*port);
        // The time is shared by all ports, so two that keep touching, or several pairs at once,
        // bring up one message in ten seconds.
        if (Clock::unscaledTime <= lastSizeMismatchMessageTime + messagePause) continue;
        lastSizeMismatchMessageTime = Clock::unscaledTime;
        MsgDrawer::ShowMsg(Loc::Docking_Failed_Size_Mismatch(), true);
    }
    return false;
}

// The player's ship never moves: it takes the other one in when its own port looks around.
bool DockingPort::Dock(DockingPort& other) {
    Rocket& own = *rocket;
    // Leaves the joining to the player's own port, which finds this one in its own TryDock.
    if (other.rocket->IsPlayer()) return false;
    TurnAndMove(other);
    // Read before the merge, which shifts the centre of mass; the difference is handed to the
    // player's view below.
    const Double3 centreBefore = own.rb->centreOfMass();
    RocketAssembly::MergeRockets(own, *part, *other.rocket, *other.part, magnetRef, other.magnetRef);
    own.object().Get<FlightLogs>()->Log_Docking();
    if (own.IsPlayer()) PlayerController::SetOffset(centreBefore - own.rb->centreOfMass(), 1.2f);
    SoundPlayer::PlaySFXClip({"dockAudio"}, transform());
    return true;
}

// Until both ports face each other and their faces are one
void DockingPort::TurnAndMove(DockingPort& other) const {
    Transform& ship = other.rocket->partHolder->transform;
    // Turning comes first: it shifts the other port, so the way still to go can only be measured
    // afterwards.
    ship.SetRotation(FromTo(other.transform().up(), -transform().up()) * ship.rotation());
    ship.SetPosition(ship.position() + transform().position() - other.transform().position());
}
