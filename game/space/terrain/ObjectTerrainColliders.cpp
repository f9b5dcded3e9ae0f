/*
 * Turns the box around an object into a range of cells on each of the six faces, and claims or
 * releases ground pieces at the manager as those ranges change. UpdateCollider first looks ahead
 * along the object's way, so that pieces can be made before they are needed, then brings held up
 * to date face by face. What held says must match the claims that the manager counts; generation
 * tells when the manager has dropped them by itself.
 */
#include "game/space/terrain/ObjectTerrainColliders.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/TerrainColliderManager.h"

COMPONENT(ObjectTerrainColliders)

namespace {
constexpr int stepsBetweenLooks = 25;  // ahead
constexpr double lookAhead = 3;        // seconds

constexpr int mostAcross = 10;  // pieces of a face under one box, each way

// Of too many, those nearest to the middle
void Limit(int& from, int& to, int middle) {
    // Both ends count, so a difference of 9 is 10 pieces and stays. From 0 to 20 with the middle
    // at 15 becomes 10 to 19; with the middle at 4 it becomes 0 to 9.
    if (to - from < mostAcross) return;
    from = std::clamp(middle - mostAcross / 2, from, to - mostAcross + 1);
    to = from + mostAcross - 1;
}

std::array<Double3, 8> CornersOf(const Double3& min, const Double3& max) {
    std::array<Double3, 8> corners;
    for (int i = 0; i < 8; ++i) corners[i] = {i & 4 ? max.x : min.x, i & 2 ? max.y : min.y, i & 1 ? max.z : min.z};
    return corners;
}

bool IsWithinReach(const Planet& planet, const Double3& min, const Double3& max) {
    // Axis by axis, this finds the box's nearest point to the planet's middle: from -5 to 20 it is
    // 0, from 30 to 50 it is 30.
    const auto nearest = [](double a, double b) { return a * b < 0 ? 0 : std::min(std::abs(a), std::abs(b)); };
    const Double3 point(nearest(min.x, max.x), nearest(min.y, max.y), nearest(min.z, max.z));
    return point.IsShorterThan(planet.radius + (planet.heightGenerator ? planet.heightGenerator->maxTerrainHeight : 0));
}
}

ObjectTerrainColliders::Cells ObjectTerrainColliders::CellsUnder(const PlaneBase& face,
                                                                 const std::array<Double3, 8>& corners, int quadCount) {
    // A face covers what lies within some 55 degrees of its middle.
    if (Double3::Dot(corners[0], face.yDir) < 0.5 * corners[0].magnitude()) return {};
    // These start outside -1 to 1: if no corner lies on this side, left stays 2 and the answer is
    // no cells.
    double left = 2, right = -2, low = 2, high = -2;
    for (const Double3& corner : corners) {
        const Double3 p = face.ToPlaneSpace(corner);
        if (p.y <= 0) continue;  // on the other side of the planet
        left = std::min(left, p.x / p.y), right = std::max(right, p.x / p.y);
        low = std::min(low, p.z / p.y), high = std::max(high, p.z / p.y);
    }
    if (left > 1 || right < -1 || low > 1 || high < -1 || left > right) return {};
    // What lies beyond its edge belongs to the next face.
    const auto cell = [quadCount](double at) {
        // With 100 cells, 0 falls into cell 50; 1 would give 100 and is held at 99.
        return std::clamp(int((std::clamp(at, -1.0, 1.0) + 1) * 0.5 * quadCount), 0, quadCount - 1);
    };
    Cells cells{cell(left), cell(low), cell(right), cell(high)};
    const Double3 middle = face.ToPlaneSpace((corners.front() + corners.back()) * 0.5);
    // Keeps the division from a depth of zero or less.
    const double depth = std::max(middle.y, 1.0);
    Limit(cells.left, cells.right, cell(middle.x / depth));
    Limit(cells.low, cells.high, cell(middle.z / depth));
    return cells;
}

template <class F> void ObjectTerrainColliders::ForEach(const PlaneBase& face, const Cells& cells, F use) {
    for (int x = cells.left; x <= cells.right; ++x)
        for (int y = cells.low; y <= cells.high; ++y) use(QuadID{face.plane, face.dir, x, y});
}

void ObjectTerrainColliders::UpdateCollider(TerrainColliderManager& under, const Double3& min, const Double3& max) {
    // Pieces of an earlier generation must not be let go of one by one: the manager has forgotten
    // those claims.
    if (ground != &under || generation != under.generation()) {
        held = {};  // they are gone
        ground = under;
        generation = under.generation();
    }
    // Comes before the check of reach: something still high above may come down within seconds.
    PrepareWay(min, max);
    if (!IsWithinReach(under.planet(), min, max)) return Clear();
    const auto corners = CornersOf(min, max);
    for (int face = 0; face < 6; ++face) Hold(face, CellsUnder(PlaneBase::All()[face], corners, ground->quadCount()));
}

void ObjectTerrainColliders::Hold(int face, const Cells& cells) {
    if (held[face] == cells) return;
    const PlaneBase& plane = PlaneBase::All()[face];
    const Cells before = held[face];
    // The new ones first: no step without ground.
    bool isComplete = true;
    ForEach(plane, cells, [&](const QuadID& id) {
        if (!before.Holds(id.x, id.y)) isComplete &= ground->ActivateCollidersForQuad(id);
    });
    // Held stays as it was, so the next step tries again.
    if (!isComplete) return;  // refused as a whole: the planet has no ground yet
    ForEach(plane, before, [&](const QuadID& id) {
        if (!cells.Holds(id.x, id.y)) ground->DeactivateCollidersForQuad(id);
    });
    held[face] = cells;
}

// Where it will be in the next seconds, in steps of no more than its own box.
void ObjectTerrainColliders::PrepareWay(const Double3& min, const Double3& max) {
    const Double3 middle = (min + max) * 0.5, way = (middle - lastMiddle) / Clock::stepLength;
    const bool isKnown = !(middle - lastMiddle).IsLongerThan(1000);  // else it was set down here
    lastMiddle = middle;
    // One look in 25 known steps, and none at 1 metre per second or less.
    if (!isKnown || steps++ % stepsBetweenLooks != 1 || !way.IsLongerThan(1)) return;
    const Planet& planet = ground->planet();
    const double length = way.magnitude() * lookAhead, stride = std::max(40.0, (max - min).magnitude() / 2);
    // At 200 m/s the way is 600 m long; with a stride of 40 that makes 16 looks, 37.5 m apart.
    const int count = std::min(60, int(length / stride) + 1);
    for (int i = 1; i <= count; ++i) {
        const Double3 moved = way * (lookAhead * i / count);
        if (!IsWithinReach(planet, min + moved, max + moved)) continue;
        const Double3 between = Double3::one * (stride / 2);  // from one look to the next
        const auto corners = CornersOf(min + moved - between, max + moved + between);
        for (const PlaneBase& face : PlaneBase::All())
            ForEach(face, CellsUnder(face, corners, ground->quadCount()),
                    [this](const QuadID& id) { ground->Prepare(id); });
    }
}

void ObjectTerrainColliders::Clear() {
    // If the generation has changed, these claims no longer exist, and releasing them could take
    // away those of others.
    if (ground && generation == ground->generation())
        for (int face = 0; face < 6; ++face)
            ForEach(PlaneBase::All()[face], held[face],
                    [this](const QuadID& id) { ground->DeactivateCollidersForQuad(id); });
    held = {};
}
