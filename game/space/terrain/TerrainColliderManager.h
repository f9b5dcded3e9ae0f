// The solid ground of the planet in view, in pieces of some 150 metres. There are as many as somebody stands or flies
// over; they are made on other threads before anybody gets there. Its own object stands in the middle of the planet.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "game/space/terrain/grid/QuadID.h"

class GroundPiece;
class HeightSampler;
class MeshCollider;
class Planet;

class TerrainColliderManager : public Component {
public:
    static inline Ref<TerrainColliderManager> main;  // of the scene; none: there is no ground but what stands there
    TerrainColliderManager() { main = this; }

    // Places on the planet, in the frame of the view: every physics step, with what surrounds the object.
    static void UpdateCollider(const Component& under, const Double3& from, const Double3& to);
    void UpdatePlanet(Planet& planet);  // the ground is that of this one from now on: all pieces go
    void Position();                    // the view has moved, perhaps to another planet

    // Each Activate needs a Deactivate. False: the planet has no ground yet; ask again.
    bool ActivateCollidersForQuad(const QuadID& id);
    void DeactivateCollidersForQuad(const QuadID& id);
    void Prepare(const QuadID& id);  // somebody will need it soon

    const Planet& planet() const { return *ofPlanet; }
    int quadCount() const { return piecesAcross; }   // along each edge of a face
    int generation() const { return timesCleared; }  // rises when all pieces go, whoever they belonged to

    static inline int builtWithinStep = 0;  // pieces that came too late for the other threads
    int Count() const;

private:
    struct Quad {
        int ownerCount = 0;
        std::shared_ptr<GroundPiece> piece;
        Ref<MeshCollider> collider;
        double lastWanted = 0;
    };
    std::shared_ptr<const HeightSampler> Heights();
    Quad& Wanted(const QuadID& id);
    MeshCollider& TakeCollider();
    void Release(Quad& quad);

    Ref<Planet> ofPlanet;
    int piecesAcross = 0, timesCleared = 0;
    std::unordered_map<QuadID, Quad> quads;
    double nextTidying = 0;  // when pieces that nobody came for go
    std::vector<Ref<MeshCollider>> pool;
    std::shared_ptr<const HeightSampler> smooth;  // for a planet without maps: as high everywhere as below the view
};
