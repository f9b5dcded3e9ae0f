/*
 * Builds the wall from the ring up to the measured size: what is drawn, what is solid, and the
 * outline for drag. SetSize stores a size and rebuilds everything through BuildMeshes; Initialize
 * does the same with the size already held. Walls and collider follow the same profile, a cone
 * with an optional straight piece on top, and must change together.
 */
#include "game/ships/parts/shapes/InterstageModule.h"

#include "engine/shapes/Body.h"
#include "game/ships/aero/DragModule.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/ships/parts/shapes/meshes/HollowLatheMesh.h"
#include "game/ships/parts/shapes/meshes/MeshHelper.h"
#include "game/ships/parts/shapes/meshes/SegmentedLatheMesh.h"

DEFINE_FIELDS(InterstageModule, drag, baseWidth, baseHeight, horizontalTiles)
COMPONENT(InterstageModule)

namespace {
constexpr float thickness = 0.08f;
constexpr float metre = MeshHelper::metre;

// The last bit below the top has a band of the texture for itself.
void SplitUVs(SegmentedLatheMesh& lathe) {
    // The distances must be known before the length is read. The band is a fifth of the wall, at
    // most 0.3: a length of 1 is cut at 0.8, a length of 3 at 2.7.
    lathe.CalculateDistance();
    const float length = lathe.Length(), cut = length - std::min(length / 5, 0.3f);
    const SegmentedLatheMesh::Split splits[] = {{{0, cut}, {0.25f, 0.75f}}, {{cut, length}, {0.75f, 1}}};
    lathe.SplitPointsForUVs(splits);
}

// Dark openings in the top band, evenly round the wall.
void AddVents(MeshData& mesh, const SegmentedLatheMesh& wall, int count) {
    constexpr double width = 0.14 * metre, height = 0.3 * metre, thickness = 0.006 * metre, detail = 0.0024;
    // The last two points bound the top band, so the wall must have gone through SplitUVs before.
    const auto &low = wall.points[wall.points.size() - 2], &high = wall.points.back();
    // Lean is 0 on a straight wall and positive where it narrows upwards, so that the vents lie
    // flat against it.
    const double room = high.distance - low.distance,
                 lean = std::atan2(low.width - high.width, high.height - low.height);
    const Panel vent{width,
                     std::min(height, 0.8 * room),
                     thickness,
                     width / 2,
                     (low.width + high.width) / 2,
                     (low.height + high.height) / 2,
                     lean / degrees,
                     detail};
    // Bent once, then copied and turned about the axis: 12 vents stand 30 degrees apart.
    const Body drawn = Bend(vent);
    for (int i = 0; i < count; ++i) {
        Body copy = drawn;
        copy.Transform(glm::mat4_cast(AngleAxis(360.0 * i / count, Double3::up)));
        MeshHelper::Add(copy, MeshHelper::Dark(), mesh);
    }
}
}

void InterstageModule::SetSize(const Size& size) {
    wall = size;
    BuildMeshes();
}

void InterstageModule::BuildMeshes() {
    if (!shell) shell = object().AddChild("shell");
    // The inner radius is the width less the thickness, so a wall no wider than that would have
    // none. An empty size hides the shell, and the drag outline ends at the ring.
    const bool isShown = wall.width > thickness && wall.height > 0;
    shell->SetActive(isShown);
    std::vector<ProfileDragModule::Point> points{{baseWidth, 0}, {baseWidth, baseHeight}};
    if (isShown) {
        // With a ring of radius 1 and height 0.5, a wall 1.2 wide and 2 high adds the point at
        // radius 1.2, height 2.5.
        points.push_back({wall.width, baseHeight + wall.height});
        BuildWalls();
        BuildCollider();
    }
    if (drag) drag->SetPoints(std::move(points));
    if (SkinModule* skin = object().Get<SkinModule>()) skin->ApplySkin();
}

void InterstageModule::BuildWalls() {
    const float top = baseHeight + wall.height, band = top - wall.fullWidthSegmentVerticalSize;
    const auto profile = [&](float inset) {
        SegmentedLatheMesh lathe;
        lathe.points.push_back({baseHeight, baseWidth - inset});
        // Only a band strictly between ring and top gets a point. Ring at 0.5, height 2 and 0.5
        // straight: the cone runs to 2.0, then straight up to 2.5. With nothing straight, or more
        // than the wall is high, it is one cone.
        if (band < top && band > baseHeight) lathe.points.push_back({band, wall.width - inset});
        lathe.points.push_back({top, wall.width - inset});
        SplitUVs(lathe);
        return lathe;
    };
    SegmentedLatheMesh inside = profile(thickness), outside = profile(0), edge;
    // The inner wall runs the other way, so that its faces look towards the axis.
    inside.Reverse();
    edge.points = {{top, wall.width}, {top, wall.width - thickness}};

    MeshData mesh;
    // With 2 tiles this gives 3 pieces, and so 12 vents. At least one piece remains for small
    // numbers.
    const int pieces = std::max(int(1.5 * horizontalTiles), 1);  // each shows the whole width of the texture
    for (const SegmentedLatheMesh* lathe : {&inside, &outside, &edge}) {
        SegmentedLatheMesh::Settings settings{.startAngle = 90, .endAngle = 450};
        settings.uvRect[0].width = float(pieces);
        lathe->GenerateMesh(settings, MeshHelper::White(), mesh);
    }
    AddVents(mesh, outside, pieces * 4);
    MeshHelper::ApplyMesh(*shell, std::move(mesh));
}

void InterstageModule::BuildCollider() {
    const float top = baseHeight + wall.height, band = top - wall.fullWidthSegmentVerticalSize;
    HollowLatheMesh solid;
    const auto add = [&](float height, float width) {
        // Both heights are the same, so each point is a flat ring from the inner to the outer
        // radius.
        solid.points.push_back({height, height, width - thickness, width});
    };
    add(baseHeight, baseWidth);
    if (band < top && band > baseHeight) add(band, wall.width);
    add(top, wall.width);
    solid.GenerateCollider(*shell);
}

// The stage above rests on the wall, though it hangs at the ring below: that is where it keeps the wind away.
void InterstageModule::AttachedPartsChanged() {
    // Only magnets that point upwards, where the stage above hangs. The place follows the wall's
    // present height.
    for (Magnet& magnet : part->magnetData)
        if (magnet.direction.y > 0) magnet.occupiedAreaPos = {0, baseHeight + wall.height, 0};
}

// Only the wall is saved; the ring's measures belong to the template.
SavedValues InterstageModule::Saved() {
    return {SavedNumber("interstage_width", wall.width), SavedNumber("interstage_height", wall.height),
            SavedNumber("full_width_segment_vertical_size", wall.fullWidthSegmentVerticalSize)};
}
