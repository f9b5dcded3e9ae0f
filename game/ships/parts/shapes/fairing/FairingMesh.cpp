// What a fairing looks like: walls, rims and cut faces of each segment, and what of them is solid.
#include "engine/shapes/ShapeObject.h"
#include "game/ships/aero/DragModule.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/ships/parts/shapes/meshes/HollowLatheMesh.h"
#include "game/ships/parts/shapes/meshes/MeshHelper.h"
#include "game/ships/parts/shapes/meshes/SegmentedLatheMesh.h"

namespace {
using Stations = std::vector<FairingProfile::Station>;

// Begins anew every two units, so that patterns are as high as wide.
void SplitUVs(SegmentedLatheMesh& lathe) {
    constexpr float strip = 2;
    lathe.CalculateDistance();
    const float length = lathe.Length();
    std::vector<SegmentedLatheMesh::Split> splits;
    // A length of 5 gives strips of 2, 2 and 1. The last runs only from 0 to 0.5 in the texture,
    // so the pattern is cut off there and not squeezed.
    for (float from = 0; from < length; from += strip) {
        const float to = std::min(from + strip, length);
        splits.push_back({{from, to}, {0, (to - from) / strip}});
    }
    lathe.SplitPointsForUVs(splits);
}

SegmentedLatheMesh Outside(const Stations& stations) {
    SegmentedLatheMesh lathe;
    // Outer height and full width here, plain height and inner width in Inside: the distance
    // between the two surfaces is the thickness of the wall.
    for (const auto& station : stations) lathe.points.push_back({station.outerHeight(), station.width, station.smooth});
    SplitUVs(lathe);
    return lathe;
}

SegmentedLatheMesh Inside(const Stations& stations) {
    SegmentedLatheMesh lathe;
    for (const auto& station : stations) lathe.points.push_back({station.height, station.innerWidth(), station.smooth});
    SplitUVs(lathe);
    // Turning the order of the points round makes the surface face the axis.
    lathe.Reverse();
    return lathe;
}

// A flat ring between inner and outer width at one height. It faces down as listed, and the
// reversed order turns it up.
SegmentedLatheMesh Rim(const FairingProfile::Station& at, bool facesUp) {
    SegmentedLatheMesh lathe;
    lathe.points = {{at.height, at.innerWidth()}, {at.height, at.width}};
    if (facesUp) lathe.Reverse();
    return lathe;
}

// The wall cut open at an angle, seen from the side of the gap.
void AddCutFace(const Stations& stations, double angle, bool isStart, MeshData& mesh) {
    // An angle of 0 points along -z and one of 90 along +x. This has to agree with the lathe, or
    // the face would stand beside the gap.
    const Double3 out(std::cos((angle - 90) * degrees), 0, std::sin((angle - 90) * degrees));
    const Vector3 normal = Double3::Cross(out, Double3::up) * (isStart ? -1 : 1);
    const std::size_t first = mesh.positions.size();
    // Each station adds an inner and then an outer corner, and the quads below count on these
    // pairs.
    for (const auto& station : stations) {
        mesh.positions.emplace_back(out * station.innerWidth() + Double3::up * station.height);
        mesh.positions.emplace_back(out * station.width + Double3::up * station.outerHeight());
    }
    mesh.normals.resize(mesh.positions.size(), normal);
    mesh.subMeshes.resize(1);
    // A quad takes two neighbouring pairs: three stations give six corners and two quads. Counting
    // starts at this call's own corners, so the two faces of a segment in the same mesh are not
    // joined.
    for (auto corner = std::uint32_t(first); corner + 3 < mesh.positions.size(); corner += 2) {
        const std::uint32_t inner = corner, outer = corner + 1;
        // The corners run the other way round at the start, to match the flipped normal.
        if (isStart) mesh.AddQuad(0, outer, inner, inner + 2, outer + 2);
        else mesh.AddQuad(0, inner, outer, outer + 2, inner + 2);
    }
}

// The mass of a thin skin over the mesh, and that times its place.
void Weigh(const MeshData& mesh, double& mass, Double3& moment) {
    // Mass for one unit of area. A triangle with legs of 2 and 3 has an area of 3 and weighs
    // 0.003; its middle, a third of the sum of its corners, enters the moment with that weight.
    // Both results are added to, so the caller has to clear them.
    constexpr double weight = 0.001;
    const std::vector<std::uint32_t>& corners = mesh.subMeshes[0];
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const Vector3 &a = mesh.positions[corners[i]], &b = mesh.positions[corners[i + 1]],
                      &c = mesh.positions[corners[i + 2]];
        const double share = weight * glm::length(glm::cross(b - a, c - a)) / 2;
        mass += share;
        moment += Double3(a + b + c) * (share / 3);
    }
}
}

void FairingModule::UpdateMeshes(bool showBaseModel) {
    if (baseModel) baseModel->SetActive(splitState < 0 || showBaseModel);
    // Once opened, only the base is left: all shells are hidden and the drag outline is a plain
    // cylinder as high as the base.
    if (splitState == Opened) {
        for (Segment& segment : segments)
            for (const Ref<SceneObject>& object : {segment.shell, segment.edges}) object->SetActive(false);
        profileDrag->SetPoints({{baseRadius, 0}, {baseRadius, baseHeight}});
        return;
    }
    // From 0 on, splitState is the number of the one segment this object still is. Number 2 of 4
    // is built in the first slot but covers 180 to 270 degrees. Further segments, left from when
    // it was whole, are only hidden.
    const bool isPiece = splitState >= 0;
    for (std::size_t i = 0; i < segments.size(); ++i) {
        BuildSegment(segments[i], isPiece ? splitState : int(i));
        if (!isPiece || i == 0) continue;
        segments[i].shell->SetActive(false);
        segments[i].edges->SetActive(false);
    }

    // A fairing that starts as a piece has no profileDrag. The outline begins at the foot of the
    // base, while stations count from its top, so the height of the base is added.
    if (profileDrag) {
        std::vector<ProfileDragModule::Point> wall{{baseRadius, 0}};
        for (const auto& station : profile.Stations(true))
            wall.push_back({station.width, station.outerHeight() + baseHeight});
        profileDrag->SetPoints(std::move(wall));
    }
    // Comes after the meshes, so the skin reaches what has just been built.
    if (SkinModule* skin = object().Get<SkinModule>()) skin->ApplySkin();
}

void FairingModule::BuildSegment(Segment& segment, int number) {
    const float angle = 360.0f / float(segmentCount);
    SegmentedLatheMesh::Settings settings{.startAngle = angle * float(number), .endAngle = angle * float(number + 1)};
    // A full turn holds four widths of the pattern whatever the number of segments: eight segments
    // take 0.5 each.
    settings.uvRect[0].width = 4.0f / float(segmentCount);  // so that patterns meet where segments do
    settings.uvRect[1].width = 1.0f / float(segmentCount);

    const Stations stations = profile.Stations(false);
    MeshData shell;
    const std::size_t columns = std::size_t(settings.radialSegments / segmentCount) + 1;
    MeshHelper::Reserve(shell, (stations.size() * 2 + 16) * 2 * columns);
    Outside(stations).GenerateMesh(settings, MeshHelper::White(), shell);
    segment.mass = 0;
    segment.moment = {};
    // Weighed while the mesh holds only the outside. Further down, the inner wall and the rims
    // would count as well.
    Weigh(shell, segment.mass, segment.moment);
    // The mesh starts at the top of the base but the part measures from its foot, so the moment is
    // raised by that height times the mass.
    segment.moment += Double3(0, baseHeight, 0) * segment.mass;
    Inside(stations).GenerateMesh(settings, MeshHelper::White(), shell);
    Rim(stations.front(), false).GenerateMesh(settings, MeshHelper::White(), shell);
    // A cone closes the top itself, so there is a rim only without one.
    if (profile.coneMode == ConeMode::None)
        Rim(stations.back(), true).GenerateMesh(settings, MeshHelper::White(), shell);
    MeshHelper::ApplyMesh(*segment.shell, std::move(shell));

    MeshData edges;
    AddCutFace(stations, settings.startAngle, true, edges);
    AddCutFace(stations, settings.endAngle, false, edges);
    Cover(edges, MeshHelper::White());
    MeshHelper::ApplyMesh(*segment.edges, std::move(edges));
    BuildCollider(*segment.shell, settings.startAngle, settings.endAngle);
}

// Uses Stations(true), as the drag outline does, and not the stations of the visible mesh. The
// angles are those of the segment, so a hollow fairing stays open inside.
void FairingModule::BuildCollider(SceneObject& shell, float startAngle, float endAngle) const {
    HollowLatheMesh wall{.startAngle = startAngle, .endAngle = endAngle};
    for (const auto& station : profile.Stations(true))
        wall.points.push_back({station.height, station.outerHeight(), station.innerWidth(), station.width});
    wall.GenerateCollider(shell);
}
