/*
 * Shows rockets where they will be by the time of drawing, not where the last physics step left
 * them, and shifts both cameras along with the flown one. OnLateFrame moves them ahead and notes
 * what it moved; the routine begun in OnStart undoes it at the end of the frame.
 */
#include "game/flight/cameras/SmoothMotion.h"

#include "engine/frame/Clock.h"
#include "game/flight/GameManager.h"
#include "game/flight/cameras/WorldCameras.h"
#include "game/flight/controls/PlayerController.h"
#include "game/rockets/Rocket.h"
#include "game/world/WorldSimulation.h"

COMPONENT(SmoothMotion)

void SmoothMotion::OnStart() { Start(PutBackAfterDrawing()); }

void SmoothMotion::OnLateFrame() {
    const Player* player = PlayerController::ActivePlayer();
    for (Rocket* rocket : WorldSimulation::main->rockets()) {
        if (!rocket->PhysicsMode()) continue;
        rocket->rb->ShowAhead(Clock::sinceStep);
        ahead.push_back(rocket);
        if (rocket == player) MoveCameras(rocket->rb->velocity() * Clock::sinceStep);
    }
}

Task<> SmoothMotion::PutBackAfterDrawing() {
    for (;;) {
        co_await EndOfFrame();
        for (const Ref<Rocket>& rocket : ahead)
            if (rocket && rocket->rb) rocket->rb->ShowAhead(0);
        ahead.clear();
        // Adding the negated sum also brings cameraWay back to zero for the next frame.
        MoveCameras(-cameraWay);
    }
}

void SmoothMotion::MoveCameras(const Double3& way) {
    cameraWay += way;
    const WorldCameras& cameras = *GameManager::main->cameras;
    for (Transform* camera : {&cameras.worldCamera->cameraHolder->transform, &cameras.scaledWorldCamera->transform()})
        camera->SetPosition(camera->position() + way);
}
