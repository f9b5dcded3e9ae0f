/*
 * Turns a mesh, scaled and shifted, into a triangle shape for Bullet, and shares one such shape
 * among colliders with the same mesh, scale and centre. The constructor fills `corners` and
 * `triangles` first, because the Bullet objects built afterwards only point into them.
 */
#include "engine/physics/contacts/GroundShape.h"

#include <map>

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

GroundShape::GroundShape(const Solid& solid)
    : source(solid.surface), scale(solid.surfaceScale), centre(solid.surfaceCentre) {
    AddTriangles(solid);
    if (triangles.empty()) return;
    btIndexedMesh mesh;
    mesh.m_numTriangles = int(triangles.size() / 3);
    mesh.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(triangles.data());
    mesh.m_triangleIndexStride = 3 * sizeof(int);
    mesh.m_numVertices = int(corners.size());
    mesh.m_vertexBase = reinterpret_cast<const unsigned char*>(corners.data());
    mesh.m_vertexStride = sizeof(btVector3);
    mesh.m_vertexType = PHY_DOUBLE;
    list.addIndexedMesh(mesh, PHY_INTEGER);
    surface = std::make_unique<btBvhTriangleMeshShape>(&list, true);
    surface->setMargin(0);
    // This also attaches the edge data to the shape, so `edges` has to live as long as `surface`.
    // Being declared last, `surface` is destroyed first.
    btGenerateInternalEdgeInfo(surface.get(), &edges);
}

GroundShape::GroundShape(std::shared_ptr<const MeshData> mesh) : GroundShape(Solid{.surface = std::move(mesh)}) {}

std::shared_ptr<const GroundShape> GroundShape::For(const Solid& solid) {
    static auto& all = *new std::multimap<const MeshData*, std::weak_ptr<const GroundShape>>;  // outlives every scene
    const auto [first, last] = all.equal_range(solid.surface.get());
    for (auto one = first; one != last; ++one)
        if (auto known = one->second.lock();
            IsSameSize(solid.surfaceScale, known->scale) && IsSameSize(solid.surfaceCentre, known->centre))
            return known;
    // The entry goes in empty so that the deleter can hold its iterator, which stays valid in a
    // multimap while other entries come and go.
    const auto place = all.emplace(solid.surface.get(), std::weak_ptr<const GroundShape>());
    const std::shared_ptr<const GroundShape> made(new GroundShape(solid), [place](const GroundShape* gone) {
        all.erase(place);
        delete gone;
    });
    place->second = made;
    return made;
}

btVector3 GroundShape::NormalOf(int triangle) const {
    const auto corner = [&](int i) { return corners[triangles[3 * triangle + i]]; };
    return (corner(1) - corner(0)).cross(corner(2) - corner(0)).normalized();
}

void GroundShape::AddTriangles(const Solid& solid) {
    const Double3& scale = solid.surfaceScale;
    // A negative product turns the triangles inside out. With scale (-1, 1, 1) the corners (0, 0,
    // 0), (1, 0, 0), (0, 1, 0) would give the normal -z instead of +z; swapping the last two
    // restores it.
    const bool mirrored = scale.x * scale.y * scale.z < 0;
    corners.reserve(solid.surface->positions.size());
    for (const Vector3& corner : solid.surface->positions)
        corners.push_back(ToBullet(Scale(scale, Double3(corner)) + solid.surfaceCentre));
    for (const auto& list : solid.surface->subMeshes)
        for (std::size_t i = 0; i + 2 < list.size(); i += 3) {
            const int a = int(list[i]), b = int(list[i + 1]), c = int(list[i + 2]);
            if (mirrored) triangles.insert(triangles.end(), {a, c, b});
            else triangles.insert(triangles.end(), {a, b, c});
        }
}
