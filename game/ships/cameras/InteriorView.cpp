/*
 * Subscribes to the shared switch at the start and passes its changes to the scene's camera.
 */
#include "game/ships/cameras/InteriorView.h"

#include "engine/graphics/Camera.h"

COMPONENT(InteriorView)

void InteriorView::OnStart() { interiorView.OnChange(this, &InteriorView::UpdateCamera); }

void InteriorView::UpdateCamera() {
    if (interiorViewCam) interiorViewCam->SetEnabled(interiorView);
}
