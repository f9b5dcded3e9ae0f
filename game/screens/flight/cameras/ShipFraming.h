// Where the player's ship stands in the picture, and how far off: ships fly in the middle of the screen; what stands on
// the ground or docks is shown lower. Canopies open high above the ship: it moves down in the picture, and the camera
// steps back once for each.
#pragma once

#include "engine/scene/Ref.h"

class GameCamera;
class Rocket;

class ShipFraming {
public:
    void Update(GameCamera& camera, Rocket* rocket, bool isDocking);  // every frame

private:
    void GlideToWhatIsLeft(Rocket* rocket, double distance);

    // The ship in the last frame
    Ref<Rocket> framed;
    float framedRadius = 0;
    int canopies = 0;
    double zoomLeft = 1;  // the camera is still on its way to so many times its distance
};
