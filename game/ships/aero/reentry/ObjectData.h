// One ship in this frame's hot or thick air: its outlines against the wind, and its place in the atlas.
// Metres in the world unless a name says otherwise.
#pragma once

#include <glm/vec4.hpp>

#include "engine/math/Rotation.h"
#include "engine/scene/Ref.h"

class Part;
class Player;
struct ReentryCollider;

// The card reads both as they stand here.
struct OutlinePoint {
    Vector3 position{0};
    Vector3 sideDirection{0};  // outwards, square to the wind
    Vector3 offset{0};         // the skin's normal, a little shortened
    float distance = 0;        // along the ring
    float randomScale = 0;     // about 1; keeps sheets from looking turned on a lathe
};
struct MeshPoint {
    Vector3 position{0};
    Vector2 uv{0};
    Vector3 offset{0};
    Vector3 depthUv{0};  // in the atlas: where, and how deep
};
static_assert(sizeof(OutlinePoint) == 44 && sizeof(MeshPoint) == 44);

struct ObjectData {
    Player* player = nullptr;       // for this frame
    Vector3 airstreamDirection{0};  // the way it flies through the air
    float shockOpacity = 0, reentryOpacity = 0;

    struct Collider {
        Part* part;  // none: an astronaut, who wears no heat away
        const ReentryCollider* shape;
    };
    std::vector<Collider> colliders;  // those that the wind can meet

    // From the atlas, see AeroManager.h
    Matrix4 aeroMatrix{1}, uvMatrix{1};
    glm::vec4 depthUvRect{0};

    using Ring = std::vector<OutlinePoint>;  // the last point is the first again
    std::vector<Ring> outlines;
    std::vector<OutlinePoint> surfaceVertices;  // of the faces in the wind; in the heat only
    std::vector<int> surfaceIndices;

    // Faces within so many degrees of the wind count as facing it.
    void CollectPoints(const ReentryCollider& collider, float angleThreshold, bool withSurface);
};
