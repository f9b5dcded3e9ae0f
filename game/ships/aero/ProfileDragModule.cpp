/*
 * Works out the drag of a round body about its y axis from a profile of radii at heights.
 * SetPoints only marks the result as stale; the next GetDrag rebuilds the graph of the segments
 * and the two flat ends, then adds the three up in local space.
 */
#include "engine/math/Rotation.h"
#include "game/ships/aero/DragModule.h"

COMPONENT(ProfileDragModule)

void ProfileDragModule::SetPoints(std::vector<Point> profile) {
    points = std::move(profile);
    isStale = true;
}

void ProfileDragModule::RebuildDrag() const {
    isStale = false;
    graph.graphData.assign(DragGraphBuilder::EntryCount, {});
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        graph.AddGraph(DragGraphBuilder::BuildSegment(points[i], points[i + 1]));
    const auto cap = [](const Point& end, float upwards) {
        return Face{{0, end.height, 0}, {0, upwards, 0}, float(pi) * end.radius * end.radius};
    };
    // Needs at least one point, and a profile that runs upwards, or the ends would look inwards. A
    // radius of 2 gives an area of 12.57.
    bottomFace = cap(points.front(), -1), topFace = cap(points.back(), 1);
}

DragSample ProfileDragModule::GetDrag(const Vector3& flow) const {
    if (isStale) RebuildDrag();
    const Vector3 localFlow = FlowInSpaceOf(transform(), flow);
    DragSampleSum sum;
    sum.Add(graph.Evaluate(localFlow));
    sum.Add(bottomFace.Evaluate(localFlow));
    sum.Add(topFace.Evaluate(localFlow));
    return sum.ToWorldSample(transform());
}

std::vector<Double3> ProfileDragModule::Outline() const {
    std::vector<Double3> outline;
    for (const Point& ring : points)
        for (int i = 0; i < 8; ++i) {
            const double angle = i * 45 * degrees;
            outline.push_back(
                transform().PointToWorld({std::cos(angle) * ring.radius, ring.height, std::sin(angle) * ring.radius}));
        }
    return outline;
}
