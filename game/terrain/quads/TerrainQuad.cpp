/*
 * Keeps one node of the tree and moves it between whole, splitting and split. CheckSplit walks
 * down the tree and hands requests to the build limiter, which calls StartSplit and, in later
 * updates, TryFinishSplit until the quarters are done. Until then ForEachShown still hands out the
 * quad itself. Distances count from the tree's lodViewPosition, while the view cone and the
 * horizon use the true viewPosition.
 */
#include "game/terrain/quads/TerrainQuad.h"

#include <algorithm>

#include "engine/math/Bounds.h"
#include "game/settings/DevToggles.h"
#include "game/terrain/quads/TerrainQuadTree.h"

namespace {
constexpr double mergeFarther = 1.02;  // or a trembling camera would split and merge without end
constexpr double leaveViewLater = 10 * degrees;

// Which quarter lies where along the face's two axes: (-, -), (+, -), (+, +), (-, +). So the numbers of quads agree
// with their places.
struct ChildSlots {
    PlaneAxis plane;
    PlaneSide direction;
    std::array<int, 4> slots;
};
constexpr ChildSlots allSlots[] = {
    {PlaneAxis::XPlane, PlaneSide::Front, {2, 0, 1, 3}}, {PlaneAxis::XPlane, PlaneSide::Back, {3, 1, 0, 2}},
    {PlaneAxis::YPlane, PlaneSide::Front, {1, 0, 2, 3}}, {PlaneAxis::YPlane, PlaneSide::Back, {3, 2, 0, 1}},
    {PlaneAxis::ZPlane, PlaneSide::Front, {3, 2, 0, 1}}, {PlaneAxis::ZPlane, PlaneSide::Back, {2, 3, 1, 0}},
};

Double3 WayToQuarter(const PlaneBase& face, int quarter) {
    for (const ChildSlots& known : allSlots) {
        if (known.plane != face.plane || known.direction != face.dir) continue;
        // The index found is the corner: for ZPlane Front {3, 2, 0, 1}, quarter 0 stands at index
        // 2, so a = 1, b = 1 and the way is {1, 1, 0}.
        const int corner = int(std::find(known.slots.begin(), known.slots.end(), quarter) - known.slots.begin());
        const double a = corner == 1 || corner == 2 ? 1 : -1, b = corner >= 2 ? 1 : -1;
        switch (face.plane) {
            case PlaneAxis::XPlane: return {0, a, b};
            case PlaneAxis::YPlane: return {a, 0, b};
            case PlaneAxis::ZPlane: return {a, b, 0};
        }
    }
    return {};
}
}

// In the initialisers `tree` is the parameter: the member is declared after `renderer` and isn't
// bound yet.
TerrainQuad::TerrainQuad(TerrainQuadTree& tree, const PlaneBase& face, const QuadCoords& place, std::uint64_t id,
                         int level)
    : id(id), level(level), place(place), renderer(tree.CreateQuadRenderer(level)), tree(tree), face(face) {
    renderer->BuildMeshDataAsync(this->place);
}

TerrainQuad::~TerrainQuad() {
    // Both lists hold bare pointers, so a quad has to leave them before it goes. The quarters are
    // destroyed after this body and do the same for themselves.
    tree.buildLimiter.Remove(*this);
    tree.quadsById.erase(id);
}

void TerrainQuad::ForEachShown(const std::function<void(TerrainQuad&)>& action) {
    if (!isSplit()) return action(*this);
    for (const auto& child : children) child->ForEachShown(action);
}

// Splitting and merging

double TerrainQuad::DistanceToView() const {
    const Bounds& box = renderer->bounds();
    const Double3& eye = tree.lodViewPosition;
    // How far a coordinate lies outside its span: for 10 to 20, 25 gives 5 and 15 gives 0.
    const auto beyond = [](double low, double high, double at) { return std::max({low - at, at - high, 0.0}); };
    return Double3(beyond(box.lowest.x, box.highest.x, eye.x), beyond(box.lowest.y, box.highest.y, eye.y),
                   beyond(box.lowest.z, box.highest.z, eye.z))
        .magnitude();
}

bool TerrainQuad::CheckSplit() {
    if (isSplitting() || hasFailed || level >= int(tree.splitDistances.size())) return false;
    const double distance = DistanceToView(), limit = tree.splitDistances[std::size_t(level)];
    // With a limit of 1000 it splits below 1000 but merges only above 1020; in between it stays as
    // it is.
    if (isSplit() && distance > limit * mergeFarther) return Merge(), true;
    if (!isSplit()) {
        // Urgency grows as the view comes nearer: limit 2000 at distance 500 gives 4. Inside the
        // box the distance is 0, so the floor of 1 prevents a division by zero.
        if (distance < limit) tree.buildLimiter.Add(*this, limit / std::max(distance, 1.0));
        return false;
    }
    bool merged = false;
    // `|=` doesn't stop at the first true, so all quarters are checked.
    for (const auto& child : children) merged |= child->CheckSplit();
    return merged;
}

std::unique_ptr<TerrainQuad> TerrainQuad::CreateChild(int quarter) const {
    QuadCoords part = place;
    part.size = place.size / 2;
    // The size is already halved here: from a quad of size 1, a quarter moves by 0.5 along both
    // axes of the face.
    part.trPosition += WayToQuarter(face, quarter) * part.size;
    return std::make_unique<TerrainQuad>(tree, face, part, CubeFaceAdjacency::ChildId(id, quarter), level + 1);
}

void TerrainQuad::StartSplit() {
    state = State::Splitting;
    for (int quarter = 0; quarter < 4; ++quarter) children[std::size_t(quarter)] = CreateChild(quarter);
}

bool TerrainQuad::TryFinishSplit() {
    using Build = IQuadRenderer::State;
    for (const auto& child : children)
        if (child->renderer->state() == Build::Building) return false;
    if (std::any_of(children.begin(), children.end(),
                    [](const auto& child) { return child->renderer->state() == Build::Failed; })) {
        // CheckSplit refuses from now on, or the same split would be asked for again in the next
        // frame.
        hasFailed = true;
        Merge();
        return true;
    }
    state = State::Split;
    // Quarters are listed only when all four are ready, so UpdateEdgeLods never fits a side to one
    // still being made. The split quad itself stays listed.
    for (const auto& child : children) tree.quadsById[child->id] = child.get();
    renderer->ReleaseObject();
    return true;
}

void TerrainQuad::Merge() {
    state = State::Whole;
    for (auto& child : children) child = nullptr;
}

// What is drawn

void TerrainQuad::UpdateEdgeLods() {
    EdgeLods found;
    for (int side = 0; side < 4; ++side) {
        std::uint64_t neighbour = CubeFaceAdjacency::NeighbourId(id, side);
        // Climbs from the neighbour of the same level to its parents until one is listed. Beside a
        // level 3 quad, a level 5 quad misses twice and gets 2 for that side. The level caps the
        // count at the root.
        for (; found[std::size_t(side)] < level && !tree.quadsById.contains(neighbour); ++found[std::size_t(side)])
            neighbour = CubeFaceAdjacency::ParentId(neighbour);
    }
    if (found == edgeLods) return;
    edgeLods = found;
    renderer->ApplyTriangles(found);
}

void TerrainQuad::UpdateShown() {
    isInView = !DevToggles::frustumCullCombinedMeshes || !tree.batcher.combineMeshes || IsInViewCone();
    renderer->SetShown(isInView && !IsBelowHorizon());
}

bool TerrainQuad::IsInViewCone() const {
    const Double3 way = renderer->bounds().centre() - tree.viewPosition;
    const double distance = way.magnitude(), radius = renderer->bounds().radius();
    // The second test also keeps radius / distance below 1, as asin needs.
    if (tree.viewAngle <= 0 || distance <= radius) return true;
    const double angle = std::acos(std::clamp(Double3::Dot(tree.viewDirection, way) / distance, -1.0, 1.0));
    // Measures to the near edge of the sphere round the box: 50 degrees off with a sphere of 5
    // gives 45. At a view angle of 40 such a quad doesn't enter, but one already in view stays
    // until 50.
    return angle - std::asin(radius / distance) < tree.viewAngle + (isInView ? leaveViewLater : 0);
}

bool TerrainQuad::IsBelowHorizon() const {
    const Double3 &eye = tree.viewPosition, &point = renderer->horizonPoint();
    const double radius = tree.hiddenRadius, r2 = radius * radius, away = Double3::Dot(eye, point);
    const double eye2 = Double3::Dot(eye, eye), point2 = Double3::Dot(point, point);
    // With the eye or the point inside the sphere there is no tangent to reckon with, and the root
    // below would be of a negative number.
    if (eye2 <= r2 || away >= r2 || point2 < r2) return false;
    // Hidden once the angle between both exceeds acos(r / eye) + acos(r / point), written without
    // any acos. With r = 1 and both at distance 2, the dot product must fall below 1 - 3 = -2,
    // which is beyond 120 degrees.
    return away < r2 - std::sqrt((eye2 - r2) * (point2 - r2));
}
