/*
 * Works out the drag of a round body ahead, as a table over the angle between the flow and the
 * upright axis. BuildSegment makes a ring of flat faces, BuildFromFaces blows on them from each
 * angle, and Evaluate blends neighbouring entries and turns the result to the flow's real side.
 * One half-plane is enough, because the body looks the same from all around.
 */
#include "game/ships/aero/DragGraph.h"

#include <algorithm>
#include <stdexcept>

#include "engine/math/Rotation.h"

DragSample DragGraph::Evaluate(const Vector3& localFlow) const {
    const float length = glm::length(localFlow);
    // The clamp keeps rounding from pushing the cosine past 1, where acos gives no number. A flow
    // without length counts as straight up.
    const float angle = length < 1e-15f ? 0 : std::acos(std::clamp(localFlow.y / length, -1.0f, 1.0f));
    const float place = angle / float(pi) * float(graphData.size() - 2);
    const std::size_t below = std::min(std::size_t(place), graphData.size() - 2);
    const float share = std::clamp(place - float(below), 0.0f, 1.0f);
    const Entry &a = graphData[below], &b = graphData[below + 1];
    const Vector2 offset = glm::mix(a.offset, b.offset, share);
    const Vector2 side = Normalized(Vector2(localFlow.x, localFlow.z));
    // The stored offset points towards the wind, while `side` points where the air goes: hence the
    // minus.
    return {glm::mix(a.area, b.area, share), {-side.x * offset.x, offset.y, -side.y * offset.x}};
}

void DragGraph::AddGraph(const DragGraph& other) {
    // Entries are added index by index, so both tables need the same angles. It throws before
    // anything has changed.
    if (graphData.size() != other.graphData.size()) throw std::runtime_error("Graphs must have the same length");
    for (std::size_t i = 0; i < graphData.size(); ++i) {
        const Entry a = graphData[i], b = other.graphData[i];
        const float area = a.area + b.area;
        // Areas 1 and 3 with heights 2 and 6 give (2 + 18) / 4 = 5. Where neither has an area, the
        // plain mean avoids dividing by zero.
        graphData[i] = {area, area > 0 ? (a.offset * a.area + b.offset * b.area) / area : (a.offset + b.offset) / 2.0f};
    }
}

DragGraph DragGraphBuilder::BuildSegment(const ProfilePoint& a, const ProfilePoint& b) {
    const auto on = [](const ProfilePoint& ring, int k) {
        // The remainder brings the last corner back to exactly the first, so that the ring closes
        // without a gap.
        const float angle = float(k % SegmentCount) * float(pi) * 2 / SegmentCount;
        return Vector3(std::cos(angle) * ring.radius, ring.height, std::sin(angle) * ring.radius);
    };
    FaceCollector faces;
    for (int k = 0; k < SegmentCount; ++k) {
        const Vector3 low = on(a, k), lowNext = on(a, k + 1), high = on(b, k), highNext = on(b, k + 1);
        // With `b` above `a`, the product points inwards: on an upright wall at k = 0 it is
        // roughly z × y = −x. The minus below turns it outwards, so the lower ring must come
        // first.
        const Vector3 span = glm::cross(lowNext - low, high - low);
        faces.AddFace({(low + lowNext + high + highNext) / 4.0f, -Normalized(span), glm::length(span) * 0.5f});
    }
    return BuildFromFaces(faces.ToArray());
}

DragGraph DragGraphBuilder::BuildFromFaces(const std::vector<Face>& faces) {
    DragGraph graph;
    for (int i = 0; i < EntryCount; ++i) {
        const float angle = float(i) / (EntryCount - 1) * float(pi);
        // Runs from straight up (i = 0) over towards −x (i = 15) to straight down (i = 30). The
        // wind comes from +x, so a positive `centre.x` lies towards it.
        const Vector3 flow(-std::sin(angle), std::cos(angle), 0);
        float area = 0;
        Vector3 sum{0};
        for (const Face& face : faces) {
            const DragSample sample = face.Evaluate(flow);
            area += 2 * sample.weight;  // a face holds half of its band's quad
            sum += 2 * sample.weight * sample.position;
        }
        const Vector3 centre = area > 0 ? sum / area : Vector3(0);
        // z is dropped: on a round body the two sides of the flow's plane cancel out. Faces of
        // another shape would lose part of their centre here.
        graph.graphData.push_back({area, {centre.x, centre.y}});
    }
    return graph;
}
