/*
 * Builds colliders for a hollow body turned about the upright axis, from a profile of inner and
 * outer points. GenerateCollider fills it with the convex blocks from Cells and, outside the
 * building bay, adds a closed shell from DragMesh. Both take their corners from At and their
 * number of steps from StepCount, so blocks and shell have the same outline.
 */
#include "game/parts/shapes/HollowLatheMesh.h"

#include <cmath>

#include "engine/graphics/MeshData.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/core/scene/SceneState.h"

// Rounds down, with a little added so that 7.9999 from float arithmetic still makes 8. With 24
// segments, 100 degrees give 6 steps.
int HollowLatheMesh::StepCount() const { return int((endAngle - startAngle) / 360 * radialSegments + 1e-3f); }

Vector3 HollowLatheMesh::At(float radius, float height, float step) const {
    // The steps are stretched over the whole angle, so the last one ends at endAngle: 100 degrees
    // in 6 steps are 16.7 each. Angle 0 points along minus z. StepCount must not be 0 here.
    const double angle = (startAngle + (endAngle - startAngle) * step / StepCount() - 90) * degrees;
    return {std::cos(angle) * radius, height, std::sin(angle) * radius};
}

std::vector<Hull> HollowLatheMesh::Cells() const {
    std::vector<Hull> cells;
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        for (int step = 0; step < StepCount(); ++step) {
            // Eight corners for each block: inner and outer, at two profile points and two angles.
            // Single blocks keep the middle hollow, which one convex hull round the whole would
            // fill.
            std::vector<Double3> corners;
            for (const Point& point : {points[i], points[i + 1]})
                for (const int side : {step, step + 1}) {
                    corners.emplace_back(At(point.radius_Inner, point.height_Inner, float(side)));
                    corners.emplace_back(At(point.radius_Outer, point.height_Outer, float(side)));
                }
            cells.emplace_back(std::move(corners));
        }
    return cells;
}

namespace {
class Shell {
public:
    explicit Shell(int columns) : columns(std::uint32_t(columns)) { data.subMeshes.emplace_back(); }
    MeshData data;

    void AddCorner(const Vector3& position) { data.positions.push_back(position); }
    std::uint32_t Inner(std::size_t point, int column) const { return Corner(point, 0, column); }
    std::uint32_t Outer(std::size_t point, int column) const { return Corner(point, 1, column); }

private:
    std::uint32_t Corner(std::size_t point, std::uint32_t wall, int column) const {
        // Corners lie by point, then inner before outer, then column; DragMesh must add them in
        // this order. The remainder closes a full ring: with 8 columns, column 8 of point 1's
        // outer wall is (2 + 1) * 8 + 0 = 24, the same as its column 0.
        return (std::uint32_t(point) * 2 + wall) * columns + std::uint32_t(column) % columns;
    }
    const std::uint32_t columns;
};
}

MeshData HollowLatheMesh::DragMesh() const {
    const int steps = StepCount();
    const bool isFullCircle = endAngle - startAngle >= 360;
    Shell shell(isFullCircle ? steps : steps + 1);
    // Has to return before the first index is taken: a full circle without steps has no columns to
    // divide by, and last would wrap round without points.
    if (points.size() < 2 || steps < 1) return shell.data;
    for (const Point& point : points)
        for (const bool outer : {false, true})
            for (int i = 0; i < (isFullCircle ? steps : steps + 1); ++i)
                shell.AddCorner(outer ? At(point.radius_Outer, point.height_Outer, float(i))
                                      : At(point.radius_Inner, point.height_Inner, float(i)));

    const std::size_t last = points.size() - 1;
    for (int i = 0; i < steps; ++i) {
        for (std::size_t p = 0; p < last; ++p) {
            shell.data.AddQuad(0, shell.Outer(p, i), shell.Outer(p + 1, i), shell.Outer(p + 1, i + 1),
                               shell.Outer(p, i + 1));
            // The same corners in reverse order, so that the inner wall faces the hollow while the
            // outer one faces away from it.
            shell.data.AddQuad(0, shell.Inner(p, i + 1), shell.Inner(p + 1, i + 1), shell.Inner(p + 1, i),
                               shell.Inner(p, i));
        }
        // These two rings close the gap between the walls at the first and the last profile point.
        shell.data.AddQuad(0, shell.Inner(0, i), shell.Outer(0, i), shell.Outer(0, i + 1), shell.Inner(0, i + 1));
        shell.data.AddQuad(0, shell.Outer(last, i), shell.Inner(last, i), shell.Inner(last, i + 1),
                           shell.Outer(last, i + 1));
    }
    // A slice has two cut ends, which need walls of their own for the shell to be closed.
    if (!isFullCircle)
        for (std::size_t p = 0; p < last; ++p) {
            shell.data.AddQuad(0, shell.Outer(p, 0), shell.Inner(p, 0), shell.Inner(p + 1, 0), shell.Outer(p + 1, 0));
            shell.data.AddQuad(0, shell.Inner(p, steps), shell.Outer(p, steps), shell.Outer(p + 1, steps),
                               shell.Inner(p + 1, steps));
        }
    return shell.data;
}

void HollowLatheMesh::GenerateCollider(SceneObject& object) const {
    SceneObject* known = object.FindChild("Convex");
    SceneObject& holder = known ? *known : object.AddChild("Convex");
    const std::vector<Hull> cells = Cells();
    std::vector<ConvexCollider*> colliders = holder.GetAll<ConvexCollider>();
    // Existing colliders are reshaped before new ones are added. Going from 32 cells to 24 refills
    // 24 and destroys the other 8.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (i < colliders.size()) {
            colliders[i]->hull = cells[i];
            colliders[i]->Reshape();
        } else {
            holder.Add<ConvexCollider>([&](ConvexCollider& cell) { cell.hull = cells[i]; });
        }
    }
    for (std::size_t i = cells.size(); i < colliders.size(); ++i) colliders[i]->DestroyNow();

    // Removed before the return below, so that no old shell stays in the building bay or when
    // there are no cells.
    if (SceneObject* old = object.FindChild("Drag")) old->DestroyNow();
    if (SceneState::IsBuildScene() || cells.empty()) return;
    object.AddChild("Drag").Add<MeshCollider>(
        [&](MeshCollider& shell) { shell.mesh = std::make_shared<MeshData>(DragMesh()); });
}
