// The solid ground of the planet in view, in pieces of some 150 metres. There are as many as somebody stands or flies
// over; they are made on other threads before anybody gets there.
#pragma once

#include "engine/math/Double3.h"
#include "game/space/terrain/grid/QuadID.h"

class Planet;
class Component;

struct TerrainColliderManager {
    // Places on the planet, in the frame of the view: every physics step, with what surrounds the object.
    static void UpdateCollider(const Component& under, const Double3& from, const Double3& to);
    static void UpdatePlanet(Planet& planet);  // the ground is that of this one from now on: all pieces go
    static void Position();                    // the view has moved, perhaps to another planet

    // Each Activate needs a Deactivate. False: the planet has no ground yet; ask again.
    static bool ActivateCollidersForQuad(const QuadID& id);
    static void DeactivateCollidersForQuad(const QuadID& id);
    static void Prepare(const QuadID& id);  // somebody will need it soon

    static const Planet* planet();  // none: there is nothing to stand on yet
    static int quadCount();         // along each edge of a face
    static int generation();        // rises when all pieces go, whoever they belonged to

    static inline int builtWithinStep = 0;  // pieces that came too late for the other threads
    static int Count();
};
