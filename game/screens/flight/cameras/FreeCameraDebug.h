// The developer's camera: flown freely, or around the whole planet, without any vessel. Only in development mode.
//
//   T                   next mode
//   Q, E                slower, faster
//   W A S D, up, down   fly
//   M, N, J, L          glide nearer, away and around, for films
//   O or P              read the planets' files again
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Location.h"

class FreeCameraDebug : public Component {
public:
    static inline Ref<FreeCameraDebug> main;  // of the flight
    FreeCameraDebug() { main = this; }

    enum ViewMode { Default, FreeCameraMode, GlobePlanetViewMode };
    ViewMode viewMode = Default;
    static bool IsOn() { return main && main->viewMode != Default; }
    void SetViewMode(ViewMode mode, bool showMsg);
    static void ResetViewMode();  // back to whoever is flown

    // Every frame, before the world moves
    void Debug_Inputs();
    void Debug_CinematicShotsUpdate();
    void ApplyFreeView(Location& view);  // in its own modes it moves the view

    void LoadViewMode();  // as it was before the planets were read again

private:
    void ApplyPlanetChanges();
    void ChangeSpeed(int by);
    void FlyFreely(Location& view) const;
    void CircleAround(Location& view);

    int moveSpeed = 4;             // 1 to 10; each step is four times as fast
    double viewDistance = 0;       // metres from the planet's centre
    bool useAcceleration = true;   // films begin gently
    double cinematicHoldTime = 0;  // seconds
};
