// How much wind a part catches, and where. Every part has exactly one module for it.
#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "game/ships/aero/DragGraph.h"
#include "game/ships/aero/PartColliderUtility.h"

class DragModule : public Component {
public:
    // The part's own, whether it came with the template or later. None, and a message, when there isn't just one.
    static DragModule* Of(const Part& part);

    virtual void InitializeDrag(const std::vector<ColliderMesh>& meshes) = 0;
    virtual DragSample GetDrag(const Vector3& flow) const = 0;  // both in the world
    // Adds its faces as they lie in that space, if none of them can move there.
    virtual bool AddFixedFaces(const Transform&, std::vector<Face>&) const { return false; }
    virtual std::vector<Double3> Outline() const = 0;  // points in the world with the whole shape between them
};

// By its colliders
class MeshDragModule final : public DragModule {
public:
    void InitializeDrag(const std::vector<ColliderMesh>& meshes) override;
    DragSample GetDrag(const Vector3& flow) const override;
    bool AddFixedFaces(const Transform& space, std::vector<Face>& faces) const override;
    std::vector<Double3> Outline() const override;

    void TestDragSetup();  // as if its part had just been made
    static void TestSetupDrag(const std::function<void(const std::string&)>& report, const Part& part);

    struct DragMesh {
        Ref<SceneObject> holder;  // its space is that of the faces
        bool isActive = false;    // when it was built
        std::vector<Face> faces;
        std::shared_ptr<const MeshData> mesh;
    };
    std::vector<DragMesh> dragMeshes;
};

// By a profile that grows, turned around the part's upright axis
class ProfileDragModule final : public DragModule {
public:
    using Point = ProfilePoint;
    std::vector<Point> points{{1, 0}, {1, 1}};  // the lowest first
    void SetPoints(std::vector<Point> points);

    void InitializeDrag(const std::vector<ColliderMesh>&) override { isStale = true; }
    DragSample GetDrag(const Vector3& flow) const override;
    std::vector<Double3> Outline() const override;

    FIELDS(ProfileDragModule, points)

private:
    void RebuildDrag() const;
    mutable bool isStale = true;  // worked out when it is first asked for: the building bay never does
    mutable DragGraph graph;      // of the sides
    mutable Face bottomFace, topFace;
};
