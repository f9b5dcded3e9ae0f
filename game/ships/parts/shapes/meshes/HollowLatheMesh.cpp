/*
 * Builds the wall between an inner and an outer outline, turned round the y axis through a full
 * circle or an arc. Directions spreads the steps evenly over it, and both results rest on that:
 * Cells makes a convex hull for each step of each band, DragMesh one closed surface.
 * GenerateCollider puts them on child objects and can be called again when the shape changes.
 */
#include "game/ships/parts/shapes/meshes/HollowLatheMesh.h"

#include <cmath>

#include "engine/graphics/MeshData.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/core/scene/SceneState.h"

// Rounds down, but the small addend lifts a float result such as 3.9999 to 4. An arc of 72 degrees
// with 12 radialSegments gives 2.4 and so 2 steps, each 36 degrees wide.
int HollowLatheMesh::StepCount() const { return int((endAngle - startAngle) / 360 * radialSegments + 1e-3f); }

std::vector<Vector2> HollowLatheMesh::Directions() const {
    std::vector<Vector2> directions;
    for (int i = 0; i <= StepCount(); ++i) {
        const double angle = (startAngle + (endAngle - startAngle) * i / StepCount() - 90) * degrees;
        directions.emplace_back(std::cos(angle), std::sin(angle));
    }
    return directions;
}

namespace {
Vector3 At(const Vector2& direction, float radius, float height) {
    return {direction.x * radius, height, direction.y * radius};
}
}

std::vector<Hull> HollowLatheMesh::Cells() const {
    const std::vector<Vector2> directions = Directions();
    std::vector<Hull> cells;
    cells.reserve(points.size() * directions.size());
    // A band needs two points: 3 points and 12 steps give 2 * 12 = 24 cells, a single point none.
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        for (std::size_t step = 0; step + 1 < directions.size(); ++step) {
            std::vector<Double3> corners;
            corners.reserve(8);
            for (const Point* point : {&points[i], &points[i + 1]})
                for (const Vector2& side : {directions[step], directions[step + 1]}) {
                    corners.emplace_back(At(side, point->radius_Inner, point->height_Inner));
                    corners.emplace_back(At(side, point->radius_Outer, point->height_Outer));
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
    void AddQuad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }
    std::uint32_t Inner(std::size_t point, int column) const { return Corner(point, 0, column); }
    std::uint32_t Outer(std::size_t point, int column) const { return Corner(point, 1, column); }

private:
    // At the tip of a nose many have no area.
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        const std::vector<Vector3>& at = data.positions;
        // The cross product is as long as twice the area. It reads the positions, so the corners
        // have to be added before the quads.
        if (glm::length(glm::cross(at[b] - at[a], at[c] - at[a])) > 1e-6f)
            data.subMeshes[0].insert(data.subMeshes[0].end(), {a, b, c});
    }
    std::uint32_t Corner(std::size_t point, std::uint32_t wall, int column) const {
        // Each point has a row of inner corners, then one of outer ones. With 12 columns, outer
        // column 12 of point 1 is (2 + 1) * 12 + 0 = 36: the remainder joins the last step of a
        // full circle to its first column.
        return (std::uint32_t(point) * 2 + wall) * columns + std::uint32_t(column) % columns;
    }
    const std::uint32_t columns;
};
}

MeshData HollowLatheMesh::DragMesh() const {
    const int steps = StepCount();
    const bool isFullCircle = endAngle - startAngle >= 360;
    Shell shell(isFullCircle ? steps : steps + 1);
    // Comes before Directions, which divides by the number of steps.
    if (points.size() < 2 || steps < 1) return shell.data;
    std::vector<Vector2> directions = Directions();
    // The last direction of a full circle repeats the first, and a row has to be exactly as long
    // as the shell has columns.
    if (isFullCircle) directions.pop_back();
    for (const Point& point : points) {
        for (const Vector2& side : directions) shell.AddCorner(At(side, point.radius_Inner, point.height_Inner));
        for (const Vector2& side : directions) shell.AddCorner(At(side, point.radius_Outer, point.height_Outer));
    }

    const std::size_t last = points.size() - 1;
    for (int i = 0; i < steps; ++i) {
        for (std::size_t p = 0; p < last; ++p) {
            shell.AddQuad(shell.Outer(p, i), shell.Outer(p + 1, i), shell.Outer(p + 1, i + 1), shell.Outer(p, i + 1));
            // The columns run the other way than outside, so that this wall faces the axis.
            shell.AddQuad(shell.Inner(p, i + 1), shell.Inner(p + 1, i + 1), shell.Inner(p + 1, i), shell.Inner(p, i));
        }
        shell.AddQuad(shell.Inner(0, i), shell.Outer(0, i), shell.Outer(0, i + 1), shell.Inner(0, i + 1));
        shell.AddQuad(shell.Outer(last, i), shell.Inner(last, i), shell.Inner(last, i + 1), shell.Outer(last, i + 1));
    }
    // An arc needs two cut faces, or the surface would be open at its ends; a full circle has no
    // ends.
    if (!isFullCircle)
        for (std::size_t p = 0; p < last; ++p) {
            shell.AddQuad(shell.Outer(p, 0), shell.Inner(p, 0), shell.Inner(p + 1, 0), shell.Outer(p + 1, 0));
            shell.AddQuad(shell.Inner(p, steps), shell.Outer(p, steps), shell.Outer(p + 1, steps),
                          shell.Inner(p + 1, steps));
        }
    return shell.data;
}

void HollowLatheMesh::GenerateCollider(SceneObject& object) const {
    SceneObject* known = object.FindChild("Convex");
    SceneObject& holder = known ? *known : object.AddChild("Convex");
    const std::vector<Hull> cells = Cells();
    std::vector<ConvexCollider*> colliders = holder.GetAll<ConvexCollider>();
    // Colliders from an earlier call are used again in order: with 24 cells and 36 colliders, 24
    // get new hulls and 12 are destroyed below.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (i < colliders.size()) {
            colliders[i]->hull = cells[i];
            colliders[i]->Reshape();
        } else {
            holder.Add<ConvexCollider>([&](ConvexCollider& cell) { cell.hull = cells[i]; });
        }
    }
    for (std::size_t i = cells.size(); i < colliders.size(); ++i) colliders[i]->DestroyNow();

    // Goes even where no new one follows, so that no outdated shell remains.
    if (SceneObject* old = object.FindChild("Drag")) old->DestroyNow();
    if (SceneState::IsBuildScene() || cells.empty()) return;
    object.AddChild("Drag").Add<MeshCollider>(
        [&](MeshCollider& shell) { shell.mesh = std::make_shared<MeshData>(DragMesh()); });
}
