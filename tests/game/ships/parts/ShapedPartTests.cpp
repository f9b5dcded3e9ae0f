// Parts that build their own shape: fairings, interstages, wings.
#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "game/screens/build/symmetry/SymmetryOrigin.h"
#include "game/ships/blueprint/PartSave.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/shapes/InterstageModule.h"
#include "game/ships/parts/shapes/SegmentAnchor.h"
#include "game/ships/parts/shapes/WingModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/ships/parts/shapes/meshes/HollowLatheMesh.h"
#include "game/ships/parts/shapes/meshes/PolygonPrismMesh.h"
#include "game/tools/paint/ColorPalettes.h"
#include "tests/engine/TestScene.h"

namespace {
// What faces one way in a closed body, faces back somewhere else. With its fronts outside it has a volume.
class ClosedBody {
public:
    // Takes in one mesh, and further calls add to the same body, so a shape may be spread over
    // several meshes. Half the cross product is a face's area as a vector. Over a closed surface
    // these vectors add up to zero, whereas a lone triangle leaves its whole area open.
    void Add(const MeshData& mesh) {
        for (const auto& triangles : mesh.subMeshes)
            for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
                const Double3 a(mesh.positions[triangles[i]]), b(mesh.positions[triangles[i + 1]]),
                    c(mesh.positions[triangles[i + 2]]);
                const Double3 face = Double3::Cross(b - a, c - a) / 2;
                open += face;
                area += face.magnitude();
                // The signed volume of the tetrahedron between this face and the origin. In a
                // closed body the parts outside it cancel, wherever the origin lies, and the sum
                // is positive when the fronts face outwards.
                volume += Double3::Dot(a, face) / 3;
            }
    }
    // The limit is relative to the area, so large and small shapes are judged alike. A body
    // without any faces is not closed, as 0 is not less than 0.
    bool IsClosed() const { return open.magnitude() < 1e-3 * area; }
    double volume = 0;

private:
    Double3 open;
    double area = 0;
};

// Gives each test a scene with the colour palettes and all parts loaded. The palettes are added
// first, so they are there when the loader reads the parts.
class ShapedPartTest : public SceneTest {
protected:
    ShapedPartTest() {
        base.Add<ColorPalettes>();
        base.Add<PartsLoader>().LoadAllPartsNow();
    }
    // Makes a new part and hands out its module of type T. The part must have one, since the
    // pointer is followed unchecked.
    template <class T> static T& Make(const std::string& name) {
        return *PartsLoader::main->CreatePart(name).GetModule<T>();
    }
    SceneObject& base = scene.Add("Base");
};
}

TEST_F(ShapedPartTest, APrismIsASolidPlateSeenOrOnlyFelt) {
    PolygonPrismMesh& prism = scene.Add("Plate").Add<PolygonPrismMesh>();
    prism.height = 2;
    prism.SetPoints({{0, 0, 0}, {0, 0, 1}, {3, 0, 1}, {3, 0, 0}});
    ClosedBody plate;
    plate.Add(prism.object().Get<Renderer>()->mesh->data());
    EXPECT_TRUE(plate.IsClosed());
    // The outline is 3 by 1 and the height 2, which makes 6. A positive number also shows that the
    // fronts face outwards for points in this order.
    EXPECT_NEAR(plate.volume, 6, 1e-4);

    prism.colliderOnly = true;
    prism.SetPoints({{0, 0, 0}, {0, 0, 1}, {1, 0, 1}});
    // The renderer is looked for only after a frame has passed, so that its removal has taken
    // effect.
    RunFrames(1);
    EXPECT_EQ(prism.object().Get<Renderer>(), nullptr);
    // Corners aren't shared between faces: two caps of 3 and three sides of 4 make 18.
    EXPECT_EQ(prism.object().Get<MeshCollider>()->mesh->positions.size(), 18u);
}

TEST_F(ShapedPartTest, FairingHalvesAreSolidWhateverTheirNose) {
    for (const ConeMode mode : {ConeMode::None, ConeMode::Sharp, ConeMode::Rounded}) {
        SCOPED_TRACE(int(mode));
        FairingModule& fairing = Make<FairingModule>("Fairing");
        fairing.profile.AddLayer();
        fairing.profile.PullWidth(-0.25f);
        fairing.profile.SetConeMode(mode);
        fairing.UpdateMeshesAndMass();
        const SceneObject& segments = *fairing.object().FindChild("segments");
        ASSERT_EQ(segments.childCount(), 4) << "two halves, each with its cut faces";
        ClosedBody half, wind;
        // The first two children are one half, its shell and its cut faces. Only together do they
        // close, so both go into the same body.
        for (const int child : {0, 1}) half.Add(segments.child(child).Get<Renderer>()->mesh->data());
        EXPECT_TRUE(half.IsClosed());
        EXPECT_GT(half.volume, 0.2);
        // The mesh that the wind meets has to be closed by itself and may differ from the visible
        // half by a tenth of its volume.
        wind.Add(*segments.child(0).FindChild("Drag")->Get<MeshCollider>()->mesh);
        EXPECT_TRUE(wind.IsClosed());
        EXPECT_NEAR(wind.volume, half.volume, 0.1 * half.volume);
    }
}

TEST_F(ShapedPartTest, AHiddenSegmentKeepsItsMass) {
    FairingModule& fairing = Make<FairingModule>("Fairing");
    const float whole = fairing.part->mass;
    EXPECT_GT(whole, fairing.baseMass);
    fairing.SetInterior(true);
    fairing.UpdateMeshesAndMass();
    // Compared exactly: hiding the segment must leave the mass as it was, not just close to it.
    EXPECT_EQ(fairing.part->mass, whole);
}

TEST_F(ShapedPartTest, ShapesReturnExactlyAndBadNumbersCostThemselvesAlone) {
    const struct {
        const char *part, *key, *value, *bad;
    } cases[] = {{"Fairing", "points", "1.3,0.4;0.7,1.1", "nan,1"},
                 {"Fairing", "cone_mode", "Sharp", "Blunt"},
                 {"Fairing", "split_force_percent", "0.35", "strong"},
                 {"Interstage", "interstage_height", "1.2345", "high"},
                 {"Wing", "width", "3.1", "-2"},
                 {"Long_Wing", "has_winglet", "True", "maybe"},
                 {"Main_Engine", "cover_mode", "1", "7"}};
    for (const auto& [name, key, value, bad] : cases) {
        SCOPED_TRACE(std::string(name) + " " + key);
        // A record of an untouched part, so it holds the default of each value. The copy below
        // keeps these for comparison while the record is changed.
        PartSave save(PartsLoader::main->CreatePart(name));
        const auto asMade = save.d;
        // Without this a misspelt key would simply be added to the record by the assignment below.
        ASSERT_TRUE(save.d->contains(key));
        (*save.d)[key] = value;
        EXPECT_EQ(PartSave(save.CreatePart()).d->at(key), value);
        (*save.d)[key] = bad;
        // The whole record is compared, so the bad value must fall back to its default and also
        // leave its neighbours alone. Some bad values are readable numbers out of range, such as a
        // width of -2 or a cover mode of 7.
        EXPECT_EQ(PartSave(save.CreatePart()).d, asMade);
    }
}

TEST_F(ShapedPartTest, WingsShowTheirOutsideAndCanBeTouchedAtTheirTip) {
    for (const char* name : {"Wing", "Long_Wing"}) {
        SCOPED_TRACE(name);
        Part& part = PartsLoader::main->CreatePart(name);
        for (const Renderer* renderer : part.object().FindChild("wing")->GetAllBelow<Renderer>(true)) {
            ClosedBody body;
            body.Add(renderer->mesh->data());
            EXPECT_TRUE(body.IsClosed());
            EXPECT_GT(body.volume, 0);
        }
        // The last anchor is the one at the tip. It is asked for its position again after the
        // pulls, so the test follows the tip to where it has moved.
        const ShapeAnchor span = part.GetModule<I_ShapeAnchors>()->GetShapeAnchors().back();
        // Eight pulls of 0.25 come to 2, enough to show a collider that stayed behind at the old
        // tip.
        for (int i = 0; i < 8; ++i) span.onDrag(part, 0.25f);
        double nearest = 1e9;
        for (const Collider* collider : part.object().GetAllBelow<Collider>())
            nearest = std::min(nearest, (collider->ClosestPoint(span.getPosition()) - span.getPosition()).magnitude());
        EXPECT_LT(nearest, 0.1);
    }
}

namespace {
// A stack in the building bay, from the top: each part hangs with its first point on the foot of the one above.
class Stack {
public:
    // Places the part at the given height and joins it to the part added before. The first one has
    // no parent. The parts are not moved to fit each other, so the heights have to be right for
    // the points to meet.
    BuildNode& Add(const std::string& name, double height) {
        Part& part = PartsLoader::main->CreatePart(name);
        part.transform().SetPosition({0, height, 0});
        auto& node = nodes.emplace_back(std::make_unique<BuildNode>(part));
        if (nodes.size() < 2) return *node;
        node->parent = nodes[nodes.size() - 2].get();
        node->parentMagnet = &node->parent->part->magnetData[1];
        node->myMagnet = &part.magnetData.front();
        return *node;
    }

private:
    // The nodes are held by pointer, because parents and tests keep addresses of them that must
    // stay good when the vector grows.
    std::vector<std::unique_ptr<BuildNode>> nodes;
};
}

TEST_F(ShapedPartTest, InterstagesReachUpToTheStageAboveTheEngine) {
    // Adapts anew before each reading, so every check sees the changes made just above it.
    const auto sizeOf = [](BuildNode& node) {
        node.AdaptInterstages();
        return node.part->GetModule<InterstageModule>()->size();
    };
    Stack stack;
    stack.Add("Short_Tank", 7.8125);
    BuildNode &engine = stack.Add("Main_Engine", 5.9375), &interstage = stack.Add("Interstage", 5.625);
    EXPECT_NEAR(sizeOf(interstage).height, 1.5, 1e-4);
    EXPECT_NEAR(sizeOf(interstage).width, 1, 1e-4);

    SegmentAnchor& cover = *engine.part->GetModule<SegmentAnchor>();
    cover.width = 1.4f;
    // An exact comparison, as the width of the cover is taken over as it is and not computed.
    EXPECT_EQ(sizeOf(interstage).width, 1.4f) << "a cover that sticks out of the straight wall";
    cover.direction = {1, 0, 0};
    EXPECT_NEAR(sizeOf(interstage).width, 1, 1e-4) << "one that looks aside serves nobody below";

    ClusterMagnet cluster;  // of engines under the tank
    // The cluster only passes on the tank's lower point. The interstage now hangs directly on the
    // tank through it, and must reach the same height as before.
    cluster.forwarded = &engine.parent->part->magnetData[1];
    interstage.parent = engine.parent;
    interstage.parentMagnet = &cluster;
    EXPECT_NEAR(sizeOf(interstage).height, 1.5, 1e-4);

    // The magnet is left set on purpose: a missing parent alone has to give a height of 0.
    interstage.parent = nullptr;
    EXPECT_EQ(sizeOf(interstage).height, 0) << "nothing to reach";
}
