/*
 * Runs a quad's life: it splits into four quarters near the view, merges again farther off, and
 * hides behind the horizon. CheckSplit hands a whole quad to the build limiter, which calls
 * StartSplit and, once the quarters' meshes are done, FinishSplit; until then the parent stays
 * drawn. Merge leads back from either state. The checks return signed distances that tell the
 * tree's queues how far the view may move before an answer can change. The tree's queues and id
 * map hold plain pointers, so a quad takes itself out when destroyed.
 */
#include "game/space/terrain/quads/TerrainQuad.h"

#include <algorithm>

#include "engine/math/Bounds.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/tools/settings/DevToggles.h"

namespace {
constexpr double mergeFarther = 1.02;  // or a trembling camera would split and merge without end
constexpr double leaveViewLater = 10 * degrees;
constexpr double cloudShadowsFrom = 500;  // metres from the eye: see CloudShadow.glsl

// Which quarter lies where along the face's two axes: (-, -), (+, -), (+, +), (-, +). So the numbers of quads agree
// with their places.
struct ChildSlots {
    PlaneAxis plane;
    PlaneSide direction;
    // Indexed by corner, in the order given above; the value is the quarter's number.
    std::array<int, 4> slots;
};
constexpr ChildSlots allSlots[] = {
    {PlaneAxis::XPlane, PlaneSide::Front, {2, 0, 1, 3}}, {PlaneAxis::XPlane, PlaneSide::Back, {3, 1, 0, 2}},
    {PlaneAxis::YPlane, PlaneSide::Front, {1, 0, 2, 3}}, {PlaneAxis::YPlane, PlaneSide::Back, {3, 2, 0, 1}},
    {PlaneAxis::ZPlane, PlaneSide::Front, {3, 2, 0, 1}}, {PlaneAxis::ZPlane, PlaneSide::Back, {2, 3, 1, 0}},
};

// Looks up the corner that holds the quarter and gives its signs along the face's two axes. On the
// front X face quarter 0 is at index 1, so the way is (0, 1, -1). A face that isn't in the table
// gives no way at all.
Double3 WayToQuarter(const PlaneBase& face, int quarter) {
    for (const ChildSlots& known : allSlots) {
        if (known.plane != face.plane || known.direction != face.dir) continue;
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

std::array<std::uint64_t, 4> NeighboursOf(std::uint64_t id) {
    const auto at = [id](int side) { return CubeFaceAdjacency::NeighbourId(id, side); };
    return {at(0), at(1), at(2), at(3)};
}
}

TerrainQuad::TerrainQuad(TerrainQuadTree& tree, const PlaneBase& face, const QuadCoords& place, std::uint64_t id,
                         int level)
    : id(id),
      level(level),
      place(place),
      renderer(tree.CreateQuadRenderer(level)),
      tree(tree),
      face(face),
      neighbourIds(NeighboursOf(id)) {
    // Building starts here, so creating a quarter is enough to set its mesh going. The member is
    // passed because it lives as long as the quad, while CreateChild's argument is a local.
    renderer->BuildMeshDataAsync(this->place);
}

TerrainQuad::~TerrainQuad() {
    tree.buildLimiter.Remove(*this);
    tree.splitQueue.Remove(*this);
    tree.horizonQueue.Remove(*this);
    tree.quadsById.erase(id);
}

void TerrainQuad::ForEachShown(const std::function<void(TerrainQuad&)>& action) {
    // A quad that is still splitting passes itself, as its quarters aren't ready to stand in for
    // it.
    if (!isSplit()) return action(*this);
    for (const auto& child : children) child->ForEachShown(action);
}

// Splitting and merging

double TerrainQuad::DistanceToView() const {
    const Bounds& box = renderer->bounds();
    const Double3& eye = tree.lodViewPosition;
    // Zero between the box's bounds, else the gap on that axis: for 10 to 20, an eye at 4 gives 6
    // and one at 15 gives 0. Inside the box the whole distance is 0.
    const auto beyond = [](double low, double high, double at) { return std::max({low - at, at - high, 0.0}); };
    return Double3(beyond(box.lowest.x, box.highest.x, eye.x), beyond(box.lowest.y, box.highest.y, eye.y),
                   beyond(box.lowest.z, box.highest.z, eye.z))
        .magnitude();
}

// Negative once the quad should change its state. With a limit of 1000, a whole quad at 1200 has
// 200 left and splits below 1000; one that is split or splitting merges beyond 1020.
double TerrainQuad::DistanceToSplitThreshold() const {
    // Infinity keeps the quad out of the split queue for good: after a failed split, or at the
    // finest level, which has no split distance.
    if (hasFailed || level >= int(tree.splitDistances.size())) return std::numeric_limits<double>::infinity();
    const double distance = DistanceToView(), limit = tree.splitDistances[std::size_t(level)];
    return state == State::Whole ? distance - limit : limit * mergeFarther - distance;
}

double TerrainQuad::SplitDistance() const { return tree.splitDistances[std::size_t(level)]; }
// A limit of 1000 seen from 500 gives 2. The floor of 1 m avoids dividing by zero when the eye is
// inside the box.
double TerrainQuad::SplitUrgency() const { return SplitDistance() / std::max(DistanceToView(), 1.0); }

void TerrainQuad::CheckSplit() {
    if (DistanceToSplitThreshold() >= 0) return tree.splitQueue.Schedule(*this);
    if (state == State::Whole) return tree.buildLimiter.Add(*this);
    // Must come before Merge: the limiter would otherwise ask for the state of quarters that are
    // gone.
    if (isSplitting()) tree.buildLimiter.Remove(*this);
    Merge();
}

std::unique_ptr<TerrainQuad> TerrainQuad::CreateChild(int quarter) const {
    QuadCoords part = place;
    part.size = place.size / 2;
    // A parent of size 1 has quarters of size 0.5, their middles 0.5 away along both axes. Halving
    // loses no bits, which keeps shared corners exact.
    part.trPosition += WayToQuarter(face, quarter) * part.size;
    return std::make_unique<TerrainQuad>(tree, face, part, CubeFaceAdjacency::ChildId(id, quarter), level + 1);
}

void TerrainQuad::StartSplit() {
    state = State::Splitting;
    for (int quarter = 0; quarter < 4; ++quarter) children[std::size_t(quarter)] = CreateChild(quarter);
    // The state has changed, so the threshold is now the one for merging: if the view leaves
    // before the quarters are built, CheckSplit calls the split off.
    tree.splitQueue.Schedule(*this);
}

bool TerrainQuad::HasBuiltQuarters() const {
    // Failed quarters count as done, or the split would hold its place in the limiter without end.
    return std::ranges::none_of(
        children, [](const auto& child) { return child->renderer->state() == IQuadRenderer::State::Building; });
}

void TerrainQuad::FinishSplit() {
    // One failed quarter undoes the whole split. The flag is set before Merge, whose scheduling
    // then sees an infinite distance and doesn't try again.
    hasFailed = std::ranges::any_of(
        children, [](const auto& child) { return child->renderer->state() == IQuadRenderer::State::Failed; });
    if (hasFailed) return Merge();
    state = State::Split;
    for (const auto& child : children) {
        // Only now can neighbours find the quarters; while they were being built, the coarser
        // parent was what lay there.
        tree.quadsById[child->id] = child.get();
        child->Appear();
    }
    // Without this a later horizon check could show the parent again over its quarters. Clearing
    // isDrawn makes UpdateShown call SetShown anew after a merge.
    tree.horizonQueue.Remove(*this);
    renderer->ReleaseObject();
    isDrawn = false;
}

void TerrainQuad::Merge() {
    state = State::Whole;
    // Destroys everything below as well, and each quad leaves the queues and the id map in its
    // destructor. The state is set first because Appear schedules by it.
    for (auto& child : children) child = nullptr;
    Appear();
}

// What is drawn

void TerrainQuad::Appear() {
    tree.hasChanged = true;
    tree.splitQueue.Schedule(*this);
    tree.horizonQueue.CheckNow(*this);
}

void TerrainQuad::UpdateEdgeLods() {
    EdgeLods found;
    // Climbs from the same-sized neighbour to its parents until one is in the map: if only the
    // grandparent is there, the side gets 2. A neighbour that has split stays in the map, so finer
    // ones give 0.
    for (std::size_t side = 0; side < 4; ++side)
        for (std::uint64_t neighbour = neighbourIds[side]; found[side] < level && !tree.quadsById.contains(neighbour);
             ++found[side])
            neighbour = CubeFaceAdjacency::ParentId(neighbour);
    if (found == edgeLods) return;
    edgeLods = found;
    renderer->ApplyTriangles(found);
}

void TerrainQuad::UpdateShown() {
    // Without both switches each quad counts as in view and only the horizon hides it.
    isInView = !DevToggles::frustumCullCombinedMeshes || !tree.batcher.combineMeshes || IsInViewCone();
    const bool shown = isInView && HeightOverHorizon() >= 0;
    if (shown != isDrawn) renderer->SetShown(isDrawn = shown);
}

bool TerrainQuad::IsInViewCone() const {
    const Double3 way = renderer->bounds().centre() - tree.viewPosition;
    const double distance = way.magnitude(), radius = renderer->bounds().radius();
    // Inside the sphere around the box the quad is taken as seen; this also keeps the division and
    // the asin below in range.
    if (tree.viewAngle <= 0 || distance <= radius) return true;
    const double angle = std::acos(std::clamp(Double3::Dot(tree.viewDirection, way) / distance, -1.0, 1.0));
    // The sphere's own angular radius is taken off: radius 100 at distance 200 spans 30 degrees,
    // so a centre 60 degrees off is seen with a viewAngle of 35. A quad in view leaves only 10
    // degrees later, so small turns don't make it flicker.
    return angle - std::asin(radius / distance) < tree.viewAngle + (isInView ? leaveViewLater : 0);
}

// Unseen is whatever lies behind the planet in the cone that touches it all around and ends in the horizon point. So
// the view sees the quad on its own side of the cone's wall, before the circle where that touches, and underground.
// Each of these is the distance from a surface: it changes by no more than the view moves.
double TerrainQuad::HeightOverHorizon() const {
    const Double3 &eye = tree.viewPosition, &point = renderer->horizonPoint();
    // Length is at least the radius, so the cosine can't pass 1 and the root below stays real.
    const double radius = tree.hiddenRadius, length = std::max(point.magnitude(), radius), cosine = radius / length;
    const double along = Double3::Dot(eye, point) / length, aside = Double3::Cross(eye, point).magnitude() / length;
    const double overWall = along * cosine + aside * std::sqrt(1 - cosine * cosine) - radius;
    // The largest of the three wins, as being past one surface is enough to see the quad. With
    // radius 1000 and the point at 2000, an eye at 3000 on the opposite side gets -2500, -3500 and
    // -2000: hidden, with 2000 to go.
    return std::max({overWall, along - radius * cosine, radius - eye.magnitude()});
}

double TerrainQuad::DistanceToCloudShadows() const {
    const Bounds& box = renderer->bounds();
    const Double3 aside = tree.viewPosition - box.centre(), half = box.size() * 0.5;
    // The box's corner farthest from the eye, so the result turns negative as soon as part of the
    // box lies beyond 500 m. An eye 300 m from the centre along x, with a half width of 100 there
    // and no other extent, leaves 100.
    const Double3 farthest(std::abs(aside.x) + half.x, std::abs(aside.y) + half.y, std::abs(aside.z) + half.z);
    return cloudShadowsFrom - farthest.magnitude();
}

void TerrainQuad::CheckHorizon() {
    renderer->SetUnderClouds(DistanceToCloudShadows() < 0);
    UpdateShown();
    // Queued again even when hidden, since the view may yet bring it over the horizon.
    tree.horizonQueue.Schedule(*this);
}
