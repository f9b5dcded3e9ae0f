/*
 * Moves what is shown ahead by the time since the last physics step, then takes it back.
 * OnLateFrame shifts the rockets and astronauts in physics mode, notes them, and moves the camera
 * along with the active player. At the end of the frame the task returns them all, so that the
 * shift never adds up from frame to frame.
 */
#include "game/screens/flight/cameras/SmoothMotion.h"

#include "engine/frame/Clock.h"
#include "game/screens/flight/GameManager.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"

COMPONENT(SmoothMotion)

void SmoothMotion::OnStart() { Start(PutBackAfterDrawing()); }

void SmoothMotion::OnLateFrame() {
    const Player* player = PlayerController::ActivePlayer();
    for (Rocket* rocket : WorldSimulation::main->rockets()) {
        if (!rocket->PhysicsMode()) continue;
        rocket->rb->ShowAhead(Clock::sinceStep);
        ahead.push_back(rocket);
        if (rocket == player) MoveCamera(rocket->rb->velocity() * Clock::sinceStep);
    }
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts()) {
        if (!astronaut->PhysicsMode()) continue;
        astronaut->ShowAhead(Clock::sinceStep);
        walkersAhead.push_back(astronaut);
        if (astronaut == player) MoveCamera(astronaut->Velocity() * Clock::sinceStep);
    }
}

Task<> SmoothMotion::PutBackAfterDrawing() {
    for (;;) {
        co_await EndOfFrame();
        // A body may have been destroyed since it was noted, so each is checked first.
        for (const Ref<Rocket>& rocket : ahead)
            if (rocket && rocket->rb) rocket->rb->ShowAhead(0);
        for (const Ref<Astronaut_EVA>& astronaut : walkersAhead)
            if (astronaut) astronaut->ShowAhead(0);
        ahead.clear();
        walkersAhead.clear();
        // MoveCamera adds to cameraWay, so the negative sum also brings it back to zero for the
        // next frame.
        MoveCamera(-cameraWay);
    }
}

void SmoothMotion::MoveCamera(const Double3& way) {
    cameraWay += way;
    Transform& camera = GameManager::main->worldCamera().cameraHolder->transform;
    camera.SetPosition(camera.position() + way);
}
