// Frames the flight: keeps the camera on the view location, shakes it, and decides what is up:
// away from the ground while the planet is near, fixed to the stars on wide orbits.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Location.h"

class GameCamera;
class Player;
class Transform;

class WorldCameraController : public Component {
public:
    void ProcessWorldCameraInputs();  // every frame outside the map

    // The view jumps: the next frame turns at once instead of slowly.
    void FixCameraRotation() { fixRotation = true; }
    // Degrees about the vertical between the heading that a new flight has here and the present one. A save that is
    // loaded begins with that heading again.
    double TurnSinceStart(const Transform& cameraSpace) const;

    // `before`: as it was until now. On the way out it stays a little longer.
    static bool SurfaceView_Game(Player* player, const Location* location, bool before = false);
    // Turns towards the surface, or back to the axes of the scene. Degrees a second.
    static void AlignWorldCameraWithSurface(Transform& cameraSpace, bool surfaceView, bool snap, double rate,
                                            const Double3& up);

private:
    static Double3 FocusPoint(const Player* player);
    void RiseOverHills(const GameCamera& camera);
    void Shake(GameCamera& camera);
    float rise = 0, riseSpeed = 0;  // degrees, above the angle that the player chose
    bool fixRotation = false, surfaceView = false;
};
