// The place the world is seen from, and the way between the scene's small numbers and a planet's large ones.
// The scene's origin follows the view in steps of a kilometre, so that what is near stays near zero.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"
#include "game/space/orbits/Location.h"

class WorldView : public Component {
public:
    static inline Ref<WorldView> main;
    WorldView() { main = this; }

    // Its planet is the planet of the scene, its frame the frame of all scene coordinates.
    Location viewLocation;
    void SetViewLocation(const Location& location);  // may move the origin

    // On the player's screen: thrusters push as the pilot sees it. The camera keeps it.
    Double3 up = Double3::up;

    // What the scene's origin stands for
    Double3 positionOffset, velocityOffset;
    // Everything in scene coordinates has to move by this much.
    Event<const Double3&> onPositionOffset, onVelocityOffset;

    // Between scene and planet, in the view's frame
    static Double3 ToPlanet_Pos(const Double3& scenePosition);
    static Double3 ToPlanet_Vel(const Double3& sceneVelocity);
    static Double3 FromPlanet_Pos(const Double3& planetPosition);
    static Double3 FromPlanet_Vel(const Double3& planetVelocity);

    // Between scene and solar system
    static Double3 FromSolar_Pos(const Double3& solarPosition);
    static Double3 GetCameraSolarSystemPosition(const Double3& scenePosition);

private:
    void UpdatePositionOffset();
};
