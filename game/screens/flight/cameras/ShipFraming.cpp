#include "game/screens/flight/cameras/ShipFraming.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/rockets/Rocket.h"

namespace {
// While it falls on so many canopies: see CanopiesAbove
constexpr struct {
    float height;     // of the ship in the picture
    double distance;  // of the camera in metres, at least
} framings[] = {{0.5f, 10}, {0.4f, 58}, {0.35f, 95}};
constexpr double besideCanopy = 35;     // metres: ship and canopy on the ground
constexpr float lowestUpright = 0.43f;  // in the picture: there, the keys reach up to 0.37

// That it falls on: none, a drogue, or the main one below it. Until it has come to rest: waves lift it, too.
int CanopiesAbove(const Rocket& rocket, int before) {
    const double falling = before > 0 ? 0.2 : 1;  // m/s
    int most = 0;
    for (const ParachuteModule* parachute : rocket.GetModules<ParachuteModule>())
        if (parachute->deploymentState <= DeploymentState::MainFullyDeployed)
            most = std::max(most, parachute->PrimaryActive() ? 2 : int(parachute->DroguesActive()));
    return rocket.location->vel.IsLongerThan(falling) ? most : 0;
}
}

void ShipFraming::Update(GameCamera& camera, Rocket* rocket, bool isDocking) {
    const int open = rocket ? CanopiesAbove(*rocket, canopies) : 0;
    const float height = rocket && !isDocking ? framings[open].height : 0.4f;
    camera.targetFramingCenter = {0.5f, Screen::IsPortrait() ? std::max(height, lowestUpright) : height};
    const int before = std::exchange(canopies, open);
    if (open > before) zoomLeft = std::max(1.0, framings[open].distance / camera.distance);
    if (open == 0 && before > 0 && rocket && framed.get() == rocket)
        zoomLeft = std::min(1.0, besideCanopy / camera.distance);
    GlideToWhatIsLeft(rocket, camera.distance);
    const double zoom = std::pow(zoomLeft, std::min(1.0, 2 * Clock::frameStep));
    camera.distance *= zoom;
    zoomLeft /= zoom;
    if (std::abs(zoomLeft - 1) < 0.01) zoomLeft = 1;
}

// Whatever the player lost, his ship stays as large in the picture.
void ShipFraming::GlideToWhatIsLeft(Rocket* rocket, double distance) {
    const float before = std::exchange(framedRadius, rocket ? rocket->radius : 0);
    const bool cameApart = framed && framed->radius < before;
    framed = rocket;
    if (!cameApart || !rocket || rocket->radius >= before) return;
    const double goal = std::max(distance * zoomLeft * rocket->radius / before, framings[canopies].distance);
    zoomLeft = std::min(zoomLeft, goal / distance);
}
